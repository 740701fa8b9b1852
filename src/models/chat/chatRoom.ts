import type { JsonMap } from '@/core/jsonTypes';
import { announceTogether } from '@/core/listeners';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { EventEmitter } from '@/core/reactions';
import { Ref, removeWhere, replaceAll } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { shownName } from '../personName';
import { type Field, int, many, named, oneOrNull, text, time } from '../store/fields';
import { findMember, memberOf } from '../store/memberOf';
import { record } from '../store/record';
import { currentChatHost } from './chatHost';
import { ChatMessageModel } from './chatMessage';
import { ChatRoleType, type ChatUserModel } from './chatUser';
import { ChatUserCollection, ChatUserCollectionType } from './chatUserCollection';
import { groupingOf, type MessageGrouping } from './messageGrouping';
import { isLater, type MessageRef, placeInOrder } from './messageOrder';
import { removedContent } from './removedContent';
import { type MessageSource, type SendingStep, WrittenMessages } from './writtenMessages';

export enum ChatRoomType {
  pm = 'pm',
  openGroup = 'open_group',
  closedGroup = 'closed_group',
  viralGroup = 'viral_group',
  unknown = 'unknown',
}

export interface ChatMessageState extends MessageGrouping {
  sendFailed: boolean;
  /**
   * The row's key in the list. The site's own message takes it over from the one that was written
   * here.
   */
  readonly key: number;
}

let lastKey = 0;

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
    /** The name that the members gave the room. */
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
  /** In the site's order, oldest first. */
  readonly messages = new Ref<MessageRef[]>([]);
  /** Messages that arrived while the room was paused. */
  readonly queuedMessages = new Ref<MessageRef[]>([]);
  /** Messages written here that the site has not confirmed yet. */
  readonly outgoingMessages = new Ref(new Set<MessageRef>());
  /** The names of those who are typing, by user id. */
  readonly usersTyping = new Ref(new Map<number, string>());
  readonly kickedUserIds = new Ref(new Set<number>());
  /** Tells of each message that the site has deleted. */
  readonly removals = new EventEmitter<MessageRef>();
  readonly memberCollection = new ChatUserCollection(ChatUserCollectionType.room);
  /** The reader is away from the newest message, which must not push away what they read. */
  isPaused = false;

  private readonly messageStates = new WeakMap<MessageRef, ChatMessageState>();
  private readonly written = new WrittenMessages();

  protected override refreshDerived(map: JsonMap): void {
    if (!('members' in map)) return;
    this.memberCollection.replaceAll(this.members.peek());
    this.forgetKicks(this.members.peek());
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
    if (this.isGroup) return shownName(this.givenTitle || this.fallbackTitle || 'Group Chat');
    return this.pmUser?.value.displayName ?? 'PM Chat';
  }

  roleOf(user: ChatUserModel | null): ChatRoleType {
    if (!user) return ChatRoleType.user;
    if (user.id === this.ownerId) return ChatRoleType.owner;
    const member = this.memberCollection.byUserId(user.id)?.value;
    return this.roles.get(user.id) ?? (member ?? user).role;
  }

  /** They are in the room, with the role that each one's own record tells. */
  noteMembers(members: readonly Ref<ChatUserModel>[]): void {
    const roles = new Map(this.roles);
    for (const { id, role } of members.map((member) => member.peek())) {
      roles.set(id, role);
      if (role === ChatRoleType.owner) this.ownerId = id;
    }
    this.roles = roles;
    this.forgetKicks(members);
  }

  get messagesWithOutgoing(): MessageRef[] {
    return [...this.messages.value, ...this.outgoingMessages.value];
  }

  messageState(message: MessageRef): ChatMessageState {
    let state = this.messageStates.get(message);
    if (!state) {
      const alone = { isFirstInGroup: false, isLastInGroup: false, showsDate: false };
      state = { ...alone, sendFailed: false, key: ++lastKey };
      this.messageStates.set(message, state);
    }
    return state;
  }

  addOlderMessages(page: readonly MessageRef[]): void {
    this.receive(page, this.messages, 'page');
  }

  addNewerMessages(messages: readonly MessageRef[], from: MessageSource = 'event'): void {
    this.receive(messages, this.isPaused ? this.queuedMessages : this.messages, from);
    const newest = this.newestMessage;
    if (newest) currentChatHost.peek()?.updateLastMessageOn(this.id, newest.peek().loggedOn);
  }

  /**
   * Takes in the newest messages of a room that was joined again. Where none of them is known, more
   * has come meanwhile than they tell, and the list starts anew. True: it did.
   */
  takeNewestPage(page: readonly MessageRef[]): boolean {
    return announceTogether(() => {
      const startsAnew = !page.some((message) => this.isKnown(message));
      if (startsAnew) {
        this.clearMessages();
        this.isPaused = false;
      }
      this.dropMissing(page);
      this.addNewerMessages(page, 'page');
      return startsAnew;
    });
  }

  /**
   * Removes messages that the site has deleted: those between the first of a page and `end` that
   * the page doesn't have.
   */
  dropMissing(page: readonly MessageRef[], end?: MessageRef): void {
    const [first] = page;
    if (!first) return;
    const isMissing = (message: MessageRef) =>
      isLater(message, first) && !(end && !isLater(end, message)) && !page.includes(message);
    const missing = [...this.messages.peek(), ...this.queuedMessages.peek()].filter(isMissing);
    for (const message of missing) this.removeMessage(message);
  }

  /** Forgets what is older, which can be read again page by page. */
  dropOlderThan(message: MessageRef): void {
    const place = placeInOrder(this.messages.peek(), message);
    if (place === 0) return;
    announceTogether(() => {
      replaceAll(this.messages, this.messages.peek().slice(place));
      this.regroup(0, 0);
    });
  }

  flushQueuedMessages(): void {
    const waiting = [...this.queuedMessages.peek()];
    if (waiting.length === 0) return;
    announceTogether(() => {
      replaceAll(this.queuedMessages, []);
      this.receive(waiting, this.messages, 'event');
    });
  }

  /** The reader is back at the newest message. */
  resume(): void {
    this.isPaused = false;
    this.flushQueuedMessages();
  }

  clearMessages(): void {
    replaceAll(this.queuedMessages, []);
    replaceAll(this.messages, []);
  }

  removeMessage(message: MessageRef): void {
    announceTogether(() => {
      const place = this.messages.peek().indexOf(message);
      for (const list of [this.messages, this.queuedMessages, this.outgoingMessages]) {
        removeWhere(list as Ref<MessageRef[]>, (other) => other === message);
      }
      if (place >= 0) this.regroup(place - 1, place);
      else this.regroupOutgoing();
    });
    this.removals.emit(message);
  }

  removeMessageById(id: number): void {
    const message = [...this.messages.peek(), ...this.queuedMessages.peek()].find(
      (other) => other.peek().id === id,
    );
    if (message) this.removeMessage(message);
  }

  /** Somebody was thrown out, and what they wrote goes with them. */
  blankMessagesOf(userId: number): void {
    this.kickedUserIds.update((ids) => ids.add(userId));
    for (const message of [...this.messages.peek(), ...this.queuedMessages.peek()]) {
      if (message.peek().userId !== userId) continue;
      message.update((held) => Object.assign(held, { content: removedContent }));
    }
  }

  /** They are in the room, so whoever of them was thrown out has been invited again. */
  forgetKicks(members: readonly Ref<ChatUserModel>[]): void {
    const present = new Set(members.map((member) => member.peek().id));
    removeWhere(this.kickedUserIds, (id) => present.has(id));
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
        loggedOn: serverNow(),
        editedOn: null,
        isAutomated: false,
        reactionCounts: new Ref([]),
      }),
    );
    this.written.add(message, this.newestMessage);
    announceTogether(() => {
      this.outgoingMessages.update((outgoing) => outgoing.add(message));
      this.regroupOutgoing();
    });
    return message;
  }

  startSending(message: MessageRef, step: SendingStep): void {
    this.written.setStep(message, step);
    this.setSendFailed(message, false);
  }

  endSending(message: MessageRef, failed: boolean): void {
    this.written.setStep(message, null);
    this.setSendFailed(message, failed);
  }

  /** Gives up the messages that the site doesn't have, when the user leaves them behind. */
  dropOutgoingMessages(): void {
    announceTogether(() => {
      removeWhere(this.outgoingMessages, () => true);
      this.regroupOutgoing();
    });
  }

  /** The site has answered a message that was sent, if its event didn't come first. */
  confirmMessage(message: MessageRef, confirmed: MessageRef): void {
    announceTogether(() => {
      const isNews = !this.isKnown(confirmed);
      if (this.written.writtenOf(confirmed) !== message) this.correctMatch(message, confirmed);
      if (isNews) this.insert(this.messages, confirmed);
      this.regroupOutgoing();
      this.addNewerMessages([confirmed]);
    });
  }

  /** Whether the message may have arrived among older ones that are not loaded. */
  mayBeOlderThanLoaded(message: MessageRef): boolean {
    const [oldest] = this.messages.peek();
    return oldest !== undefined && this.written.canBe(message, oldest);
  }

  /** The newest message, even if it is held back while somebody reads further up. */
  get newestMessage(): MessageRef | undefined {
    const shown = this.messages.peek().at(-1);
    const held = this.queuedMessages.peek().at(-1);
    return shown && held && isLater(shown, held) ? shown : (held ?? shown);
  }

  private isKnown(message: MessageRef): boolean {
    return [this.messages, this.queuedMessages].some(
      (list) => list.peek()[placeInOrder(list.peek(), message)] === message,
    );
  }

  /**
   * Adds new messages to `list`. One that was written here always joins the shown messages, even
   * while others are held back.
   */
  private receive(
    messages: readonly MessageRef[],
    list: Ref<MessageRef[]>,
    from: MessageSource,
  ): void {
    announceTogether(() => {
      for (const message of messages) {
        if (from === 'page') this.reviewMatch(message);
        if (this.isKnown(message)) continue;
        // A message that was dropped and read again doesn't confirm another one.
        const written = !this.written.writtenOf(message) && this.findWritten(message, from);
        this.insert(written ? this.messages : list, message);
        if (written) this.regroupOutgoing();
      }
    });
  }

  private insert(list: Ref<MessageRef[]>, message: MessageRef): void {
    const place = placeInOrder(list.peek(), message);
    list.update((held) => {
      held.splice(place, 0, message);
      return held;
    });
    if (list === this.messages) this.regroup(place - 1, place + 1);
  }

  private findWritten(arrived: MessageRef, from: MessageSource): MessageRef | undefined {
    const written = this.written.find(this.outgoingMessages.peek(), arrived, from);
    if (written) this.match(arrived, written);
    return written;
  }

  private match(arrived: MessageRef, written: MessageRef): void {
    this.written.match(arrived, written);
    if (this.outgoingMessages.peek().has(written)) this.replaceOutgoing(written, arrived);
  }

  /**
   * Corrects a wrong guess: a page never holds a message that is still on its way, so the one taken
   * for it was another.
   */
  private reviewMatch(arrived: MessageRef): void {
    const mistaken = this.written.writtenOf(arrived);
    if (!mistaken || !this.written.isOnItsWay(mistaken)) return;
    const written = this.written.find(this.outgoingMessages.peek(), arrived, 'page');
    if (!written || this.written.isOnItsWay(written)) return;
    this.match(arrived, written);
    this.returnOutgoing(mistaken);
  }

  /**
   * Corrects a wrong guess once an answer says which message is which. Others with the same content
   * change places.
   */
  private correctMatch(message: MessageRef, confirmed: MessageRef): void {
    const mistaken = this.written.writtenOf(confirmed);
    const other = this.written.arrivedOf(message);
    if (other) this.written.unmatch(other);
    this.match(confirmed, message);
    if (mistaken) this.returnOutgoing(mistaken);
    if (other && !this.written.writtenOf(other)) this.findWritten(other, 'page');
  }

  private setSendFailed(message: MessageRef, failed: boolean): void {
    if (!this.outgoingMessages.peek().has(message)) return;
    this.updateMessageState(message, { sendFailed: failed });
  }

  /**
   * Puts the site's message in the place of the one written here. Its neighbors are regrouped
   * after that, which mostly changes nothing.
   */
  private replaceOutgoing(message: MessageRef, confirmed: MessageRef): void {
    const state = this.messageState(message);
    state.sendFailed = false;
    if (!this.messageStates.has(confirmed)) this.messageStates.set(confirmed, state);
    this.messageStates.delete(message);
    removeWhere(this.outgoingMessages, (other) => other === message);
  }

  /**
   * Puts a message back among the unconfirmed: the one taken for it was another. One that has no
   * match yet may be the right one.
   */
  private returnOutgoing(message: MessageRef): void {
    this.outgoingMessages.update((outgoing) => outgoing.add(message));
    this.setSendFailed(message, !this.written.isWaiting(message));
    const arrived = [...this.messages.peek(), ...this.queuedMessages.peek()].find(
      (one) => !this.written.writtenOf(one) && this.written.find([message], one, 'page'),
    );
    if (arrived) this.match(arrived, message);
  }

  private regroupOutgoing(): void {
    this.regroup(this.messages.peek().length - 1, Number.POSITIVE_INFINITY);
  }

  /** Works out anew how messages stand among their neighbors, from one place to another. */
  private regroup(from: number, to: number): void {
    const messages = this.messages.peek();
    const outgoing = [...this.outgoingMessages.peek()];
    const at = (place: number) => messages[place] ?? outgoing[place - messages.length];
    const last = Math.min(to, messages.length + outgoing.length - 1);
    for (let place = Math.max(from, 0); place <= last; place++) {
      const message = at(place);
      if (!message) continue;
      const [previous, next] = [at(place - 1), at(place + 1)];
      this.updateMessageState(message, groupingOf(message.peek(), previous?.peek(), next?.peek()));
    }
  }

  private updateMessageState(message: MessageRef, change: Partial<ChatMessageState>): void {
    const state = this.messageState(message);
    const before = { ...state };
    Object.assign(state, change);
    const keys = Object.keys(change) as (keyof ChatMessageState)[];
    if (keys.some((key) => state[key] !== before[key])) message.notifyListeners();
  }
}
