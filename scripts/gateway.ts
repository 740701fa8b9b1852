import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { createDemoSite } from '../demo-site/server.ts';

/** Where the app itself comes from: the development server or the production build. */
export interface AppSource {
  handleRequest(req: IncomingMessage, res: ServerResponse): void;
  handleUpgrade?(req: IncomingMessage, socket: Duplex, head: Buffer): void;
}

/**
 * One address for everything that the browser asks for: the site's own paths go to the demo site,
 * all else to the app. Same origin, so the session stays an ordinary cookie.
 */
export async function startGateway(app: AppSource, { port = 0, host = '127.0.0.1' } = {}) {
  const demoSite = createDemoSite();
  const server = createServer((req, res) => {
    if (!demoSite.handleRequest(req, res)) app.handleRequest(req, res);
  });
  server.on('upgrade', (req, socket, head) => {
    socket.on('error', () => socket.destroy());
    if (demoSite.handleUpgrade(req, socket, head)) return;
    if (app.handleUpgrade) app.handleUpgrade(req, socket, head);
    else socket.destroy();
  });
  // As long as other sites do: browsers use a connection again.
  server.keepAliveTimeout = 60_000;
  await new Promise<void>((listening, failed) => {
    server.once('error', failed);
    server.listen(port, host, listening);
  });

  const address = server.address() as AddressInfo;
  return {
    url: `http://localhost:${address.port}`,
    demoSite,
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
}
