import { randomBytes } from 'node:crypto';
import { EventEmitter } from 'node:events';
import type { IncomingMessage } from 'node:http';
import { createWorld, type World } from '../world/index.ts';
import type { User } from '../world/people.ts';
import type { Friendship } from '../world/relations.ts';
import type { Fault } from './faults.ts';
import type { JsonMap, RequestRecord } from './requests.ts';
import { cookieValue } from './requests.ts';
import { inSecondNames } from './secondNames.ts';

export const SESSION_COOKIE = 'frontend';

export interface SiteOptions {
  /** The site's clock; tests may shift it. */
  now?: () => number;
  /** Sends live connections to another host than requests, as large sites do. */
  socketHostname?: string;
}

/** Something to tell everybody who has joined a topic of the live connection. */
export interface SocketEvent {
  topic: string;
  event: string;
  /** Some of it may read differently for everybody who hears it. */
  payload?: JsonMap | ((hearer: User) => JsonMap);
}

interface SiteEvents {
  message: [SocketEvent];
  faults: [];
  reset: [];
  'session-end': [token: string];
  befriended: [Friendship];
  parted: [Friendship];
}

/** Everything the running site holds: one world, who is signed in, and what tests asked for. */
export class Site {
  readonly now: () => number;
  readonly socketHostname: string | undefined;
  world: World;
  faults: Fault[] = [];
  requests: RequestRecord[] = [];
  /** Calls all that has two names by the second one. Stays through resets. */
  usesSecondNames = false;
  /** Things that happen in the world and that the live connection passes on. */
  readonly events = new EventEmitter<SiteEvents>();
  readonly #sessions = new Map<string, number>();
  /** Who has invited a stranger, by the stranger's session. */
  readonly #invitations = new Map<string, number>();

  constructor(options: SiteOptions = {}) {
    this.now = options.now ?? Date.now;
    this.socketHostname = options.socketHostname;
    this.world = createWorld(this.now());
  }

  reset({ keepSessions = false } = {}) {
    this.world = createWorld(this.now());
    this.faults = [];
    this.requests = [];
    if (!keepSessions) this.#sessions.clear();
    this.events.emit('reset');
  }

  /** The text of an outgoing message. */
  textOf(said: unknown): string {
    return JSON.stringify(this.usesSecondNames ? inSecondNames(said) : said);
  }

  startSession(user: User): string {
    const token = randomBytes(24).toString('base64url');
    this.#sessions.set(token, user.id);
    return token;
  }

  /** Strangers have a session once somebody has invited them, so that this isn't forgotten. */
  startInvitedSession(inviter: User): string {
    const token = randomBytes(24).toString('base64url');
    this.#invitations.set(token, inviter.id);
    return token;
  }

  inviterOfToken(token: string | undefined): User | undefined {
    const id = token && this.#invitations.get(token);
    return id ? this.world.users.get(id) : undefined;
  }

  endSession(token: string) {
    this.#sessions.delete(token);
    this.#invitations.delete(token);
    this.events.emit('session-end', token);
  }

  userOfToken(token: string | undefined): User | undefined {
    const id = token && this.#sessions.get(token);
    return id ? this.world.users.get(id) : undefined;
  }

  /** The user who sent this request, by its session cookie. */
  userOfRequest(req: IncomingMessage): User | undefined {
    return this.userOfToken(cookieValue(req, SESSION_COOKIE));
  }
}
