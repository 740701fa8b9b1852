import type { Ref } from '@/core/ref';
import { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import type { UserTarget } from '@/pages/profiles';
import { fetchUser } from '@/services/profiles/fetchUser';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { Profile } from './Profile';
import { ProfileAccess } from './ProfileAccess';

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
  const user = useRefValue(currentUserRef);
  return user && <ProfilePage user={user} />;
}

const ProfilePage = ({ user }: { user: Ref<User> }) => (
  <ProfileAccess user={user} builder={(profile) => <Profile profile={profile} />} />
);
