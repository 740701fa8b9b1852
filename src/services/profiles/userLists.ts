import { apiPath, apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Game, User } from '@/models';
import { isCurrentUser } from '@/models/currentUser';

export type ProfileFollowsScreenTab = 'following' | 'followers';

/** The users that somebody follows, or their followers. */
export function followsList(user: Ref<User>, tab: ProfileFollowsScreenTab): PagedList<Ref<User>> {
  const isOwn = tab === 'following' && isCurrentUser(user.peek());
  return new PagedList(
    pageNumbers(
      async (page) => {
        const path = apiPath`/web/profile/${tab}/@${user.peek().username}?page=${page}`;
        const { users } = await apiRequest(path);
        return { items: User.registerList(users).peek(), received: getPayloadList(users).length };
      },
      // Those whom the user unfollows stay in sight, to be followed again.
      { isListed: (followed) => !isOwn || followed.peek().isFollowing },
    ),
    { keyOf: (follower) => follower },
  );
}

/** The games that a user makes, the hottest first. */
export const developedGames = (user: Ref<User>): PagedList<Ref<Game>> =>
  new PagedList(
    pageNumbers(async (page) => {
      const further = page > 1 ? apiPath`&page=${page}` : '';
      const first = apiPath`/web/library/games/developer/@${user.peek().username}?section=hot`;
      const { developer, games } = await apiRequest(first + further);
      User.registerNullable(developer);
      return { items: Game.registerList(games).peek(), received: getPayloadList(games).length };
    }),
    { keyOf: (game) => game },
  );
