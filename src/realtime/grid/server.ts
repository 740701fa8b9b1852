import type { CancellationFlag } from '@/core/async';
import type { apiSend } from '@/core/http';
import { isMap, type JsonMap } from '@/core/payload';
import type { Clock } from '../clock';
import { gridLogger } from './logger';

const REQUEST_TIMEOUT_MS = 3000;

/** Where the live connection goes, and the pass that lets it in. */
export interface GridServer {
  endpoint: string;
  token: string;
}

export interface GridServerSettings {
  /** The site's side of the live connection, ending in "/grid". */
  baseUrl: string;
  clock: Clock;
  send: typeof apiSend;
}

/** Asks for a host and a token, which serve one socket each. */
export async function selectServer(
  settings: GridServerSettings,
  flag: CancellationFlag,
  credentials: { authToken: string; userId: number },
): Promise<GridServer> {
  const { baseUrl } = settings;
  gridLogger.info('Sending host request...');
  const host = await request(settings, '/host');
  flag.throwIfCanceled();
  if (typeof host !== 'string' || !isSafeHost(host, baseUrl)) {
    refuse('The live connection was offered a host that it must not trust.');
  }
  gridLogger.info('Host selected', { body: host });
  const answer = await request(settings, '/token', {
    auth_token: credentials.authToken,
    user_id: credentials.userId,
  });
  if (!isMap(answer) || typeof answer.token !== 'string') {
    refuse('The live connection was given no token.');
  }
  return { endpoint: `${host}/grid/socket/websocket`, token: answer.token };
}

/** Told here, since the retry hides the error from everybody else. */
function refuse(why: string): never {
  gridLogger.warning(why);
  throw new Error(why);
}

/** The token travels in the address of the socket, so the way there has to be encrypted. */
function isSafeHost(host: string, baseUrl: string): boolean {
  return host.startsWith('wss://') || (host.startsWith('ws://') && baseUrl.startsWith('http://'));
}

async function request(
  { baseUrl, clock, send }: GridServerSettings,
  path: string,
  data?: JsonMap,
): Promise<unknown> {
  const limit = new AbortController();
  const stopTimer = clock.after(REQUEST_TIMEOUT_MS, () => limit.abort());
  try {
    return (await send(baseUrl + path, { data, signal: limit.signal })).data;
  } finally {
    stopTimer();
  }
}
