import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { siteAnswer } from '@/core/testing';
import { Game, ModelService, Realm, User } from '@/models';
import { analytics } from '@/platform/analytics';
import { transport } from '@/platform/transport';
import { followUser, setGameFollowed, toggleRealmFollow, unfollowUser } from './follows';

const send = jest.mocked(transport);
const headers = { 'content-type': ['application/json'] };

/** The site answers in order; a number is a failure with that status. */
function answers(...list: (number | object)[]) {
  for (const answer of list) {
    const status = typeof answer === 'number' ? answer : 200;
    const text = JSON.stringify({ payload: typeof answer === 'number' ? {} : answer });
    send.mockResolvedValueOnce({ status, headers, text });
  }
}
const settle = () => new Promise((done) => setTimeout(done, 0));
const events = () => jest.mocked(analytics.logEvent).mock.calls.map(([name]) => name);

beforeEach(() => {
  registerService(new ModelService());
  jest.mocked(analytics.logEvent).mockClear();
  send.mockReset();
});

test('a follow shows at once and is taken back when the site refuses it', async () => {
  const ada = User.register({ id: 7, follower_count: 10 });
  const state = () => [ada.peek().isFollowing, ada.peek().followerCount];
  answers({ success: false });
  const follow = followUser(ada, 'userList');
  expect(state()).toEqual([true, 11]);
  await expect(follow).rejects.toThrow();
  expect([state(), events()]).toEqual([[false, 10], ['x_user_follow_fail']]);

  answers({}, 500);
  await followUser(ada, 'userList');
  await followUser(ada, 'userList');
  expect(send).toHaveBeenCalledTimes(2);
  await expect(unfollowUser(ada, 'userList')).rejects.toThrow();
  expect(state()).toEqual([true, 11]);
});

test('a realm is followed by its path', async () => {
  const realm = Realm.register({ id: 3, path: 'pixel art/..', follower_count: 1 });
  answers({ success: true });
  await toggleRealmFollow(realm, 'realmFullCard');
  expect(new URL(send.mock.calls[0]?.[0].url ?? '').pathname).toBe(
    '/site-api/web/realms/follow/pixel%20art%2F..',
  );
  expect(realm.peek()).toMatchObject({ isFollowing: true, followerCount: 2 });
});

test('a followed game counts one follower more, until the site refuses it', async () => {
  const game = Game.register({ id: 5, follower_count: 10, developer: { id: 7 } });
  const state = () => [game.peek().isFollowing, game.peek().followerCount];
  answers({ success: false }, {}, { success: false });
  const follow = setGameFollowed(game, true);
  expect(state()).toEqual([true, 11]);
  await expect(follow).rejects.toThrow();
  expect(state()).toEqual([false, 10]);

  await setGameFollowed(game, true);
  await setGameFollowed(game, true);
  // The site's answer to an unfollow is not asked for more than that it came.
  await setGameFollowed(game, false);
  expect(state()).toEqual([false, 10]);
  expect(send.mock.calls.map(([{ url }]) => new URL(url).pathname)).toEqual([
    '/site-api/web/library/games/add/followed',
    '/site-api/web/library/games/add/followed',
    '/site-api/web/library/games/remove/followed/5',
  ]);
  expect(events()).toEqual(['x_game_follow_fail', 'x_game_follow', 'x_game_unfollow']);
});

test.each(['while the site is told', 'once the site knows'])(
  'an answer from before a follow does not take it back, %s',
  async (when) => {
    const ada = User.register({ id: 7, follower_count: 10, is_following: false });
    const letGo = new Map<string, (answer: JsonMap) => void>();
    send.mockImplementation(
      ({ url }) => new Promise((go) => letGo.set(url, (answer) => go(siteAnswer(answer)))),
    );
    const answer = async (part: string, payload: JsonMap) => {
      for (const [url, go] of letGo) if (url.includes(part)) go(payload);
      await settle();
    };
    const posts = apiRequest('/posts').then(({ user }) => User.register(user));
    await settle();
    const follow = followUser(ada, 'userList');
    await settle();
    if (when === 'once the site knows') await answer('/follow/', { success: true });
    await answer('/posts', { user: { id: 7, follower_count: 10, is_following: false } });
    expect(ada.peek()).toMatchObject({ isFollowing: true, followerCount: 11 });

    await answer('/follow/', { success: true });
    await Promise.all([posts, follow]);
    // A request that starts from now on tells how things are.
    User.register({ id: 7, follower_count: 10, is_following: false });
    expect(ada.peek()).toMatchObject({ isFollowing: false, followerCount: 10 });
  },
);

test('a follow whose answer got lost is looked up', async () => {
  const user = { id: 7, follower_count: 10, is_following: false };
  const ada = User.register(user);
  send.mockImplementation(async ({ url }) => {
    if (url.includes('/follow/')) throw new Error('The connection was lost');
    return siteAnswer({ user: { ...user, follower_count: 11, is_following: true } });
  });
  await followUser(ada, 'userList');
  expect(ada.peek()).toMatchObject({ isFollowing: true, followerCount: 11 });
});
