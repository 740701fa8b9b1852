/*
 * Tests the push settings form against a mocked transport, from loading through editing to the
 * body that is sent.
 */
import { transport } from '@/platform/transport';
import { describePushSetting, makePushSettingsForm } from './pushSettingsForm';

const send = jest.mocked(transport);

/**
 * Queues one successful response, so it has to be called before each request that a test sets off.
 */
function answer(payload: object) {
  const headers = { 'content-type': ['application/json'] };
  send.mockResolvedValueOnce({ status: 200, headers, text: JSON.stringify({ payload }) });
}

test('saved settings come first, new ones are on, and all are sent under their names', async () => {
  const { form, switches } = makePushSettingsForm();
  answer({
    allSettings: ['likes', 'quests', 'setting_follows', 'game_jams'],
    settings: { id: 7, quests: false, setting_follows: null },
  });
  await form.load();
  // Index 2 is likes: the two saved settings, quests and follows, come first. Likes would be on as
  // a new setting, so the edit proves that a change reaches the body.
  switches.peek()[2]?.edit(false);
  answer({ success: true });
  await form.submit();
  expect(Object.entries(JSON.parse(`${send.mock.lastCall?.[0].body}`))).toEqual([
    ['setting_quests', false],
    ['setting_follows', true],
    ['setting_likes', false],
    ['setting_game_jams', true],
  ]);
  expect(switches.peek().map(({ name }) => describePushSetting(name).label)).toEqual([
    'Quests',
    'New followers',
    'Likes',
    'Game jams',
  ]);
});

test('a site that offers nothing closes the page', async () => {
  const { form } = makePushSettingsForm();
  // Replaced by a mock before loading, because the load itself is what calls it.
  form.close = jest.fn();
  answer({ allSettings: [], settings: {} });
  await form.load();
  expect(form.close).toHaveBeenCalledTimes(1);
});
