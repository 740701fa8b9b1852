/*
 * Joins the parts of the demo site into one object that a Node HTTP server can hand its requests
 * and upgrades to. Both entry points decide by the path alone and return at once: false leaves the
 * request to the caller, true means the answer follows later. A single Site holds the state that
 * the handlers, the sockets and the timer share.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Duplex } from 'node:stream';
import { answerApi } from './site/api.ts';
import { answerControl } from './site/control.ts';
import { catchUp } from './site/due.ts';
import { refuseUpgrade } from './site/faults.ts';
import { serveMedia } from './site/media.ts';
import { answerPage, sitePages } from './site/pages.ts';
import { answerPermalink } from './site/permalinks.ts';
import { Site, type SiteOptions } from './site/site.ts';
import { createSocketHandler, type SocketHandler } from './socket/index.ts';

export interface DemoSite {
  /** Answers the request and returns true, or returns false when the path is not the site's. */
  handleRequest(req: IncomingMessage, res: ServerResponse): boolean;
  handleUpgrade(req: IncomingMessage, socket: Duplex, head: Buffer): boolean;
  reset(): void;
  site: Site;
  /** The live connections that are open now. */
  connections: SocketHandler['connections'];
}

type Handler = (site: Site, req: IncomingMessage, res: ServerResponse) => Promise<void>;

/**
 * The first matching prefix wins, so the page paths at the end can't take over the ones above
 * them.
 */
const handlers: [prefix: string, handler: Handler][] = [
  ['/site-api/', answerApi],
  ['/grid/', answerApi],
  ['/tick/', answerApi],
  ['/demo/', answerControl],
  ['/media/', serveMedia],
  ['/x/permalink/', answerPermalink],
  ...sitePages.map((start): [string, Handler] => [start, answerPage]),
];

export function createDemoSite(options: SiteOptions = {}): DemoSite {
  const site = new Site(options);
  const sockets = createSocketHandler(site);

  async function handle(handler: Handler, req: IncomingMessage, res: ServerResponse) {
    try {
      await handler(site, req, res);
    } catch (error) {
      console.error('[demo-site]', req.method, req.url, error);
      // Once headers are out the status can't change, so a late failure only ends the response.
      if (!res.headersSent) res.writeHead(500, { 'content-type': 'application/json' });
      res.end('{}');
    }
  }

  // Films get ready and posts come out also while nobody asks for anything.
  setInterval(() => catchUp(site), 1000).unref();

  return {
    site,
    connections: sockets.connections,
    reset: () => site.reset(),
    handleRequest(req, res) {
      const found = handlers.find(([prefix]) => req.url?.startsWith(prefix));
      if (!found) return false;
      // Not awaited; handle catches the handler's errors itself, so a failed handler doesn't
      // become an unhandled rejection.
      void handle(found[1], req, res);
      return true;
    },
    handleUpgrade(req, socket, head) {
      if (!req.url?.startsWith('/grid/')) return false;
      void refuseUpgrade(site, req, socket).then((refused) => {
        // A refused upgrade has been dealt with already. If the socket handler declines, the
        // connection is destroyed, or it would hang open.
        if (!refused && !sockets.handleUpgrade(req, socket, head)) socket.destroy();
      });
      return true;
    },
  };
}
