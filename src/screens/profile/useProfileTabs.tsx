import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { usePostTiles } from '@/content/feed/usePostTiles';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { openProfilePostsPage } from '@/pages/profiles';
import type { FeedController } from '@/services/feeds/FeedController';
import { ProfileFeeds, type ProfileTab } from '@/services/profiles/ProfileFeeds';
import { type FoldingTab, listTab } from '@/ui/folding/FoldingTab';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/**
 * The tabs of a profile: the user's posts and, as far as the reader may see them, their likes and
 * drafts.
 */
export function useProfileTabs(
  user: Ref<User>,
  selected: ProfileTab,
): [FoldingTab, ...FoldingTab[]] {
  const [feeds] = useState(() => new ProfileFeeds(user));
  useEffect(() => () => feeds.dispose(), [feeds]);
  useEffect(() => feeds.open(selected), [feeds, selected]);
  const { isOwn, showsLikes } = useReactive(() => ({
    isOwn: isCurrentUser(user.value),
    showsLikes: user.value.likedPostsEnabled,
  }));

  const tilesOf = (title: string, feed: FeedController | null, emptyText: string) => ({
    feed,
    openFeed: () => void (feed && openProfilePostsPage({ user, title, feed })),
    emptyText,
  });
  const nobody = (done: string) =>
    isOwn ? `You haven't ${done} anything yet.` : `This user hasn't ${done} anything yet.`;
  const posts = usePostTiles(tilesOf('Posts', feeds.posts, nobody('posted')));
  const liked = usePostTiles({
    ...tilesOf('Liked posts', useRefValue(feeds.liked), nobody('liked')),
    showsUser: true,
  });
  const drafts = usePostTiles(
    tilesOf('Draft posts', useRefValue(feeds.drafts), 'You have no draft posts.'),
  );

  const tabs: [FoldingTab, ...FoldingTab[]] = [listTab({ key: 'posts', label: 'Posts', ...posts })];
  if (isOwn || showsLikes) {
    const above = !showsLikes && (
      <AppText color="fgMuted" align="center" style={styles.note}>
        You've made your liked posts private, so only you can see this.
      </AppText>
    );
    tabs.push(listTab({ key: 'liked', label: 'Liked Posts', above, ...liked }));
  } else if (selected === 'liked') {
    // They became private while the reader looked at them.
    const above = <NoCommentsEmptyState message="This user has made their liked posts private." />;
    tabs.push({ key: 'liked', label: 'Liked Posts', above });
  }
  if (isOwn) tabs.push(listTab({ key: 'drafts', label: 'Draft Posts', ...drafts }));
  return tabs;
}

const styles = StyleSheet.create({ note: { padding: space.md } });
