interface OpenChange {
  /** The state that the site is known to have. */
  confirmed: unknown;
  confirmedBy: number;
  requests: number;
  open: number;
}

/** Open changes by what they change, and there by what about it. */
const openChanges = new WeakMap<object, Map<string, OpenChange>>();

export interface Change<S> {
  /** The state on the screen, which a payload may have changed meanwhile. */
  read: () => S;
  to: S;
  /** Puts another state there. */
  show: (state: S) => void;
  /** Tells the site, and returns the state that it has from then on. */
  send: () => Promise<S>;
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
  { read, to, show, send }: Change<S>,
): Promise<void> {
  const changes = openChanges.get(subject) ?? new Map<string, OpenChange>();
  openChanges.set(subject, changes);
  const change = changes.get(aspect) ?? {
    confirmed: read(),
    confirmedBy: 0,
    requests: 0,
    open: 0,
  };
  changes.set(aspect, change);

  const display = (state: S) => {
    if (!Object.is(read(), state)) show(state);
  };
  const request = ++change.requests;
  change.open++;
  display(to);
  try {
    const answer = await send();
    if (request > change.confirmedBy) {
      change.confirmed = answer;
      change.confirmedBy = request;
    }
  } finally {
    change.open--;
    if (change.open === 0) {
      changes.delete(aspect);
      display(change.confirmed as S);
    }
  }
}
