/*
 * A record whose payloads carry a state that people change (a like, a follow) calls
 * `keepOpenChanges` in `refreshDerived`: what is still on its way stays on the screen, and what
 * is done isn't undone by answers to older questions (`core/openRequests`). Where a request got
 * no answer, the state is read anew (`reread`), and only what isn't as it was wanted has failed.
 */

import { mayHaveWorked } from './failures';
import { earlierAnswers } from './openRequests';

interface OpenChange {
  /** The state that the site is known to have. */
  confirmed: unknown;
  confirmedBy: number;
  requests: number;
  open: number;
  /** A request got no answer, and may have reached the site all the same. */
  isUnsure: boolean;
  /** Remembers what the site just told, and shows again what was wanted last. */
  takeIn: () => void;
}

/**
 * Open changes by record, then by aspect. Finished ones stay for as long as an answer is on its way
 * that may not know of them.
 */
const openChanges = new WeakMap<object, Map<string, OpenChange>>();

export interface Change<S> {
  /** The state on the screen, which a payload may have changed meanwhile. */
  read: () => S;
  to: S;
  /** Puts another state there. */
  show: (state: S) => void;
  /** Tells the site, and returns the state that it has from then on. */
  send: () => Promise<S>;
  /** Reads how things stand on the site, where a request got no answer. */
  reread?: () => Promise<unknown>;
  /** Compares two states that are more than values. */
  isSame?: (a: S, b: S) => boolean;
}

/**
 * Likes, votes, reactions, follows, joins: what was wanted shows at once. People tap again before
 * the site has answered, so when a request fails the state to go back to is not the one before the
 * tap but the last one that the site confirmed, and only once no other answer can come.
 *
 *     await changeOptimistically(game, 'follow', {
 *       read: () => game.peek().isFollowing,
 *       to: true,
 *       show: (following) => showFollowing(game, following),
 *       send: async () => {
 *         await apiRequest(…);
 *         return true;
 *       },
 *     });
 *
 * A failed request's error reaches the caller.
 */
export async function changeOptimistically<S>(
  subject: object,
  aspect: string,
  { read, to, show, send, reread, isSame = Object.is }: Change<S>,
): Promise<void> {
  const changes = openChanges.get(subject) ?? new Map<string, OpenChange>();
  openChanges.set(subject, changes);
  const change = changes.get(aspect) ?? {
    confirmed: read(),
    confirmedBy: 0,
    requests: 0,
    open: 0,
    isUnsure: false,
    takeIn: () => {},
  };
  changes.set(aspect, change);

  const display = (state: S) => {
    if (!Object.is(read(), state)) show(state);
  };
  change.takeIn = () => {
    change.confirmed = read();
    display(to);
  };
  const request = ++change.requests;
  change.open++;
  display(to);
  let failure: { error: unknown } | null = null;
  let rereading: Promise<boolean> | undefined;
  try {
    const answer = await send();
    if (request > change.confirmedBy) {
      change.confirmed = answer;
      change.confirmedBy = request;
    }
  } catch (error) {
    change.isUnsure ||= mayHaveWorked(error);
    failure = { error };
  }
  change.open--;
  if (change.open === 0) {
    display(change.confirmed as S);
    change.takeIn = () => display(change.confirmed as S);
    const isKnown = change.confirmedBy > 0 && !change.isUnsure;
    // Answers can overtake each other: the one that ends last need not be the last request's.
    const { requests } = change;
    const forget = () => {
      if (change.requests === requests && changes.get(aspect) === change) changes.delete(aspect);
    };
    const earlier = isKnown ? earlierAnswers() : null;
    if (earlier) void earlier.then(forget);
    else changes.delete(aspect);
    if (change.isUnsure) {
      rereading = reread?.().then(
        () => true,
        () => false,
      );
    }
  }
  if (!failure) return;
  const isDone = mayHaveWorked(failure.error) && (await rereading) && isSame(read(), to);
  if (!isDone) throw failure.error;
}

/**
 * Call this after a payload of the site was written into a record. Changes that are still on their
 * way, or that the payload may be older than, are put back on the screen. `aspect` names the one
 * that the payload told of; without it, all of them.
 */
export function keepOpenChanges(subject: object, aspect?: string): void {
  const changes = openChanges.get(subject);
  if (!changes) return;
  if (aspect !== undefined) changes.get(aspect)?.takeIn();
  else for (const change of changes.values()) change.takeIn();
}

/**
 * The same after a live event, which is never out of date: only a change that is still on its way
 * stays on the screen.
 */
export function keepNewerChange(subject: object, aspect: string): void {
  const changes = openChanges.get(subject);
  if (changes?.get(aspect)?.open === 0) changes.delete(aspect);
  else keepOpenChanges(subject, aspect);
}
