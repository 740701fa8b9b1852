import { defineHook } from '@/core/hook';
import type { CommentOwner } from '@/services/comments/linkedComment';

export const openLinkedCommentSheet =
  defineHook<(commentId: number, owner: CommentOwner) => unknown>('openLinkedCommentSheet');

interface KeyClaimCall {
  /** The user had to sign in first. */
  wasDeferred: boolean;
  isNewAccount: boolean;
}

/** Offers what a key gives, by its code. */
export const claimKey = defineHook<(code: string, call: KeyClaimCall) => unknown>('claimKey');
