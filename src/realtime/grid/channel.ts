import type { AppLogger } from '@/core/logger';
import type { JsonMap } from '@/core/payload';
import { EventEmitter } from '@/core/reactions';
import type { JoinHooks, PhoenixChannel } from '../phoenix/channel';
import { PhoenixException, PushError } from '../phoenix/errors';
import type { PushResponse } from '../phoenix/push';
import type { GridConnection } from './connection';
import { gridLogger } from './logger';

export type GridEventListener = (payload: JsonMap) => void;

/** Listeners by the name of their event. */
export class GridEvents {
  private readonly emitters = new Map<string, EventEmitter<JsonMap>>();

  /** Returns how to stop listening. */
  listen(event: string, listener: GridEventListener): () => void {
    const emitter = this.emitters.get(event) ?? new EventEmitter<JsonMap>();
    this.emitters.set(event, emitter);
    const subscription = emitter.subscribe(listener);
    return () => subscription.cancel();
  }

  emit(event: string, payload: JsonMap): void {
    this.emitters.get(event)?.emit(payload);
  }
}

/** One topic of the live connection, and who listens to its events. */
export class GridChannel {
  /** The channel underneath, for those who follow presence. */
  readonly phoenixChannel: PhoenixChannel;
  readonly logger: AppLogger;

  constructor(
    connection: GridConnection,
    readonly topic: string,
    private readonly events = new GridEvents(),
  ) {
    this.logger = gridLogger.withData({ topic });
    this.phoenixChannel = connection.addChannel(topic);
    this.phoenixChannel.messages.subscribe(({ event, payload }) => this.handle(event, payload));
  }

  get isJoined(): boolean {
    return this.phoenixChannel.canPush;
  }

  get isClosed(): boolean {
    return this.phoenixChannel.state === 'closed';
  }

  on(event: string, listener: GridEventListener): this {
    this.events.listen(event, listener);
    return this;
  }

  /**
   * Ends with the first successful join, or fails when the channel closes before. After any
   * trouble the channel joins again by itself, and `onJoined` hears of that too.
   */
  join(hooks: JoinHooks = {}): Promise<void> {
    this.logger.fine('Join channel.');
    return new Promise((resolve, reject) => {
      void this.phoenixChannel.whenClosed.then(() => reject(new PhoenixException()));
      this.phoenixChannel.join({
        ...hooks,
        onJoined: (reply) => {
          this.logger.info('Joined channel.');
          resolve();
          hooks.onJoined?.(reply);
        },
      });
    });
  }

  /** The reply when it is "ok"; anything else, also silence, fails within 10 s with a `PushError`. */
  pushAndWait(event: string, payload: JsonMap = {}): Promise<PushResponse> {
    return new Promise((resolve, reject) => {
      this.phoenixChannel.push(event, payload).onReply((reply) => {
        if (reply.status === 'ok') resolve(reply);
        else reject(new PushError(reply));
      });
    });
  }

  leave(): Promise<void> {
    return this.phoenixChannel.leave();
  }

  private handle(event: string, payload: JsonMap): void {
    this.logger.fine('Got channel message.', { event });
    this.events.emit(event, payload);
  }
}
