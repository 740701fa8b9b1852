import { Ref, replaceAll, untracked } from '@/core/ref';
import { ChattableSortMode, sortChattables } from './chattableSort';
import type { ChatUserModel } from './chatUser';

export enum ChatUserCollectionType {
  friend = 'friend',
  room = 'room',
}

type UserRef = Ref<ChatUserModel>;

/** The friends of the signed-in user, or the members of a room; always in order. */
export class ChatUserCollection {
  readonly users = new Ref<UserRef[]>([]);
  private readonly usersById = new Ref(new Map<number, UserRef>());
  private readonly usersByRoom = new Ref(new Map<number, UserRef>());

  constructor(
    readonly type: ChatUserCollectionType,
    users: readonly UserRef[] = [],
  ) {
    this.replaceAll(users);
  }

  get isEmpty(): boolean {
    return this.users.value.length === 0;
  }

  byUserId(id: number): UserRef | null {
    return this.usersById.value.get(id) ?? null;
  }

  /** The friend whom one talks to alone in that room. */
  byRoomId(id: number): UserRef | null {
    return this.usersByRoom.value.get(id) ?? null;
  }

  replaceAll(users: readonly UserRef[]): void {
    const known = users.map((user) => [user.peek(), user] as const);
    this.usersById.set(new Map(known.map(([{ id }, user]) => [id, user])));
    this.usersByRoom.set(
      new Map(known.filter(([{ roomId }]) => roomId).map(([{ roomId }, user]) => [roomId, user])),
    );
    replaceAll(this.users, this.inOrder(users));
  }

  /** Adds a user, or puts one who is there already in their new place. */
  add(user: UserRef): void {
    const users = this.users.peek();
    const held = users.find((other) => other.peek().id === user.peek().id);
    // Each dot on an avatar follows who is here, and nothing of the order.
    if (held === user) replaceAll(this.users, this.inOrder(users));
    else this.replaceAll(held ? users.map((it) => (it === held ? user : it)) : [...users, user]);
  }

  remove(user: UserRef): void {
    const users = this.users.peek();
    if (users.includes(user)) this.replaceAll(users.filter((other) => other !== user));
  }

  setOnline(userId: number): void {
    this.setPresence(userId, true);
  }

  setOffline(userId: number): void {
    this.setPresence(userId, false);
  }

  private setPresence(userId: number, isOnline: boolean): void {
    this.usersById.peek().get(userId)?.peek().isOnline.set(isOnline);
  }

  private inOrder(users: readonly UserRef[]): UserRef[] {
    const { friend } = ChatUserCollectionType;
    const mode = this.type === friend ? ChattableSortMode.lastMessage : ChattableSortMode.title;
    return untracked(() => sortChattables(users, mode));
  }
}
