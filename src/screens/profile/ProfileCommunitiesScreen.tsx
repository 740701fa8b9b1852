import { StyleSheet, View } from 'react-native';
import { CommunityTile } from '@/content/community/CommunityCard';
import { UserOwnedTitle } from '@/content/user/UserOwnedTitle';
import { UserThemed } from '@/content/user/UserThemed';
import type { ProfileSummary } from '@/services/profiles/ProfileSummary';
import { PageFrame } from '@/ui/layout/PageFrame';
import { GridLayout } from '@/ui/lists/GridLayout';
import { LoadMoreRow, PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { space } from '@/ui/theme/spacing';

/** The communities that a user is in: those that their profile told first, and soon all. */
export function ProfileCommunitiesScreen({ profile }: { profile: ProfileSummary }) {
  const { communities, theyAre } = useReactive(() => ({
    communities: profile.communities.value,
    theyAre: profile.communitiesAre.value,
  }));
  return (
    <UserThemed user={profile.user}>
      <PageFrame title={<UserOwnedTitle user={profile.user} title="Communities" />}>
        <PagedScrollView onRefresh={profile.loadAllCommunities}>
          {communities.length === 0 ? (
            <NoCommentsEmptyState message="This user hasn't joined any communities yet." />
          ) : (
            <View style={styles.grid}>
              <GridLayout
                items={communities}
                keyOf={(community) => community.peek().id}
                columns={4}
                rowSpacing={space.lg}
                columnSpacing={space.md}
                renderItem={(community) => <CommunityTile community={community} size={64} />}
              />
            </View>
          )}
          <LoadMoreRow
            isLoadingMore={theyAre === 'loading'}
            hasFailed={theyAre === 'failed'}
            loadMore={() => void profile.loadAllCommunities()}
          />
        </PagedScrollView>
      </PageFrame>
    </UserThemed>
  );
}

const styles = StyleSheet.create({ grid: { padding: space.md } });
