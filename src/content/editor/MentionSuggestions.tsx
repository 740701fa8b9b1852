import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { fetchMentionSuggestions } from '@/services/content/fetchMentionSuggestions';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { ContentEditorController } from './ContentEditorController';

const PAUSE_MS = 500;

interface MentionSuggestionsProps {
  editor: ContentEditorController;
  /** What was typed of a user name. */
  query: string;
  onSelect: (username: string) => void;
}

/** Whom the "@" that is being typed may mean. */
export function MentionSuggestions({ editor, query, onSelect }: MentionSuggestionsProps) {
  const users = useSuggestions(editor, query.toLowerCase());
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
    <ScrollView
      horizontal
      keyboardShouldPersistTaps="always"
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    >
      {users.map((user) => (
        <UserChip key={user.peek().id} user={user} onSelect={onSelect} />
      ))}
    </ScrollView>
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
    };
  }, [mentionCache, part]);
  return mentionCache.get(part) ?? (answered === part ? [] : null);
}

interface UserChipProps extends Pick<MentionSuggestionsProps, 'onSelect'> {
  user: Ref<User>;
}

function UserChip({ user, onSelect }: UserChipProps) {
  const { surface } = usePalette();
  const name = useReactive(() => user.value.username);
  return (
    <Tappable
      aria-label={`Mention ${name}`}
      onPress={() => onSelect(name)}
      style={[styles.chip, { backgroundColor: surface }]}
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
    paddingVertical: 6,
    paddingHorizontal: space.sm,
    borderRadius: radius.pill,
  },
});
