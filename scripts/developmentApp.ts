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

/**
 * Starts Metro on a port of its own, reachable from this machine only.
 * `publicUrl` is the address that phones use; what Metro hands to them names it.
 */
export async function startDevelopmentApp(publicUrl?: string): Promise<AppSource> {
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
        ...(publicUrl && { EXPO_PACKAGER_PROXY_URL: publicUrl, ...siteAt(publicUrl) }),
      },
    },
  );
  process.on('exit', () => metro.kill());
  metro.on('exit', (code) => process.exit(code ?? 1));
  while (!(await answers(port))) await pause(200);

  // Metro refuses what seems to come from another site.
  const ownHeaders = (req: IncomingMessage) => ({
    ...req.headers,
    host: `localhost:${port}`,
    ...(req.headers.origin && { origin: `http://localhost:${port}` }),
  });

  return {
    handleRequest(req: IncomingMessage, res: ServerResponse) {
      const { method, url: path } = req;
      const passed = request(
        { host: LOOPBACK, port, method, path, headers: ownHeaders(req) },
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
      const metroSocket = connect(port, LOOPBACK, () => {
        const headers = Object.entries(ownHeaders(req)).map(([name, value]) => `${name}: ${value}`);
        metroSocket.write([`GET ${req.url} HTTP/1.1`, ...headers, '', ''].join('\r\n'));
        metroSocket.write(head);
        socket.pipe(metroSocket).pipe(socket);
      });
      metroSocket.on('error', () => socket.destroy());
      socket.on('close', () => metroSocket.destroy());
    },
  };
}
