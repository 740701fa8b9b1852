import { StyleSheet, View } from 'react-native';
import { FormContentField } from '@/content/editor/FormContentField';
import { UserAvatar } from '@/content/user/UserAvatar';
import { currentUserRef } from '@/models/currentUser';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { HpMeter } from '@/ui/text/HpMeter';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { floatingShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import type { PostEditorController } from './PostEditorController';

const AVATAR = 48;

/** The text of the post, beside the picture of its author. */
export function LeadCard({ editor }: { editor: PostEditorController }) {
  const { background } = usePalette();
  return (
    <View style={[styles.card, { backgroundColor: background }]}>
      <View style={styles.text}>
        <Poster editor={editor} />
        <FormContentField field={editor.leadField} placeholder="So, what's up?" fill />
      </View>
      <RoomLeft editor={editor} />
    </View>
  );
}

function Poster({ editor }: { editor: PostEditorController }) {
  const user = useReactive(() => {
    const game = editor.gameField.value.value;
    return game && editor.asGameOwnerField.value.value
      ? game.value.developer
      : currentUserRef.value;
  });
  return (
    <View style={styles.avatar}>
      {user && (
        <FadeInSwitch of={user.peek().id} duration={200} style={styles.avatar}>
          <UserAvatar user={user} size={AVATAR} />
        </FadeInSwitch>
      )}
    </View>
  );
}

function RoomLeft({ editor }: { editor: PostEditorController }) {
  const { used, limit } = useReactive(() => ({
    used: (editor.leadField.value.value?.contentLength ?? 1) - 1,
    limit: editor.limits.value.leadLengthLimit,
  }));
  return <HpMeter used={used} limit={limit} />;
}

const styles = StyleSheet.create({
  card: {
    flex: 1,
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    boxShadow: floatingShadows,
  },
  // The text has room of its own at its sides.
  text: { flex: 1, flexDirection: 'row' },
  avatar: { width: AVATAR, height: AVATAR },
});
