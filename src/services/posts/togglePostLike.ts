import { apiPath, apiRequest } from '@/core/api';
import { changeOptimistically } from '@/core/optimisticChange';
import { checkPayloadSuccess } from '@/core/payload';
import { Ref } from '@/core/ref';
import { currentUserRef } from '@/models/currentUser';
import type { EmberlitPost } from '@/models/post';
import { PostLike } from '@/models/postLike';
import { fetchPost } from './fetchPost';

type Like = Ref<PostLike | null>;

/** Likes the post, or takes the like back. Shows it at once; a refused request's error is thrown. */
export async function togglePostLike(post: Ref<EmberlitPost>): Promise<void> {
  const user = currentUserRef.peek()?.peek();
  if (!user) throw new Error('Only who is signed in can like a post.');
  const { id, userLike } = post.peek();
  const isLiked = userLike.peek() !== null;
  const wanted: Like = new Ref(isLiked ? null : provisionalLike(id, user.id));

  await changeOptimistically<Like>(post.peek(), 'like', {
    read: () => post.peek().userLike,
    to: wanted,
    show: (like) =>
      post.update((held) => {
        held.showLike(like);
        return held;
      }),
    send: async () => {
      const path = isLiked ? apiPath`/web/posts/unlike/${id}` : apiPath`/web/posts/like/${id}`;
      const answer = await apiRequest(path, { data: { timestamp: Date.now() } });
      if (answer.notProcessed === true) return wanted;
      checkPayloadSuccess(answer);
      return (!isLiked && PostLike.registerNullable(answer.emberlitPostLike)) || wanted;
    },
    reread: () => fetchPost({ postId: id }),
    isSame: (a, b) => (a.peek() === null) === (b.peek() === null),
  });
}

const provisionalLike = (postId: number, userId: number): PostLike =>
  PostLike.fromJson({
    id: 0,
    emberlit_post_id: postId,
    user_id: userId,
    added_on: Date.now(),
  });
