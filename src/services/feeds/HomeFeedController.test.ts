import { registerService } from '@/core/services';
import { ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { remoteConfig } from '@/platform/remoteConfig';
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
