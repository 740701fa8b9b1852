import type { JsonMap } from '@/core/jsonTypes';
import { announceTogether } from '@/core/listeners';
import { checkPayloadSuccess, getPayloadMap } from '@/core/payload';
import { replaceAll } from '@/core/ref';
import { ChatMessageModel, ChatRoomModel, ChatUserModel, findRef } from '@/models';
import type { ChatPushes } from '@/models/chat/chatHost';
import { openRoomId } from '@/models/chat/openRoom';
import { GridChannel } from '@/realtime/grid/channel';
import type { GridConnection } from '@/realtime/grid/connection';
import { PhoenixPresence } from '@/realtime/phoenix/presence';
import type { PushResponse } from '@/realtime/phoenix/push';
import type { ChatClient } from './ChatClient';
import { chatLogger } from './chatLogger';

const idOf = (value: unknown) => Number(value) || 0;

/**
 * The channel for all that concerns the user in every chat: friends and who of them is here,
 * groups, what is unread.
 */
export class ChatUserChannel implements ChatPushes {
  private readonly channel: GridChannel;
  private readonly presence: PhoenixPresence;

  constructor(
    connection: GridConnection,
    userId: number,
    private readonly client: ChatClient,
  ) {
    this.channel = new GridChannel(connection, `user:${userId}`);
    for (const [event, handle] of Object.entries(this.handlers)) {
      this.channel.on(event, (payload) => announceTogether(() => handle(payload)));
    }
    this.presence = new PhoenixPresence(this.channel.phoenixChannel);
    this.presence.onJoin = (key) => client.friends.setOnline(Number(key));
    this.presence.onLeave = (key, { metas }) => {
      if (metas.length === 0) client.friends.setOffline(Number(key));
    };
    this.channel
      .join({
        onJoined: (reply) => this.onJoined(reply),
        onJoinFailed: ({ status }) =>
          chatLogger.warning('Failed to create and join [ChatUserChannel].', { status }),
      })
      // The next connection joins anew.
      .catch(() => {});
  }

  pushAndWait(event: string, payload?: JsonMap): Promise<PushResponse> {
    return this.channel.pushAndWait(event, payload);
  }

  async leaveGroup(room: ChatRoomModel): Promise<void> {
    if (!room.isGroup) throw new Error("Can't leave non-group rooms.");
    const { response } = await this.pushAndWait('group_leave', { room_id: room.id });
    checkPayloadSuccess(getPayloadMap(response));
  }

  private onJoined({ response }: PushResponse): void {
    const { user, friends, groups, notifications } = getPayloadMap(response);
    const { client } = this;
    announceTogether(() => {
      client.currentUser.set(ChatUserModel.registerNullable(user));
      client.friends.replaceAll(ChatUserModel.registerList(friends).peek());
      for (const friend of client.friends.users.peek()) this.showPresence(friend.peek().id);
      replaceAll(client.groups, ChatRoomModel.registerList(groups).peek());
      const unread = Object.entries(getPayloadMap(notifications)).filter(
        ([, isUnread]) => isUnread === true || (typeof isUnread === 'number' && isUnread !== 0),
      );
      const roomIds = unread.map(([roomId]) => Number(roomId));
      client.setUnread(new Set(roomIds.filter((roomId) => this.isWaiting(roomId))));
      client.userChannel = this;
      client.ready.set(true);
    });
  }

  /** What a former friend wrote may stay unread for good, and the open room is being read. */
  private isWaiting(roomId: number): boolean {
    const { friends, groups } = this.client;
    const isListed =
      friends.byRoomId(roomId) !== null || groups.peek().some((room) => room.peek().id === roomId);
    return isListed && roomId !== openRoomId.peek();
  }

  private showPresence(userId: number): void {
    const { friends } = this.client;
    if (this.presence.state.has(String(userId))) friends.setOnline(userId);
    else friends.setOffline(userId);
  }

  private updateFriend(payload: JsonMap): void {
    // One without a room is shared with nobody, and still a friend.
    const friend = ChatUserModel.registerNullable(payload);
    if (!friend) return;
    this.client.friends.add(friend);
    this.showPresence(friend.peek().id);
  }

  private readonly handlers: Record<string, (payload: JsonMap) => void> = {
    friend_add: (payload) => this.updateFriend(payload),
    friend_updated: (payload) => this.updateFriend(payload),
    friend_remove: ({ user_id }) => {
      const { friends } = this.client;
      const friend = friends.byUserId(idOf(user_id));
      if (!friend) return;
      friends.remove(friend);
      this.client.loseRoom(friend.peek().roomId);
    },
    notification: (payload) => {
      const { roomId, loggedOn } = ChatMessageModel.register(payload).peek();
      this.client.addNotification(roomId);
      this.client.updateLastMessageOn(roomId, loggedOn);
    },
    clear_notifications: ({ room_id }) => this.client.clearNotification(idOf(room_id)),
    you_updated: (payload) => {
      const user = ChatUserModel.registerNullable(payload);
      if (user) this.client.currentUser.set(user);
    },
    group_add: ({ room }) => this.client.addGroup(ChatRoomModel.register(room)),
    group_leave: ({ room_id }) => this.client.removeGroup(idOf(room_id)),
    update_title: ({ room_id, title = '' }) => void ChatRoomModel.register({ id: room_id, title }),
    update_background: ({ room_id, background = null }) => {
      // A room made of this alone would pass for a group. The join tells all of it.
      if (findRef(ChatRoomModel, room_id)) ChatRoomModel.register({ id: room_id, background });
    },
  };
}
