import { defineHook } from '@/core/hook';

/** Whose comment a permalink points to: a post, a game or a user. */
export type CommentOwner = { post: string } | { game: number } | { user: string };

export const openLinkedComment =
  defineHook<(commentId: number, owner: CommentOwner) => unknown>('openLinkedComment');

interface KeyClaimCall {
  /** The user had to sign in first. */
  wasDeferred: boolean;
  isNewAccount: boolean;
}

/** Offers what a key gives, by its code. */
export const claimKey = defineHook<(code: string, call: KeyClaimCall) => unknown>('claimKey');
