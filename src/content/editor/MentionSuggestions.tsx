import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { fetchMentionSuggestions } from '@/services/content/fetchMentionSuggestions';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { ContentEditorController } from './ContentEditorController';

const PAUSE_MS = 500;

interface MentionSuggestionsProps {
  editor: ContentEditorController;
  /** The part of a user name that was typed. */
  query: string;
  onSelect: (username: string) => void;
}

/** Suggests users for the name that is being typed after an "@". */
export function MentionSuggestions({ editor, query, onSelect }: MentionSuggestionsProps) {
  const part = query.toLowerCase();
  const users = useSuggestions(editor, part);
  // Keys that choose among them are pressed in the text.
  useEffect(() => {
    const usernames = users?.map((user) => user.peek().username);
    if (usernames?.length) editor.send('mention', { query: part, usernames });
  }, [editor, part, users]);
  const suggested = useComputed(() => editor.marks.value.suggested);
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const places = useRef(new Map<string, number>()).current;
  useEffect(() => {
    scroller.current?.scrollTo({ x: (places.get(suggested) ?? 0) - space.md });
  }, [places, suggested]);
  if (!users) {
    return (
      <View style={styles.centre}>
        <CircleProgress size={20} />
      </View>
    );
  }
  if (users.length === 0) {
    return (
      <View style={styles.centre}>
        <AppText color="fgMuted">No matching users</AppText>
      </View>
    );
  }
  return (
    <ScrollRow ref={scroller} keyboardShouldPersistTaps="always" contentContainerStyle={styles.row}>
      {users.map((user) => {
        const { id, username } = user.peek();
        return (
          <View key={id} onLayout={({ nativeEvent }) => places.set(username, nativeEvent.layout.x)}>
            <UserChip user={user} isSuggested={username === suggested} onSelect={onSelect} />
          </View>
        );
      })}
    </ScrollRow>
  );
}

/** Null while they are on their way. Each part of a name is asked for once in an editor's life. */
function useSuggestions({ mentionCache }: ContentEditorController, part: string) {
  const [answered, setAnswered] = useState<string>();
  useEffect(() => {
    if (mentionCache.has(part)) return;
    let isWanted = true;
    const timer = setTimeout(async () => {
      const found = await fetchMentionSuggestions(part).catch(() => null);
      if (found) mentionCache.set(part, found);
      if (isWanted) setAnswered(part);
    }, PAUSE_MS);
    return () => {
      isWanted = false;
      clearTimeout(timer);
      // Asked for once more, a part that got no answer may get one.
      setAnswered(undefined);
    };
  }, [mentionCache, part]);
  return mentionCache.get(part) ?? (answered === part ? [] : null);
}

interface UserChipProps extends Pick<MentionSuggestionsProps, 'onSelect'> {
  user: Ref<User>;
  isSuggested: boolean;
}

function UserChip({ user, isSuggested, onSelect }: UserChipProps) {
  const { surface, accent } = usePalette();
  const name = useReactive(() => user.value.username);
  return (
    <Tappable
      aria-label={`Mention ${name}`}
      onPress={() => onSelect(name)}
      style={[
        styles.chip,
        { backgroundColor: surface, borderColor: isSuggested ? accent : surface },
      ]}
    >
      <UserAvatar user={user} size={24} showMarks={false} />
      <AppText weight={700}>{`@${name}`}</AppText>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  row: { alignItems: 'center', gap: space.sm, paddingHorizontal: space.md },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingVertical: 4,
    paddingHorizontal: space.sm,
    borderWidth: 2,
    borderRadius: radius.pill,
  },
});
