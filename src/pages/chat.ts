import type { Ref } from '@/core/ref';
import type { ChatRoomModel, ChatUserModel } from '@/models';
import { openRoomId } from '@/models/chat/openRoom';
import type { AppRoute } from '@/routes/AppRoute';
import { defineRoute, idInAddress } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { isRouteInStack } from '@/routes/RouteTracker';

interface ChatRoomArgs {
  /** Only for a page that a browser's address has brought back. */
  roomId?: number;
}

/** It shows the room that is open, and follows when that is another one. */
export const chatRoomRoute = defineRoute<ChatRoomArgs>('chat/room', {
  toAddress({ roomId }) {
    const id = openRoomId.value ?? roomId;
    return id === undefined ? null : { id: String(id) };
  },
  fromAddress({ id }) {
    const roomId = idInAddress(id);
    return roomId === undefined ? null : { roomId };
  },
});

const roomPages = () => rootNavigator.peek().filter(({ name }) => name === chatRoomRoute.name);

/** There is one room page at a time: where it lies below others, a new one on top takes its place. */
export async function openChatRoom(roomId: number): Promise<void> {
  openRoomId.set(roomId);
  if (isRouteInStack(chatRoomRoute.name)) return;
  const covered = roomPages();
  const closed = pushRoute(chatRoomRoute, {});
  for (const page of covered) rootNavigator.remove(page);
  await closed;
  leaveLastRoom();
}

/** Opens the room of a page that nobody opened with `openChatRoom`. */
export function openAddressedRoom(page: AppRoute, roomId: number): void {
  openRoomId.set(roomId);
  // One that lies below would show this room, too.
  for (const other of roomPages()) {
    if (other === page) break;
    rootNavigator.remove(other);
  }
  void page.popped.then(leaveLastRoom);
}

function leaveLastRoom(): void {
  if (roomPages().length === 0) openRoomId.set(null);
}

interface ChatGroupArgs {
  /** A talk between two becomes a new group, a group gets more members. */
  room: Ref<ChatRoomModel>;
  candidates: readonly Ref<ChatUserModel>[];
  initialSelection?: readonly Ref<ChatUserModel>[];
}
export const chatGroupEditorRoute = defineRoute<ChatGroupArgs>('chat/do-group');
export const openChatGroupEditorPage = (args: ChatGroupArgs) =>
  pushRoute(chatGroupEditorRoute, args);

/** A friend stands for the room that one talks with them in. */
interface RoomNotificationsArgs {
  chat: Ref<ChatRoomModel> | Ref<ChatUserModel>;
}
export const roomNotificationsRoute = defineRoute<RoomNotificationsArgs>(
  'chat/do-room-notifications',
);
export const openChatRoomNotificationSettingsPage = (chat: RoomNotificationsArgs['chat']) =>
  pushRoute(roomNotificationsRoute, { chat });
