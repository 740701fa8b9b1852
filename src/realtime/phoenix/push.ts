import { getIfType, type JsonMap, payloadTypes } from '@/core/payload';
import type { Clock } from '../clock';

export interface PushResponse {
  /** "ok" or "error" as the server says, "timeout" without an answer, "lost" with its connection. */
  readonly status: string | null;
  readonly response: unknown;
}

export const readPushResponse = ({ status, response }: JsonMap): PushResponse => ({
  status: getIfType(status, payloadTypes.text),
  response: response ?? null,
});

/** An outgoing message that gets exactly one reply, at the latest when its time is up. */
export class PhoenixPush {
  /** Drawn when the message leaves. Without one it still waits for its channel to be joined. */
  ref: string | null = null;
  private hooks: ((response: PushResponse) => void)[] | null = [];
  private readonly stopTimer: () => void;

  constructor(
    readonly event: string,
    readonly payload: JsonMap,
    clock: Clock,
    timeout: number,
  ) {
    this.stopTimer = clock.after(timeout, () => this.settle({ status: 'timeout', response: {} }));
  }

  onReply(hook: (response: PushResponse) => void): this {
    this.hooks?.push(hook);
    return this;
  }

  settle(response: PushResponse): void {
    const hooks = this.hooks;
    if (!hooks) return;
    this.hooks = null;
    this.stopTimer();
    for (const hook of hooks) hook(response);
  }
}
