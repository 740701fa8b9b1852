import { SignedOutError } from './failures';
import type { AppLogger } from './logger';

/** Runs what the app can do without: a failure is logged ("Failed to …") and goes no further. */
export async function attempt(logger: AppLogger, what: string, run: () => unknown): Promise<void> {
  try {
    await run();
  } catch (error) {
    // Signed out meanwhile: nobody needs to hear of it.
    if (error instanceof SignedOutError) return;
    logger.severe(`Failed to ${what}.`, error);
  }
}
