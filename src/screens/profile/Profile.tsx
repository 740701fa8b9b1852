import { useState } from 'react';
import { UserHeaderPicture } from '@/content/user/UserHeaderPicture';
import { UserMenuButton } from '@/content/user/UserMenuButton';
import type { ProfileTab } from '@/services/profiles/ProfileFeeds';
import type { ProfileSummary } from '@/services/profiles/ProfileSummary';
import { FoldingPage } from '@/ui/folding/FoldingPage';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { ProfileHeader } from './ProfileHeader';
import { useProfileTabs } from './useProfileTabs';

/** Somebody's stage: who they are, and under it what they posted. */
export function Profile({ profile }: { profile: ProfileSummary }) {
  const { user } = profile;
  const [selected, select] = useState<ProfileTab>('posts');
  const tabs = useProfileTabs(user, selected);
  const displayName = useReactive(() => user.value.displayName);
  const issue = useRefValue(profile.errors.issue);
  return (
    <FoldingPage
      title={displayName}
      actions={<UserMenuButton user={user} />}
      picture={<UserHeaderPicture user={user} />}
      header={<ProfileHeader profile={profile} />}
      tabs={
        issue
          ? [
              {
                key: 'failed',
                label: 'Profile',
                above: <ApiErrorView controller={profile.errors} issue={issue} />,
              },
            ]
          : tabs
      }
      selected={selected}
      onSelect={(key) => select(key as ProfileTab)}
      onRefresh={profile.load}
    />
  );
}
