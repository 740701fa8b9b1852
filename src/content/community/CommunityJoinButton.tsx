import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { joinOrLeaveCommunity } from '@/services/communities/membership';
import { ToggleButton } from '@/ui/button/ToggleButton';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

interface CommunityJoinButtonProps {
  community: Ref<Community>;
  /** Says that it worked, where nothing else does. */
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
  const toggle = async () => {
    await joinOrLeaveCommunity(community);
    if (confirmsJoin && community.peek().isMember) {
      showGrowlSnackbar('success', { message: `Successfully joined the ${name} Community.` });
    }
  };
  return (
    <ToggleButton
      {...look}
      isOn={isMember}
      toggle={toggle}
      label={isMember ? 'Joined' : 'Join'}
      accessibilityLabel={`${isMember ? 'Leave' : 'Join'} ${name}`}
    />
  );
}
