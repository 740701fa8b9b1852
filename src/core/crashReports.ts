import { crashReporter } from '@/platform/crashReporter';
import { developerLog } from '@/platform/developerLog';

/** Reports an unexpected error that was caught, and says it where developers look. */
export function reportError(error: unknown): void {
  developerLog({ level: 'SEVERE', logger: 'Errors', error }, 'An unexpected error was caught.');
  recordCrash(error);
}

/** Hands an error that was already said to the crash reporter, whose own failures stay here. */
export function recordCrash(error: unknown): void {
  quietly(() => crashReporter.recordError(asError(error)));
}

export function addCrashLogLine(line: string): void {
  quietly(() => crashReporter.log(line));
}

/** Sets the user id that later crash reports carry; empty for none. */
export function setCrashReportUser(userId: string): void {
  quietly(() => crashReporter.setUserId(userId));
}

function asError(error: unknown): Error {
  return error instanceof Error ? error : new Error(String(error));
}

function quietly(run: () => unknown): void {
  try {
    Promise.resolve(run()).catch(() => {});
  } catch {
    // A broken crash reporter must not break what it watches.
  }
}
