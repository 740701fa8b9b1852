/*
 * Holds the chat rooms, their messages and the invitations to groups, and renders them as JSON for
 * a viewer. Rooms and invitations live in maps on the shared world, while messages live inside
 * their room. New messages go through `addMessage`, which also marks who hasn't read them.
 * `addChats` fills the world with ready-made talks and needs users, friendships, passwords and
 * emojis to be there first. The JSON functions look people and rooms up by ID at the time of the
 * call, so later changes of a name or a role show in old messages too.
 */
import type { JsonMap } from '../site/requests.ts';
import { cast } from './cast.ts';
import { groupTalks, privateTalks, type Talk } from './chatTexts.ts';
import { type Reactions, reactionsJson } from './comments.ts';
import { Dice } from './dice.ts';
import { type Document, documentText, writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { shownUrl } from './pictures.ts';
import { HOUR, MINUTE } from './times.ts';

export interface ChatMessage {
  id: number;
  /**
   * Lets `chatMessageJson` find the room again, which it needs for the writer's role.
   */
  room_id: number;
  user_id: number;
  /**
   * A parsed document; `documentText` turns it back into text for one viewer at a time.
   */
  content: Document;
  logged_on: number;
  edited_on: number | null;
  /**
   * From an emoji's key to the IDs of those who chose it, so a person counts once for each emoji.
   */
  reactions: Reactions;
}

export interface ChatRoom {
  id: number;
  /** "pm" is for two. */
  type: 'pm' | 'closed_group' | 'open_group';
  /**
   * Empty for rooms of two and for groups without a name; `chatRoomJson` sends a fallback made of
   * names beside it.
   */
  title: string;
  /**
   * In a "pm" this is merely the one for whom the room was opened. It gives no rights there, and
   * the JSON reports 0.
   */
  owner_id: number;
  moderators: Set<number>;
  members: Set<number>;
  background_id: number | null;
  /** Oldest first. */
  messages: ChatMessage[];
  /** Members who haven't looked since somebody wrote. */
  unread: Set<number>;
}

/** Somebody asks a friend into a group. */
export interface ChatInvite {
  id: number;
  /**
   * The group that the friend is asked into, not the room where the invitation was sent.
   */
  room_id: number;
  inviter_id: number;
  invited_id: number;
  /**
   * The message in the private room of the two that carries the invitation.
   */
  message_id: number;
  status: 'open' | 'accepted' | 'declined';
  added_on: number;
}

/**
 * Copes with things that are gone: a missing user becomes null, a missing room an empty title.
 */
export function chatInviteJson(world: World, invite: ChatInvite, viewer?: User): JsonMap {
  const invited = world.users.get(invite.invited_id);
  const inviter = world.users.get(invite.inviter_id);
  return {
    id: invite.id,
    invited_user: invited ? userJson(world, invited, viewer) : null,
    inviter_user: inviter ? userJson(world, inviter, viewer) : null,
    room_title: world.chatRooms.get(invite.room_id)?.title ?? '',
    chat_message_id: invite.message_id,
    status: invite.status,
    added_on: invite.added_on,
  };
}

/** The invitation travels as a message between the two. */
export function inviteToGroup(
  world: World,
  room: ChatRoom,
  inviter_id: number,
  invited_id: number,
  now: number,
): ChatMessage {
  // Message and invitation refer to each other, so the ID comes first. If it is 500, the message
  // says "[[invite:500]]", and only once that message exists can the invitation 500 be stored with
  // its `message_id`.
  const id = world.newId();
  const content = writeDocument(chatContext, `[[invite:${id}]]`, now);
  const talk = roomOfTwo(world, inviter_id, invited_id);
  const message = addMessage(world, talk, inviter_id, content, now);
  const people = { inviter_id, invited_id };
  const invite = { id, room_id: room.id, ...people, message_id: message.id, added_on: now };
  world.chatInvites.set(id, { ...invite, status: 'open' });
  return message;
}

export const chatContext = 'chat-message';

/**
 * Appends without sorting or checking membership. Callers have to add messages in order of time,
 * because the last one in the array is taken as the latest.
 */
export function addMessage(
  world: World,
  room: ChatRoom,
  user_id: number,
  content: Document,
  logged_on: number,
): ChatMessage {
  const message = { id: world.newId(), room_id: room.id, user_id, content, logged_on };
  const whole: ChatMessage = { ...message, edited_on: null, reactions: new Map() };
  room.messages.push(whole);
  // Unread is a set, so a member stands in it once however many messages wait.
  for (const id of room.members) if (id !== user_id) room.unread.add(id);
  return whole;
}

/**
 * The empty sets and the array are made anew on each call, so rooms never share them. The
 * `members` set is kept as passed, not copied, so a caller shouldn't go on using it for something
 * else.
 */
export function openRoom(world: World, parts: Pick<ChatRoom, 'type' | 'owner_id' | 'members'>) {
  const people = { moderators: new Set<number>(), unread: new Set<number>() };
  const more = { title: '', background_id: null, messages: [], ...people };
  const room: ChatRoom = { id: world.newId(), ...more, ...parts };
  world.chatRooms.set(room.id, room);
  return room;
}

/** The room of two friends; made when one of them first needs it. */
export function roomOfTwo(world: World, a: number, b: number): ChatRoom {
  // Looks at both members without regard to order: asking for 5 and 1 finds the room opened for 1
  // and 5.
  const found = [...world.chatRooms.values()].find(
    ({ type, members }) => type === 'pm' && members.has(a) && members.has(b),
  );
  return found ?? openRoom(world, { type: 'pm', owner_id: a, members: new Set([a, b]) });
}

/**
 * A friendship is stored once, with either person on either side. If 1 asked 2, user 1 gets 2 from
 * it and user 2 gets 1; `flatMap` drops the empty arrays of friendships that don't concern the
 * user.
 */
export const friendIdsOf = (world: World, userId: number): number[] =>
  [...world.friendships.values()].flatMap(({ user_id, target_user_id, accepted_on }) => {
    // A request that nobody has accepted yet isn't a friendship.
    if (!accepted_on) return [];
    if (user_id === userId) return target_user_id;
    return target_user_id === userId ? user_id : [];
  });

/** The world speaks for those whom nobody can sign in as. */
export const isPlayed = (world: World, userId: number): boolean =>
  userId <= cast.length && !world.passwords.has(userId);

/** Friends whom the world shows as being here, besides those who are really connected. */
export const seemsOnline = (world: World, userId: number): boolean =>
  isPlayed(world, userId) && userId % 3 !== 0;

export function addChats(world: World, now: number) {
  for (const userId of [1, 2, 3]) {
    const dice = new Dice(`chat ${userId}`);
    const friends = friendIdsOf(world, userId);
    privateTalks.forEach((talk, i) => {
      // The first talk goes to the first friend, the second to the second, and so on; talks
      // without a friend are left out.
      const friend = friends[i];
      if (!friend) return;
      const room = roomOfTwo(world, userId, friend);
      // Two of these three users may be friends with each other. Their shared room is then already
      // filled, and a second talk would mix with the first.
      if (room.messages.length > 0) return;
      say(world, room, talk, [userId, friend], now - i * 7 * HOUR - 9 * MINUTE, dice);
      // Only the first and most recent private talk stays unread.
      if (i > 0) room.unread.clear();
    });
    // Each of the three has groups of their own.
    const others = friends.filter((id) => isPlayed(world, id));
    groupTalks.forEach((talk, i) => {
      // The user comes first, so line number 0 in a talk is theirs. `talk.people` counts them too:
      // 5 means four friends.
      const people = [userId, ...dice.some(others, talk.people - 1)];
      // The first friend picked owns the group; the user does only if there was nobody to pick.
      const owner_id = people[1] ?? userId;
      const room = openRoom(world, { type: 'closed_group', owner_id, members: new Set(people) });
      room.title = talk.title;
      room.background_id = i === 0 ? 821 : null;
      say(world, room, talk, people, now - i * 20 * HOUR - 26 * MINUTE, dice);
      if (i !== 1) room.unread.clear();
    });
    // Leaves out the first friend, lets the second invite and takes up to two more as members: of
    // 4, 6, 7, 8 and 10, the club has 6, 7 and 8. The user isn't among them, since the invitation
    // is still open.
    const [, inviter, ...guests] = others;
    if (!inviter) return;
    const members = new Set([inviter, ...guests.slice(0, 2)]);
    const club = openRoom(world, { type: 'closed_group', owner_id: inviter, members });
    club.title = 'People who like benches';
    inviteToGroup(world, club, inviter, userId, now - 3 * MINUTE);
  }
}

function say(world: World, room: ChatRoom, talk: Talk, people: number[], end: number, dice: Dice) {
  // Starts early enough that the talk can't run past `end`: four lines start 24 minutes before it,
  // and each adds at most six.
  let time = end - talk.lines.length * 6 * MINUTE;
  for (const [speaker, text] of talk.lines) {
    time += dice.between(1, 6) * MINUTE;
    const content = writeDocument(chatContext, text, time);
    // With fewer people than the talk has speakers, the lines of a missing one go to the first
    // person.
    const message = addMessage(world, room, people[speaker] ?? people[0] ?? 1, content, time);
    if (!dice.chance(0.25)) continue;
    const emoji = dice.pick([...world.emojis.keys()]);
    // At most all but one of the people react, and the writer can be among them.
    message.reactions.set(emoji, new Set(dice.some(people, dice.between(1, people.length - 1))));
  }
}

/**
 * The owner is checked before the moderators, so an owner who is also in that set stays "owner".
 * Someone outside the room is simply "user".
 */
export function roleIn(room: ChatRoom | undefined, userId: number): 'owner' | 'moderator' | 'user' {
  if (!room || room.type === 'pm') return 'user';
  if (room.owner_id === userId) return 'owner';
  return room.moderators.has(userId) ? 'moderator' : 'user';
}

/**
 * `last_message_on` is the latest message of the room, whoever wrote it. Without a room it is
 * null, `room_id` is 0 and the role is "user".
 */
export function chatUserJson(world: World, user: User, room?: ChatRoom): JsonMap {
  const frame = user.avatar_frame_id && world.avatarFrames.get(user.avatar_frame_id);
  return {
    id: user.id,
    username: user.username,
    display_name: user.display_name,
    permission_level: user.permission_level,
    img_avatar: user.avatar ? shownUrl(user.avatar, 200) : '',
    room_id: room?.id ?? 0,
    last_message_on: room?.messages.at(-1)?.logged_on ?? null,
    is_verified: user.is_verified,
    is_creator: user.is_creator,
    avatar_frame: frame || null,
    role: roleIn(room, user.id),
  };
}

/**
 * If the writer no longer exists, `user` is undefined and drops out of the JSON, while `user_id`
 * stays.
 */
export function chatMessageJson(world: World, message: ChatMessage, viewer?: User): JsonMap {
  const user = world.users.get(message.user_id);
  const room = world.chatRooms.get(message.room_id);
  return {
    id: message.id,
    type: 'content',
    user_id: message.user_id,
    user: user && chatUserJson(world, user, room),
    room_id: message.room_id,
    content: documentText(world, message.content, viewer),
    logged_on: message.logged_on,
    edited_on: message.edited_on,
    is_automated: false,
    reaction_counts: reactionsJson(world, message.reactions, viewer),
  };
}

/**
 * Members whose user can't be found are left out, so the list can be shorter than `member_count`.
 */
export const membersJson = (world: World, room: ChatRoom): JsonMap[] =>
  [...room.members].flatMap((id) => {
    const user = world.users.get(id);
    return user ? [chatUserJson(world, user, room)] : [];
  });

export function chatRoomJson(world: World, room: ChatRoom, viewer?: User): JsonMap {
  // The viewer's own name stays out of the fallback title: in a room of two, each sees the
  // other's. Without a viewer nobody is left out.
  const others = [...room.members].filter((id) => id !== viewer?.id);
  const names = others.flatMap((id) => world.users.get(id)?.display_name ?? []);
  return {
    id: room.id,
    title: room.title,
    fallback_title: names.slice(0, 3).join(', '),
    type: room.type,
    owner_id: room.type === 'pm' ? 0 : room.owner_id,
    last_message_on: room.messages.at(-1)?.logged_on ?? 0,
    background: (room.background_id && world.backgrounds.get(room.background_id)) || null,
    member_count: room.members.size,
    members: membersJson(world, room),
    roles: (room.type === 'pm' ? [] : [room.owner_id, ...room.moderators]).map((user_id) => ({
      user_id,
      role: roleIn(room, user_id),
    })),
  };
}
