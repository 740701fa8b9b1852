/*
 * Handles one client's socket from its first frame to its close. A frame that comes in is read,
 * sorted by event and handed to the topic it names, and the handler's result or refusal goes back
 * as a reply. A topic must be joined before it takes pushes or passes on events. Everything
 * outgoing goes through one outbox, which holds messages back for the configured delay and keeps
 * their order.
 */
import type { WebSocket } from 'ws';
import { type JsonMap, withOrigin } from '../site/requests.ts';
import type { Site } from '../site/site.ts';
import type { User } from '../world/people.ts';
import { type Frame, readFrame } from './frames.ts';
import { type Member, Refusal } from './topic.ts';
import { topics } from './topics.ts';

/** The parts of the meeting place that a connection uses. */
export interface Hub {
  broadcast(topic: string, event: string, payload: JsonMap): void;
  show(topic: string, connection: SocketConnection, meta: JsonMap): void;
  leave(topic: string, connection: SocketConnection): void;
  presenceOf(topic: string): JsonMap;
  /** Somebody has begun to listen for their friends, who can see that. */
  arrive(connection: SocketConnection): void;
  here(userId: number): JsonMap;
}

interface ConnectionParts {
  site: Site;
  user: User;
  /** The address under which it came. */
  url: string;
  /** The site's own address, as this client knows it. */
  origin: string;
  webSocket: WebSocket;
  hub: Hub;
  /** How many milliseconds late it says what it says now; the order stays. */
  delay(): number;
}

/** One client that speaks the channel protocol. */
export class SocketConnection {
  readonly #parts: ConnectionParts;
  /**
   * Holds only topics whose join succeeded. The `joinRef` tells one join of a topic from a later
   * one.
   */
  readonly #joined = new Map<string, { joinRef: string | null; member: Member }>();
  /** Messages that wait for their time, oldest first. */
  readonly #outbox: { text: string; dueAt: number }[] = [];
  #timer: NodeJS.Timeout | undefined;
  #silent = false;

  constructor(parts: ConnectionParts) {
    this.#parts = parts;
    parts.webSocket.on('message', (data) => this.#receive(String(data)));
    parts.webSocket.on('close', () => this.#leaveAll());
  }

  get url(): string {
    return this.#parts.url;
  }

  get user(): User {
    return this.#parts.user;
  }

  get topics(): string[] {
    return [...this.#joined.keys()];
  }

  memberOf(topic: string): Member | undefined {
    return this.#joined.get(topic)?.member;
  }

  /** Stays open and never says another word, as a connection does whose other end is gone. */
  fallSilent() {
    this.#silent = true;
  }

  cut() {
    this.#parts.webSocket.terminate();
  }

  send(topic: string, event: string, payload: JsonMap) {
    // An event on a topic that this client hasn't joined is dropped. Both refs are null because it
    // answers no request.
    if (this.#joined.has(topic)) this.#write([null, null, topic, event, payload]);
  }

  #receive(text: string) {
    const frame = readFrame(text);
    // After falling silent, incoming frames are ignored too, so a push no longer changes anything
    // in the world.
    if (this.#silent || !frame) return;
    const [, , topic, event] = frame;
    if (topic === 'phoenix' && event === 'heartbeat') this.#reply(frame, 'ok');
    else if (event === 'phx_join') this.#join(frame);
    else if (event === 'phx_leave') this.#leave(frame);
    else this.#push(frame);
  }

  #join(frame: Frame) {
    const [joinRef, , name] = frame;
    const [kind = '', id = ''] = name.split(':');
    // `hasOwn` keeps inherited names such as `constructor` from passing as topics.
    const topic = Object.hasOwn(topics, kind) ? topics[kind] : undefined;
    if (!topic) return this.#reply(frame, 'error', { reason: 'unmatched topic' });
    // A second join of the same topic takes the place of the first.
    if (this.#joined.has(name)) this.#close(name);
    const member = this.#memberFor(name, id);
    const joined = this.#answer(frame, () => topic.join(member));
    // A refused join has had its error reply and leaves nothing behind. As an earlier join was
    // closed above, a refused second one leaves the client outside the topic.
    if (!joined) return;
    // Stored before any presence is shown, because `send` drops events for topics that aren't in
    // this map.
    this.#joined.set(name, { joinRef, member });
    if (topic.company) {
      this.#parts.hub.arrive(this);
      this.#write([joinRef, null, name, 'presence_state', topic.company(member)]);
    }
    if (!topic.presence) return;
    member.show(topic.presence(member));
    this.#write([joinRef, null, name, 'presence_state', this.#parts.hub.presenceOf(name)]);
  }

  #leave(frame: Frame) {
    this.#reply(frame, 'ok');
    // A late leave must not end a newer join: if join "1" was replaced by join "4", a leave with
    // "1" is answered but closes nothing.
    if (this.#joined.get(frame[2])?.joinRef === frame[0]) this.#close(frame[2]);
  }

  #push(frame: Frame) {
    const [, , name, event, payload] = frame;
    const member = this.memberOf(name);
    if (!member) return this.#reply(frame, 'error', { reason: 'unmatched topic' });
    const pushes = topics[name.split(':')[0] ?? '']?.pushes ?? {};
    const handler = Object.hasOwn(pushes, event) ? pushes[event] : undefined;
    if (!handler) return this.#reply(frame, 'error', { reason: 'unknown event' });
    this.#answer(frame, () => handler(member, payload));
  }

  #memberFor(topic: string, id: string): Member {
    return {
      site: this.#parts.site,
      user: this.user,
      id,
      followed: new Set(),
      // These functions are bound to the full topic name, so a handler can only reach its own
      // topic through them.
      broadcast: (event, payload) => this.#parts.hub.broadcast(topic, event, payload),
      show: (meta) => this.#parts.hub.show(topic, this, meta),
      present: () => this.#parts.hub.presenceOf(topic),
      here: (userId) => this.#parts.hub.here(userId),
    };
  }

  // biome-ignore lint/suspicious/noConfusingVoidType: a handler with nothing to tell returns nothing
  #answer(frame: Frame, handle: () => JsonMap | void): boolean {
    try {
      // The handler runs before the reply is written, so a refusal yields one error reply and
      // never an "ok" before it. A handler that returns nothing is answered with an empty map.
      this.#reply(frame, 'ok', handle() ?? {});
      return true;
    } catch (error) {
      // Only a Refusal is meant for the client; any other error is passed on.
      if (!(error instanceof Refusal)) throw error;
      this.#reply(frame, 'error', { reason: error.reason });
      return false;
    }
  }

  #reply([joinRef, ref, topic]: Frame, status: 'ok' | 'error', response: JsonMap = {}) {
    this.#write([joinRef, ref, topic, 'phx_reply', { status, response }]);
  }

  #close(topic: string) {
    // Read before the entry is deleted, since the closing frame has to carry it.
    const joinRef = this.#joined.get(topic)?.joinRef ?? null;
    this.#joined.delete(topic);
    this.#parts.hub.leave(topic, this);
    this.#write([joinRef, joinRef, topic, 'phx_close', {}]);
  }

  #leaveAll() {
    // The names are copied first, as clearing the map would lose them. No closing frames are
    // written because the socket has already closed.
    const left = this.topics;
    this.#joined.clear();
    for (const topic of left) this.#parts.hub.leave(topic, this);
  }

  #write(frame: Frame) {
    const { site, origin, delay } = this.#parts;
    const dueAt = Date.now() + delay();
    // Turned into text right away, so a delayed message shows the world as it was when it was
    // written.
    this.#outbox.push({ text: withOrigin(site.textOf(frame), origin), dueAt });
    this.#flush();
  }

  #flush() {
    // Each run replaces the timer of the last one, so at most one is waiting.
    clearTimeout(this.#timer);
    for (;;) {
      const [next] = this.#outbox;
      if (!next || this.#silent) return;
      // Only the oldest message is looked at. If it is due in 500 ms and the next one in 100, both
      // go out after 500, in order.
      const wait = next.dueAt - Date.now();
      if (wait > 0) {
        this.#timer = setTimeout(() => this.#flush(), wait);
        return;
      }
      this.#outbox.shift();
      this.#parts.webSocket.send(next.text);
    }
  }
}
