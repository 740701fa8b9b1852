import { useEffect, useState } from 'react';
import { UserThemed } from '@/content/user/UserThemed';
import { useLookBehindBlock } from '@/content/user/useLookBehindBlock';
import type { Ref } from '@/core/ref';
import { User } from '@/models';
import { signedInUser } from '@/models/signedInUser';
import type { UserTarget } from '@/pages/profiles';
import { fetchUser } from '@/services/profiles/fetchUser';
import { ProfileSummary } from '@/services/profiles/ProfileSummary';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { BannedProfile } from './BannedProfile';
import { BlockedProfileCover } from './BlockedProfileCover';
import { Profile } from './Profile';

export const ProfileScreen = ({ user, ...name }: UserTarget) => (
  <ModelPageLoader
    type={User}
    id={name.id}
    known={user}
    fetch={() => fetchUser(name)}
    builder={(found) => <ProfilePage user={found} />}
  />
);

export function MyProfileScreen() {
  const user = useRefValue(signedInUser);
  return user && <ProfilePage user={user} />;
}

const ProfilePage = ({ user }: { user: Ref<User> }) => (
  <UserThemed user={user}>
    <Access user={user} />
  </UserThemed>
);

/** What a reader gets to see of a user: everything, a question first, or that there is nothing. */
function Access({ user }: { user: Ref<User> }) {
  const [profile] = useState(() => new ProfileSummary(user));
  useEffect(() => void profile.load(), [profile]);
  const { isBanned, isBlocked } = useReactive(() => user.value);
  const [isWanted, want] = useLookBehindBlock(isBlocked);
  if (isBanned) return <BannedProfile user={user} />;
  if (isBlocked && !isWanted) return <BlockedProfileCover onProceed={want} />;
  return <Profile profile={profile} />;
}
