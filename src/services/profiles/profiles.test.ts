import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { answerAlways, answerPaths, siteAnswer } from '@/core/testing';
import { ModelService, User } from '@/models';
import { transport } from '@/platform/transport';
import { ProfileSummary } from './ProfileSummary';
import { parseOwnSupport, parseTopSupporters } from './supporters';
import { TrophyCollection } from './TrophyCollection';

beforeEach(() => {
  registerService(new ModelService());
});

const summary = { user: { id: 7, follower_count: 12 }, communities: [{ id: 5 }] };

test('a late answer never replaces the whole list of communities', async () => {
  const profile = new ProfileSummary(User.register({ id: 7, username: 'ada' }));
  const shown = () => profile.communities.peek().map((community) => community.peek().id);
  answerPaths({ '/mobile/user': summary, '/communities/': null });
  await profile.load();
  await profile.loadAllCommunities();
  expect([shown(), profile.communitiesAre.peek()]).toEqual([[5], 'failed']);

  let answer = () => {};
  jest.mocked(transport).mockImplementation(({ url }) =>
    url.includes('/mobile/user')
      ? new Promise((resolve) => {
          answer = () => resolve(siteAnswer(summary));
        })
      : Promise.resolve(siteAnswer({ communities: [{ id: 5 }, { id: 6 }] })),
  );
  const late = profile.load();
  await profile.loadAllCommunities();
  answer();
  await late;
  expect([shown(), profile.communitiesAre.peek()]).toEqual([[5, 6], 'all']);
});

test('a summary that fails leaves what is known, and says so only when that is little', async () => {
  const profile = new ProfileSummary(User.register({ id: 7, follower_count: 3 }));
  answerAlways(null);
  await profile.load();
  expect([profile.errors.issue.peek(), profile.details.peek()]).toEqual([
    'generalConnection',
    null,
  ]);
  answerAlways(summary);
  await profile.load();
  expect([profile.errors.issue.peek(), profile.user.peek().followerCount]).toEqual([null, 12]);
  answerAlways(null);
  await profile.load();
  expect([profile.errors.issue.peek(), profile.details.peek()?.siteTrophyCount]).toEqual([null, 0]);
  answerAlways({});
  const nobody = new ProfileSummary(User.register({ id: 8 }));
  await nobody.load();
  expect(nobody.errors.issue.peek()).toBe('notFound');
});

test('only support that makes sense is shown', () => {
  const entries = [{ value: -1, user: { id: 1 } }, { value: 5, user: {} }, { value: '5' }, 5];
  expect(parseTopSupporters([...entries, { value: 0, user: { id: 2 } }])).toMatchObject([
    { value: 0, user: User.register({ id: 2 }) },
  ]);
  expect(parseOwnSupport({ lastPeriod: 1, total: '2' })).toEqual({ lastPeriod: 0, total: 0 });
  expect(parseOwnSupport({ lastPeriod: 0, total: 2 })).toEqual({ lastPeriod: 0, total: 2 });
});

test('trophies are listed by game, each list from where it ends', async () => {
  const trophies = new TrophyCollection(User.register({ id: 7, username: 'ada' }), {
    site: 0,
    game: 1,
  });
  const page = (first: number): JsonMap[] =>
    Array.from({ length: 12 }, (_, i) => ({ id: first + i, logged_on: 9000 }));
  const games = [
    { id: 4, title: 'Moss', trophyCount: 2 },
    { title: 'No id', trophyCount: 1 },
    { id: 5, title: 'No count' },
  ];
  const question = answerAlways({ gameTrophies: page(1), gameTrophyCount: 15, trophyGames: games });
  await trophies.gameTrophies(null).refresh();
  expect(trophies.counts.peek()).toEqual({ site: 0, game: 15 });
  expect(trophies.games.peek()).toMatchObject([{ id: 4, title: 'Moss', count: 2 }]);

  await trophies.gameTrophies(null).loadMore();
  expect(question()._fields).toEqual({ gameTrophies: { perPage: 12, pos: '9000' } });
  await trophies.gameTrophies(4).refresh();
  expect(question()._fields).toMatchObject({ gameTrophies: { perPage: 12, gameId: 4 } });
});
