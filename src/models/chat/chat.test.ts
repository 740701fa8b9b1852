import type { JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import {
  ChatInviteModel,
  ChatMessageModel,
  ChatRoomModel,
  ChatUserModel,
  ModelService,
} from '@/models';
import { addChatGroup } from './chatGroups';
import { type ChatHost, type ChatPushes, currentChatHost } from './chatHost';
import { ChatInviteStatus, declineChatInvite } from './chatInvite';
import { canActOnMember, chatBadgeOf, groupChoicesFor, searchChattables } from './chatRules';
import { queueMessage, resendMessage } from './chatSending';
import { ChatUserCollection, ChatUserCollectionType } from './chatUserCollection';
import { OlderMessages } from './olderMessages';
import { SendCooldown } from './sendCooldown';

const noon = new Date(2026, 5, 1, 12).getTime();
const midnight = new Date(2026, 5, 2).getTime();

const users = { ada: 1, bob: 2, cleo: 3, dan: 4 } as const;
type Name = keyof typeof users;

const userMap = (name: Name, more: JsonMap = {}) => ({
  id: users[name],
  username: name,
  display_name: name.toUpperCase(),
  room_id: 9,
  ...more,
});

const messageMap = (id: number, by: Name = 'ada', logged_on = noon) => ({
  id,
  user_id: users[by],
  user: userMap(by),
  content: `{"id":${id}}`,
  logged_on,
});

const message = (...args: Parameters<typeof messageMap>) =>
  ChatMessageModel.register(messageMap(...args));

const room = (more: JsonMap = {}) => ChatRoomModel.register({ id: 9, type: 'open_group', ...more });

const idsOf = (list: readonly Ref<{ id: number }>[]) => list.map(({ value }) => value.id);

let host: ChatHost;
let newest: [number, number][];

beforeEach(() => {
  registerService(new ModelService());
  newest = [];
  host = {
    currentUser: new Ref<Ref<ChatUserModel> | null>(ChatUserModel.register(userMap('ada'))),
    friends: new ChatUserCollection(ChatUserCollectionType.friend),
    groups: new Ref([]),
    userChannel: null,
    updateLastMessageOn: (roomId, time) => newest.push([roomId, time.getTime()]),
  };
  currentChatHost.set(host);
});

afterEach(() => currentChatHost.set(null));

describe('messages', () => {
  test('older pages go before, nothing shows twice, and waiting ones arrive once and in order', () => {
    const held = room().value;
    held.addNewerMessages([message(4), message(4)]);
    held.addOlderMessages([message(2), message(3), message(4)]);
    held.addOlderMessages([message(1)]);

    held.isPaused = true;
    held.addNewerMessages([message(5)]);
    held.addNewerMessages([message(5), message(6), message(7)]);
    held.removeMessageById(6);
    expect(idsOf(held.messages.value)).toEqual([1, 2, 3, 4]);
    expect(newest.at(-1)).toEqual([9, noon]);

    held.isPaused = false;
    held.flushQueuedMessages();
    held.flushQueuedMessages();
    expect(idsOf(held.messages.value)).toEqual([1, 2, 3, 4, 5, 7]);
  });

  /** A bracket opens and closes a group; a bar is a new day. */
  const grouping = (held: ChatRoomModel) =>
    held.messagesWithOutgoing
      .map((ref) => {
        const { showsDate, isFirstInGroup, isLastInGroup } = held.messageState(ref);
        const id = ref.value.id;
        return `${showsDate ? '|' : ''}${isFirstInGroup ? '[' : ''}${id}${isLastInGroup ? ']' : ''}`;
      })
      .join(' ');

  test.each<[string, [Name, time: number][], string]>([
    [
      '300 s apart are one group',
      [
        ['ada', noon],
        ['ada', noon + 300_000],
      ],
      '|[1 2]',
    ],
    [
      '301 s apart are two',
      [
        ['ada', noon],
        ['ada', noon + 301_000],
      ],
      '|[1] [2]',
    ],
    [
      'another author starts one',
      [
        ['ada', noon],
        ['bob', noon],
        ['bob', noon],
      ],
      '|[1] [2 3]',
    ],
    [
      'a new day starts one',
      [
        ['ada', midnight - 1],
        ['ada', midnight],
      ],
      '|[1] |[2]',
    ],
  ])('%s', (_name, entries, expected) => {
    const refs = entries.map(([by, time], i) => message(i + 1, by, time));

    const grown = room({ id: 1 }).value;
    const heard: string[] = [];
    grown.messages.addListener(() => heard.push(grouping(grown)));
    for (const ref of refs) grown.addNewerMessages([ref]);
    expect(heard.at(-1)).toBe(expected);

    const scrolledBack = room({ id: 2 }).value;
    for (const ref of refs.toReversed()) scrolledBack.addOlderMessages([ref]);
    expect(grouping(scrolledBack)).toBe(expected);
  });

  test('a removed message leaves whole groups, and only changed neighbours hear of it', () => {
    const held = room().value;
    const refs = [message(1), message(2, 'bob'), message(3), message(4)];
    held.addNewerMessages(refs);
    const heard: number[] = [];
    for (const ref of refs) ref.addListener(() => heard.push(ref.value.id));

    held.removeMessageById(2);

    expect(grouping(held)).toBe('|[1 3 4]');
    expect(heard).toEqual([1, 3]);
  });

  test('joined again, a room loses what was removed, or starts anew after a gap', () => {
    const held = room().value;
    const at = (...ids: number[]) => ids.map((id) => message(id, 'ada', noon + id));
    held.addNewerMessages(at(1, 2, 3, 4));
    expect(held.takeNewestPage(at(2, 4, 5))).toBe(false);
    expect(idsOf(held.messages.value)).toEqual([1, 2, 4, 5]);

    held.isPaused = true;
    held.addNewerMessages(at(6));
    expect(held.takeNewestPage(at(8, 9))).toBe(true);
    expect([idsOf(held.messages.value), idsOf(held.queuedMessages.value)]).toEqual([[8, 9], []]);
  });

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
});

describe('sending', () => {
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

  test.each<[string, pause: number, role: string, after: number, left: number]>([
    ['4 s into a pause of 10 leave 6', 10_000, 'user', 4_000, 6_000],
    ['a pause that was taken back is over', 0, 'user', 0, 0],
    ['a pause that has passed is over', 10_000, 'user', 11_000, 0],
    ['moderators never wait', 10_000, 'moderator', 0, 0],
  ])('%s', (_name, pause, role, after, left) => {
    jest.useFakeTimers();
    const user = ChatUserModel.register(userMap('ada', { role })).value;
    const cooldown = new SendCooldown();
    cooldown.start(0, room().value, user);
    jest.advanceTimersByTime(after);

    cooldown.update(pause, room().value, user);

    expect(cooldown.isRunning).toBe(left > 0);
    jest.advanceTimersByTime(Math.max(0, left - 1));
    expect(cooldown.isRunning).toBe(left > 0);
    jest.advanceTimersByTime(1);
    expect(cooldown.isRunning).toBe(false);
    jest.useRealTimers();
  });
});

describe('people', () => {
  test('who may act on whom', () => {
    const held = room({
      owner_id: users.ada,
      roles: [
        { user_id: users.ada, role: 'moderator' },
        { user_id: users.bob, role: 'moderator' },
        { user_id: users.cleo, role: 'moderator' },
      ],
    }).value;
    const names = Object.keys(users) as Name[];
    const member = (name: Name) => ChatUserModel.register(userMap(name)).value;
    const actsOn = (actor: Name) =>
      names.filter((target) => canActOnMember(held, member(actor), member(target)));

    expect(names.map(actsOn)).toEqual([['bob', 'cleo', 'dan'], ['dan'], ['dan'], []]);
  });

  test.each<[string, JsonMap, JsonMap, string | undefined]>([
    [
      'an automated message of the owner',
      { owner_id: 1 },
      { is_automated: true },
      'Automated Message',
    ],
    ['the owner', { owner_id: 1 }, {}, 'Room Owner'],
    ['a moderator', { roles: [{ user_id: 1, role: 'moderator' }] }, {}, 'Chat Moderator'],
    ['staff among strangers', {}, {}, 'Quorvel Staff'],
    ['staff among friends', { type: 'closed_group' }, {}, undefined],
    ['staff with a friend', { type: 'pm' }, {}, undefined],
  ])('the badge of %s', (_name, roomMap, messageMore, label) => {
    const user = userMap('ada', { permission_level: 2 });
    const { value } = ChatMessageModel.register({ ...messageMap(1), user, ...messageMore });
    expect(chatBadgeOf(room(roomMap).value, value)?.label).toBe(label);
  });

  test('the partner and the members follow the live lists', () => {
    const pm = room({ type: 'pm' }).value;
    expect(pm.title).toBe('PM Chat');
    host.friends.add(ChatUserModel.register(userMap('bob')));
    expect(pm.title).toBe('BOB');

    const group = room({ id: 10, members: [userMap('bob')] });
    room({ id: 10, title: 'Owls' });
    expect(idsOf(group.value.memberCollection.users.value)).toEqual([users.bob]);
    room({ id: 10, members: [userMap('cleo'), userMap('dan')] });
    expect(idsOf(group.value.memberCollection.users.value)).toEqual([users.cleo, users.dan]);
  });

  test('friends are sorted by their last message, members by presence and name', () => {
    const at = (name: Name, last_message_on: number) =>
      ChatUserModel.register(userMap(name, { last_message_on }));
    const all = [at('bob', 1), at('cleo', 3), at('dan', 2)];
    host.friends.replaceAll(all);
    expect(idsOf(host.friends.users.value)).toEqual([users.cleo, users.dan, users.bob]);

    host.friends.setOnline(users.dan);
    host.friends.remove(all[0] as Ref<ChatUserModel>);
    const members = new ChatUserCollection(ChatUserCollectionType.room, [...all, at('ada', 0)]);
    expect(idsOf(members.users.value)).toEqual([users.ada, users.dan, users.cleo, users.bob]);
  });

  test('only those who are not in the group yet can be added to it', () => {
    host.friends.replaceAll(
      (['bob', 'cleo'] as const).map((name) => ChatUserModel.register(userMap(name))),
    );
    const group = room({ members: [userMap('bob')] }).value;
    expect(idsOf(groupChoicesFor(group, host).candidates)).toEqual([users.cleo]);

    const pm = room({ type: 'pm' }).value;
    expect(idsOf(groupChoicesFor(pm, host).candidates)).toHaveLength(2);
    expect(idsOf(groupChoicesFor(pm, host).chosen)).toHaveLength(1);
  });

  test.each<[string, string[]]>([
    ['abc', ['a-b-c']],
    ['', ['a-b-c', 'acb']],
    ['ACB', ['acb']],
    ['a-b-c-d', []],
  ])('searching for "%s"', (query, found) => {
    const rooms = ['a-b-c', 'acb', ''].map((title, i) => room({ id: i + 1, title }));
    expect(searchChattables(rooms, query).map(({ value }) => value.givenTitle)).toEqual(found);
  });

  test('one person is another record in every room, and wherever no room is told', () => {
    const inRoom = (room_id?: number) =>
      ChatUserModel.registerNullable(userMap('ada', { room_id }));
    expect(inRoom(1)).not.toBe(inRoom(2));
    expect(inRoom(1)).toBe(inRoom(1));
    expect(inRoom()).not.toBe(inRoom());
  });

  test('a role is that of the entry among the members, and nobody is there twice', () => {
    const held = room().value;
    const me = ChatUserModel.fromJson(userMap('ada', { room_id: undefined }));
    const other = ChatUserModel.fromJson(userMap('bob'));
    expect(canActOnMember(held, me, other)).toBe(false);
    for (const role of ['user', 'moderator']) {
      held.memberCollection.add(new Ref(ChatUserModel.fromJson(userMap('ada', { role }))));
    }
    expect(canActOnMember(held, me, other)).toBe(true);
    expect(held.memberCollection.users.value).toHaveLength(1);
  });
});
