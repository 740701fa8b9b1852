/*
 * Makes a paged list of the users who gave one emoji to a target. The target's type name and id
 * are read once, when the list is made, and go into the request for each page. A page's answer
 * passes the success check before its users are registered.
 */
import { apiPath, apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { User } from '@/models';
import type { ReactionTarget } from './toggleReaction';

/** The users who gave one emoji to a comment or a message, page by page. */
export function reactedUsers(
  target: ReactionTarget,
  emojiId: number,
  perPage: number,
): PagedList<Ref<User>> {
  const { typeName, id } = target.peek();
  return new PagedList(
    pageNumbers(async (page) => {
      const answer = await apiRequest(
        apiPath`/web/reactions/for-resource?resource=${typeName}&resourceId=${id}&emojiId=${emojiId}&page=${page}&perPage=${perPage}`,
      );
      checkPayloadSuccess(answer);
      return { items: User.registerList(answer.users).peek() };
    }),
    { keyOf: (user) => user },
  );
}
