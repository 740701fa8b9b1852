import { flag, int, many, text, time, timeOrNull } from './store/fields';
import { record } from './store/record';

export class Poll extends record('Poll', {
  emberlitPostId: int,
  createdOn: time,
  endTime: timeOrNull,
  duration: int,
  isPrivate: flag,
  status: text,
  items: many('PollItem'),
  voteCount: int,
}) {}

/** One choice of a poll. */
export class PollItem extends record('PollItem', {
  pollId: int,
  text,
  voteCount: int,
  isVoted: flag,
}) {}
