import type { Ref } from '@/core/ref';
import type { ChatHost } from './chatHost';
import type { ChatMessageModel } from './chatMessage';
import { type ChatRoomModel, ChatRoomType } from './chatRoom';
import type { Chattable } from './chattableSort';
import { ChatRoleType, ChatUserModel } from './chatUser';

export interface ChatBadge {
  icon: 'robot' | 'crown' | 'star' | 'quorvel';
  label: string;
}

/** The badge beside a message's author: the first that applies. */
export function chatBadgeOf(room: ChatRoomModel, message: ChatMessageModel): ChatBadge | null {
  const author = message.user.value;
  if (message.isAutomated) return { icon: 'robot', label: 'Automated Message' };
  if (author.id === room.ownerId) return { icon: 'crown', label: 'Room Owner' };
  if (room.roleOf(author) === ChatRoleType.moderator) {
    return { icon: 'star', label: 'Chat Moderator' };
  }
  return countsAsStaff(room, author) ? { icon: 'quorvel', label: 'Quorvel Staff' } : null;
}

/** In private chats site staff are members like any other. */
function countsAsStaff({ type }: ChatRoomModel, { permissionLevel }: ChatUserModel): boolean {
  const isPrivate = type === ChatRoomType.pm || type === ChatRoomType.closedGroup;
  return !isPrivate && permissionLevel >= 1;
}

/** Tells whether one member may remove another or change their role. */
export function canActOnMember(
  room: ChatRoomModel,
  actor: ChatUserModel,
  target: ChatUserModel,
): boolean {
  if (actor.id === target.id) return false;
  const role = room.roleOf(actor);
  if (role === ChatRoleType.owner) return true;
  return role === ChatRoleType.moderator && room.roleOf(target) === ChatRoleType.user;
}

/** Those whose name has the letters of the query in their order, with others between them or not. */
export function searchChattables<T extends Chattable>(list: readonly T[], query: string): T[] {
  return list.filter((item) => namesOf(item.value).some((name) => hasLettersOf(name, query)));
}

function namesOf(model: ChatUserModel | ChatRoomModel): string[] {
  if (model instanceof ChatUserModel) return [model.username, model.displayName];
  const name = model.givenTitle || model.fallbackTitle;
  return name ? [name] : [];
}

function hasLettersOf(name: string, query: string): boolean {
  const wanted = [...query.toLowerCase()];
  let found = 0;
  for (const letter of name.toLowerCase()) if (letter === wanted[found]) found++;
  return found === wanted.length;
}

export interface GroupChoices {
  candidates: Ref<ChatUserModel>[];
  chosen: Ref<ChatUserModel>[];
}

/** The users who can be added to a room. From a chat of two a new group is made. */
export function groupChoicesFor(room: ChatRoomModel, { friends }: ChatHost): GroupChoices {
  const { pmUser } = room;
  if (room.type === ChatRoomType.pm) {
    return { candidates: friends.users.value, chosen: pmUser ? [pmUser] : [] };
  }
  const isOutside = ({ value: { id } }: Ref<ChatUserModel>) => !room.memberCollection.byUserId(id);
  return { candidates: friends.users.value.filter(isOutside), chosen: [] };
}
