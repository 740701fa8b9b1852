import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { offerUnsentTexts } from '../unsent/unsentTexts';
import { AccountService } from './AccountService';

const logger = new AppLogger('AccountService');

interface AfterAuthCall {
  /** Somebody had to sign in first. */
  wasDeferred: boolean;
  isNewAccount: boolean;
}

export type AfterAuthAction = (user: Ref<User>, call: AfterAuthCall) => void;

let pending: AfterAuthAction | null = null;

/** Runs what needs a signed-in user: now, or once somebody has signed in. Only the last one waits. */
export function runAfterAuth(action: AfterAuthAction): void {
  const user = currentUserRef.peek();
  if (user) action(user, { wasDeferred: false, isNewAccount: false });
  else pending = action;
}

/** Called at the end of every way to sign in. */
export function handleAfterAuthAction({ isNewAccount }: { isNewAccount: boolean }): void {
  const action = pending;
  pending = null;
  if (!action) return;
  const user = currentUserRef.peek();
  if (user) action(user, { wasDeferred: true, isNewAccount });
  else {
    logger.warning(
      'handleAfterAuthAction called with no user. Clearing old afterAuth action without performing the action.',
    );
  }
}

/**
 * Someone with an account is in: on to the main page, and to what they came for. Whoever is in
 * time-out reads about that first, and goes on from there.
 */
export function finishSignIn(): void {
  if (AccountService.instance.isTimedOut) return;
  void replaceWithRootRoute();
  handleAfterAuthAction({ isNewAccount: false });
  void offerUnsentTexts();
}
