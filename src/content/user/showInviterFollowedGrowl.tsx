/*
 * Builds a growl that reads as one sentence with the inviter's small avatar set in the middle of
 * it, and passes it on together with the same words as plain text.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { UserAvatar } from './UserAvatar';

/** Says that whoever sent the invitation is followed now. */
export function showInviterFollowedGrowl(user: Ref<User>): void {
  // Read once without tracking, so the name in the growl stays the one from when it was shown.
  const { username } = user.peek();
  const content = (
    <View style={styles.growl}>
      <AppText>Added</AppText>
      <UserAvatar user={user} size={16} showFrame={false} showMarks={false} />
      <AppText>
        <TextSpan weight={700}>@{username}</TextSpan> to your follows.
      </AppText>
    </View>
  );
  showGrowlSnackbar('success', { content, message: `Added @${username} to your follows.` });
}

const styles = StyleSheet.create({
  growl: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
