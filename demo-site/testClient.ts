/*
 * Runs a demo site on a real local HTTP server and gives tests a small client for it. Requests and
 * upgrades go to the site first, and what it declines gets a 404 or a destroyed socket. The client
 * remembers one cookie between requests, so signing in decides who the following calls speak for.
 */
import { createServer, type IncomingMessage, request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createDemoSite } from './server.ts';
import type { SiteOptions } from './site/site.ts';

export interface TestAnswer {
  status: number;
  headers: IncomingMessage['headers'];
  text: string;
  // biome-ignore lint/suspicious/noExplicitAny: tests look into answers of every shape
  body: any;
}

/** A site of its own with one client that keeps the session cookie, for tests. */
export async function startSite(options?: SiteOptions) {
  const demoSite = createDemoSite(options);
  const server = createServer((req, res) => {
    if (!demoSite.handleRequest(req, res)) res.writeHead(404).end();
  });
  server.on('upgrade', (req, socket, head) => {
    if (!demoSite.handleUpgrade(req, socket, head)) socket.destroy();
  });
  // Port 0 lets the system choose a free one, so test files can run side by side; the real port is
  // known only after listening.
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const { port } = server.address() as AddressInfo;
  let cookie = '';

  /** A body makes it a POST. */
  function send(path: string, body?: unknown, headers: Record<string, string> = {}) {
    return new Promise<TestAnswer>((resolve, reject) => {
      const req = request({
        port,
        path,
        method: body === undefined ? 'GET' : 'POST',
        headers: { cookie, 'content-type': 'application/json', ...headers },
      });
      req.on('error', reject);
      req.on('response', async (res) => {
        // Keeps the part before the first semicolon, so "sid=abc; Path=/" is stored as "sid=abc".
        // An answer without a cookie leaves the old one in place.
        cookie = res.headers['set-cookie']?.[0]?.split(';')[0] ?? cookie;
        const chunks: Buffer[] = [];
        for await (const chunk of res) chunks.push(chunk);
        const text = Buffer.concat(chunks).toString();
        const isJson = res.headers['content-type']?.includes('json');
        resolve({
          status: res.statusCode ?? 0,
          headers: res.headers,
          text,
          body: isJson ? JSON.parse(text) : undefined,
        });
      });
      req.end(body === undefined ? undefined : JSON.stringify(body));
    });
  }

  return {
    port,
    site: demoSite.site,
    connections: demoSite.connections,
    send,
    /** One API request; gives the payload of its answer. */
    api: async (path: string, body?: unknown) =>
      (await send(`/site-api${path}`, body)).body.payload,
    signIn: (username: string, password = `${username}-pass`) =>
      send('/site-api/web/auth/login', { username, password }),
    close: () => {
      // Idle connections that are kept alive would otherwise hold up the callback of close.
      server.closeAllConnections();
      return new Promise((done) => server.close(done));
    },
  };
}
