import { ActionThrottler } from './async';
import { reportError } from './crashReports';
import {
  HttpError,
  isNotFound,
  OutdatedAppError,
  PayloadError,
  RefusedError,
  SignedOutError,
} from './failures';
import { defineHook } from './hook';
import { Ref } from './ref';

export enum ErrorControllerIssue {
  notFound = 'notFound',
  rateLimit = 'rateLimit',
  generalConnection = 'generalConnection',
  general = 'general',
}

const GROWL_TEXTS: Record<ErrorControllerIssue, string> = {
  notFound: "Couldn't find what you were looking for. Maybe it's in another castle?",
  rateLimit: 'Looks like you are doing that too much. Slow down, then try again in a few minutes.',
  generalConnection: 'Something went wrong. Check your connection and try again.',
  general: 'Something went wrong.',
};

const RETRY_COOL_DOWN_MS = 3000;

interface ReportOptions {
  /** The error was logged as severe, which has reported it. */
  alreadyReported?: boolean;
}

const isIssue = (error: unknown): error is ErrorControllerIssue =>
  Object.values<unknown>(ErrorControllerIssue).includes(error);

const expected = [PayloadError, RefusedError, OutdatedAppError, SignedOutError];

/** Sorts any caught error into the kinds that users are told about, and reports unexpected ones. */
export function classifyError(error: unknown, options: ReportOptions = {}): ErrorControllerIssue {
  if (isIssue(error)) return error;
  if (error instanceof HttpError) {
    if (isNotFound(error)) return ErrorControllerIssue.notFound;
    if (error.response?.status === 429) return ErrorControllerIssue.rateLimit;
    return ErrorControllerIssue.generalConnection;
  }
  const isExpected = expected.some((kind) => error instanceof kind);
  if (!isExpected && !options.alreadyReported) reportError(error);
  return ErrorControllerIssue.general;
}

/** `question` is what could not be read, so that the growl can go when it was answered after all. */
export const drawErrorGrowl = defineHook<(text: string, question?: string) => void>(
  'drawErrorGrowl',
  () => {},
);
export const takeBackErrorGrowl = defineHook<(question: string) => void>(
  'takeBackErrorGrowl',
  () => {},
);

const failedQuestions = new WeakMap<Error, string>();

export const noteFailedQuestion = (error: Error, question: string): void =>
  void failedQuestions.set(error, question);

/** The text that tells users about an error. */
export function errorText(error: unknown, options: ReportOptions & { message?: string } = {}) {
  if (options.message !== undefined) return options.message;
  if (error instanceof PayloadError) return error.message;
  return GROWL_TEXTS[classifyError(error, options)];
}

/** Tells the user briefly that an action failed. */
export function showErrorGrowl(
  error: unknown,
  options: ReportOptions & { message?: string } = {},
): void {
  // Each of these has already brought up a page of its own in place of all others.
  if (error instanceof SignedOutError || error instanceof OutdatedAppError) return;
  const question = error instanceof Error ? failedQuestions.get(error) : undefined;
  drawErrorGrowl(errorText(error, options), question);
}

/**
 * The current problem of a screen or list, with a retry that can't be hammered. A load that others
 * start as well takes the `issue` back itself once it has worked.
 */
export class ErrorController {
  readonly issue = new Ref<ErrorControllerIssue | null>(null);
  readonly retrying = new Ref(false);
  readonly throttler = new ActionThrottler(RETRY_COOL_DOWN_MS);
  private retries = 0;
  private latestWorked = false;
  /** Those that no retry has taken for its own yet. */
  private failures = 0;
  private latestLoad: unknown;

  constructor(private readonly retryAction?: () => Promise<void> | void) {}

  setFromError(error: unknown, options?: ReportOptions): void {
    this.issue.set(classifyError(error, options));
    this.failures++;
  }

  /**
   * Reports a failed load. If an earlier answer is on the screen it stays, and the error is only a
   * growl.
   */
  setUnlessLoaded(error: unknown, isLoaded: boolean, options?: ReportOptions): void {
    if (isLoaded) showErrorGrowl(error, options);
    else this.setFromError(error, options);
  }

  retry(): Promise<void> {
    return this.throttler.call(this.retryNow);
  }

  /**
   * Retries at once, for example when the connection is back, however recent the last try was. That
   * may still hang, and fail after all: only the latest one counts.
   */
  readonly retryNow = async (): Promise<void> => {
    const retry = ++this.retries;
    if (!this.retrying.peek()) this.failures = 0;
    this.retrying.set(true);
    let load: unknown;
    try {
      load = this.retryAction?.();
      this.latestLoad = load;
      await load;
    } catch (error) {
      this.setFromError(error);
    }
    const hasFailed = this.failures > 0;
    // A later retry may have joined this load, and ends as it does.
    const isShared = retry !== this.retries && load === this.latestLoad;
    if (hasFailed && !isShared) this.failures--;
    if (retry === this.retries) {
      this.retrying.set(false);
      this.latestWorked = !hasFailed;
    }
    if (!this.retrying.peek() && this.latestWorked) this.issue.set(null);
  };
}
