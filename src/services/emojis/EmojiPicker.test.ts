/*
 * Opens the emoji picker several times against queued answers and follows the state of its groups.
 * The tests cover what one opening leaves for the next, how groups in view are fetched and
 * renewed, and what a failed fetch does. Fake timers carry the picker past the delay with which it
 * gathers the groups in view.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { ModelService } from '@/models/store/modelService';
import { transport } from '@/platform/transport';
import { EmojiPicker } from './EmojiPicker';

const send = jest.mocked(transport);

beforeAll(() => void registerService(new ModelService()));
beforeEach(() => currentUserRef.set(User.register({ id: 1, username: 'ada' })));

const group = (id: number, num_emojis: number, withEmojis = false) => ({
  id,
  type: 'legacy',
  name: `Group ${id}`,
  num_emojis,
  ...(withEmojis && { emojis: [{ id: id * 100, short_name: 'frog' }] }),
});

const answer = (payload: JsonMap, status = 200) =>
  send.mockResolvedValueOnce({
    status,
    headers: { 'content-type': ['application/json'] },
    text: JSON.stringify({ payload: { success: true, ...payload } }),
  });

/**
 * Openings send no group_ids, so they are left out and just the fetches for groups in view remain.
 */
const askedGroups = () =>
  send.mock.calls.flatMap(([{ body }]) => {
    const { group_ids } = JSON.parse(String(body));
    return group_ids ? [group_ids] : [];
  });

async function open(payload: JsonMap) {
  answer(payload);
  const picker = new EmojiPicker({ kind: 'supporterMessage' });
  await picker.start();
  // A failed start doesn't reject; it leaves the entries null, which shows here as an empty list.
  const entries = picker.entries.peek() ?? [];
  return { picker, entries, states: () => entries.map(({ state }) => state.peek()) };
}

/**
 * Longer than the picker's debounce, whose larger setting is 400 ms.
 */
const settle = () => jest.advanceTimersByTimeAsync(1000);

test('groups come as they are seen, and a second opening knows them', async () => {
  jest.useFakeTimers();
  const first = await open({ groups: [group(1, 3), group(2, 3)], recentEmojis: [{ id: 9 }] });
  // The recent emojis form a group in front of the site's two, and it is loaded from the start
  // because its emojis came with the opening.
  expect(first.states()).toEqual(['loaded', 'waiting', 'waiting']);
  const [, seen, passed] = first.entries;
  if (!seen || !passed) throw new Error('Groups are missing.');
  answer({ groups: [group(1, 3, true)], bustCache: [1] });
  // The first answer names group 1 as changed, which sets it back to waiting and fetches it again.
  // This second answer says the same, but the entry is already marked as renewed.
  answer({ groups: [group(1, 3, true)], bustCache: [1] });
  // Calling the returned function at once takes the group out of view before the delayed fetch, so
  // group 2 is never asked for.
  first.picker.show(passed)();
  first.picker.show(seen);
  await settle();
  // The site said that the group had changed, so it came once more, and not for ever.
  expect(askedGroups()).toEqual([[1], [1]]);
  expect(first.states()).toEqual(['loaded', 'loaded', 'waiting']);

  const second = await open({ groups: [group(1, 3), group(2, 3)] });
  expect(second.states()).toEqual(['loaded', 'waiting']);
  // The count for group 1 went from 3 to 4, so what was remembered no longer counts as loaded.
  const changed = await open({ groups: [group(1, 4), group(2, 3)] });
  expect(changed.states()).toEqual(['waiting', 'waiting']);

  currentUserRef.set(User.register({ id: 2, username: 'bo' }));
  expect((await open({ groups: [group(2, 3)] })).states()).toEqual(['waiting']);
  jest.useRealTimers();
});

test('a group that does not come says so, and the next opening tries again', async () => {
  jest.useFakeTimers();
  const { picker, entries, states } = await open({ groups: [group(5, 3)] });
  answer({}, 500);
  for (const entry of entries) picker.show(entry);
  await settle();
  expect(states()).toEqual(['failed']);
  // Only a loaded state is carried over to the next opening, so a failed group starts as waiting
  // again.
  expect((await open({ groups: [group(5, 3)] })).states()).toEqual(['waiting']);
  jest.useRealTimers();
});
