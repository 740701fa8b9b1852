/*
 * Shows a dialog that names the recipient of a gift and resolves to whether the user agreed to the
 * purchase. The dialog's body follows the recipient's ref, so the name and picture shown are those
 * the ref holds while the dialog is open.
 */
import { StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Asks before a gift is paid: it can't be taken back. */
export async function confirmGift(recipient: Ref<User>): Promise<boolean> {
  const answer = await showConfirmDialog({
    type: 'custom',
    title: 'Confirm purchase',
    confirmLabel: 'Purchase',
    cancelLabel: 'Cancel',
    body: <Friend user={recipient} />,
  });
  // Compared with true because a custom dialog's answer needn't be a boolean: whatever else it
  // resolves to counts as a refusal, so nothing is paid without a clear yes.
  return answer === true;
}

function Friend({ user }: { user: Ref<User> }) {
  const { username, displayName } = useRefValue(user);
  return (
    <View style={styles.column}>
      <AppText>You're sending a gift to the following friend.</AppText>
      <NoticeCard style={styles.card}>
        <UserAvatar user={user} size={48} />
        <AppText size={11}>{`@${username}`}</AppText>
        <AppText size={13} weight={700} align="center">
          {displayName}
        </AppText>
      </NoticeCard>
      <AppText>Double check that you're sending this to the correct friend.</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.md },
  card: { alignItems: 'center', gap: space.xs },
});
