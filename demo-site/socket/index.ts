/*
 * Accepts WebSocket upgrades for a site and passes events between its live connections. An upgrade
 * must carry a pass issued earlier over HTTP; the pass decides the user and the allowed origin,
 * and the resulting connection joins one shared set. Events of the site are broadcast to that set,
 * while presence is kept per topic and reported back through the same broadcast. The site's faults
 * and resets act on the same connections.
 */
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import { socketDelay, takeSocketFault } from '../site/faults.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Site, SocketEvent } from '../site/site.ts';
import { type Hub, SocketConnection } from './connection.ts';
import { FriendLines } from './friendLines.ts';
import { findPass } from './passes.ts';
import { Presence } from './presence.ts';

const PATH = '/grid/socket/websocket';

export interface SocketHandler {
  /** Takes the connection over and returns true, or returns false for a path that is not its own. */
  handleUpgrade(req: IncomingMessage, socket: Duplex, head: Buffer): boolean;
  /** The connections that are open now. */
  readonly connections: ReadonlySet<SocketConnection>;
}

/** The place where all live connections of a site meet. */
class Meeting implements Hub {
  readonly connections = new Set<SocketConnection>();
  /**
   * Filled on the first show of a topic; an entry stays, possibly empty, after the last connection
   * has left.
   */
  readonly #presences = new Map<string, Presence<SocketConnection>>();
  readonly #friends: FriendLines;

  constructor(site: Site) {
    this.#friends = new FriendLines(site, (...event) => this.broadcast(...event));
  }

  broadcast(topic: string, event: string, payload: NonNullable<SocketEvent['payload']>) {
    for (const connection of this.connections) {
      // A function payload is called once per connection, so each user can get a different version
      // of the same event.
      const said = typeof payload === 'function' ? payload(connection.user) : payload;
      connection.send(topic, event, said);
    }
  }

  show(topic: string, connection: SocketConnection, meta: JsonMap) {
    let presence = this.#presences.get(topic);
    if (!presence) {
      presence = new Presence((diff) => this.broadcast(topic, 'presence_diff', diff));
      this.#presences.set(topic, presence);
    }
    // The user's id is the key, so two connections of one person share an entry but keep separate
    // metas.
    presence.track(connection, String(connection.user.id), meta);
  }

  leave(topic: string, connection: SocketConnection) {
    this.#presences.get(topic)?.untrack(connection);
    // Leaving one's own user topic also ends being online for friends; leaving any other topic
    // doesn't.
    if (topic === `user:${connection.user.id}`) this.#friends.online.untrack(connection);
  }

  arrive(connection: SocketConnection) {
    this.#friends.online.track(connection, String(connection.user.id), {});
  }

  here(userId: number): JsonMap {
    return this.#friends.here(userId);
  }

  presenceOf(topic: string): JsonMap {
    return this.#presences.get(topic)?.list ?? {};
  }
}

export function createSocketHandler(site: Site): SocketHandler {
  const server = new WebSocketServer({ noServer: true });
  const meeting = new Meeting(site);
  const { connections } = meeting;

  function makeTrouble(connection: SocketConnection) {
    // Asking takes the fault from the site, so ask once per connection and occasion.
    const fault = takeSocketFault(site, connection.url);
    if (fault === 'cut') connection.cut();
    if (fault === 'silence') connection.fallSilent();
  }

  site.events.on('message', ({ topic, event, payload = {} }) =>
    meeting.broadcast(topic, event, payload),
  );
  site.events.on('faults', () => connections.forEach(makeTrouble));
  site.events.on('reset', () => {
    for (const connection of connections) connection.cut();
  });

  return {
    connections,
    handleUpgrade(req, socket, head) {
      const url = req.url ?? '';
      // The request holds only a path, so a base is needed to parse it; the base's host is never
      // used.
      const { pathname, searchParams } = new URL(url, 'http://site');
      const pass = findPass(site, searchParams.get('token'));
      // A wrong path, another protocol version or an unknown token leaves the socket untouched for
      // the caller to deal with.
      if (pathname !== PATH || searchParams.get('vsn') !== '2.0.0' || !pass) return false;
      const { origin } = req.headers;
      // Browsers and phones say whose page or app it is, and other sites have no business here.
      if (origin !== undefined && origin !== pass.origin) {
        // True even for a refusal, because the socket has been answered and ended here.
        socket.end('HTTP/1.1 403 Forbidden\r\nconnection: close\r\n\r\n');
        return true;
      }
      server.handleUpgrade(req, socket, head, (webSocket) => {
        const delay = () => socketDelay(site, url);
        const connection = new SocketConnection({
          site,
          user: pass.user,
          url,
          origin: pass.origin,
          webSocket,
          hub: meeting,
          delay,
        });
        connections.add(connection);
        webSocket.on('close', () => connections.delete(connection));
        // The 'faults' event reaches only connections already in the set, so a new one checks for
        // itself.
        makeTrouble(connection);
      });
      return true;
    },
  };
}
