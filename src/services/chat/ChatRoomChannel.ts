import type { JsonMap } from '@/core/jsonTypes';
import { announceTogether } from '@/core/listeners';
import { getIfType, getPayloadList, getPayloadMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { ChatMessageModel, ChatRoomModel, ChatUserModel, findRef } from '@/models';
import { type ChatPushes, currentChatHost } from '@/models/chat/chatHost';
import { isLater, type MessageRef } from '@/models/chat/messageOrder';
import { applyRealtimeUpdate } from '@/models/emojiReactions';
import { parseReactionCountDeltas } from '@/models/reactions';
import { GridChannel } from '@/realtime/grid/channel';
import type { GridConnection } from '@/realtime/grid/connection';
import { PhoenixPresence, type PresenceEntry } from '@/realtime/phoenix/presence';
import type { PushResponse } from '@/realtime/phoenix/push';
import { chatLogger } from './chatLogger';
import { loadMessagesUntil, OlderMessages } from './olderMessages';

/**
 * The reason that the site gives when it refuses a room to somebody who isn't a member. After any
 * other refusal the channel tries again by itself.
 */
const NO_MEMBER = 'unauthorized';

const idOf = (value: unknown) => Number(value) || 0;

/**
 * One room on one connection: takes in what happens there, and sends the user's messages and
 * actions.
 */
export class ChatRoomChannel implements ChatPushes {
  /** Null until the room is joined. */
  readonly room = new Ref<Ref<ChatRoomModel> | null>(null);
  readonly older = new Ref<OlderMessages | null>(null);
  private readonly channel: GridChannel;
  private readonly logger;
  private watchers = 0;
  private isWatching = false;

  constructor(
    connection: GridConnection,
    private readonly roomId: number,
    /** `onRefused`: the user is no member. `onClosed`: the site ended the channel, for any reason. */
    private readonly hooks: { onRefused: () => void; onClosed: () => void },
  ) {
    this.logger = chatLogger.withData({ roomId });
    this.channel = new GridChannel(connection, `room:${roomId}`);
    for (const [event, handle] of Object.entries(this.handlers)) {
      this.channel.on(event, (payload) => {
        const room = this.room.peek();
        if (room) announceTogether(() => handle(room, payload));
      });
    }
    this.followTyping();
    this.channel
      .join({
        onJoined: (reply) => this.onJoined(reply),
        onJoinFailed: (reply) => this.onJoinFailed(reply),
        onClosed: hooks.onClosed,
      })
      // The next connection joins anew.
      .catch(() => {});
  }

  pushAndWait(event: string, payload?: JsonMap): Promise<PushResponse> {
    return this.channel.pushAndWait(event, payload);
  }

  leave(): Promise<void> {
    return this.channel.leave();
  }

  startTyping(): void {
    this.tell('start_typing');
  }

  stopTyping(): void {
    this.tell('stop_typing');
  }

  updateTitle(title: string): Promise<unknown> {
    return this.pushAndWait('update_title', { title });
  }

  addMembers(ids: readonly number[]): Promise<unknown> {
    return this.pushAndWait('member_add', { member_ids: ids });
  }

  kickMember(id: number): Promise<unknown> {
    return this.pushAndWait('kick_member', { member_id: id });
  }

  /** It goes from the list when the site tells everybody. */
  removeMessage(message: MessageRef): Promise<unknown> {
    return this.pushAndWait('message_remove', { id: message.peek().id });
  }

  async loadOlderMessages(): Promise<void> {
    const room = this.room.peek()?.peek();
    const [oldest] = room?.messages.peek() ?? [];
    if (room && oldest) {
      room.addOlderMessages(await loadMessagesUntil(this, oldest.peek().loggedOn));
    }
  }

  /** Keeps the room's members complete, for as long as somebody looks at them. */
  watchMembers(): () => void {
    this.watchers++;
    // Waits a moment: if one list takes over from another, the site needn't hear of it.
    queueMicrotask(() => this.syncWatch());
    return () => {
      this.watchers--;
      queueMicrotask(() => this.syncWatch());
    };
  }

  /** For what needs no answer and may get lost. */
  private tell(event: string, payload?: JsonMap): void {
    this.pushAndWait(event, payload).catch(() => {});
  }

  private syncWatch(): void {
    const isWanted = this.watchers > 0;
    if (isWanted === this.isWatching || !this.room.peek()) return;
    this.isWatching = isWanted;
    if (isWanted) void this.fetchMembers();
    else if (!this.channel.isClosed) this.tell('member_unwatch');
  }

  private async fetchMembers(): Promise<void> {
    try {
      const { response } = await this.pushAndWait('member_watch');
      const members = ChatUserModel.registerList(getPayloadMap(response).members).peek();
      if (!this.isWatching) return;
      this.room.peek()?.update((held) => {
        held.memberCollection.replaceAll(members);
        held.noteMembers(members);
        return held;
      });
    } catch (error) {
      this.logger.warning('Error when trying to push member_watch', { error: String(error) });
    }
  }

  private onJoined({ response }: PushResponse): void {
    const { messages, room: map } = getPayloadMap(response);
    announceTogether(() => {
      const page = ChatMessageModel.registerList(messages).peek();
      const room = ChatRoomModel.register(map);
      const held = room.peek();
      held.usersTyping.set(new Map());
      const [first] = page;
      held.takeNewestPage(page);
      if (first && !held.isPaused) held.dropOlderThan(first);
      else if (first) void this.reviewHistory(held, first);
      this.room.set(room);
      this.older.set(new OlderMessages(room, () => this.loadOlderMessages()));
    });
    this.tell('focus', { roomId: this.roomId });
    this.isWatching = false;
    this.syncWatch();
  }

  private onJoinFailed({ status, response }: PushResponse): void {
    this.logger.warning('Failed to create and join [ChatRoomChannel].', { status });
    if (status === 'error' && getPayloadMap(response).reason === NO_MEMBER) this.hooks.onRefused();
  }

  /** Somebody is reading further up, where messages may have been removed meanwhile as well. */
  private async reviewHistory(room: ChatRoomModel, newer: MessageRef): Promise<void> {
    let end = newer;
    try {
      for (;;) {
        const [oldest] = room.messages.peek();
        if (!oldest || !isLater(end, oldest)) return;
        const page = await loadMessagesUntil(this, end.peek().loggedOn);
        const [first] = page;
        if (!first || !isLater(end, first)) return room.dropOlderThan(end);
        room.dropMissing(page, end);
        room.addOlderMessages(page);
        end = first;
      }
    } catch (error) {
      this.logger.fine('Could not look through older messages.', { error: String(error) });
    }
  }

  private followTyping(): void {
    const presence = new PhoenixPresence(this.channel.phoenixChannel);
    presence.onJoin = (key, _known, joined) => this.showTyping(key, joined);
    presence.onLeave = (key, remaining) => this.showTyping(key, remaining);
  }

  private showTyping(key: string, { metas }: PresenceEntry): void {
    const typing = this.room.peek()?.peek().usersTyping;
    const name = metas
      .map(({ username }) => getIfType(username, payloadTypes.text))
      .findLast(Boolean);
    const isTyping = metas.some((meta) => meta.typing === true);
    typing?.updateWithChange((names) => {
      const userId = Number(key);
      if (isTyping && name) return [names.set(userId, name), true];
      return [names, names.delete(userId)];
    });
  }

  private readonly handlers: Record<string, (room: Ref<ChatRoomModel>, payload: JsonMap) => void> =
    {
      message: (room, payload) => {
        const message = ChatMessageModel.register(payload);
        const { user, isAutomated } = message.peek();
        // The site tells of members only while somebody looks at them.
        if (!isAutomated) room.peek().forgetKicks([user]);
        room.peek().addNewerMessages([message]);
      },
      // It tells everybody the same, so "did_react" is right for one of them at most. Reactions have
      // events of their own.
      message_update: (_room, { reaction_counts, ...payload }) =>
        void ChatMessageModel.register(payload),
      message_remove: (room, { id }) => room.peek().removeMessageById(idOf(id)),
      user_updated: (room, payload) => {
        const member = ChatUserModel.registerNullable(payload);
        if (member) takeMembers(room, [member]);
      },
      member_add: (room, { members }) =>
        takeMembers(room, ChatUserModel.registerList(members).peek()),
      member_leave: (room, { user_id }) => {
        const { memberCollection } = room.peek();
        const member = memberCollection.byUserId(idOf(user_id));
        if (member) memberCollection.remove(member);
      },
      member_inc: (room, { amount }) => changeCount(room, amount, 1),
      member_dec: (room, { amount }) => changeCount(room, amount, -1),
      owner_sync: (room, { owner_id }) => {
        const ownerId = getIfType(owner_id, payloadTypes.int);
        if (ownerId !== null) room.update((held) => Object.assign(held, { ownerId }));
      },
      room_update: (_room, { title = '', fallback_title = '', background = null }) => {
        ChatRoomModel.register({ id: this.roomId, title, fallback_title, background });
      },
      kick_member: (room, { user_id }) => room.peek().blankMessagesOf(idOf(user_id)),
      'update-reactions': (_room, payload) => updateReactions(payload),
      update_reactions: (_room, payload) => updateReactions(payload),
    };
}

function takeMembers(room: Ref<ChatRoomModel>, members: readonly Ref<ChatUserModel>[]): void {
  room.update((held) => {
    for (const member of members) held.memberCollection.add(member);
    held.noteMembers(members);
    return held;
  });
}

function changeCount(room: Ref<ChatRoomModel>, amount: unknown, sign: 1 | -1): void {
  const count = getIfType(amount, payloadTypes.int);
  if (count === null || count < 0) return;
  room.update((held) =>
    Object.assign(held, { memberCount: Math.max(0, held.memberCount + sign * count) }),
  );
}

function updateReactions({ chat_message_id, deltas }: JsonMap): void {
  const message = findRef(ChatMessageModel, chat_message_id);
  const userId = currentChatHost.peek()?.currentUser.peek()?.peek().id ?? 0;
  if (!message) return;
  for (const delta of parseReactionCountDeltas(getPayloadList(deltas))) {
    applyRealtimeUpdate(message.peek(), delta, userId);
  }
}
