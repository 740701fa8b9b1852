import { AppLogger } from '@/core/logger';
import type { JsonMap } from '@/core/payload';
import { EventEmitter } from '@/core/reactions';
import { Backoff, type Random } from '../backoff';
import type { Clock } from '../clock';
import { ClosedChannelPushError } from './errors';
import { isLifecycleEvent, PhoenixEvent, type PhoenixMessage } from './message';
import { PhoenixPush, type PushResponse, readPushResponse } from './push';

export type PhoenixChannelState = 'closed' | 'joining' | 'joined' | 'leaving' | 'errored';

/** The parts of the socket that a channel uses. */
export interface ChannelCarrier {
  readonly isConnected: boolean;
  readonly clock: Clock;
  readonly random: Random;
  readonly timeout: number;
  nextRef(): string;
  sendMessage(message: PhoenixMessage): void;
  removeChannel(channel: PhoenixChannel): void;
}

export interface JoinHooks {
  /** Every successful join: the first one, and each that follows a failure. */
  onJoined?(reply: PushResponse): void;
  /** Each refused or unanswered join; the channel goes on trying until it is left. */
  onJoinFailed?(reply: PushResponse): void;
  /** The server has closed the channel. */
  onClosed?(): void;
}

/** One topic of a socket: joins it, joins again after failures, and holds pushes back meanwhile. */
export class PhoenixChannel {
  state: PhoenixChannelState = 'closed';
  /** The reference of the current join; messages about earlier joins are dropped by it. */
  joinRef: string | null = null;
  readonly messages = new EventEmitter<PhoenixMessage>();
  private settleClosed = () => {};
  /** Resolves when the channel is closed, by either side. */
  readonly whenClosed = new Promise<void>((resolve) => {
    this.settleClosed = resolve;
  });

  private hooks: JoinHooks = {};
  private joinPush: PhoenixPush | null = null;
  /** In the order in which they were made, sent or not. */
  private readonly unansweredPushes = new Set<PhoenixPush>();
  private readonly rejoinPauses: Backoff;
  private cancelRejoin = () => {};
  private readonly logger: AppLogger;

  constructor(
    private readonly socket: ChannelCarrier,
    readonly topic: string,
  ) {
    this.rejoinPauses = new Backoff(socket.random);
    this.logger = new AppLogger(`phoenix_socket.channel.${topic.replace(/[:,*&?!@#$%]/g, '_')}`);
  }

  get canPush(): boolean {
    return this.socket.isConnected && this.state === 'joined';
  }

  join(hooks: JoinHooks = {}): void {
    this.hooks = hooks;
    this.rejoin();
  }

  /** Sent now, or as soon as the channel is joined; either way its time runs from now on. */
  push(event: string, payload: JsonMap): PhoenixPush {
    if (this.state === 'closed') throw new ClosedChannelPushError();
    const push = this.makePush(event, payload);
    if (this.canPush) this.send(push);
    return push;
  }

  /** Ends when the server knows, or can't be told. During a join that is once the join is answered. */
  leave(): Promise<void> {
    this.cancelRejoin();
    if (this.state === 'joining') this.state = 'leaving';
    else if (this.canPush) this.sendLeave().onReply(() => this.close());
    else if (this.state !== 'leaving') this.close();
    return this.whenClosed;
  }

  /** The end of the channel on this side; what still waits for a reply is told that none will come. */
  close(): void {
    this.cancelRejoin();
    this.state = 'closed';
    this.joinPush = null;
    this.loseReplies();
    this.socket.removeChannel(this);
    this.settleClosed();
  }

  receive(message: PhoenixMessage): void {
    const { event, joinRef, ref } = message;
    if (joinRef !== null && joinRef !== this.joinRef && isLifecycleEvent(event)) return;
    if (event === PhoenixEvent.reply) {
      this.answer(ref, readPushResponse(message.payload));
      return;
    }
    if (event === PhoenixEvent.close) this.onServerClosed();
    else if (event === PhoenixEvent.error) this.onServerError();
    this.messages.emit(message);
  }

  onSocketOpened(): void {
    if (this.state === 'errored') this.rejoin();
  }

  onSocketLost(): void {
    this.cancelRejoin();
    if (this.state === 'leaving') this.close();
    if (this.state === 'closed' || this.state === 'errored') return;
    this.fail();
    this.tellOfFailure();
  }

  private rejoin(): void {
    this.cancelRejoin();
    if (!this.socket.isConnected) {
      this.state = 'errored';
      return;
    }
    this.state = 'joining';
    const push = this.makePush(PhoenixEvent.join, {});
    this.joinPush = push;
    this.joinRef = this.socket.nextRef();
    push.onReply((reply) => {
      if (push === this.joinPush) this.onJoinReply(reply);
    });
    this.send(push, this.joinRef);
  }

  private onJoinReply(reply: PushResponse): void {
    const joined = reply.status === 'ok';
    // The server may still answer a join that timed out here, so it is told that we have left.
    const mayBeJoined = joined || reply.status === 'timeout';
    if (this.state === 'leaving') {
      if (mayBeJoined) this.sendLeave().onReply(() => this.close());
      else this.close();
      return;
    }
    if (joined) {
      this.state = 'joined';
      this.rejoinPauses.reset();
      for (const push of this.unansweredPushes) if (push.ref === null) this.send(push);
      this.hooks.onJoined?.(reply);
      return;
    }
    this.logger.warning('The channel could not be joined.', { status: reply.status });
    if (mayBeJoined) this.sendLeave();
    this.fail();
    this.scheduleRejoin();
    this.hooks.onJoinFailed?.(reply);
  }

  private onServerClosed(): void {
    const { onClosed } = this.hooks;
    const wasLeaving = this.state === 'leaving';
    this.close();
    if (!wasLeaving) onClosed?.();
  }

  private onServerError(): void {
    if (this.state === 'leaving') {
      this.close();
      return;
    }
    this.logger.warning('The channel failed on the server.');
    this.fail();
    this.scheduleRejoin();
  }

  /** Ends pushes that were sent, since their replies are lost. The others wait for the next join. */
  private fail(): void {
    this.state = 'errored';
    this.joinPush = null;
    this.joinRef = null;
    this.loseReplies((push) => push.ref !== null);
  }

  /** The socket is gone, so the channel emits its error event itself. */
  private tellOfFailure(): void {
    const { topic } = this;
    try {
      this.messages.emit({
        joinRef: null,
        ref: null,
        topic,
        event: PhoenixEvent.error,
        payload: {},
      });
    } catch (error) {
      this.logger.severe('A listener could not bear the end of the connection.', error);
    }
  }

  private scheduleRejoin(): void {
    this.cancelRejoin();
    this.cancelRejoin = this.socket.clock.after(this.rejoinPauses.next(), () => this.rejoin());
  }

  private makePush(event: string, payload: JsonMap): PhoenixPush {
    const push = new PhoenixPush(event, payload, this.socket.clock, this.socket.timeout);
    this.unansweredPushes.add(push);
    return push.onReply(() => this.unansweredPushes.delete(push));
  }

  private send(push: PhoenixPush, ref = this.socket.nextRef()): void {
    push.ref = ref;
    const { joinRef, topic } = this;
    this.socket.sendMessage({ joinRef, ref, topic, event: push.event, payload: push.payload });
  }

  private sendLeave(): PhoenixPush {
    this.state = 'leaving';
    const push = this.makePush(PhoenixEvent.leave, {});
    this.send(push);
    return push;
  }

  private answer(ref: string | null, reply: PushResponse): void {
    if (ref === null) return;
    for (const push of [...this.unansweredPushes]) if (push.ref === ref) push.settle(reply);
  }

  private loseReplies(which: (push: PhoenixPush) => boolean = () => true): void {
    for (const push of [...this.unansweredPushes]) {
      if (which(push)) push.settle({ status: 'lost', response: null });
    }
  }
}
