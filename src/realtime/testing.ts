import type { Clock } from './clock';
import type { SocketTransport, TransportEvents } from './phoenix/transport';

/** Lets promises that are due settle. */
export async function settle(): Promise<void> {
  for (let i = 0; i < 20; i++) await Promise.resolve();
}

/** A clock that stands still until a test moves it on. */
export class FakeClock implements Clock {
  private time = 0;
  private timers: { at: number; action: () => void }[] = [];

  now = () => this.time;

  after(ms: number, action: () => void): () => void {
    const timer = { at: this.time + ms, action };
    this.timers.push(timer);
    return () => {
      this.timers = this.timers.filter((other) => other !== timer);
    };
  }

  /** Time that goes by during a task. */
  work(ms: number): void {
    this.time += ms;
  }

  get isIdle(): boolean {
    return this.timers.length === 0;
  }

  async advance(ms: number): Promise<void> {
    const end = this.time + ms;
    await settle();
    for (;;) {
      const [next] = this.timers.sort((a, b) => a.at - b.at);
      if (!next || next.at > end) break;
      this.timers.shift();
      this.time = Math.max(this.time, next.at);
      next.action();
      await settle();
    }
    this.time = Math.max(this.time, end);
  }
}

type Frame = [
  joinRef: string | null,
  ref: string | null,
  topic: string,
  event: string,
  payload: unknown,
];

/** The server's end of one socket, played by a test. */
export class FakeWire implements SocketTransport {
  readonly sent: Frame[] = [];
  closedWith: [code?: number, reason?: string] | null = null;

  constructor(
    readonly url: string,
    readonly events: TransportEvents,
  ) {}

  send(text: string): void {
    this.sent.push(JSON.parse(text));
  }

  close(code?: number, reason?: string): void {
    this.closedWith = [code, reason];
  }

  say(...frame: Frame): void {
    this.events.onFrame(JSON.stringify(frame));
  }

  /** The frames that carry this event, oldest first. */
  framesOf(event: string): Frame[] {
    return this.sent.filter((frame) => frame[3] === event);
  }

  /** Answers the last frame that carries this event. */
  reply(event: string, status = 'ok', response: unknown = {}): void {
    const frame = this.framesOf(event).at(-1);
    if (!frame) throw new Error(`Nobody sent ${event}.`);
    this.say(frame[0], frame[1], frame[2], 'phx_reply', { status, response });
  }

  /** Opens and proves itself alive. */
  accept(): void {
    this.events.onOpen();
    this.reply('heartbeat');
  }
}
