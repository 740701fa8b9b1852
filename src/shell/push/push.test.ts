import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { ModelService, User } from '@/models';
import { openRoomId } from '@/models/chat/openRoom';
import { currentUserRef } from '@/models/currentUser';
import { openMyQuestsPage } from '@/pages/quests';
import { ownHosts } from '@/platform/addresses';
import {
  dismissNotifications,
  onLocalNotificationTapped,
  showLocalNotification,
  shownNotificationIds,
} from '@/platform/localNotifications';
import { preferences } from '@/platform/preferences';
import { deletePushToken, followPush, type PushMessage } from '@/platform/push';
import { readPushToken } from '@/platform/pushToken';
import { rootNavigator } from '@/routes/RouteNavigator';
import { AccountService } from '@/services/account/AccountService';
import { handleAfterAuthAction } from '@/services/account/afterAuth';
import { SessionGridService } from '@/services/grid/SessionGridService';
import { MessagingService } from '@/services/messaging/MessagingService';
import { hasOldTokenPref } from '@/services/messaging/oldPushToken';
import { pushBackgroundHandler } from '@/services/messaging/pushBackgroundHandler';
import { openPush as openPushHook, showPush as showPushHook } from '@/services/messaging/pushHooks';
import { openPush } from './openPush';
import { showPush } from './showPush';

const show = jest.mocked(showLocalNotification);
const topPage = () => rootNavigator.peek().at(-1)?.name;
/** Long enough for all that waits for nothing but its turn. */
const settle = () => new Promise((done) => setTimeout(done, 60));

const activity = (eventItemType: string) => ({
  data: { type: 'notification', eventItemId: '5', eventItemType },
  notification: { title: 'Ada', channelId: 'follows' },
});
const quest = { data: { type: 'questNotification', questId: '4', actionType: 'new-quest' } };
const chat = {
  data: {
    type: 'chatPm',
    messageId: '1',
    roomId: '7',
    senderId: '3',
    senderAvatar: '',
    senderUsername: 'ann',
  },
};

const kinds: [what: string, message: PushMessage, page: string, isShownInFront: boolean][] = [
  ['a follower', activity('user-follow'), 'notification-loader', true],
  ['a like', activity('post-like'), 'post-feed', true],
  ['a quest', quest, 'quest', true],
  ['a chat', chat, 'chat/room', true],
  ['a post', { data: { type: 'recommendationPost', emberlitPostId: '9' } }, 'post-feed', false],
  ['a link', { data: { type: 'customLink', url: `https://${ownHosts[0]}/@ada` } }, 'profile', true],
];

let messaging: MessagingService;

async function start() {
  await messaging.onAppStarted();
  const listeners = jest.mocked(followPush).mock.lastCall?.[0];
  if (!listeners) throw new Error('Nobody follows the messages.');
  return listeners;
}

beforeAll(() => {
  openPushHook.fill(openPush);
  showPushHook.fill(showPush);
});

beforeEach(async () => {
  jest.spyOn(console, 'info').mockImplementation(() => {});
  registerService(new ModelService());
  registerService(new AccountService());
  registerService(new SessionGridService());
  messaging = registerService(new MessagingService());
  currentUserRef.set(User.register({ id: 1 }));
  rootNavigator.popUntil((route) => route === rootNavigator.peek()[0]);
  openRoomId.set(null);
  await dismissNotifications();
  show.mockClear();
});

test.each(kinds)('%s opens its page', async (_, message, page, isShownInFront) => {
  const { onOpened, onArrived } = await start();
  onOpened(message);
  await settle();
  expect(topPage()).toBe(page);

  rootNavigator.popUntil((route) => route === rootNavigator.peek()[0]);
  openRoomId.set(null);
  onArrived(message);
  await settle();
  expect(show).toHaveBeenCalledTimes(isShownInFront ? 1 : 0);
  if (!isShownInFront) return;
  const tap = jest.mocked(onLocalNotificationTapped).mock.lastCall?.[0];
  tap?.(show.mock.lastCall?.[0].payload ?? '');
  await settle();
  expect(topPage()).toBe(page);
});

test('a signed-out user gets to the page after signing in', async () => {
  currentUserRef.set(null);
  const { onOpened } = await start();
  const before = topPage();
  onOpened(quest);
  await settle();
  expect(topPage()).toBe(before);
  currentUserRef.set(User.register({ id: 1 }));
  handleAfterAuthAction({ isNewAccount: false });
  await settle();
  expect(topPage()).toBe('quest');
});

test('broken messages and taps open nothing and show nothing', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const { onOpened, onArrived } = await start();
  const before = rootNavigator.peek().length;
  const broken: PushMessage[] = [
    { data: {} },
    { data: { type: 'toString' } },
    { data: { type: 'questNotification', questId: 'x', actionType: '' } },
    { data: { type: 'customLink', url: 'no link' } },
    { ...activity('user-follow'), notification: { channelId: 'unheard-of' } },
  ];
  for (const message of broken) {
    onOpened(message);
    onArrived(message);
  }
  const tap = jest.mocked(onLocalNotificationTapped).mock.lastCall?.[0];
  for (const payload of ['', '7', '{', '{"type":"other"}']) tap?.(payload);
  await settle();
  expect([rootNavigator.peek().length, show.mock.calls]).toEqual([before, []]);
});

test('nothing is shown of what is open already', async () => {
  const { onArrived } = await start();
  openRoomId.set(7);
  onArrived(chat);
  void openMyQuestsPage();
  rootNavigator.peek();
  onArrived(quest);
  await settle();
  expect(show).not.toHaveBeenCalled();
});

test('a room takes away what was told of it when it is opened, and when people return to it', async () => {
  await start();
  const receive = async (body: string) => {
    for (const roomId of ['7', '8'])
      await pushBackgroundHandler({ data: { ...chat.data, roomId, body } });
    return show.mock.calls.slice(-2).map(([{ body }]) => body);
  };
  await receive('first');
  openRoomId.set(7);
  await settle();
  expect(await shownNotificationIds()).toHaveLength(1);
  expect(await receive('second')).toEqual(['second', 'second\nfirst']);
  messaging.onForeground();
  await settle();
  expect(await shownNotificationIds()).toHaveLength(1);
  expect(await receive('third')).toEqual(['third', 'third\nsecond\nfirst']);
});

test('the next user gets a token of their own, and nothing of the last one', async () => {
  const asked = answerPaths({ 'set-token': { success: true } });
  jest.mocked(readPushToken).mockResolvedValue('second');
  const steps: string[] = [];
  jest.mocked(deletePushToken).mockImplementation(async () => {
    await settle();
    steps.push(`deleted before ${asked.length} were told`);
  });
  messaging.onSignedOut();
  messaging.onSignedIn();
  await settle();
  await settle();
  await settle();
  expect([steps, asked]).toEqual([['deleted before 0 were told'], ['/web/dash/devices/set-token']]);
});

test('a token that could not be deleted offline goes with the next start', async () => {
  const remove = jest
    .mocked(deletePushToken)
    .mockReset()
    .mockRejectedValueOnce(new Error('offline'));
  jest.spyOn(console, 'error').mockImplementation(() => {});
  messaging.onSignedOut();
  await settle();
  currentUserRef.set(null);
  await start();
  await settle();
  expect(remove).toHaveBeenCalledTimes(2);
  await start();
  await settle();
  expect(remove).toHaveBeenCalledTimes(2);
});

test('who signs out while the app waits for a connection gets no more messages here', async () => {
  jest.mocked(readPushToken).mockReturnValueOnce(new Promise(() => {}));
  messaging.onSignedIn();
  await settle();
  messaging.onSignedOut();
  await settle();
  await pushBackgroundHandler(chat);
  expect(show).not.toHaveBeenCalled();
  await hasOldTokenPref.set(false);
});

test('a message that comes while its user signs out leaves nothing on the device', async () => {
  jest.mocked(deletePushToken).mockImplementation(async () => {
    // One was about to be shown, and the other comes only now.
    await showPush(chat);
    await pushBackgroundHandler(chat);
  });
  messaging.onSignedOut();
  await settle();
  await settle();
  expect(show).toHaveBeenCalledTimes(1);
  expect(await shownNotificationIds()).toEqual([]);
  expect(await preferences.getAllKeys()).not.toContain('message:chat-pm:7');
  currentUserRef.set(null);
  (await start()).onArrived(chat);
  await settle();
  expect(show).toHaveBeenCalledTimes(1);
});
