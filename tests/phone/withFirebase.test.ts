import { connection } from './device/firebase';
import { leaveWifi } from './device/network';
import { receiveMessage, shown } from './device/notifications';
import { findWorkletFaults } from './device/worklets';
import {
  comeToApp,
  enterPassword,
  find,
  findText,
  openPage,
  quitApp,
  removeApp,
  signIn,
  signOut,
  site,
  startApp,
  system,
  tap,
  type,
  until,
} from './phone';
import { walkThroughApp } from './walkThroughApp';

walkThroughApp({ hasFirebase: true, times: 2 });

test('a tapped message opens the app at what it tells of, for strangers after they signed in', async () => {
  const { quests } = site.site.world;
  const [quest] = quests.values();
  const push = {
    messageId: 'launching',
    data: { type: 'questNotification', questId: String(quest?.id), actionType: 'new-quest' },
  };
  await removeApp();
  await startApp({ push });
  await enterPassword();
  await findText(quest?.title ?? 'a quest');
  await startApp({ push });
  await findText(quest?.title ?? 'a quest');
});

test('an app that the system runs for a message asks the site nothing before somebody opens it', async () => {
  const pause = () => new Promise((done) => setTimeout(done, 500));
  await quitApp();
  // Lets requests of the last start arrive, so that they don't count for this one.
  await pause();
  site.site.requests.length = 0;
  await startApp({ isAway: true });
  await pause();
  expect(site.site.requests).toEqual([]);
  await comeToApp();
  await find(/^Open menu/);
});

async function runForMessage(): Promise<void> {
  await quitApp();
  await startApp({ isAway: true });
}

const chatRoom = () => [...site.site.world.chatRooms.values()][0]?.id;
const notifications = () => [...shown.values()].map(({ body }) => body);

function receiveChat(body: string, text?: string): void {
  const sender = { senderId: '3', senderUsername: 'ann', senderAvatar: '' };
  const about = { type: 'chatPm', messageId: '1', roomId: String(chatRoom()), roomType: 'pm' };
  receiveMessage(system, { ...about, ...sender, body }, text);
}

test('an app that runs for a message alone shows none of who signed out without a connection', async () => {
  connection.isLost = true;
  const complaints = jest.spyOn(console, 'error').mockImplementation(() => {});
  await signOut();
  // The lost connection is also complained about elsewhere.
  await until('the failure', () => /Failed to forget/.test(complaints.mock.calls.join()));
  complaints.mockRestore();
  await runForMessage();
  receiveChat('psst');
  connection.isLost = false;
  await comeToApp();
  await signIn();
  await runForMessage();
  receiveChat('hello');
  await until('a notification', () => shown.size > 0);
  expect(notifications()).toEqual(['hello']);
});

test('a chat message is shown once, and no more when somebody has opened the chat', async () => {
  receiveChat('hello again', 'ann wrote to you');
  await comeToApp();
  await find(/^Open menu/);
  expect(notifications()).toEqual(['hello', 'ann wrote to you']);
  await openPage(() => require('@/pages/chat').openChatRoom(chatRoom()));
  const left = system === 'ios' ? [] : ['ann wrote to you'];
  await until('the chat to take them away', () => notifications().join() === left.join());
});

test('an open chat goes on soon after Wi-Fi has given way to mobile data', async () => {
  await until('the live connection', () => site.connections.size === 1);
  const [dead] = site.connections;
  leaveWifi();
  await until('another connection', () => [...site.connections].some((it) => it !== dead));
});

test('somebody joins with a phone that gets no push token', async () => {
  await removeApp();
  await startApp();
  connection.isLost = true;
  await tap('Sign up with email');
  await type('Email', 'wren@reeds.test');
  await type('Username', 'wren_of_the_reeds');
  await type('Password', 'a-wren-in-the-reeds');
  await tap('Sign up');
  await findText('Almost there, human!');
  connection.isLost = false;
});

test('animations call nothing that phones keep from them', () => {
  expect(findWorkletFaults()).toEqual([]);
});
