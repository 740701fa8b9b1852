import { attempt } from '@/core/attempt';
import { AppLogger } from '@/core/logger';

const logger = new AppLogger('ApiHelpers');

/** Each takes the whole screen, so that one has to wait for the other. */
let last: Promise<unknown> = Promise.resolve();

/** Celebrates something once whatever is being celebrated is over. */
export function celebrateNext(run: () => Promise<void>): void {
  last = last.then(() => attempt(logger, 'celebrate something', run));
}

/** Celebrates at once. What the site has to celebrate meanwhile comes after it. */
export function celebrateFirst(run: () => Promise<void>): Promise<void> {
  const own = run();
  last = Promise.allSettled([last, own]);
  return own;
}
