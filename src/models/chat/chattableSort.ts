import { compareNames } from '@/core/compareNames';
import type { Ref } from '@/core/ref';
import { currentChatHost } from './chatHost';
import type { ChatRoomModel } from './chatRoom';
import { ChatUserModel } from './chatUser';

/** A friend or a group that one can write to. */
export type Chattable = Ref<ChatUserModel> | Ref<ChatRoomModel>;

export enum ChattableSortMode {
  /** Where something was written last comes first. */
  lastMessage = 'lastMessage',
  /** Oneself, then friends who are online, other friends and everybody else, each by name. */
  title = 'title',
}

export function sortChattables<T extends Chattable>(
  list: readonly T[],
  mode: ChattableSortMode,
): T[] {
  const keyed = list.map((item) => ({ item, ...sortKeyOf(item, mode) }));
  keyed.sort((a, b) => a.rank - b.rank || compareNames(a.name, b.name));
  return keyed.map(({ item }) => item);
}

function sortKeyOf(item: Chattable, mode: ChattableSortMode): { rank: number; name: string } {
  const model = item.peek();
  if (mode === ChattableSortMode.lastMessage) {
    return { rank: -(model.lastMessageOn?.getTime() ?? 0), name: '' };
  }
  return model instanceof ChatUserModel
    ? { rank: presenceRank(model), name: model.displayName.toLowerCase() }
    : { rank: 0, name: model.title.toLowerCase() };
}

function presenceRank({ id }: ChatUserModel): number {
  const host = currentChatHost.peek();
  if (host?.currentUser.peek()?.peek().id === id) return -1;
  const friend = host?.friends.byUserId(id);
  if (!friend) return 2;
  return friend.peek().isOnline.peek() ? 0 : 1;
}
