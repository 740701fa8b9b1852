/*
 * Answers what clients ask on two kinds of topic: a user's own line and a single conversation.
 * Handlers first find the room, message or invite and throw a Refusal if the member may not use
 * it, then change the world, then emit events for those concerned. Events to a `room:` topic reach
 * those who have joined it, while events to a `user:` topic reach somebody wherever they are in
 * the app. What a handler returns becomes the reply to the client that asked.
 */
import type { JsonMap } from '../site/requests.ts';
import {
  addMessage,
  type ChatInvite,
  type ChatMessage,
  type ChatRoom,
  chatContext,
  chatMessageJson,
  chatRoomJson,
  chatUserJson,
  friendIdsOf,
  isPlayed,
  membersJson,
  openRoom,
  roleIn,
  roomOfTwo,
} from '../world/chat.ts';
import { answers } from '../world/chatTexts.ts';
import { plainText, readDocument, writeDocument } from '../world/documents.ts';
import { SECOND } from '../world/times.ts';
import { enliven } from './bystanders.ts';
import { type Member, onlyFor, Refusal, type Topic } from './topic.ts';

/**
 * Both the first load of a room and each step back through its history return at most this many
 * messages.
 */
const PAGE = 40;

const tellUser = ({ site }: Member, userId: number, event: string, payload: JsonMap) =>
  site.events.emit('message', { topic: `user:${userId}`, event, payload });

const tellRoom = ({ site }: Member, room: ChatRoom, event: string, payload: JsonMap) =>
  site.events.emit('message', { topic: `room:${room.id}`, event, payload });

/**
 * Without an `id` this is the room of the topic itself. An id that can't be read as a number, a
 * room that doesn't exist and a room without this member all end in the same refusal.
 */
function roomOf(member: Member, id: unknown = member.id): ChatRoom {
  const room = member.site.world.chatRooms.get(Number(id));
  if (!room?.members.has(member.user.id)) throw new Refusal('unauthorized');
  return room;
}

function groupOf(member: Member, id?: unknown): ChatRoom {
  const room = roomOf(member, id);
  if (room.type === 'pm') throw new Refusal('not-a-group');
  return room;
}

/**
 * Searches only the topic's own room, so the id of a message elsewhere counts as gone.
 */
function messageOf(member: Member, id: unknown): ChatMessage {
  const message = roomOf(member).messages.find((row) => row.id === Number(id));
  if (!message) throw new Refusal('gone');
  return message;
}

const ranks = { owner: 2, moderator: 1, user: 0 };

/** Those who run a room may act on whoever stands below them. */
function isAbove({ user: me }: Member, place: ChatRoom, userId: number): boolean {
  // The comparison is strict: a moderator (1) may act on a plain user (0), but not on another
  // moderator or the owner.
  return ranks[roleIn(place, me.id)] > ranks[roleIn(place, userId)];
}

function documentOf(content: unknown) {
  const document = readDocument(content);
  if (!document || document.content.length === 0) throw new Refusal('empty');
  return document;
}

/** Everybody in the room hears it; those who aren't there get a mark at the room. */
function deliver(member: Member, room: ChatRoom, message: ChatMessage): JsonMap {
  const { world } = member.site;
  // Made without a viewer, because the same payload goes to everybody.
  const payload = chatMessageJson(world, message);
  tellRoom(member, room, 'message', payload);
  // Those who have the room open have seen the message, so their marks go. Presence is keyed by
  // strings and the marks by numbers, hence the conversion.
  for (const id of Object.keys(member.present())) room.unread.delete(Number(id));
  // Members who are present get this as well; only the author is left out.
  for (const id of room.members) {
    if (id !== message.user_id) tellUser(member, id, 'notification', payload);
  }
  return payload;
}

/** A friend whom the world plays answers questions. */
function answerLater(member: Member, room: ChatRoom, question: ChatMessage) {
  const { world } = member.site;
  const friend = [...room.members].find((id) => id !== member.user.id);
  // Only a conversation of two gets an answer, and only if the other one is played by the world.
  if (room.type !== 'pm' || !friend || !isPlayed(world, friend)) return;
  if (!plainText(question.content).endsWith('?')) return;
  const timer = setTimeout(() => {
    // After a reset the room belongs to a world that is no longer in use, so the answer is
    // dropped.
    if (member.site.world !== world) return;
    // The id of the question picks the answer, which makes it repeatable: with 5 answers, question
    // 12 would get the one at index 2.
    const text = answers[question.id % answers.length] ?? '';
    const now = member.site.now();
    deliver(
      member,
      room,
      addMessage(world, room, friend, writeDocument(chatContext, text, now), now),
    );
  }, 2 * SECOND);
  timer.unref();
}

function look(member: Member, room: ChatRoom) {
  // Deleting tells whether there was a mark, so the clearing event goes out only when something
  // was unread.
  if (!room.unread.delete(member.user.id)) return;
  tellUser(member, member.user.id, 'clear_notifications', { room_id: room.id });
}

function openInvite(member: Member, id: unknown): ChatInvite {
  const invite = member.site.world.chatInvites.get(Number(id));
  // A missing invite has no `invited_id` to match and is refused just like somebody else's.
  if (invite?.invited_id !== member.user.id || invite.status !== 'open') {
    throw new Refusal('unauthorized');
  }
  return invite;
}

function enter(member: Member, room: ChatRoom, added: number[]) {
  const { world } = member.site;
  // Everybody is added before anything is told, so the room that each newcomer receives already
  // has all of them in it.
  for (const id of added) room.members.add(id);
  for (const id of added) {
    tellUser(member, id, 'group_add', { room: chatRoomJson(world, room, world.users.get(id)) });
  }
  const members = membersJson(world, room).filter(({ id }) => added.includes(Number(id)));
  tellRoom(member, room, 'member_add', { members });
  tellRoom(member, room, 'member_inc', { amount: added.length });
}

function addToGroup(member: Member, room: ChatRoom, ids: unknown) {
  const friends = friendIdsOf(member.site.world, member.user.id);
  // Anything but a list counts as an empty one. Of the ids in a list, those who aren't friends of
  // the member or are in the room already are skipped without an error.
  const wanted = Array.isArray(ids) ? ids.map(Number) : [];
  enter(
    member,
    room,
    wanted.filter((id) => friends.includes(id) && !room.members.has(id)),
  );
}

function leave(member: Member, room: ChatRoom, userId: number) {
  room.members.delete(userId);
  room.unread.delete(userId);
  tellUser(member, userId, 'group_leave', { room_id: room.id });
  tellRoom(member, room, 'member_leave', { user_id: userId });
  tellRoom(member, room, 'member_dec', { amount: 1 });
  if (room.owner_id !== userId) return;
  // The filter drops moderators who have left the room, the former owner among them. Moderators
  // come before plain members: if owner 1 leaves members 3 and 9, and 9 is a moderator, the
  // candidates are 9, 3, 9 and 9 inherits.
  const [heir] = [...room.moderators, ...room.members].filter((id) => room.members.has(id));
  // The last one out leaves the room without an heir, and `owner_id` stays as it was.
  if (heir === undefined) return;
  room.owner_id = heir;
  tellRoom(member, room, 'owner_sync', { owner_id: heir });
}

/** A group without a title is called after the others in it, whoever looks. */
const tellLook = ({ site }: Member, room: ChatRoom) =>
  site.events.emit('message', {
    topic: `room:${room.id}`,
    event: 'room_update',
    // A function instead of a finished map, since the JSON is made separately for each hearer.
    payload: (hearer) => chatRoomJson(site.world, room, hearer),
  });

/** Somebody's own line: who they are, their friends and groups, and where something is unread. */
export const user: Topic = {
  join(member) {
    onlyFor(member);
    const { world } = member.site;
    const me = member.user;
    // `flatMap` with an empty list drops friend ids that have no user in this world.
    const friends = friendIdsOf(world, me.id).flatMap((id) => world.users.get(id) ?? []);
    const rooms = [...world.chatRooms.values()].filter(({ members }) => members.has(me.id));
    const unread = rooms.filter((room) => room.unread.has(me.id));
    return {
      user: chatUserJson(world, me),
      friends: friends.map((row) => chatUserJson(world, row, roomOfTwo(world, me.id, row.id))),
      groups: rooms.filter(({ type }) => type !== 'pm').map((row) => chatRoomJson(world, row, me)),
      notifications: Object.fromEntries(unread.map(({ id }) => [id, true])),
    };
  },
  // Merges one small presence map per friend into a single one; friends who aren't here add
  // nothing.
  company: ({ site, user: me, here }) =>
    Object.assign({}, ...friendIdsOf(site.world, me.id).map((id) => here(id))),
  pushes: {
    group_add(member, { member_ids }) {
      const { world } = member.site;
      const owner_id = member.user.id;
      // The room starts with its owner alone. The others go through the same checks and events as
      // people added later.
      const room = openRoom(world, {
        type: 'closed_group',
        owner_id,
        members: new Set([owner_id]),
      });
      addToGroup(member, room, member_ids);
      return { room: chatRoomJson(world, room, member.user) };
    },
    invite_accept(member, { invite_id }) {
      const { world } = member.site;
      const invite = openInvite(member, invite_id);
      const place = world.chatRooms.get(invite.room_id);
      // Checked before the status changes, so an invite to a vanished room stays open.
      if (!place) throw new Refusal('gone');
      invite.status = 'accepted';
      enter(member, place, [member.user.id]);
      return { success: true, room_id: place.id };
    },
    invite_decline(member, { invite_id }) {
      openInvite(member, invite_id).status = 'declined';
      return { success: true };
    },
    group_leave(member, { room_id }) {
      leave(member, groupOf(member, room_id), member.user.id);
    },
  },
};

const typing = ({ user: me }: Member, isTyping: boolean) => ({
  typing: isTyping,
  username: me.username,
});

/** One conversation. */
export const room: Topic = {
  join(member) {
    const { world } = member.site;
    const joined = roomOf(member);
    // Opening a room counts as reading it, so its mark is cleared before the room is described.
    look(member, joined);
    if (joined.type === 'open_group') {
      enliven(member, joined, (message) => deliver(member, joined, message));
    }
    return {
      room: chatRoomJson(world, joined, member.user),
      messages: joined.messages.slice(-PAGE).map((row) => chatMessageJson(world, row, member.user)),
    };
  },
  presence: (member) => typing(member, false),
  pushes: {
    start_typing: (member) => member.show(typing(member, true)),
    stop_typing: (member) => member.show(typing(member, false)),
    focus: (member) => look(member, roomOf(member)),
    message(member, { content }) {
      const { world } = member.site;
      const place = roomOf(member);
      // Looked up for any room, but it only stops a message in a conversation of two; in a group
      // both may go on writing.
      const isApart = [...place.members].some((id) => world.areApart(id, member.user.id));
      if (place.type === 'pm' && isApart) throw new Refusal('unauthorized');
      const now = member.site.now();
      // `documentOf` runs before `addMessage`, so empty content is refused before anything is
      // stored.
      const message = addMessage(world, place, member.user.id, documentOf(content), now);
      // This only sets a timer, so the answer still comes after the question delivered below.
      answerLater(member, place, message);
      return deliver(member, place, message);
    },
    message_update(member, { id, content }) {
      const message = messageOf(member, id);
      if (message.user_id !== member.user.id) throw new Refusal('unauthorized');
      message.content = documentOf(content);
      message.edited_on = member.site.now();
      const payload = chatMessageJson(member.site.world, message);
      tellRoom(member, roomOf(member), 'message_update', payload);
      return payload;
    },
    message_remove(member, { id }) {
      const message = messageOf(member, id);
      const place = roomOf(member);
      // Authors may remove their own messages; others need a higher rank than the author.
      if (message.user_id !== member.user.id && !isAbove(member, place, message.user_id)) {
        throw new Refusal('unauthorized');
      }
      place.messages = place.messages.filter((row) => row !== message);
      tellRoom(member, place, 'message_remove', { id: message.id });
    },
    load_messages(member, { before_date }) {
      // Takes milliseconds or a date string. If neither can be read the result is NaN, every
      // comparison with it is false, and the page comes back empty.
      const before = Number(before_date) || Date.parse(String(before_date));
      const older = roomOf(member).messages.filter(({ logged_on }) => logged_on < before);
      // The newest of the older ones: with 100 messages before the date, the last 40 of them,
      // still in their stored order.
      const page = older.slice(-PAGE);
      return { messages: page.map((row) => chatMessageJson(member.site.world, row, member.user)) };
    },
    member_watch: (member) => ({ members: membersJson(member.site.world, roomOf(member)) }),
    // Does nothing, but has to exist, or the client would be told that the event is unknown.
    member_unwatch() {},
    member_add(member, { member_ids }) {
      addToGroup(member, groupOf(member), member_ids);
    },
    kick_member(member, { member_id }) {
      const place = groupOf(member);
      // Owners and moderators can't remove themselves here, since nobody ranks above themselves.
      if (!isAbove(member, place, Number(member_id))) throw new Refusal('unauthorized');
      leave(member, place, Number(member_id));
      tellRoom(member, place, 'kick_member', { user_id: Number(member_id) });
    },
    update_title(member, { title }) {
      const place = groupOf(member);
      // A missing title becomes an empty one. Trimming comes first, so spaces at the start don't
      // use up the 50 characters.
      place.title = String(title ?? '')
        .trim()
        .slice(0, 50);
      const payload = { room_id: place.id, title: place.title };
      for (const id of place.members) tellUser(member, id, 'update_title', payload);
      tellLook(member, place);
    },
    update_background(member, { background_id }) {
      const place = roomOf(member);
      // Zero, a missing value or text that isn't a number takes the background away.
      place.background_id = Number(background_id) || null;
      const { background } = chatRoomJson(member.site.world, place);
      // Members hear it on their own lines too, so those who don't have the room open learn of it.
      for (const id of place.members) {
        tellUser(member, id, 'update_background', { room_id: place.id, background });
      }
      tellLook(member, place);
    },
  },
};
