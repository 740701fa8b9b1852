/*
 * Takes votes on a poll and gives the poll out as JSON. The votes are kept twice, as a count on
 * each item and as the choice of each voter, and `vote` changes both together. The end time rules
 * the rest: while it is null the poll is a draft and nobody can vote.
 */
import type { JsonMap } from '../site/requests.ts';
import type { User } from './people.ts';

export interface Poll {
  id: number;
  post_id: number;
  created_on: number;
  /** Seconds; voting starts when the post is published. */
  duration: number;
  end_time: number | null;
  is_private: boolean;
  /**
   * The counts don't have to add up to the size of `choices`: only `vote` writes both.
   */
  items: { id: number; text: string; votes: number }[];
  /** The choice of each voter. */
  choices: Map<number, number>;
}

/**
 * The sum over the items, not the number of known voters.
 */
const votesOf = (poll: Poll) => poll.items.reduce((sum, { votes }) => sum + votes, 0);

/** Returns false when that person has voted, or when voting is over. */
export function vote(poll: Poll, userId: number, itemId: number, now: number): boolean {
  const item = poll.items.find(({ id }) => id === itemId);
  // An unknown item is refused as well. Voting is over at the very moment of `end_time`, not just
  // after it.
  if (!item || poll.choices.has(userId) || !poll.end_time || poll.end_time <= now) return false;
  // Keyed by person, which is what stops a second vote; there is no way here to change one.
  poll.choices.set(userId, itemId);
  item.votes += 1;
  return true;
}

export function pollJson(poll: Poll, viewer?: User): JsonMap {
  // Undefined without a viewer or a vote, so no item is marked as voted. In a private poll the
  // items say 0, but the total is still told.
  const choice = viewer && poll.choices.get(viewer.id);
  return {
    id: poll.id,
    emberlit_post_id: poll.post_id,
    created_on: poll.created_on,
    end_time: poll.end_time,
    duration: poll.duration,
    is_private: poll.is_private,
    status: poll.end_time ? 'active' : 'draft',
    vote_count: votesOf(poll),
    items: poll.items.map(({ id, text, votes }) => ({
      id,
      poll_id: poll.id,
      text,
      vote_count: poll.is_private ? 0 : votes,
      is_voted: id === choice,
    })),
  };
}
