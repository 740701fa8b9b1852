import { crashReporter } from '@/platform/crashReporter';

/** Hands an unexpected error to the crash reporter; its own failures never reach the caller. */
export function reportError(error: unknown): void {
  quietly(() => crashReporter.recordError(asError(error)));
}

export function addCrashLogLine(line: string): void {
  quietly(() => crashReporter.log(line));
}

/** Says whose reports the following ones are; an empty id is nobody's. */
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
