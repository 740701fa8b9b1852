import { useState } from 'react';
import type { UserFollowLocation } from '@/core/analytics';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { isSignedInUser } from '@/models/signedInUser';
import { setUserFollowed } from '@/services/follows/follows';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

interface UserFollowButtonProps {
  user: Ref<User>;
  location: UserFollowLocation;
  block?: boolean;
  disabled?: boolean;
}

/** Follows a user, or stops that. Nobody can follow themselves. */
export function UserFollowButton({ user, location, ...look }: UserFollowButtonProps) {
  const [busy, setBusy] = useState(false);
  const { isSelf, isFollowing, displayName } = useReactive(() => {
    const { isFollowing, displayName } = user.value;
    return { isSelf: isSignedInUser(user.value), isFollowing, displayName };
  });
  if (isSelf) return null;
  const toggle = async () => {
    setBusy(true);
    await setUserFollowed(user, !isFollowing, location).catch((error) => showErrorGrowl(error));
    setBusy(false);
  };
  return (
    <AppButton
      {...look}
      label={isFollowing ? 'Following' : 'Follow'}
      accessibilityLabel={`${isFollowing ? 'Unfollow' : 'Follow'} ${displayName}`}
      icon={isFollowing ? 'check' : undefined}
      variant="outline"
      primary={!isFollowing}
      loading={busy}
      onPress={() => void toggle()}
    />
  );
}
