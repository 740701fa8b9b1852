import type { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { siteAnswer } from '@/core/testing';
import { EmberlitPost, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { transport } from '@/platform/transport';
import { togglePostLike } from './togglePostLike';

const ada = { id: 1, username: 'ada' };
const leastPost = { id: 5, user: ada, communities: [] };

beforeEach(() => {
  registerService(new ModelService());
  currentUserRef.set(User.register(ada));
});

describe('liking a post', () => {
  const answers: ((answer: Record<string, unknown> | Error) => void)[] = [];

  beforeEach(() => {
    answers.length = 0;
    jest.mocked(transport).mockImplementation(
      () =>
        new Promise((resolve, reject) =>
          answers.push((answer) => {
            if (answer instanceof Error) return reject(answer);
            resolve(siteAnswer(answer));
          }),
        ),
    );
  });

  const settle = () => new Promise((resolve) => setTimeout(resolve, 0));

  const look = (post: Ref<EmberlitPost>) => [
    post.value.likeCount,
    post.value.userLike.value?.id ?? null,
  ];

  test('shows at once, and then is what the site made of it', async () => {
    const post = EmberlitPost.register({ ...leastPost, like_count: 3 });
    const done = togglePostLike(post);
    expect(look(post)).toEqual([4, 0]);

    await settle();
    answers[0]?.({ success: true, emberlitPostLike: { id: 77 } });
    await done;

    expect(look(post)).toEqual([4, 77]);
  });

  test('stays when a feed tells how it was before', async () => {
    const older = { ...leastPost, like_count: 3, user_like: null };
    const newer = { ...leastPost, like_count: 4, user_like: { id: 77 } };
    const post = EmberlitPost.register(older);
    const done = togglePostLike(post);
    for (const map of [older, newer, older]) {
      EmberlitPost.register(map);
      expect(post.peek()).toMatchObject({ likeCount: 4 });
      expect(post.peek().userLike.peek()).not.toBeNull();
    }
    await settle();
    answers[0]?.({ success: true, emberlitPostLike: { id: 77 } });
    await done;
    expect(look(post)).toEqual([4, 77]);
  });

  test('twice without a connection ends as it was', async () => {
    const post = EmberlitPost.register({ ...leastPost, like_count: 3 });
    const taps = [togglePostLike(post), togglePostLike(post)].map((tap) =>
      tap.catch(() => 'refused'),
    );
    expect(look(post)).toEqual([3, null]);

    await settle();
    for (const answer of answers) answer(new Error('offline'));
    await settle();
    // Nor can it be looked up.
    answers.at(-1)?.(new Error('offline'));

    expect(await Promise.all(taps)).toEqual(['refused', 'refused']);
    expect(look(post)).toEqual([3, null]);
  });

  test('has worked where only the answer got lost', async () => {
    const post = EmberlitPost.register({ ...leastPost, like_count: 3 });
    const done = togglePostLike(post);
    await settle();
    answers[0]?.(new Error('offline'));
    await settle();
    answers[1]?.({ post: { ...leastPost, like_count: 4, user_like: { id: 77 } } });
    await done;
    expect(look(post)).toEqual([4, 77]);
  });

  test('a refused unlike brings back the like that was there', async () => {
    const post = EmberlitPost.register({ ...leastPost, like_count: 3, user_like: { id: 8 } });
    const done = togglePostLike(post);
    expect(look(post)).toEqual([2, null]);

    await settle();
    answers[0]?.({ success: false });

    await expect(done).rejects.toThrow('Success was false');
    expect(look(post)).toEqual([3, 8]);
  });

  test('needs someone who likes', async () => {
    currentUserRef.set(null);
    const post = EmberlitPost.register(leastPost);
    await expect(togglePostLike(post)).rejects.toThrow();
    expect(look(post)).toEqual([0, null]);
  });
});
