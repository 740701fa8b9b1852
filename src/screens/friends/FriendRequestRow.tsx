import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { UserListItem } from '@/content/user/UserListItem';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { UserFriendship } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { acceptFriendRequest, removeFriendship } from '@/services/friends/friendRequests';
import { otherFriend } from '@/services/friends/friendshipWith';
import { AppButton } from '@/ui/button/AppButton';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';

/** A friend request, sent or received, with the buttons to answer it. */
export function FriendRequestRow({ friendship }: { friendship: Ref<UserFriendship> }) {
  const { other, name, createdOn, isReceived } = useReactive(() => {
    const other = otherFriend(friendship.value);
    const isReceived = isCurrentUser(friendship.value.targetUser.value);
    return {
      other,
      name: other.value.displayName,
      createdOn: friendship.value.createdOn,
      isReceived,
    };
  });
  const [busy, setBusy] = useState(false);
  const askAndRun = async (verb: string, run: () => Promise<void>) => {
    const message = `Are you sure you want to ${verb} this friend request?`;
    if (!(await showConfirmDialog({ message }))) return;
    setBusy(true);
    await run().catch((error) => showErrorGrowl(error));
    setBusy(false);
  };
  const accept = async () => {
    await acceptFriendRequest(friendship);
    showGrowlSnackbar('success', { message: `You are now friends with ${name}` });
  };
  const endVerb = isReceived ? 'reject' : 'cancel';
  return (
    <UserListItem
      user={other}
      detail={<RelativeTimeText date={createdOn} size={12} color="fgMuted" />}
      trailing={
        <View style={styles.answers}>
          {isReceived && (
            <AppButton
              icon="check"
              variant="solid"
              primary
              disabled={busy}
              accessibilityLabel={`Accept ${name}`}
              onPress={() => void askAndRun('accept', accept)}
            />
          )}
          <AppButton
            icon="remove"
            variant="outline"
            disabled={busy}
            accessibilityLabel={`${isReceived ? 'Reject' : 'Cancel the request to'} ${name}`}
            onPress={() => void askAndRun(endVerb, () => removeFriendship(friendship))}
          />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ answers: { flexDirection: 'row', gap: space.md } });
