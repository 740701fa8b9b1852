import type { ChatMessageModel } from './chatMessage';

/** How a message stands among its neighbors in a room. */
export interface MessageGrouping {
  isFirstInGroup: boolean;
  isLastInGroup: boolean;
  /** The first message of its day, with the date above it. */
  showsDate: boolean;
}

const GROUP_GAP_MS = 300_000;

type Neighbour = ChatMessageModel | undefined;

export function groupingOf(
  message: ChatMessageModel,
  previous: Neighbour,
  next: Neighbour,
): MessageGrouping {
  return {
    isFirstInGroup: startsGroup(message, previous),
    isLastInGroup: !next || startsGroup(next, message),
    showsDate: startsDay(message, previous),
  };
}

function startsGroup(message: ChatMessageModel, previous: Neighbour): boolean {
  if (!previous || previous.userId !== message.userId) return true;
  const gap = message.loggedOn.getTime() - previous.loggedOn.getTime();
  return gap > GROUP_GAP_MS || startsDay(message, previous);
}

const startsDay = (message: ChatMessageModel, previous: Neighbour): boolean =>
  message.loggedOn.toDateString() !== previous?.loggedOn.toDateString();
