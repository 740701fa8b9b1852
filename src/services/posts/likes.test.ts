import { registerService } from '@/core/services';
import { EmberlitPost, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { analytics } from '@/platform/analytics';
import { transport } from '@/platform/transport';
import { FeedContext } from '../feeds/FeedContext';
import { toggleLikeInFeed } from './likes';

const headers = { 'content-type': ['application/json'] };

test.each<[string, status: number, isLiked: boolean, event: string]>([
  ['a like', 200, false, 'x_post_like'],
  ['a like taken back', 200, true, 'x_post_unlike'],
  ['a like that fails', 500, false, 'x_post_like_fail'],
  ['a like that stays although it was taken back', 500, true, 'x_post_unlike_fail'],
])('%s is measured once, with its feed', async (_what, status, isLiked, event) => {
  registerService(new ModelService());
  currentUserRef.set(User.register({ id: 1 }));
  const logged = jest.mocked(analytics.logEvent).mockClear();
  const text = JSON.stringify({ payload: { success: true } });
  jest.mocked(transport).mockResolvedValueOnce({ status, headers, text });
  const post = EmberlitPost.register({
    id: 5,
    user: { id: 7 },
    communities: [],
    user_like: isLiked ? { id: 3, added_on: 1 } : {},
  });
  await toggleLikeInFeed(post, FeedContext.forYou).catch(() => {});
  expect(post.peek().userLike.peek() !== null).toBe(status === 200 ? !isLiked : isLiked);
  expect(logged.mock.calls).toEqual([[event, { feed: 'fyp', location: 'PostLikeLocation.feed' }]]);
});
