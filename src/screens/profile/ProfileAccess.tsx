import { type ReactNode, useEffect, useState } from 'react';
import { UserThemed } from '@/content/user/UserThemed';
import { useLookBehindBlock } from '@/content/user/useLookBehindBlock';
import type { Ref } from '@/core/ref';
import { getService } from '@/core/services';
import type { User } from '@/models';
import { GridService } from '@/realtime/grid/service';
import { fetchUserWithFriendship } from '@/services/profiles/fetchUser';
import { ProfileSummary } from '@/services/profiles/ProfileSummary';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { BannedProfile } from './BannedProfile';
import { BlockedProfileCover } from './BlockedProfileCover';

interface ProfileAccessProps {
  user: Ref<User>;
  builder: (profile: ProfileSummary) => ReactNode;
}

/** Shows a profile, unless its user is banned. Before that of a blocked user it asks. */
export const ProfileAccess = ({ user, builder }: ProfileAccessProps) => (
  <UserThemed user={user}>
    <Access user={user} builder={builder} />
  </UserThemed>
);

function Access({ user, builder }: ProfileAccessProps) {
  const [profile] = useState(() => new ProfileSummary(user));
  useEffect(() => void profile.load(), [profile]);
  const { isBanned, isBlocked } = useReactive(() => user.value);
  const [isWanted, want] = useLookBehindBlock(isBlocked);
  useEffect(() => {
    // They may have answered a friend request while the app was away.
    const catchUp = () => void fetchUserWithFriendship(user).catch(() => {});
    return getService(GridService).onReconnected(catchUp);
  }, [user]);
  if (isBanned) return <BannedProfile user={user} />;
  if (isBlocked && !isWanted) return <BlockedProfileCover onProceed={want} />;
  return builder(profile);
}
