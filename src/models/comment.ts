import type { JsonMap } from '@/core/jsonTypes';
import { keepOpenChanges } from '@/core/optimisticChange';
import type { Ref } from '@/core/ref';
import type { Game } from './game';
import type { EmberlitPost } from './post';
import { reactionCounts } from './reactions';
import { stickerCounts } from './stickerCount';
import { presentRef } from './store/asRefOf';
import {
  flag,
  int,
  intOrNull,
  many,
  named,
  one,
  oneOrNull,
  text,
  time,
  timeOrNull,
} from './store/fields';
import { record } from './store/record';
import type { User } from './user';

export class Comment extends record('Comment', {
  /** The comment that this one replies to; 0 for none. */
  parentId: int,
  resource: text,
  resourceId: int,
  votes: int,
  status: int,
  lang: text,
  isPinned: flag,
  /** A content document in JSON text. */
  content: named('comment_content', text),
  postedOn: time,
  modifiedOn: timeOrNull,
  user: one('User'),
  subscription: oneOrNull('Subscription'),
  userVote: oneOrNull('CommentVote'),
  stickerCounts,
  reactionCounts,
  supporters: many('User'),
  containerGame: oneOrNull('Game'),
  containerPost: oneOrNull('EmberlitPost'),
  containerUser: oneOrNull('User'),
  hasOwnerLike: flag,
  hasOwnerReply: flag,
}) {
  readonly reactionChanges = {};

  protected override refreshDerived(map: JsonMap): void {
    if ('reaction_counts' in map) keepOpenChanges(this.reactionChanges);
    if ('user_vote' in map) keepOpenChanges(this, 'vote');
  }

  /** Puts the signed-in user's vote, or its absence, in place. Only likes are counted. */
  showVote(vote: Ref<CommentVote | null>): void {
    const isLike = (held: CommentVote | null) => Number(held?.kind === LIKE);
    this.votes += isLike(vote.peek()) - isLike(this.userVote.peek());
    this.userVote = vote;
  }

  /** The post, game or user that the comment was written on, as far as a payload told. */
  get container(): Ref<Game> | Ref<User> | Ref<EmberlitPost> | null {
    return (
      presentRef(this.containerGame) ??
      presentRef(this.containerUser) ??
      presentRef(this.containerPost)
    );
  }
}

export const LIKE = 1;
export const DISLIKE = 0;
export type Vote = typeof LIKE | typeof DISLIKE;

export class CommentVote extends record('CommentVote', {
  commentId: int,
  userId: int,
  vote: intOrNull,
  postedOn: time,
}) {
  /** The site writes a dislike as 0 or as -1. */
  get kind(): Vote | null {
    if (this.vote === null) return null;
    return this.vote === LIKE ? LIKE : DISLIKE;
  }
}
