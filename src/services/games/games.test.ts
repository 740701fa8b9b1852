import { registerService } from '@/core/services';
import { answerAlways, siteAnswer } from '@/core/testing';
import { Game, ModelService } from '@/models';
import { transport } from '@/platform/transport';
import { GameOverview } from './GameOverview';

beforeEach(() => {
  registerService(new ModelService());
});

const media = [{ id: 1, media_type: 'image', media_item: { id: 2 } }, { media_type: 'song' }, 5];

test('counts are unknown until they are told, and a failure says where it was', async () => {
  const overview = new GameOverview(
    Game.register({ id: 7, developer: { id: 2 }, follower_count: 3 }),
  );
  const state = () => [
    overview.errors.issue.peek(),
    overview.extrasErrors.issue.peek(),
    overview.media.peek()?.length,
    overview.extras.peek()?.postCount,
  ];
  answerAlways(null);
  await overview.load();
  expect(state()).toEqual(['generalConnection', null, undefined, undefined]);

  const first = { game: { id: 7, follower_count: 4 }, mediaItems: media };
  jest.mocked(transport).mockResolvedValueOnce(siteAnswer(first));
  await overview.load();
  expect(state()).toEqual([null, 'generalConnection', 1, undefined]);
  expect(overview.game.peek().followerCount).toBe(4);

  answerAlways({ postCount: 12 });
  await overview.extrasErrors.retry();
  expect(state()).toEqual([null, null, 1, 12]);

  answerAlways(null);
  await overview.load();
  expect(state()).toEqual([null, null, 1, 12]);
});
