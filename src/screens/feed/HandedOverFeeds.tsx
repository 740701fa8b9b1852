import { FeedPage } from '@/content/feed/FeedPage';
import { GameThemed } from '@/content/game/GameThemed';
import { UserThemed } from '@/content/user/UserThemed';
import type { Ref } from '@/core/ref';
import type { Community, Game, Realm, User } from '@/models';
import type { FeedController } from '@/services/feeds/FeedController';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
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
    <FeedPage title={title} feed={feed} />
  </UserThemed>
);

export const SearchPostsScreen = ({ feed }: HandedOver) => (
  <FeedPage title="Search results" feed={feed} />
);

export const GamePostsScreen = ({ game, feed }: HandedOver & { game: Ref<Game> }) => (
  <GameThemed game={game}>
    <FeedPage feed={feed} />
  </GameThemed>
);

export function RealmPostsScreen({ realm, feed }: HandedOver & { realm: Ref<Realm> }) {
  const name = useReactive(() => realm.value.name);
  return <FeedPage title={name} feed={feed} />;
}

export function ChannelPostsScreen({
  community,
  title,
  feed,
}: HandedOver & { community: Ref<Community>; title: string }) {
  const theme = useReactive(() => community.value.theme);
  return (
    <AppThemeBuilder themeRef={theme}>
      <FeedPage title={title} feed={feed} />
    </AppThemeBuilder>
  );
}
