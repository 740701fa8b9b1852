import { HttpError } from '@/core/http';
import type { PushResponse } from './push';

/**
 * The connection is not there, or was lost meanwhile. These failures are as ordinary as those of
 * requests: users are told about their connection, and nobody gets a crash report.
 */
export class PhoenixException extends HttpError {
  override name = 'PhoenixException';

  constructor(message = 'socket closed') {
    super(message);
  }
}

export class ClosedChannelPushError extends PhoenixException {
  override name = 'ClosedChannelPushError';

  constructor() {
    super("Can't push event on a closed channel");
  }
}

/** A push that was refused, got no answer in time or lost its connection. */
export class PushError extends PhoenixException {
  override name = 'PushError';

  constructor(readonly reply: PushResponse) {
    super(`The push was not accepted (${reply.status}).`);
  }
}
