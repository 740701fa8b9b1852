/*
 * Drives the first startup service through app states and counts the logged events.
 */
import { AppState } from 'react-native';
import { registerService } from '@/core/services';
import { analytics } from '@/platform/analytics';
import { FirstStartupService } from './startupServices';

test('the app counts as opened when it starts, and each time that people return to it', () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const service = registerService(new FirstStartupService());
  // This is the handler given to the first addEventListener call, so the spy must stand before the
  // service is registered.
  const turnTo = listen.mock.calls[0]?.[1] as (state: string) => void;
  const opened = () => jest.mocked(analytics.logEvent).mock.calls.map(([name]) => name);
  service.onAppStarted();
  // A look at the system's own panels leaves the app open.
  for (const state of ['inactive', 'active', 'background']) turnTo(state);
  // The active state after inactive adds nothing; the one after background does.
  expect(opened()).toEqual(['app_open']);
  turnTo('active');
  expect(opened()).toEqual(['app_open', 'app_open']);
});
