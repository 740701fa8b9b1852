import { registerService } from '@/core/services';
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
