/*
 * Serves what the chat screens ask for by plain request: limits, notification levels, people to
 * invite and backgrounds. Handlers that read or change a particular room's data go through
 * `findRoom`, which checks membership first. Notification levels live in the member's own
 * settings, not in the room.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import type { Routes } from '../site/router.ts';
import { type ChatRoom, friendIdsOf } from '../world/chat.ts';

const rooms = '/web/chat/rooms';

/**
 * A room that doesn't exist and one the member isn't in both give 404.
 */
function findRoom(call: ApiCall): ChatRoom {
  const room = call.world.chatRooms.get(call.id());
  if (!room?.members.has(call.me.id)) throw new SiteError(404);
  return room;
}

/**
 * Room 12 is stored as `chat 12`. Going through `findRoom` keeps outsiders from reading or setting
 * a level.
 */
const levelKey = (call: ApiCall) => `chat ${findRoom(call).id}`;

/** Requests of the chat screens outside the live connection. */
export const chatRoutes: Routes = {
  [`GET ${rooms}/get-message-content-capabilities/:id`]: () => ({
    lengthLimit: 1000,
    contentCapabilities: [
      'text-bold',
      'text-italics',
      'text-link',
      'text-code',
      'text-strike',
      'media',
      'code-block',
      'blockquote',
      'emoji',
      'list',
      'spoiler',
      'mention',
      'gif',
      'sticker',
    ],
  }),
  [`GET ${rooms}/get-notification-settings/:id`]: (call) => ({
    level: call.me.settings[levelKey(call)] ?? 'all',
  }),
  [`POST ${rooms}/set-notification-settings/:id`]: (call) => {
    // An empty level becomes `all`, the same default that reading uses.
    const level = call.text('level') || 'all';
    call.me.settings[levelKey(call)] = level;
    return { success: true, level };
  },
  [`GET ${rooms}/invitable-users/:id`]: (call) => {
    const { members } = findRoom(call);
    const friends = friendIdsOf(call.world, call.me.id);
    // Friends who are already in the room are left out.
    return { user_ids: friends.filter((id) => !members.has(id)) };
  },
  [`GET ${rooms}/room-edit`]: () => ({ titleMinLength: 3, titleMaxLength: 50 }),
  [`GET ${rooms}/backgrounds/:id`]: (call) => {
    const { world, me } = call;
    const owned = [...world.backgrounds.values()].filter(({ id }) =>
      world.owns(me.id, 'Background', Number(id)),
    );
    return { backgrounds: owned, roomBackgroundId: findRoom(call).background_id };
  },
};
