/*
 * Checks the records of chat and the rules around them on small rooms, users and messages built by
 * the helpers in testing. A new host is opened before each test, and the records reach it through
 * currentChatHost for their friends and to report the newest message. The first group feeds
 * message refs into a room and compares ids or a drawn line of groups; the second covers pauses,
 * roles, badges, sorting, presence and search. Building a room again with the same id updates the
 * record already held, and several tests rely on that.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { Computed } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { ChatMessageModel, type ChatRoomModel, ChatUserModel } from '@/models';
import { type ChatHost, currentChatHost } from './chatHost';
import { canActOnMember, chatBadgeOf, groupChoicesFor, searchChattables } from './chatRules';
import { ChatUserCollection, ChatUserCollectionType } from './chatUserCollection';
import { isUserOnline } from './isUserOnline';
import { SendCooldown } from './sendCooldown';
import {
  idsOf,
  message,
  messageMap,
  type Name,
  noon,
  openChat,
  room,
  userMap,
  users,
} from './testing';

/**
 * Midnight in the local time zone, so that one millisecond earlier already falls on the day
 * before.
 */
const midnight = new Date(2026, 5, 2).getTime();

let host: ChatHost;
/**
 * Pairs of room id and time in milliseconds, in the order in which the rooms reported them to the
 * host.
 */
let newest: [number, number][];

beforeEach(() => {
  newest = [];
  host = openChat({
    updateLastMessageOn: (roomId, time) => newest.push([roomId, time.getTime()]),
  });
});

// The host sits in a ref shared by the whole module, so it would otherwise still be there for the
// next test.
afterEach(() => currentChatHost.set(null));

describe('messages', () => {
  test('older pages go before, nothing shows twice, and waiting ones arrive once and in order', () => {
    const held = room().value;
    held.addNewerMessages([message(4), message(4)]);
    held.addOlderMessages([message(2), message(3), message(4)]);
    held.addOlderMessages([message(1)]);

    // From here on new messages wait in the queue: 5 comes twice but is held once, and 6 is
    // removed while still waiting. The shown list stays at 1 to 4.
    held.isPaused = true;
    held.addNewerMessages([message(5)]);
    held.addNewerMessages([message(5), message(6), message(7)]);
    held.removeMessageById(6);
    expect(idsOf(held.messages.value)).toEqual([1, 2, 3, 4]);
    // The host hears the time of the newest message even while the room is paused, because
    // newestMessage looks into the queue as well.
    expect(newest.at(-1)).toEqual([9, noon]);

    held.isPaused = false;
    held.flushQueuedMessages();
    // The second call finds the queue empty and returns at once, so 5 and 7 are not inserted
    // again.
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
    // Both rooms below can share these refs, since each room keeps the grouping of a message in
    // its own map.
    const refs = entries.map(([by, time], i) => message(i + 1, by, time));

    const grown = room({ id: 1 }).value;
    const heard: string[] = [];
    // The drawing is made inside the listener: whoever hears of a changed list must already find
    // the groups worked out, not those from before the insertion.
    grown.messages.addListener(() => heard.push(grouping(grown)));
    for (const ref of refs) grown.addNewerMessages([ref]);
    expect(heard.at(-1)).toBe(expected);

    const scrolledBack = room({ id: 2 }).value;
    // Pages of one message, newest first, must end in the same groups as messages that arrive one
    // by one, because each insertion regroups the neighbors on both sides.
    for (const ref of refs.toReversed()) scrolledBack.addOlderMessages([ref]);
    expect(grouping(scrolledBack)).toBe(expected);
  });

  test('a removed message leaves whole groups, and only changed neighbors hear of it', () => {
    const held = room().value;
    const refs = [message(1), message(2, 'bob'), message(3), message(4)];
    held.addNewerMessages(refs);
    const heard: number[] = [];
    for (const ref of refs) ref.addListener(() => heard.push(ref.value.id));

    held.removeMessageById(2);

    expect(grouping(held)).toBe('|[1 3 4]');
    // Before the removal the groups were [1] [2] [3 4]. Message 1 is no longer the last of its
    // group and 3 no longer the first, while 4 stays the last and is not told.
    expect(heard).toEqual([1, 3]);
  });

  test('joined again, a room loses what was removed, or starts anew after a gap', () => {
    const held = room().value;
    const at = (...ids: number[]) => ids.map((id) => message(id, 'ada', noon + id));
    held.addNewerMessages(at(1, 2, 3, 4));
    // Message 2 is known, so the list goes on. 3 lies after the start of the page but is missing
    // from it, so it is dropped; 1 is older than the page and stays.
    expect(held.takeNewestPage(at(2, 4, 5))).toBe(false);
    expect(idsOf(held.messages.value)).toEqual([1, 2, 4, 5]);

    held.isPaused = true;
    held.addNewerMessages(at(6));
    // Neither 8 nor 9 is known, so the shown and the waiting messages are both cleared. The pause
    // ends too, or the page would land in the queue.
    expect(held.takeNewestPage(at(8, 9))).toBe(true);
    expect([idsOf(held.messages.value), idsOf(held.queuedMessages.value)]).toEqual([[8, 9], []]);
  });
});

describe('people', () => {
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

    // The length of the pause arrives late but counts from start: 10 s learned after 4 s leave 6
    // s. The checks below look one millisecond before the end and at the end itself.
    cooldown.update(pause, room().value, user);

    expect(cooldown.isRunning).toBe(left > 0);
    jest.advanceTimersByTime(Math.max(0, left - 1));
    expect(cooldown.isRunning).toBe(left > 0);
    jest.advanceTimersByTime(1);
    expect(cooldown.isRunning).toBe(false);
    jest.useRealTimers();
  });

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

    // One row for each actor, in the order of users. The owner acts on everyone else, although the
    // roles list the owner as a moderator; moderators act on neither each other nor the owner, and
    // nobody acts on themselves.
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
    // The writer is staff in every row, so the first three rows also show that an automated
    // message, the owner and a moderator come before the staff badge.
    const user = userMap('ada', { permission_level: 2 });
    const { value } = ChatMessageModel.register({ ...messageMap(1), user, ...messageMore });
    expect(chatBadgeOf(room(roomMap).value, value)?.label).toBe(label);
  });

  test('the partner and the members follow the live lists', () => {
    const pm = room({ type: 'pm' }).value;
    expect(pm.title).toBe('PM Chat');
    // The title is worked out from the friends at each reading, so the room itself needs no update
    // to take the friend's name.
    host.friends.add(ChatUserModel.register(userMap('bob')));
    expect(pm.title).toBe('BOB');

    const group = room({ id: 10, members: [userMap('bob')] });
    // A map without members says nothing about them, so bob stays; the next one has the key and
    // replaces the whole list.
    room({ id: 10, title: 'Owls' });
    expect(idsOf(group.value.memberCollection.users.value)).toEqual([users.bob]);
    room({ id: 10, members: [userMap('cleo'), userMap('dan')] });
    expect(idsOf(group.value.memberCollection.users.value)).toEqual([users.cleo, users.dan]);
  });

  test('a group leaves the page in its order, whoever it is called after', () => {
    const group = room({ id: 11, fallback_title: 'نور, Ada' }).value;
    // The isolate takes its direction from its first strong letter, here a right-to-left one, and
    // keeps it inside. The left-to-right mark in front holds the line around it in the page's
    // direction.
    expect(group.title).toBe('\u200e\u2068نور, Ada\u2069');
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
    // Dan is online and comes before cleo. Bob is no longer a friend, so his presence is unknown
    // and he stands last, though his name sorts before cleo's.
    expect(idsOf(members.users.value)).toEqual([users.ada, users.dan, users.cleo, users.bob]);
  });

  test('a friend who writes moves up, of which the marks of who is online hear nothing', () => {
    const [bob, cleo] = (['bob', 'cleo'] as const).map((name, i) =>
      ChatUserModel.register(userMap(name, { room_id: 20 + i, last_message_on: i })),
    ) as [Ref<ChatUserModel>, Ref<ChatUserModel>];
    host.friends.replaceAll([bob, cleo]);
    const look = jest.fn(() => isUserOnline(users.bob));
    const isOnline = new Computed(look);

    bob.peek().lastMessageOn = new Date(5);
    host.friends.add(bob);
    expect(idsOf(host.friends.users.value)).toEqual([users.bob, users.cleo]);
    // The one call is from when the Computed was made. Sorting the friends anew must not touch
    // what isUserOnline reads, or each message would work out the marks again.
    expect(look).toHaveBeenCalledTimes(1);

    host.friends.setOnline(users.bob);
    expect(isOnline.value).toBe(true);
    // Another room id makes another record of bob, which takes the place of the old one and starts
    // offline. Once it is removed as well, the answer is null: not a friend, rather than offline.
    host.friends.add(ChatUserModel.register(userMap('bob', { room_id: 30 })));
    expect([isOnline.value, host.friends.byRoomId(20)]).toEqual([false, null]);
    host.friends.remove(host.friends.byRoomId(30) as Ref<ChatUserModel>);
    expect(isOnline.value).toBeNull();
  });

  test('only those who are not in the group yet can be added to it', () => {
    host.friends.replaceAll(
      (['bob', 'cleo'] as const).map((name) => ChatUserModel.register(userMap(name))),
    );
    const group = room({ members: [userMap('bob')] }).value;
    expect(idsOf(groupChoicesFor(group, host).candidates)).toEqual([users.cleo]);

    const pm = room({ type: 'pm' }).value;
    // In a chat of two both friends stay on offer, and one of them is already chosen.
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
    // Case and hyphens don't count: 'abc' finds 'a-b-c' and 'ACB' finds 'acb'. The order of the
    // letters does.
    expect(searchChattables(rooms, query).map(({ value }) => value.givenTitle)).toEqual(found);
  });

  test('one person is another record in every room, and wherever no room is told', () => {
    const inRoom = (room_id?: number) =>
      ChatUserModel.registerNullable(userMap('ada', { room_id }));
    expect(inRoom(1)).not.toBe(inRoom(2));
    expect(inRoom(1)).toBe(inRoom(1));
    // Without a room there is nothing to file the record under, so each call makes a new one.
    expect(inRoom()).not.toBe(inRoom());
  });

  test('a role is that of the entry among the members, and nobody is there twice', () => {
    const held = room().value;
    const me = ChatUserModel.fromJson(userMap('ada', { room_id: undefined }));
    const other = ChatUserModel.fromJson(userMap('bob'));
    expect(canActOnMember(held, me, other)).toBe(false);
    for (const role of ['user', 'moderator']) {
      // The second entry for the same user replaces the first, so the role goes from user to
      // moderator. The record in me never changes; roleOf prefers the entry among the members.
      held.memberCollection.add(new Ref(ChatUserModel.fromJson(userMap('ada', { role }))));
    }
    expect(canActOnMember(held, me, other)).toBe(true);
    expect(held.memberCollection.users.value).toHaveLength(1);
  });
});
