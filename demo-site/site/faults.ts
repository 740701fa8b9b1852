import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Duplex } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import type { Site } from './site.ts';

/** Trouble on request: what a test or a curious person wants the site to do wrong. */
export interface Fault {
  /** Text that the path (with its query) contains. */
  match: string;
  /** The answer's status; 0 drops the connection; without one the request is only delayed. */
  status?: number;
  body?: unknown;
  delayMs?: number;
  /** The site does what it was asked, and its answer never arrives. */
  losesAnswer?: boolean;
  /**
   * Hits only requests on a connection that was used before. When such a one closes without an
   * answer, browsers send the same request again by themselves.
   */
  onUsedConnection?: boolean;
  /** Hits live connections, open and new ones, in place of requests. */
  socket?: 'cut' | 'silence';
  /** How many requests it hits; without it, all of them. */
  times?: number;
  /** It spares the requests between, and hits one in so many. */
  every?: number;
}

/** How many requests each of these has met. */
const met = new WeakMap<Fault, number>();

function isItsTurn(fault: Fault): boolean {
  const count = (met.get(fault) ?? 0) + 1;
  met.set(fault, count);
  return count % (fault.every ?? 1) === 0;
}

export function takeFault(site: Site, req: IncomingMessage): Fault | undefined {
  const isUsed = req.socket.bytesWritten > 0;
  return take(
    site,
    ({ match, socket, onUsedConnection }) =>
      !socket && (isUsed || !onUsedConnection) && req.url?.includes(match),
  );
}

/** Takes the fault that is planned for a live connection, by its address. */
export function takeSocketFault(site: Site, url: string): Fault['socket'] {
  const fault = take(
    site,
    ({ match, socket, status }) => (socket || status === 0) && url.includes(match),
  );
  return fault && (fault.socket ?? 'cut');
}

function take(site: Site, hits: (fault: Fault) => unknown): Fault | undefined {
  const fault = site.faults.find((one) => hits(one) && isItsTurn(one));
  if (fault?.times !== undefined && --fault.times <= 0) {
    site.faults.splice(site.faults.indexOf(fault), 1);
  }
  return fault;
}

/** Whether the fault stands in for the answer; otherwise it only holds the real one back. */
export function replacesAnswer(fault: Fault | undefined): fault is Fault {
  return fault?.status !== undefined || fault?.body !== undefined;
}

export async function sendFault(fault: Fault, req: IncomingMessage, res: ServerResponse) {
  await holdBack(fault);
  if (fault.status === 0) {
    req.socket.destroy();
    return;
  }
  const text = typeof fault.body === 'string';
  res.writeHead(fault.status ?? 200, {
    'content-type': text ? 'text/plain; charset=utf-8' : 'application/json',
  });
  res.end(text ? fault.body : JSON.stringify(fault.body ?? {}));
}

/** How late a live connection says things while a fault only delays. */
export function socketDelay(site: Site, url: string): number {
  const faults = site.faults.filter(({ match }) => url.includes(match));
  return Math.max(0, ...faults.map(({ delayMs }) => delayMs ?? 0));
}

export async function holdBack(fault: Fault | undefined) {
  if (fault?.delayMs) await wait(fault.delayMs);
}

export async function refuseUpgrade(
  site: Site,
  req: IncomingMessage,
  socket: Duplex,
): Promise<boolean> {
  const fault = takeFault(site, req);
  if (!fault) return false;
  await holdBack(fault);
  if (fault.status === undefined) return false;
  if (fault.status === 0) socket.destroy();
  else socket.end(`HTTP/1.1 ${fault.status} Refused\r\nconnection: close\r\n\r\n`);
  return true;
}
