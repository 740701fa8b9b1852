import { CommunityThumbnailImage } from '@/content/community/CommunityThumbnailImage';
import { DarkHeaderFeedPage } from '@/content/feed/DarkHeaderFeedPage';
import { GameThemed } from '@/content/game/GameThemed';
import { UserThemed } from '@/content/user/UserThemed';
import type { Ref } from '@/core/ref';
import type { Community, Game, Realm, User } from '@/models';
import type { FeedController } from '@/services/feeds/FeedController';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { OverlineTitle } from '@/ui/text/OverlineTitle';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';

/*
 * The pages that a tapped tile leads to. Each shows the feed of the page below it, so that both go
 * through the same posts.
 */

interface HandedOver {
  feed: FeedController;
}

export const ProfilePostsScreen = ({
  user,
  title,
  feed,
}: HandedOver & { user: Ref<User>; title: string }) => (
  <UserThemed user={user}>
    <DarkHeaderFeedPage title={title} feed={feed} />
  </UserThemed>
);

export const PostSearchScreen = ({ feed, query }: HandedOver & { query: string }) => (
  <DarkHeaderFeedPage
    name={`${query} - Posts`}
    title={
      <OverlineTitle
        leading={<AppIcon name="feed" size={24} />}
        overline="Search results"
        title="Posts"
      />
    }
    feed={feed}
  />
);

export function GamePostsScreen({ game, feed }: HandedOver & { game: Ref<Game> }) {
  const title = useReactive(() => game.value.title);
  return (
    <GameThemed game={game}>
      <DarkHeaderFeedPage name={`${title} - Posts`} feed={feed} />
    </GameThemed>
  );
}

export function RealmPostsScreen({ realm, feed }: HandedOver & { realm: Ref<Realm> }) {
  const { name, cover } = useReactive(() => {
    const { name, cover } = realm.value;
    return { name, cover };
  });
  const thumbnail = <CommunityThumbnailImage item={cover} height={36} radius="sm" />;
  return (
    <DarkHeaderFeedPage
      name={`${name} - Posts`}
      title={<OverlineTitle leading={thumbnail} overline={name} title="Posts" />}
      feed={feed}
    />
  );
}

export function ChannelPostsScreen({
  community,
  title,
  feed,
}: HandedOver & { community: Ref<Community>; title: string }) {
  const theme = useReactive(() => community.value.theme);
  return (
    <AppThemeBuilder themeRef={theme}>
      <DarkHeaderFeedPage title={title} feed={feed} />
    </AppThemeBuilder>
  );
}
