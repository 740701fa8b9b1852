/*
 * Ties a toggle button to the follow state of a user. A press asks setUserFollowed for the
 * opposite of the state last rendered and passes `location` along.
 */
import type { UserFollowLocation } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { setUserFollowed } from '@/services/follows/follows';
import { ToggleButton } from '@/ui/button/ToggleButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

interface UserFollowButtonProps {
  user: Ref<User>;
  location: UserFollowLocation;
  block?: boolean;
  disabled?: boolean;
}

/** Follows a user, or stops that. Nobody can follow themselves. */
export function UserFollowButton({ user, location, ...look }: UserFollowButtonProps) {
  const { isSelf, isFollowing, displayName } = useReactive(() => {
    const { isFollowing, displayName } = user.value;
    return { isSelf: isCurrentUser(user.value), isFollowing, displayName };
  });
  // This return has to stay below the hook, as React needs the same hooks in the same order on
  // each render.
  if (isSelf) return null;
  // `look` is spread first, so it can't replace the props set here. The visible label names the
  // state, the spoken one adds the action and the name.
  return (
    <ToggleButton
      {...look}
      isOn={isFollowing}
      toggle={() => setUserFollowed(user, !isFollowing, location)}
      label={isFollowing ? 'Following' : 'Follow'}
      accessibilityLabel={`${isFollowing ? 'Following, unfollow' : 'Follow'} ${displayName}`}
    />
  );
}
