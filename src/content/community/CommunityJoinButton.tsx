/*
 * Shows whether the user is a member of a community and toggles that on a press. With confirmsJoin
 * the press goes through joinCommunityWithToast, which makes the same request and adds a message
 * after joining; the other props pass straight to the toggle button.
 */
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { joinOrLeaveCommunity } from '@/services/communities/membership';
import { ToggleButton } from '@/ui/button/ToggleButton';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

interface CommunityJoinButtonProps {
  community: Ref<Community>;
  /** Tells the user that joining worked, where the page shows no sign of it. */
  confirmsJoin?: boolean;
  disabled?: boolean;
  block?: boolean;
}

export function CommunityJoinButton({
  community,
  confirmsJoin = false,
  ...look
}: CommunityJoinButtonProps) {
  const { isMember, name } = useReactive(() => {
    const { isMember, name } = community.value;
    return { isMember, name };
  });
  return (
    <ToggleButton
      {...look}
      isOn={isMember}
      toggle={() =>
        confirmsJoin ? joinCommunityWithToast(community) : joinOrLeaveCommunity(community)
      }
      label={isMember ? 'Joined' : 'Join'}
      accessibilityLabel={`${isMember ? 'Joined, leave' : 'Join'} ${name}`}
    />
  );
}

async function joinCommunityWithToast(community: Ref<Community>): Promise<void> {
  // A rejection passes on to the toggle button, and no message appears.
  await joinOrLeaveCommunity(community);
  // The request above serves for joining and leaving, so the membership is read afresh to tell
  // which it was. After leaving, isMember is false and the function ends without a message.
  const { isMember, name } = community.peek();
  if (!isMember) return;
  showGrowlSnackbar('success', { message: `Successfully joined the ${name} Community.` });
}
