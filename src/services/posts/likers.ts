import { apiPath, apiRequest } from '@/core/api';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type Comment, type EmberlitPost, User } from '@/models';

export type Liked = { post: Ref<EmberlitPost> } | { comment: Ref<Comment> };

/** The users who like a post or a comment, page by page. */
export const likersOf = (liked: Liked) =>
  pageNumbers<Ref<User>>(async (page) => {
    const answer = await apiRequest(
      'post' in liked
        ? apiPath`/web/posts/likers/${liked.post.peek().id}?page=${page}`
        : apiPath`/comments/likers/${liked.comment.peek().id}?page=${page}`,
    );
    checkPayloadSuccess(answer);
    return { items: User.registerList(answer.users).peek() };
  });
