/*
 * Where something was paid, given or claimed and the answer got lost, the site is asked what became
 * of it before a button works again. A refusal can be the second answer to a request that worked,
 * since browsers repeat those whose connection dropped; `services/shop/watchForProduct` tells whether
 * a product came all the same. Forms look their answer up with `findAnswer`.
 */

import { sleep } from './async';
import { classifyError, ErrorControllerIssue } from './errors';
import { HttpError, mayHaveWorked } from './failures';

const LONGEST_PAUSE_MS = 15_000;

/** Between the looks for something that may still come. */
const LOOKS_MS = [1000, 2000, 4000];

const isPassing = (error: unknown) =>
  mayHaveWorked(error) || (error instanceof HttpError && error.response?.status === 429);

/**
 * Asks again until the site answers: for what must not go on by a guess, such as whether something
 * was paid. Ends with the failure once the site refuses, or nobody is interested any more.
 */
export async function untilAnswered<Answer>(
  ask: () => Promise<Answer>,
  isWanted: () => boolean,
): Promise<Answer> {
  for (let pause = 500; ; pause = Math.min(pause * 2, LONGEST_PAUSE_MS)) {
    try {
      return await ask();
    } catch (error) {
      if (!isPassing(error) || !isWanted()) throw error;
      await sleep(pause);
      if (!isWanted()) throw error;
    }
  }
}

/**
 * Looks for what a request without an answer may have brought. A gateway gives up, and a connection
 * breaks, while the site still works on it: nothing is there only after some seconds.
 */
export async function lookForLate<Found>(look: () => Promise<Found>): Promise<Found> {
  for (const pause of LOOKS_MS) {
    const found = await look();
    if (found) return found;
    await sleep(pause);
  }
  return look();
}

/**
 * Sends a change. Where that failed `isDone` asks the site about it: a lost answer may have been a
 * good one, and a refusal may come since an earlier try did all.
 */
export async function unlessDone(
  send: () => Promise<unknown>,
  isDone: () => Promise<boolean>,
): Promise<void> {
  try {
    await send();
  } catch (error) {
    if (!(await isDone().catch(() => false))) throw error;
  }
}

/** Whether the site has nothing any more of what is read. */
export const isGone = (reading: Promise<unknown>): Promise<boolean> =>
  reading.then(
    (found) => found === null,
    (error) => classifyError(error) === ErrorControllerIssue.notFound,
  );
