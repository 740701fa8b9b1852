import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { ChatRoomModel, findRef } from '@/models';
import { currentChatHost } from '@/models/chat/chatHost';
import { openRoomId } from '@/models/chat/openRoom';
import { messageMap, openChat, userMap, users } from '@/models/chat/testing';
import type { GridConnection } from '@/realtime/grid/connection';
import { PhoenixSocket } from '@/realtime/phoenix/socket';
import { FakeClock, FakeWire, settle } from '@/realtime/testing';
import { AccountService } from '../account/AccountService';
import { ChatClient } from './ChatClient';
import { ChatRoomChannel } from './ChatRoomChannel';
import { ChatUserChannel } from './ChatUserChannel';

let wire: FakeWire;
let connection: GridConnection;
let channel: ChatRoomChannel;

const room = () => channel.room.peek()?.peek() as ChatRoomModel;
const say = (event: string, payload: JsonMap) => wire.say(null, null, 'room:9', event, payload);

beforeEach(() => {
  openChat();
  const socket = new PhoenixSocket(
    'wss://grid.test',
    { timeout: 10_000, heartbeatInterval: 25_000, reconnectDelays: [60_000], params: {} },
    {
      clock: new FakeClock(),
      random: () => 0.5,
      openTransport: (url, events) => {
        wire = new FakeWire(url, events);
        return wire;
      },
    },
  );
  socket.connect();
  wire.accept();
  connection = {
    addChannel: (topic: string) => socket.addChannel(topic),
    addClient: () => () => {},
  } as unknown as GridConnection;
  const hooks = { onRefused: () => {}, onClosed: () => {} };
  channel = new ChatRoomChannel(connection, 9, hooks);
  wire.reply('phx_join', 'ok', {
    room: { id: 9, type: 'closed_group', roles: [{ user_id: users.dan, role: 'moderator' }] },
    messages: [
      { ...messageMap(1), reaction_counts: [{ id: 5, count: 2, did_react: true }] },
      messageMap(2, 'bob'),
    ],
  });
});

afterEach(() => currentChatHost.set(null));

test.each<[string, () => unknown]>([
  ['is added', () => say('member_add', { members: [userMap('bob')] })],
  ['writes', () => say('message', messageMap(3, 'bob'))],
  [
    'is among the members',
    async () => {
      channel.watchMembers();
      await settle();
      wire.reply('member_watch', 'ok', { members: [userMap('bob')] });
      await settle();
    },
  ],
])(
  'whoever was thrown out can be again once they are back: somebody who %s',
  async (_, comeBack) => {
    say('kick_member', { user_id: users.bob });
    say('kick_member', { user_id: users.cleo });
    await comeBack();
    expect([...room().kickedUserIds.peek()]).toEqual([users.cleo]);
  },
);

test('the members know their roles better than an older list of them', async () => {
  channel.watchMembers();
  await settle();
  const members = [userMap('dan', { role: 'user' }), userMap('bob', { role: 'moderator' })];
  wire.reply('member_watch', 'ok', { members });
  await settle();
  const roles = room().memberCollection.users.peek();
  expect(roles.map((member) => room().roleOf(member.peek()))).toEqual(['moderator', 'user']);
});

test('an edited message keeps its reactions, and whether one gave them', () => {
  const reaction_counts = [{ id: 5, count: 2, did_react: false }];
  say('message_update', { ...messageMap(1), content: '{"new":1}', reaction_counts });
  const message = room().messages.peek()[0]?.peek();
  expect(message?.content).toBe('{"new":1}');
  expect(message?.reactionCounts.peek()[0]?.peek()).toMatchObject({ count: 2, didReact: true });
});

function joinOwnChannel(reply: JsonMap): ChatClient {
  registerService(new AccountService());
  const client = new ChatClient(connection);
  new ChatUserChannel(connection, users.ada, client);
  wire.reply('phx_join', 'ok', reply);
  return client;
}

test('a new background makes no group of a friend whose chat was never open', () => {
  joinOwnChannel({ friends: [userMap('bob', { room_id: 11 })] });
  const background = { id: 4, media_item: { id: 5 } };
  for (const room_id of [9, 11]) {
    wire.say(null, null, 'user:1', 'update_background', { room_id, background });
  }
  expect(room().background.peek()?.id).toBe(4);
  expect(findRef(ChatRoomModel, 11)).toBeNull();
});

test('a chat is unread only where it can be opened, and is not open', () => {
  openRoomId.set(12);
  const client = joinOwnChannel({
    friends: [userMap('bob', { room_id: 11 }), userMap('cleo', { room_id: 12 })],
    groups: [{ id: 31, type: 'closed_group' }],
    // The chat with Dan, who was a friend, is room 13.
    notifications: { 11: true, 12: true, 13: true, 31: 2 },
  });
  openRoomId.set(null);
  expect([...client.notifications.peek()]).toEqual([11, 31]);
});
