/*
 * Checks which requests the search for gift recipients sends and what it makes of the answers. The
 * mocked transport notes the fields of each request in one shared list and answers with as many
 * friends as the running test has set, while fake timers stand in for the pause in typing.
 */
import { registerService } from '@/core/services';
import { siteAnswer } from '@/core/testing';
import { ModelService } from '@/models';
import { type HttpCall, transport } from '@/platform/transport';
import { GiftRecipients } from './GiftRecipients';

const LIMIT = 3;

let asked: object[];
let friends: number;

beforeEach(() => {
  jest.useFakeTimers();
  registerService(new ModelService());
  asked = [];
  friends = LIMIT;
  jest.mocked(transport).mockImplementation(async ({ body }: HttpCall) => {
    asked.push(JSON.parse(String(body))._fields);
    // The first friend can't be given the gift, so the giftable users are one fewer than the
    // candidates.
    const candidates = Array.from({ length: friends }, (_, id) => ({
      canGift: id > 0,
      user: { id: id + 1, username: `u${id}` },
    }));
    return siteAnswer({
      success: true,
      possibleGiftRecipients: candidates,
      possibleGiftRecipientsLimit: LIMIT,
    });
  });
});

afterEach(() => jest.useRealTimers());

test('friends are looked for once somebody has stopped typing, and for all of them at once', async () => {
  const recipients = new GiftRecipients(7);
  await recipients.loadRecipients('');
  for (const text of ['  b', '  bo', '  bob ']) recipients.type(text);
  await jest.advanceTimersByTimeAsync(500);
  // The second call cancels the search for "bobb", and since "bob" is what was found last, no
  // request is sent at all.
  recipients.type('bobb');
  recipients.type('bob');
  await jest.advanceTimersByTimeAsync(500);
  recipients.type('');
  await jest.advanceTimersByTimeAsync(0);

  // The limit is asked for only once, as the first answer told it. Clearing the field sends its
  // request without the 500 ms pause.
  expect(asked).toEqual([
    { possibleGiftRecipients: {}, possibleGiftRecipientsLimit: true },
    { possibleGiftRecipients: { usernameFilter: 'bob' } },
    { possibleGiftRecipients: {} },
  ]);
});

test.each([
  [LIMIT, true],
  [LIMIT - 1, false],
])('of %i friends some may be missing: %s', async (count, isCutOff) => {
  friends = count;
  const recipients = new GiftRecipients(7);
  await recipients.loadRecipients('');
  // The cut-off compares all candidates with the limit, not just the giftable ones: 3 of 3 may
  // hide more, 2 of 3 can't.
  expect(recipients.found.peek()).toMatchObject({ isCutOff });
  expect(recipients.found.peek()?.giftableUsers).toHaveLength(count - 1);
});
