/*
 * Sends pushes through the background handler and looks at what reaches the mocked
 * `showLocalNotification`. The groups of messages live in preferences between calls, so each test
 * starts with an empty screen and no remembered rooms.
 */
import { dismissNotifications, showLocalNotification } from '@/platform/localNotifications';
import { preferences } from '@/platform/preferences';
import { forgetChatNotifications } from './chatNotifications';
import { hasOldTokenPref } from './oldPushToken';
import { pushBackgroundHandler } from './pushBackgroundHandler';

const show = jest.mocked(showLocalNotification);
const lastShown = () => show.mock.lastCall?.[0];

const message = (body: string, about: object = {}) => ({
  data: {
    type: 'chatPm',
    messageId: '1',
    roomId: '7',
    senderId: '3',
    senderAvatar: 'https://img.test/3.webp',
    senderUsername: 'ann',
    body,
    ...about,
  },
});

beforeEach(async () => {
  // A message's age counts in whether its group goes on, so the clock moves only when a test moves
  // it.
  jest.useFakeTimers();
  show.mockClear();
  await dismissNotifications();
  await forgetChatNotifications();
});

test('eleven messages that come at once leave one notification with the last ten, newest first', async () => {
  const bodies = Array.from({ length: 11 }, (_, index) => `message ${index + 1}`);
  // Started together, they would all read the same stored group if the turns in
  // `chatNotifications` didn't queue them. The eleventh pushes out "message 1", and the text runs
  // from "message 11" down to "message 2".
  await Promise.all(bodies.map((body) => pushBackgroundHandler(message(body))));
  expect(new Set(show.mock.calls.map(([{ id }]) => id)).size).toBe(1);
  expect(lastShown()).toMatchObject({ title: '@ann', body: bodies.slice(1).reverse().join('\n') });
});

test('each room has a notification of its own, named like the room', async () => {
  await pushBackgroundHandler(message('hi', { roomType: 'group', roomTitle: 'Frogs' }));
  expect(lastShown()).toMatchObject({ title: 'Frogs', body: '@ann: hi' });
  // Without a title the room falls back to the general name.
  await pushBackgroundHandler(message('ho', { roomId: '8', roomType: 'group' }));
  expect(lastShown()).toMatchObject({ title: 'Group Chat', body: '@ann: ho' });
  expect(show.mock.calls[0]?.[0].id).not.toBe(lastShown()?.id);
});

test('after one was opened or swiped away, the next begins anew', async () => {
  await pushBackgroundHandler(message('old'));
  await dismissNotifications();
  // Within three seconds a group is kept even when its notification isn't listed, and the text
  // would be "new" above "old".
  jest.advanceTimersByTime(60_000);
  await pushBackgroundHandler(message('new'));
  expect(lastShown()?.body).toBe('new');
});

test('a damaged memory is given up, and a user who leaves takes theirs along', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  // This is the key of room 7, the one that `message` uses. The broken JSON is logged and counts
  // as no group.
  await preferences.setItem('message:chat-pm:7', '{oops');
  await pushBackgroundHandler(message('hello'));
  expect(lastShown()?.body).toBe('hello');
  await forgetChatNotifications();
  expect(await preferences.getAllKeys()).toEqual([]);
});

test('nothing is shown that was meant for who signed out without a connection', async () => {
  await hasOldTokenPref.set(true);
  await pushBackgroundHandler(message('psst'));
  expect(show).not.toHaveBeenCalled();
  // The setup before each test doesn't reset this mark, so leaving it set would silence the tests
  // that follow.
  await hasOldTokenPref.set(false);
  await pushBackgroundHandler(message('hello'));
  expect(lastShown()?.body).toBe('hello');
});

// The first two rows end at the handler's checks of type and notification text; the last passes
// those and is stopped by its room id.
test.each([
  ['other kinds', { data: { type: 'customLink', url: 'https://site.test/' } }],
  ['a text of the site, which the system shows', { ...message('x'), notification: { body: 'x' } }],
  ['a room without a number', message('x', { roomId: 'abc' })],
])('nothing is shown for %s', async (_, pushed) => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  await pushBackgroundHandler(pushed);
  expect(show).not.toHaveBeenCalled();
});
