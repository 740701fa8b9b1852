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
  private hooks: ((response: PushResponse) => void)[] = [];
  private response: PushResponse | null = null;
  private readonly stopTimer: () => void;

  constructor(
    readonly event: string,
    readonly payload: JsonMap,
    clock: Clock,
    timeout: number,
  ) {
    this.stopTimer = clock.after(timeout, () => this.settle({ status: 'timeout', response: {} }));
  }

  /** Also who asks after the reply has come is told of it. */
  onReply(hook: (response: PushResponse) => void): this {
    if (this.response) hook(this.response);
    else this.hooks.push(hook);
    return this;
  }

  settle(response: PushResponse): void {
    if (this.response) return;
    this.response = response;
    this.stopTimer();
    for (const hook of this.hooks.splice(0)) hook(response);
  }
}
