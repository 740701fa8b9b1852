import { registerService } from '@/core/services';
import { answerAlways } from '@/core/testing';
import { Game, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { remoteConfig } from '@/platform/remoteConfig';
import { setGameFollowed } from '@/services/follows/follows';
import { ShellStore } from '@/services/shell/ShellStore';
import { featureToggles, fypExperiment } from '../config/options';
import { HomeFeedController } from './HomeFeedController';

test('only what staff set starts the feed over that somebody reads', () => {
  jest.useFakeTimers();
  registerService(new ModelService());
  currentUserRef.set(User.register({ id: 1, permission_level: 3 }));
  const store = new ShellStore();
  const startOver = jest.spyOn(HomeFeedController.of(store).feedOf('recommended'), 'startOver');

  jest.mocked(remoteConfig.getString).mockReturnValue('late');
  featureToggles.update((toggles) => toggles);
  jest.advanceTimersByTime(1000);
  expect(startOver).not.toHaveBeenCalled();

  for (const text of ['c', 'ca', 'cats']) fypExperiment.setOverride(text);
  jest.advanceTimersByTime(1000);
  expect(startOver).toHaveBeenCalledTimes(1);
  store.dispose();
  jest.useRealTimers();
});

test('whoever follows a game finds its posts in a feed that was empty', async () => {
  registerService(new ModelService());
  answerAlways({ success: true, items: [] });
  const store = new ShellStore();
  const feed = HomeFeedController.of(store).feedOf('following');
  await feed.reload();
  const refresh = jest.spyOn(feed.list, 'refresh');
  await setGameFollowed(Game.register({ id: 5, developer: { id: 7 } }), true);
  expect(refresh).toHaveBeenCalledTimes(1);
  store.dispose();
});
