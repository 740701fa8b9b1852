import type { Ref } from '@/core/ref';
import type { ChatRoomModel, ChatUserModel } from '@/models';
import { openRoomId } from '@/models/chat/openRoom';
import { defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import { isRouteInStack } from '@/routes/RouteTracker';

export const chatRoomRoute = defineRoute('chat/room');
export async function openChatRoom(roomId: number): Promise<void> {
  if (openRoomId.peek() === roomId) return;
  openRoomId.set(roomId);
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
