import type { JsonMap } from '@/core/jsonTypes';
import { announceTogether } from '@/core/listeners';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref, removeWhere, replaceAll } from '@/core/ref';
import { type Field, int, many, named, oneOrNull, text, time } from '../store/fields';
import { findMember, memberOf } from '../store/memberOf';
import { record } from '../store/record';
import { currentChatHost } from './chatHost';
import { ChatMessageModel } from './chatMessage';
import { ChatRoleType, type ChatUserModel } from './chatUser';
import { ChatUserCollection, ChatUserCollectionType } from './chatUserCollection';
import { groupingOf, type MessageGrouping } from './messageGrouping';

export enum ChatRoomType {
  pm = 'pm',
  openGroup = 'open_group',
  closedGroup = 'closed_group',
  viralGroup = 'viral_group',
  unknown = 'unknown',
}

export interface ChatMessageState extends MessageGrouping {
  sendFailed: boolean;
}

type MessageRef = Ref<ChatMessageModel>;
type Roles = ReadonlyMap<number, ChatRoleType>;

/** The roles that differ from what members say of themselves, by user id. */
const roles: Field<Roles> = {
  accepts: () => true,
  read: (value) => {
    const entries = getPayloadList(value, payloadTypes.map).map(
      ({ user_id, role }) =>
        [
          getIfType(user_id, payloadTypes.int) ?? 0,
          findMember(ChatRoleType, role) ?? ChatRoleType.user,
        ] as const,
    );
    // The first entry of a user counts.
    return new Map(entries.reverse());
  },
  empty: () => new Map(),
};

export class ChatRoomModel extends record(
  { kind: 'ChatRoomModel', typeName: 'Chat_Room' },
  {
    /** What the members called it. */
    givenTitle: named('title', text),
    fallbackTitle: text,
    type: memberOf(ChatRoomType, ChatRoomType.unknown),
    ownerId: int,
    lastMessageOn: time,
    background: oneOrNull('BackgroundModel'),
    memberCount: int,
    members: many('ChatUserModel'),
    roles,
  },
) {
  /** Oldest first. */
  readonly messages = new Ref<MessageRef[]>([]);
  /** What arrived while the room was paused. */
  readonly queuedMessages = new Ref<MessageRef[]>([]);
  /** What was written here and the site has not confirmed yet. */
  readonly outgoingMessages = new Ref(new Set<MessageRef>());
  /** The names of those who are typing, by user id. */
  readonly usersTyping = new Ref(new Map<number, string>());
  readonly kickedUserIds = new Ref(new Set<number>());
  readonly memberCollection = new ChatUserCollection(ChatUserCollectionType.room);
  /** The reader is away from the newest message, which must not push away what they read. */
  isPaused = false;

  private readonly messageStates = new WeakMap<MessageRef, ChatMessageState>();

  protected override refreshDerived(map: JsonMap): void {
    if ('members' in map) this.memberCollection.replaceAll(this.members.peek());
  }

  get isGroup(): boolean {
    return this.type !== ChatRoomType.pm;
  }

  /** The friend whom one talks to here alone. */
  get pmUser(): Ref<ChatUserModel> | null {
    if (this.isGroup) return null;
    return currentChatHost.value?.friends.byRoomId(this.id) ?? null;
  }

  get title(): string {
    if (this.isGroup) return this.givenTitle || this.fallbackTitle || 'Group Chat';
    return this.pmUser?.value.displayName ?? 'PM Chat';
  }

  roleOf(user: ChatUserModel | null): ChatRoleType {
    if (!user) return ChatRoleType.user;
    if (user.id === this.ownerId) return ChatRoleType.owner;
    return this.roles.get(user.id) ?? user.role;
  }

  /** Takes over the role that a member's own record tells. */
  setMemberRole({ id, role }: ChatUserModel): void {
    this.roles = new Map(this.roles).set(id, role);
    if (role === ChatRoleType.owner) this.ownerId = id;
  }

  get messagesWithOutgoing(): MessageRef[] {
    return [...this.messages.value, ...this.outgoingMessages.value];
  }

  messageState(message: MessageRef): ChatMessageState {
    let state = this.messageStates.get(message);
    if (!state) {
      state = { isFirstInGroup: false, isLastInGroup: false, showsDate: false, sendFailed: false };
      this.messageStates.set(message, state);
    }
    return state;
  }

  /** Puts a page of earlier messages, oldest first, before those that are there. */
  addOlderMessages(page: readonly MessageRef[]): void {
    const earlier = this.withoutKnown(page);
    if (earlier.length === 0) return;
    this.rearrange(() => replaceAll(this.messages, [...earlier, ...this.messages.peek()]));
  }

  addNewerMessages(messages: readonly MessageRef[]): void {
    const newer = this.withoutKnown(messages);
    if (this.isPaused && newer.length > 0) {
      replaceAll(this.queuedMessages, [...this.queuedMessages.peek(), ...newer]);
    } else {
      this.append(newer);
    }
    const newest = this.queuedMessages.peek().at(-1) ?? this.messages.peek().at(-1);
    if (newest) currentChatHost.peek()?.updateLastMessageOn(this.id, newest.peek().loggedOn);
  }

  flushQueuedMessages(): void {
    const waiting = [...this.queuedMessages.peek()];
    if (waiting.length === 0) return;
    this.append(waiting);
    replaceAll(this.queuedMessages, []);
  }

  /** Before the room is filled anew. */
  clearMessages(): void {
    replaceAll(this.queuedMessages, []);
    replaceAll(this.messages, []);
  }

  removeMessage(message: MessageRef): void {
    this.rearrange(() => {
      for (const list of [this.messages, this.queuedMessages, this.outgoingMessages]) {
        removeWhere(list as Ref<MessageRef[]>, (other) => other === message);
      }
    });
  }

  removeMessageById(id: number): void {
    const message = [...this.messages.peek(), ...this.queuedMessages.peek()].find(
      (other) => other.peek().id === id,
    );
    if (message) this.removeMessage(message);
  }

  /** Shows a message that is on its way to the site. `content` is a document in JSON text. */
  createOutgoingMessage(content: string, user: Ref<ChatUserModel>): MessageRef {
    const message = new Ref(
      Object.assign(new ChatMessageModel(), {
        type: 'content',
        userId: user.peek().id,
        user,
        roomId: this.id,
        content,
        loggedOn: new Date(),
        editedOn: null,
        isAutomated: false,
        reactionCounts: new Ref([]),
      }),
    );
    this.rearrange(() => this.outgoingMessages.update((outgoing) => outgoing.add(message)));
    return message;
  }

  setSendFailed(message: MessageRef, failed: boolean): void {
    this.changeState(message, { sendFailed: failed });
  }

  private append(messages: readonly MessageRef[]): void {
    if (messages.length === 0) return;
    this.rearrange(() => replaceAll(this.messages, [...this.messages.peek(), ...messages]));
  }

  private withoutKnown(messages: readonly MessageRef[]): MessageRef[] {
    const known = new Set([...this.messages.peek(), ...this.queuedMessages.peek()]);
    return [...new Set(messages)].filter((message) => !known.has(message));
  }

  /** Listeners are notified only after all messages know their place in the list. */
  private rearrange(change: () => void): void {
    announceTogether(() => {
      change();
      const shown = [...this.messages.peek(), ...this.outgoingMessages.peek()];
      shown.forEach((message, i) => {
        const grouping = groupingOf(message.peek(), shown[i - 1]?.peek(), shown[i + 1]?.peek());
        this.changeState(message, grouping);
      });
    });
  }

  private changeState(message: MessageRef, change: Partial<ChatMessageState>): void {
    const state = this.messageState(message);
    const before = { ...state };
    Object.assign(state, change);
    const keys = Object.keys(change) as (keyof ChatMessageState)[];
    if (keys.some((key) => state[key] !== before[key])) message.notifyListeners();
  }
}
