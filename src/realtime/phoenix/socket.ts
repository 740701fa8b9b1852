import { AppLogger } from '@/core/logger';
import { EventEmitter } from '@/core/reactions';
import type { Random } from '../backoff';
import type { Clock } from '../clock';
import { type ChannelCarrier, PhoenixChannel } from './channel';
import { PhoenixException } from './errors';
import { PhoenixEvent, type PhoenixMessage, PhoenixMessageCodec } from './message';
import { PacedQueue } from './pacedQueue';
import type { OpenTransport, SocketTransport } from './transport';

export interface PhoenixSocketSettings {
  /** How long the opening, the first heartbeat, joins and pushes may take. */
  timeout: number;
  heartbeatInterval: number;
  /** The pause before each attempt to reconnect; the last one serves all that follow. */
  reconnectDelays: readonly [number, ...number[]];
  /** Query parameters of the address. */
  params: Record<string, string>;
}

export interface SocketEnvironment {
  clock: Clock;
  random: Random;
  openTransport: OpenTransport;
}

export type SocketState = 'unknown' | 'connecting' | 'connected' | 'closed';

export interface SocketClosed {
  readonly reason: string;
  readonly code: number | null;
}

const PROTOCOL_VERSION = '2.0.0';
const NORMAL_CLOSURE = 1000;

const logger = new AppLogger('phoenix_socket.socket');

/** One connection that speaks the Phoenix channel protocol, with a heartbeat that proves it alive. */
export class PhoenixSocket implements ChannelCarrier {
  state: SocketState = 'unknown';
  readonly opened = new EventEmitter<void>();
  readonly failed = new EventEmitter<unknown>();
  readonly closed = new EventEmitter<SocketClosed>();

  readonly clock: Clock;
  readonly random: Random;
  readonly timeout: number;

  private transport: SocketTransport | null = null;
  private readonly channels = new Map<string, PhoenixChannel>();
  private readonly frames: PacedQueue<unknown>;
  private refCounter = 0;
  private pendingHeartbeat: string | null = null;
  private lastBeatAt = 0;
  private probedAt = 0;
  private reconnectAttempt = 0;
  private disposed = false;
  /** Opening, beating and waiting to reconnect exclude each other, so they share one timer. */
  private stopTimer = () => {};

  constructor(
    readonly endpoint: string,
    private readonly settings: PhoenixSocketSettings,
    private readonly environment: SocketEnvironment,
  ) {
    this.clock = environment.clock;
    this.random = environment.random;
    this.timeout = settings.timeout;
    this.frames = new PacedQueue(this.clock, (frame) => this.onFrame(frame));
  }

  get isConnected(): boolean {
    return this.state === 'connected';
  }

  /** `opened` follows once the server has answered a first heartbeat, else `closed`. */
  connect(): void {
    if (this.disposed) throw new Error('PhoenixSocket cannot connect after being disposed.');
    if (this.transport) {
      logger.warning('Calling connect() on already connected or connecting socket.');
      return;
    }
    this.reconnectAttempt++;
    this.state = 'connecting';
    logger.fine('Attempting to connect.', { endpoint: this.endpoint });
    this.startTimer(this.timeout, () => this.giveUp('connect timeout'));
    try {
      this.transport = this.openTransport();
    } catch (error) {
      this.onError(error);
    }
  }

  /** The end of the socket: its channels close, and it never connects again. */
  dispose(): void {
    if (this.disposed) return;
    this.disposed = true;
    this.state = 'closed';
    this.stopTimer();
    this.frames.clear();
    const { transport } = this;
    this.transport = null;
    for (const channel of [...this.channels.values()]) channel.close();
    transport?.close(NORMAL_CLOSURE);
  }

  /** Handles what has come in but had to wait: it may hold replies, which would count as lost. */
  workOff(): void {
    this.frames.finish();
  }

  /** Asks for a sign of life at once, and waits less for it: the network is another one. */
  probe(): void {
    this.probedAt = this.clock.now();
    if (!this.isConnected) return;
    if (this.pendingHeartbeat === null) this.beat();
    const waited = this.clock.now() - this.lastBeatAt;
    this.startTimer(this.timeout - waited, () => this.beat());
  }

  nextRef(): string {
    return String(this.refCounter++);
  }

  sendMessage(message: PhoenixMessage): void {
    if (!this.transport) throw new PhoenixException();
    this.transport.send(PhoenixMessageCodec.encode(message));
  }

  /** A topic has one channel: an older one makes room for the new. */
  addChannel(topic: string): PhoenixChannel {
    this.channels.get(topic)?.close();
    const channel = new PhoenixChannel(this, topic);
    this.channels.set(topic, channel);
    return channel;
  }

  removeChannel(channel: PhoenixChannel): void {
    if (this.channels.get(channel.topic) === channel) this.channels.delete(channel.topic);
  }

  private openTransport(): SocketTransport {
    const ifCurrent =
      <Args extends unknown[]>(react: (...args: Args) => void) =>
      (...args: Args) => {
        if (transport === this.transport) react(...args);
      };
    const transport = this.environment.openTransport(this.address, {
      onOpen: ifCurrent(() => this.beat()),
      onFrame: ifCurrent((frame) => this.frames.add(frame)),
      onError: ifCurrent((error) => this.onError(error)),
      onEnd: ifCurrent((code, reason) =>
        this.onLost({
          reason: reason || 'WebSocket could not establish a connection',
          code: code ?? null,
        }),
      ),
    });
    return transport;
  }

  private get address(): string {
    const [path, query] = this.endpoint.split('?');
    const params = new URLSearchParams(query);
    for (const [name, value] of Object.entries(this.settings.params)) params.set(name, value);
    params.set('vsn', PROTOCOL_VERSION);
    return `${path}?${params}`;
  }

  /** Asks for a sign of life; the one before must have been answered by then. */
  private beat(): void {
    if (this.pendingHeartbeat !== null) this.workOff();
    if (this.disposed) return;
    if (this.pendingHeartbeat !== null) {
      this.giveUp('heartbeat timeout');
      return;
    }
    const ref = this.nextRef();
    this.pendingHeartbeat = ref;
    this.lastBeatAt = this.clock.now();
    const wait = this.isConnected ? this.settings.heartbeatInterval : this.timeout;
    this.startTimer(wait, () => this.beat());
    const event = PhoenixEvent.heartbeat;
    this.sendMessage({ joinRef: null, ref, topic: 'phoenix', event, payload: {} });
  }

  private onFrame(frame: unknown): void {
    let message: PhoenixMessage;
    try {
      if (typeof frame !== 'string') throw new TypeError('Received a non-string');
      message = PhoenixMessageCodec.decode(frame);
    } catch (error) {
      logger.severe('A frame that can not be read was dropped.', error);
      return;
    }
    const { ref, topic } = message;
    try {
      if (ref !== null && ref === this.pendingHeartbeat) this.onHeartbeatAnswered();
      if (topic) this.channels.get(topic)?.receive(message);
    } catch (error) {
      logger.severe('A message could not be handled.', error, { event: message.event });
    }
  }

  private onHeartbeatAnswered(): void {
    this.pendingHeartbeat = null;
    if (!this.isConnected) this.onConnected();
    // An answer to what was asked before the network changed says nothing about the new one.
    if (this.lastBeatAt < this.probedAt) this.probe();
  }

  private onConnected(): void {
    this.state = 'connected';
    this.reconnectAttempt = 0;
    this.startTimer(this.settings.heartbeatInterval, () => this.beat());
    logger.info('Socket open');
    for (const channel of [...this.channels.values()]) channel.onSocketOpened();
    this.opened.emit();
  }

  private onError(error: unknown): void {
    logger.warning('Error on socket');
    this.failed.emit(error);
    this.giveUp('socket error');
  }

  /** A connection that is taken for dead: waiting for it to say so itself could take minutes. */
  private giveUp(reason: string): void {
    const { transport } = this;
    this.onLost({ reason, code: NORMAL_CLOSURE });
    transport?.close(NORMAL_CLOSURE, reason);
  }

  private onLost(closed: SocketClosed): void {
    this.workOff();
    if (this.disposed) return;
    this.transport = null;
    this.pendingHeartbeat = null;
    this.state = 'closed';
    this.stopTimer();
    logger.info(`Socket closed with reason ${closed.reason} and code ${closed.code}`);
    for (const channel of [...this.channels.values()]) channel.onSocketLost();
    this.startTimer(this.reconnectDelay(), () => this.connect());
    // Comes last: who hears it may dispose the socket.
    this.closed.emit(closed);
  }

  private reconnectDelay(): number {
    const { reconnectDelays } = this.settings;
    const delay = reconnectDelays[this.reconnectAttempt] ?? (reconnectDelays.at(-1) as number);
    return delay + Math.floor(this.random() * 1000);
  }

  private startTimer(ms: number, action: () => void): void {
    this.stopTimer();
    this.stopTimer = this.clock.after(ms, action);
  }
}
