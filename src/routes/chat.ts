/*
 * Declares the chat pages' routes and the functions that open them. The room is no argument of its
 * route: it travels through a shared ref that is set before the push, so one chat page can move
 * between rooms.
 */
import { Ref } from '@/core/ref';
import type { ChatRoomModel, ChatUserModel } from '@/models';
import { defineRoute } from './defineRoute';
import { pushRoute } from './pushRoute';
import { isRouteInStack } from './RouteTracker';

/** The room that the chat page shows, or null. Its messages raise no notification. */
export const openRoomId = new Ref<number | null>(null);

export const chatRoomRoute = defineRoute('chat/room');
export async function openChatRoom(roomId: number): Promise<void> {
  if (openRoomId.peek() === roomId) return;
  openRoomId.set(roomId);
  // With the page already in the stack, going from room 5 to room 7 changes the ref and pushes
  // nothing.
  if (!isRouteInStack(chatRoomRoute.name)) await pushRoute(chatRoomRoute);
}

interface ChatGroupArgs {
  room: Ref<ChatRoomModel> | null;
  mode: 'create' | 'add';
  members?: readonly Ref<ChatUserModel>[];
}
export const chatGroupEditorRoute = defineRoute<ChatGroupArgs>('chat/do-group');
export const openChatGroupEditorPage = (args: ChatGroupArgs) =>
  pushRoute(chatGroupEditorRoute, args);

export const roomNotificationsRoute = defineRoute<{ room: Ref<ChatRoomModel> }>(
  'chat/do-room-notifications',
);
export const openRoomNotificationSettingsPage = (room: Ref<ChatRoomModel>) =>
  pushRoute(roomNotificationsRoute, { room });
