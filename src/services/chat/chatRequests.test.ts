import type { JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import { ChatInviteModel, ChatMessageModel, ChatRoomModel } from '@/models';
import { type ChatHost, type ChatPushes, currentChatHost } from '@/models/chat/chatHost';
import { ChatInviteStatus } from '@/models/chat/chatInvite';
import { idsOf, message, messageMap, noon, openChat, room } from '@/models/chat/testing';
import { addChatGroup } from './chatGroups';
import { queueMessage, resendMessage } from './chatSending';
import { declineChatInvite } from './declineChatInvite';
import { OlderMessages } from './olderMessages';

let host: ChatHost;

beforeEach(() => {
  host = openChat();
});

afterEach(() => currentChatHost.set(null));

test('history ends with an answered page that brings nothing, not with a failed one', async () => {
  const ref = room();
  ref.value.addNewerMessages([message(3)]);
  const pages = [
    () => [message(2)],
    () => {
      throw new Error('offline');
    },
    () => [],
  ];
  const older = new OlderMessages(ref, async () =>
    ref.value.addOlderMessages(pages.shift()?.() ?? []),
  );

  await Promise.all([older.load(), older.load()]);
  expect(idsOf(ref.value.messages.value)).toEqual([2, 3]);
  await expect(older.load()).rejects.toThrow('offline');
  expect(older.hasOlder.value).toBe(true);
  await older.load();
  expect(older.hasOlder.value).toBe(false);
  expect(older.isLoading.value).toBe(false);
});

const channelThat = (...answers: (JsonMap | null)[]) => {
  const pushes: [string, JsonMap | undefined][] = [];
  const channel: ChatPushes = {
    pushAndWait: async (event, payload) => {
      pushes.push([event, payload]);
      const response = answers.shift();
      if (!response) throw new Error('timeout');
      return { response };
    },
  };
  return { channel, pushes };
};

test('a message is there at once, fails visibly, and can be sent again only then', async () => {
  const held = room().value;
  const { channel, pushes } = channelThat(null, { messages: [] }, messageMap(70));

  const sending = queueMessage(channel, held, '{"hi":1}');
  const [outgoing] = held.messagesWithOutgoing;
  if (!outgoing) throw new Error('Nothing is shown.');
  await resendMessage(channel, held, outgoing);
  await sending;
  expect(held.messageState(outgoing).sendFailed).toBe(true);

  await resendMessage(channel, held, outgoing);
  await resendMessage(channel, held, outgoing);

  expect(pushes).toEqual([
    ['message', { content: '{"hi":1}' }],
    ['load_messages', { before_date: expect.any(String) }],
    ['message', { content: '{"hi":1}' }],
  ]);
  expect(idsOf(held.messagesWithOutgoing)).toEqual([70]);
});

const written = (words: string, more: JsonMap = {}) =>
  JSON.stringify({ ...more, content: [{ type: 'text', text: words }] });
const arrived = (id: number, words: string) =>
  ChatMessageModel.register({
    ...messageMap(id, 'ada', noon + id),
    // The site writes the same document in its own way.
    content: `{"hydration":[],"content":[{"text":"${words}","marks":[],"type":"text"}]}`,
  });

test.each<[string, (held: ChatRoomModel, news: Ref<ChatMessageModel>[]) => void]>([
  ['an event', (held, news) => held.addNewerMessages(news)],
  ['a join', (held, news) => void held.takeNewestPage(news)],
  ['an older page', (held, news) => held.addOlderMessages(news)],
])('a message whose answer was lost is known again in %s', async (_name, tell) => {
  const held = room().value;
  held.addNewerMessages([arrived(1, 'ok')]);
  const { channel, pushes } = channelThat(null, null, null);
  for (const words of ['ok', 'ok', 'never']) await queueMessage(channel, held, written(words));
  const [, first] = held.messagesWithOutgoing;
  if (!first) throw new Error('Nothing is shown.');
  const { key } = held.messageState(first);

  tell(held, [arrived(1, 'ok'), arrived(2, 'ok')]);
  expect(idsOf(held.messagesWithOutgoing)).toEqual([1, 2, 0, 0]);
  // It is the same row of the list.
  expect(held.messageState(arrived(2, 'ok')).key).toBe(key);
  tell(held, [arrived(2, 'ok'), arrived(3, 'ok')]);
  expect(idsOf(held.messagesWithOutgoing)).toEqual([1, 2, 3, 0]);

  await resendMessage(channel, held, first);
  expect(pushes).toHaveLength(3);
});

test.each<[string, (held: ChatRoomModel, news: Ref<ChatMessageModel>[]) => void, string[]]>([
  ['an event', (held, news) => held.addNewerMessages(news), ['failed']],
  ['a join', (held, news) => void held.takeNewestPage(news), ['on its way']],
])(
  'of two that say the same, one that failed and one on its way, %s shows none twice',
  async (_name, tell, left) => {
    const held = room().value;
    held.addNewerMessages([arrived(1, 'before')]);
    await queueMessage(channelThat(null).channel, held, written('ok'));
    let answer = (_reply: { response: unknown }) => {};
    const waiting = new Promise<{ response: unknown }>((resolve) => {
      answer = resolve;
    });
    const sending = queueMessage({ pushAndWait: () => waiting }, held, written('ok'));

    // The first had arrived all the same.
    tell(held, [arrived(1, 'before'), arrived(2, 'ok')]);
    const outgoing = [...held.outgoingMessages.value];
    expect(
      outgoing.map((one) => (held.messageState(one).sendFailed ? 'failed' : 'on its way')),
    ).toEqual(left);

    answer({ response: { ...messageMap(3, 'ada', noon + 3), content: written('ok') } });
    await sending;
    expect(idsOf(held.messagesWithOutgoing)).toEqual([1, 2, 3]);
  },
);

test('before a message is sent again the site is asked for it, as far back as it can be', async () => {
  const held = room().value;
  held.addNewerMessages([arrived(1, 'before')]);
  const pageOf = (...ids: number[]) => ({
    messages: ids.map((id) => messageMap(id, 'bob', noon + id)),
  });
  const found = { messages: [{ ...messageMap(2, 'ada', noon + 2), content: written('hi') }] };
  const { channel, pushes } = channelThat(null, pageOf(8, 9), pageOf(5, 6), found);
  await queueMessage(channel, held, written('hi'));
  const lost = held.messagesWithOutgoing.at(-1);
  if (!lost) throw new Error('Nothing is shown.');
  held.takeNewestPage([message(8, 'bob', noon + 8), message(9, 'bob', noon + 9)]);

  await resendMessage(channel, held, lost);
  expect(pushes.map(([event]) => event)).toEqual(['message', ...Array(3).fill('load_messages')]);
  expect(idsOf(held.messagesWithOutgoing)).toEqual([2, 5, 6, 8, 9]);
});

test('without a chat user nothing is sent', async () => {
  host.currentUser.set(null);
  const { channel, pushes } = channelThat();
  await queueMessage(channel, room().value, '{}');
  expect([pushes, room().value.messagesWithOutgoing]).toEqual([[], []]);
});

test('a new group is listed once, and an answer without a room makes none', async () => {
  const { channel } = channelThat({ room: { id: 12 } }, { room: { id: 12 } }, {});
  await addChatGroup(host, channel, [2, 3]);
  await addChatGroup(host, channel, [2, 3]);
  expect(idsOf(host.groups.value)).toEqual([12]);
  await expect(addChatGroup(host, channel, [2])).rejects.toThrow('Payload returned no room');
});

test('a new group whose answer got lost is not made again', async () => {
  const { channel, pushes } = channelThat(null, { room: { id: 14 } });
  const before = new Set(host.groups.peek());
  await expect(addChatGroup(host, channel, [2, 3], before)).rejects.toThrow();
  // The next connection tells of it.
  const members = [{ id: 1 }, { id: 2 }, { id: 3 }];
  const made = ChatRoomModel.register({ id: 13, member_count: 3, members });
  host.groups.update((rooms) => [...rooms, made]);
  expect(await addChatGroup(host, channel, [2, 3], before)).toBe(made);
  expect(pushes).toHaveLength(1);
  await addChatGroup(host, channel, [2], before);
  expect(idsOf(host.groups.value)).toContain(14);
});

test('an invite is declined once, and stays open when that fails', async () => {
  const invite = ChatInviteModel.register({ id: 5, status: 'open' });
  const busy = new Ref(false);
  const { channel, pushes } = channelThat(null, { success: true });

  await declineChatInvite(invite, busy, channel);
  expect(invite.value.status).toBe(ChatInviteStatus.open);

  await Promise.all([1, 2].map(() => declineChatInvite(invite, busy, channel)));
  expect(invite.value.status).toBe(ChatInviteStatus.declined);
  expect(pushes).toEqual(Array(2).fill(['invite_decline', { invite_id: 5 }]));
  expect(busy.value).toBe(false);
});
