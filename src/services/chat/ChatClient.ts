/*
 * Messages stand in the site's order in their `ChatRoomModel`, wherever they come from. What was
 * written here waits in `outgoingMessages` until the site tells of it, by an answer, an event, a
 * join or an older page; each of the site's messages takes the place of one at most. Among those
 * that say the same, answers and pages correct a first guess (`WrittenMessages`). Before anything
 * is sent again the site is asked for it. The room that is open (`openRoomId`) is joined on every
 * new connection; `openChatRoom` opens one from anywhere.
 */

import { Computed, EventEmitter } from '@/core/reactions';
import { Ref, removeWhere } from '@/core/ref';
import type { ChatRoomModel, ChatUserModel } from '@/models';
import { type ChatHost, currentChatHost } from '@/models/chat/chatHost';
import { type Chattable, ChattableSortMode, sortChattables } from '@/models/chat/chattableSort';
import { ChatUserCollection, ChatUserCollectionType } from '@/models/chat/chatUserCollection';
import { openRoomId } from '@/models/chat/openRoom';
import { currentUserRef } from '@/models/currentUser';
import type { GridConnection } from '@/realtime/grid/connection';
import type { SessionClient } from '@/realtime/grid/service';
import { AccountService } from '../account/AccountService';
import { ChatRoomChannel } from './ChatRoomChannel';
import { ChatUserChannel } from './ChatUserChannel';
import { chatLogger } from './chatLogger';

const REJOIN_MS = 1000;

/** The signed-in user's chats. It lives from sign-in to sign-out, and joins anew on every connection. */
export class ChatClient implements SessionClient, ChatHost {
  /** The chats have arrived once. */
  readonly ready = new Ref(false);
  readonly currentUser = new Ref<Ref<ChatUserModel> | null>(null);
  readonly friends = new ChatUserCollection(ChatUserCollectionType.friend);
  readonly groups = new Ref<Ref<ChatRoomModel>[]>([]);
  /** The rooms with something unread. */
  readonly notifications = new Ref<ReadonlySet<number>>(new Set());
  /** Friends and groups, those where something was written last first. */
  readonly chatList = new Computed<Chattable[]>(() =>
    sortChattables(
      [...this.friends.users.value, ...this.groups.value],
      ChattableSortMode.lastMessage,
    ),
  );
  /** By room id; there is one while its page is open and the connection stands. */
  readonly roomChannels = new Ref(new Map<number, ChatRoomChannel>());
  /** Tells of rooms that the user is no longer a member of. */
  readonly lostRooms = new EventEmitter<number>();
  userChannel: ChatUserChannel | null = null;
  private readonly leaveConnection: () => void;

  constructor(private readonly connection: GridConnection) {
    this.leaveConnection = connection.addClient(this);
    currentChatClient.set(this);
    currentChatHost.set(this);
  }

  onConnected(): void {
    const userId = currentUserRef.peek()?.peek().id;
    if (userId === undefined) return;
    new ChatUserChannel(this.connection, userId, this);
    const roomId = openRoomId.peek();
    if (roomId !== null) this.joinRoom(roomId);
  }

  onDisconnected(): void {
    this.userChannel = null;
    this.roomChannels.set(new Map());
  }

  dispose(): void {
    chatLogger.info('Disposing chat client.');
    this.leaveConnection();
    this.onDisconnected();
    this.chatList.dispose();
    this.setUnread(new Set());
    currentChatClient.set(null);
    currentChatHost.set(null);
  }

  /** Without a connection the room is joined as soon as there is one, if it is still open. */
  joinRoom(roomId: number): void {
    if (!this.connection.connected.peek() || this.roomChannels.peek().has(roomId)) return;
    const channel = new ChatRoomChannel(this.connection, roomId, {
      onRefused: () => {
        chatLogger.info('The site refuses a room.', { roomId });
        if (openRoomId.peek() === roomId) openRoomId.set(null);
        this.leaveRoom(roomId);
      },
      onClosed: () => {
        this.leaveRoom(roomId);
        // Only the answer to another join tells whether the user is still a member.
        setTimeout(() => openRoomId.peek() === roomId && this.joinRoom(roomId), REJOIN_MS);
      },
    });
    this.roomChannels.update((channels) => channels.set(roomId, channel));
  }

  leaveRoom(roomId: number): void {
    const channel = this.roomChannels.peek().get(roomId);
    if (!channel) return;
    this.roomChannels.update((channels) => {
      channels.delete(roomId);
      return channels;
    });
    void channel.leave().then(() => chatLogger.fine('Left channel.', { roomId }));
  }

  /** The user is no member of that room any more. */
  loseRoom(roomId: number): void {
    this.clearNotification(roomId);
    this.lostRooms.emit(roomId);
  }

  addGroup(room: Ref<ChatRoomModel>): void {
    this.groups.updateWithChange((rooms) =>
      rooms.includes(room) ? [rooms, false] : [[...rooms, room], true],
    );
  }

  removeGroup(roomId: number): void {
    removeWhere(this.groups, (room) => room.peek().id === roomId);
    this.loseRoom(roomId);
  }

  updateLastMessageOn(roomId: number, time: Date): void {
    const friend = this.friends.byRoomId(roomId);
    const group = this.groups.peek().find((room) => room.peek().id === roomId);
    const chat = friend ?? group;
    if (!chat) return;
    chat.peek().lastMessageOn = time;
    // Only the order of the chats depends on it, so nobody else is told.
    if (this.chatList.peek()[0] === chat) return;
    if (friend) this.friends.add(friend);
    else this.groups.notifyListeners();
  }

  addNotification(roomId: number): void {
    if (openRoomId.peek() === roomId) return;
    this.setUnread(new Set(this.notifications.peek()).add(roomId));
  }

  clearNotification(roomId: number): void {
    if (!this.notifications.peek().has(roomId)) return;
    this.setUnread(new Set([...this.notifications.peek()].filter((id) => id !== roomId)));
  }

  setUnread(roomIds: ReadonlySet<number>): void {
    this.notifications.set(roomIds);
    AccountService.instance.hasUnreadChats.set(roomIds.size > 0);
  }
}

/** Null while nobody is signed in, and until the code of chat has arrived. */
export const currentChatClient = new Ref<ChatClient | null>(null);
