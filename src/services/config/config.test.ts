/*
 * Checks how an option's value is chosen from override, toggle, remote value and default, and what
 * engagement logging sends to analytics. Toggle answers are queued on the mocked transport and
 * pass through the real fetch code into the shared toggle map. The options and that map live as
 * long as the module, so a test that sets an override has to take it back.
 */
import { registerService } from '@/core/services';
import { ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { analytics } from '@/platform/analytics';
import { remoteConfig } from '@/platform/remoteConfig';
import { transport } from '@/platform/transport';
import { fetchFeatureToggles } from './featureToggles';
import {
  appFeedbackLaunchDelay,
  appGifting,
  clearEngagementLog,
  featureToggleOptions,
  fypExperiment,
  modValuesEnabled,
  RemoteConfigOption,
} from './options';

/**
 * Overrides count only while a staff user is signed in, and permission level 3 is enough for that.
 */
const signInStaff = () => {
  registerService(new ModelService());
  currentUserRef.set(User.register({ id: 1, permission_level: 3 }));
};

const send = jest.mocked(transport);
const engagements = () =>
  jest
    .mocked(analytics.logEvent)
    .mock.calls.filter(([name]) => name === 'x_experiment_engagement')
    .map(([, parameters]) => parameters);

/**
 * Queues an answer for one request only, so it has to be called before each fetch.
 */
function answerToggles(payload: Record<string, unknown>, status = 200) {
  const headers = { 'content-type': ['application/json'] };
  send.mockResolvedValueOnce({ status, headers, text: JSON.stringify({ payload }) });
}

afterEach(() => {
  jest.restoreAllMocks();
  // Signing out also makes overrides inactive for the next test.
  currentUserRef.set(null);
});

test("staff's override wins over the toggle, that over the remote value, that over the default", async () => {
  expect([appGifting.value, appFeedbackLaunchDelay.value]).toEqual([false, 3]);
  jest.mocked(remoteConfig.getBool).mockReturnValue(false);
  jest.mocked(remoteConfig.getNumber).mockReturnValue(7);
  // The delay takes whole numbers, so a toggle of true doesn't fit its kind and the remote 7
  // stands. Gifting is a boolean, so its toggle beats the remote false.
  answerToggles({ app_gifting: true, app_feedback_launch_delay: true });
  await fetchFeatureToggles(featureToggleOptions, { replace: true, force: true });
  expect([appGifting.value, appFeedbackLaunchDelay.value]).toEqual([true, 7]);

  // Nobody is signed in yet, so the 5 is held but has no effect until signInStaff.
  appFeedbackLaunchDelay.setOverride(5);
  expect(appFeedbackLaunchDelay.value).toBe(7);
  signInStaff();
  expect(appFeedbackLaunchDelay.value).toBe(5);
  modValuesEnabled.set(false);
  expect(appFeedbackLaunchDelay.value).toBe(7);
  modValuesEnabled.set(true);
  appFeedbackLaunchDelay.setOverride(null);
});

test('toggles count as on only when they are true, and survive a failed refresh', async () => {
  answerToggles({ app_gifting: 'yes' });
  await fetchFeatureToggles(featureToggleOptions, { replace: false, force: true });
  expect(appGifting.value).toBe(false);
  answerToggles({ app_gifting: true });
  await fetchFeatureToggles(featureToggleOptions, { replace: false, force: true });
  // The request throws before anything is stored, so even replace doesn't clear the toggles. It
  // also resets the time of the last fetch to null.
  answerToggles({}, 500);
  await fetchFeatureToggles(featureToggleOptions, { replace: true, force: true });
  expect(appGifting.value).toBe(true);

  send.mockClear();
  // Without force, the first round still asks for the toggle because the failure above left it
  // without a fetch time. The second comes within its 60,000 ms and sends a request with no
  // fields.
  for (const _ of ['again', 'known']) {
    answerToggles({});
    await fetchFeatureToggles([appGifting], { replace: false });
  }
  expect(send.mock.calls.map(([{ body }]) => body)).toEqual([
    '{"_fields":{"app_gifting":true}}',
    '{"_fields":{}}',
  ]);
});

test('an engagement is told once in five minutes, and again after an override', () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(1_000_000);
  jest.mocked(analytics.logEvent).mockClear();
  clearEngagementLog();
  fypExperiment.logEngagement();
  fypExperiment.logEngagement();
  signInStaff();
  // Setting an override deletes the option's log entry, so the next engagement is told although
  // the clock stands still.
  fypExperiment.setOverride('cats');
  fypExperiment.logEngagement();
  // One millisecond past the 300,000 ms spacing, so the fourth call is told again.
  clock.mockReturnValue(1_000_000 + 300_001);
  fypExperiment.logEngagement();
  expect(engagements()).toEqual([
    { exp_fyp_experiment: 'default' },
    { exp_fyp_experiment: 'overridden-cats' },
    { exp_fyp_experiment: 'overridden-cats' },
  ]);
  fypExperiment.setOverride(null);
});

test('long keys and values are cut to what analytics takes', () => {
  jest.mocked(analytics.logEvent).mockClear();
  new RemoteConfigOption({
    key: 'k'.repeat(40),
    kind: { is: (value) => typeof value === 'string', readRemote: () => 'v'.repeat(120) },
    defaultValue: '',
    description: '',
  }).logEngagement();
  // The name keeps 35 of the key's 40 characters after the prefix, and the value 95 of its 120.
  expect(engagements()).toEqual([{ [`exp_${'k'.repeat(35)}`]: 'v'.repeat(95) }]);
});
