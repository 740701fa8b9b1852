import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PagedUserList } from '@/content/user/PagedUserList';
import { UserThemed } from '@/content/user/UserThemed';
import type { Ref } from '@/core/ref';
import { User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import type { FollowsArgs } from '@/pages/profiles';
import { fetchUser } from '@/services/profiles/fetchUser';
import { followsList, type ProfileFollowsScreenTab } from '@/services/profiles/userLists';
import { formatCount } from '@/ui/format/counts';
import { PageFrame } from '@/ui/layout/PageFrame';
import { type TabPage, TabPages } from '@/ui/pager/TabPages';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

export const ProfileFollowsScreen = ({ user, id, tab }: FollowsArgs) => (
  <ModelPageLoader
    type={User}
    id={id}
    known={user}
    fetch={() => fetchUser({ id })}
    builder={(found) => <ProfileFollows user={found} tab={tab} />}
  />
);

interface ProfileFollowsProps {
  user: Ref<User>;
  tab: ProfileFollowsScreenTab;
}

/** The users that somebody follows, and their followers. */
function ProfileFollows({ user, tab }: ProfileFollowsProps) {
  const { username, followingCount, followerCount } = useReactive(() => user.value);
  const tabs = [
    followsTab(user, 'following', 'Following', followingCount),
    followsTab(user, 'followers', 'Followers', followerCount),
  ];
  return (
    <UserThemed user={user}>
      <PageFrame title={`@${username}`}>
        <TabPages name={`@${username}`} tabs={tabs} initial={tab} />
      </PageFrame>
    </UserThemed>
  );
}

const followsTab = (
  user: Ref<User>,
  key: ProfileFollowsScreenTab,
  label: string,
  total: number,
): TabPage => ({
  key,
  label,
  count: formatCount(total),
  draw: (isSelected) => (
    <View style={styles.label}>
      <AppText size={15} weight={700} color={isSelected ? 'foreground' : 'fgMuted'}>
        {label}
      </AppText>
      <AppText size={10} color="fgMuted">
        {formatCount(total)}
      </AppText>
    </View>
  ),
  page: <ProfileFollowsList user={user} tab={key} />,
});

function ProfileFollowsList({ user, tab }: { user: Ref<User>; tab: ProfileFollowsScreenTab }) {
  const [list] = useState(() => followsList(user, tab));
  const isOwn = useReactive(() => isCurrentUser(user.value));
  return (
    <PagedUserList
      list={list}
      showFollow
      empty={<NoCommentsEmptyState message={emptyText(tab, isOwn)} />}
    />
  );
}

function emptyText(tab: ProfileFollowsScreenTab, isOwn: boolean): string {
  if (tab === 'followers') return isOwn ? 'Nobody follows you yet.' : 'Nobody follows them yet.';
  return isOwn ? "You aren't following anyone yet." : "This user isn't following anyone yet.";
}

const styles = StyleSheet.create({
  label: { flexDirection: 'row', alignItems: 'baseline', gap: space.xs },
});
