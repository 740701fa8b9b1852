import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import type { Site } from '../site/site.ts';

export interface SocketHandler {
  /** Takes the connection over and returns true, or returns false for a path that is not its own. */
  handleUpgrade(req: IncomingMessage, socket: Duplex, head: Buffer): boolean;
}

export function createSocketHandler(_site: Site): SocketHandler {
  return { handleUpgrade: () => false };
}
