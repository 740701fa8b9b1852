import type { Ref } from '@/core/ref';
import type { ChatMessageModel } from './chatMessage';

export type MessageRef = Ref<ChatMessageModel>;

function compare(a: MessageRef, b: MessageRef): number {
  const [left, right] = [a.peek(), b.peek()];
  return left.loggedOn.getTime() - right.loggedOn.getTime() || left.id - right.id;
}

/** In the site's order: by time, and those of the same moment by id. */
export const isLater = (a: MessageRef, b: MessageRef): boolean => compare(a, b) > 0;

/** Where a message stands in a list that is in order, or would stand. */
export function placeInOrder(list: readonly MessageRef[], message: MessageRef): number {
  let [low, high] = [0, list.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    const other = list[middle];
    if (other && compare(other, message) < 0) low = middle + 1;
    else high = middle;
  }
  return low;
}
