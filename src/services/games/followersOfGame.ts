import { apiPath, apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type Game, User } from '@/models';

export const followersOfGame = (game: Ref<Game>): PagedList<Ref<User>> =>
  new PagedList(
    pageNumbers(async (page) => {
      const path = apiPath`/web/discover/games/followers/${game.peek().id}?page=${page}`;
      const { users } = await apiRequest(path);
      return { items: User.registerList(users).peek(), received: getPayloadList(users).length };
    }),
    { keyOf: (follower) => follower },
  );
