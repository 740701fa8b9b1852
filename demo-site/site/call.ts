import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';
import type { World } from '../world/index.ts';
import type { User } from '../world/people.ts';
import {
  cookieValue,
  type JsonMap,
  type RequestBody,
  requestOrigin,
  type UploadedFile,
} from './requests.ts';
import { SESSION_COOKIE, type Site } from './site.ts';

/** An answer other than success; its payload still goes out in the usual envelope. */
export class SiteError extends Error {
  readonly status: number;
  readonly payload: JsonMap;

  constructor(status: number, payload: JsonMap = {}) {
    super(`The site answers ${status}.`);
    this.status = status;
    this.payload = payload;
  }
}

/** Marks a body that goes out as it is, without the envelope. */
export class RawAnswer {
  readonly body: unknown;

  constructor(body: unknown) {
    this.body = body;
  }
}

/** One API request on its way through the site: what came in, and what the answer carries. */
export class ApiCall {
  readonly site: Site;
  readonly params: Record<string, string>;
  readonly query: URLSearchParams;
  readonly headers: IncomingHttpHeaders;
  readonly origin: string;
  readonly body: JsonMap;
  readonly files: UploadedFile[];
  /** Things to celebrate that go out beside the payload. */
  readonly actions: { type: string; data: JsonMap }[] = [];
  user: User | undefined;
  #token: string | undefined;
  setCookie: string | undefined;

  constructor(
    site: Site,
    req: IncomingMessage,
    url: URL,
    params: Record<string, string>,
    body: RequestBody,
  ) {
    this.site = site;
    this.params = params;
    this.query = url.searchParams;
    this.headers = req.headers;
    this.origin = requestOrigin(req);
    this.body = body.fields;
    this.files = body.files;
    this.#token = cookieValue(req, SESSION_COOKIE);
    this.user = site.userOfToken(this.#token);
  }

  get world(): World {
    return this.site.world;
  }

  get now(): number {
    return this.site.now();
  }

  /** The signed-in user; without one the request is refused. */
  get me(): User {
    if (!this.user) throw new SiteError(401, { success: false });
    return this.user;
  }

  /** A number from the path; anything else finds nothing. */
  id(name = 'id'): number {
    const id = Number(this.params[name]);
    if (!Number.isSafeInteger(id)) throw new SiteError(404);
    return id;
  }

  /** Who has invited this stranger. */
  get inviter(): User | undefined {
    return this.site.inviterOfToken(this.#token);
  }

  rememberInviter(inviter: User) {
    if (this.user || this.inviter === inviter) return;
    this.#keepToken(this.site.startInvitedSession(inviter));
  }

  text(name: string): string {
    const value = this.body[name];
    return typeof value === 'string' ? value : '';
  }

  signIn(user: User) {
    if (this.#token) this.site.endSession(this.#token);
    this.user = user;
    this.#keepToken(this.site.startSession(user));
  }

  #keepToken(token: string) {
    this.#token = token;
    this.setCookie = `${SESSION_COOKIE}=${token}; Path=/; HttpOnly; SameSite=Lax`;
  }

  signOut() {
    if (this.#token) this.site.endSession(this.#token);
    this.#token = undefined;
    this.user = undefined;
    this.setCookie = `${SESSION_COOKIE}=; Path=/; HttpOnly; SameSite=Lax; Max-Age=0`;
  }
}
