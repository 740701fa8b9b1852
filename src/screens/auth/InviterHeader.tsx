/*
 * Draws one row with a member's avatar and a line saying that they invite the reader. The name is
 * read through the ref, so the line follows changes to it.
 */
import { StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

export function InviterHeader({ user }: { user: Ref<User> }) {
  const username = useReactive(() => user.value.username);
  return (
    <View style={styles.row}>
      <UserAvatar user={user} size={56} showFrame={false} />
      <AppText variant="titleMedium" role="heading" style={styles.text}>
        @{username} is inviting you to Quorvel!
      </AppText>
    </View>
  );
}

/**
 * Shrinking with no minimum width lets a long username wrap beside the avatar instead of pushing
 * the row wider than the page.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.md },
  text: { flexShrink: 1, minWidth: 0 },
});
