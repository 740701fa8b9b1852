import type { JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import { personName } from '../personName';
import { flag, int, oneOrNull, quiet, resetWhenAbsent, text, timeOrNull } from '../store/fields';
import { memberOf } from '../store/memberOf';
import { record } from '../store/record';

export enum ChatRoleType {
  owner = 'owner',
  moderator = 'moderator',
  user = 'user',
}

/** A person in chat. They are another record in every room, since their role there is part of it. */
export class ChatUserModel extends record(
  { kind: 'ChatUserModel', typeName: 'ChatUser' },
  {
    username: text,
    displayName: personName,
    permissionLevel: int,
    imgAvatar: text,
    /**
     * For a friend, the room of the chat with them alone; else the room in which they were
     * mentioned.
     */
    roomId: int,
    /** Quiet, since it changes with every message and only moves the chat in the list. */
    lastMessageOn: quiet(timeOrNull),
    isVerified: flag,
    isCreator: flag,
    avatarFrame: oneOrNull('AvatarFrameModel'),
    role: resetWhenAbsent(memberOf(ChatRoleType, ChatRoleType.user)),
  },
) {
  readonly isOnline = new Ref(false);

  /** Only people with a room are shared: without it, a role from one room would count in another. */
  static override modelIdOf({ id, room_id }: JsonMap): string | null {
    return Number.isInteger(id) && Number.isInteger(room_id) ? `${id}/${room_id}` : null;
  }

  get handle(): string {
    return `@${this.username}`;
  }
}
