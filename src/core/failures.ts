/** The answer that came with a refused request. */
export interface FailedResponse {
  status: number;
  data: unknown;
  headers: Record<string, string[]>;
  receivedAt?: number;
}

/**
 * Any failure of the HTTP client: a bad status (with its response), no connection, no answer in time
 * or none that can be read.
 */
export class HttpError extends Error {
  override name = 'HttpError';
  /** Private, so that whoever prints the error doesn't print what the site answered. */
  readonly #response: FailedResponse | undefined;

  constructor(message: string, response?: FailedResponse) {
    super(message);
    this.#response = response;
  }

  get response(): FailedResponse | undefined {
    return this.#response;
  }
}

/** The site says that this version of the app is too old to go on. */
export class OutdatedAppError extends Error {
  override name = 'OutdatedAppError';
}

/** The site says that nobody is signed in any more. The user was told when that became known. */
export class SignedOutError extends Error {
  override name = 'SignedOutError';
}

/** A problem that has a text for the user. */
export class PayloadError extends Error {
  override name = 'PayloadError';
}

/** The site said no, without a reason that has a text. */
export class RefusedError extends Error {
  override name = 'RefusedError';
}

export class AppCancelTokenException extends Error {
  override name = 'AppCancelTokenException';

  constructor() {
    super('Cancel token is canceled.');
  }
}

/** The site knows nothing of what was asked about: it is gone, or was answered elsewhere. */
export const isNotFound = (error: unknown): boolean =>
  error instanceof HttpError && error.response?.status === 404;

/** Whether the site may have done what was asked all the same: no answer came, or none of its own. */
export const mayHaveWorked = (error: unknown): boolean =>
  error instanceof HttpError && (!error.response || error.response.status >= 500);
