import { spawn } from 'node:child_process';
import { type IncomingMessage, request, type ServerResponse } from 'node:http';
import { type AddressInfo, connect, createServer } from 'node:net';
import type { Duplex } from 'node:stream';
import { setTimeout as pause } from 'node:timers/promises';
import type { AppSource } from './gateway.ts';

const LOOPBACK = '127.0.0.1';

async function findFreePort() {
  const server = createServer();
  await new Promise<void>((listening) => server.listen(0, LOOPBACK, listening));
  const { port } = server.address() as AddressInfo;
  await new Promise((closed) => server.close(closed));
  return port;
}

async function answers(port: number) {
  const response = await fetch(`http://${LOOPBACK}:${port}/status`).catch(() => undefined);
  return response?.ok === true;
}

/** Also what a publisher's `.env` names: nothing that is tried here goes to the real site. */
const siteAt = (url: string) => ({
  EXPO_PUBLIC_SITE_URL: url,
  EXPO_PUBLIC_UPLOAD_URL: url,
  EXPO_PUBLIC_GRID_URL: url,
});

interface Audience {
  /** The address that phones use; what Metro hands to them names it. */
  publicUrl?: string;
  hasNativeApp?: boolean;
}

/** Starts Metro on a port of its own, reachable from this machine only. */
export async function startDevelopmentApp({
  publicUrl,
  hasNativeApp,
}: Audience = {}): Promise<AppSource> {
  const port = await findFreePort();
  const metro = spawn(
    process.execPath,
    ['node_modules/expo/bin/cli', 'start', '--localhost', '--port', String(port)],
    {
      stdio: ['ignore', 'inherit', 'inherit'],
      env: {
        ...process.env,
        EXPO_OFFLINE: '1',
        EXPO_NO_TELEMETRY: '1',
        // Metro watches no files when it takes the machine for a build server.
        CI: '',
        EXPO_NO_QR_CODE: '1',
        // Otherwise it downloads React Native's developer tools, which only native apps use.
        ...(!hasNativeApp && { EXPO_UNSTABLE_HEADLESS: '1' }),
        ...(publicUrl && { EXPO_PACKAGER_PROXY_URL: publicUrl, ...siteAt(publicUrl) }),
      },
    },
  );
  process.on('exit', () => metro.kill());
  metro.on('exit', (code) => process.exit(code ?? 1));
  while (!(await answers(port))) await pause(200);

  // Metro refuses pages of other sites, and keeps the developer's tools from other devices. To it all
  // of them seem to be this machine unless it is told who asks.
  const headersOf = ({ headers, socket }: IncomingMessage) => ({
    ...headers,
    'x-forwarded-for':
      socket.remoteAddress === socket.localAddress ? LOOPBACK : socket.remoteAddress,
  });

  return {
    handleRequest(req: IncomingMessage, res: ServerResponse) {
      const { method, url: path } = req;
      const passed = request(
        // Metro takes all requests on a connection for those of whoever sent the first.
        { host: LOOPBACK, port, method, path, headers: headersOf(req), agent: false },
        (answer) => {
          res.writeHead(answer.statusCode ?? 502, answer.headers);
          answer.pipe(res);
        },
      );
      passed.on('error', () => (res.headersSent ? res.destroy() : res.writeHead(502).end()));
      res.on('close', () => passed.destroy());
      req.pipe(passed);
    },

    handleUpgrade(req: IncomingMessage, socket: Duplex, head: Buffer) {
      // Not all of Metro's sockets check where a page comes from.
      const { origin, host } = req.headers;
      if (origin !== undefined && origin !== `http://${host}`) {
        return socket.end('HTTP/1.1 403 Forbidden\r\nconnection: close\r\n\r\n');
      }
      const metroSocket = connect(port, LOOPBACK, () => {
        const headers = Object.entries(headersOf(req)).map(([name, value]) => `${name}: ${value}`);
        metroSocket.write([`GET ${req.url} HTTP/1.1`, ...headers, '', ''].join('\r\n'));
        metroSocket.write(head);
        socket.pipe(metroSocket).pipe(socket);
      });
      metroSocket.on('error', () => socket.destroy());
      socket.on('close', () => metroSocket.destroy());
    },
  };
}
