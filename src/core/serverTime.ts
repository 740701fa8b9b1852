import { AppLogger } from './logger';

const logger = new AppLogger('ServerTime');
const LARGEST_TIME = 8_640_000_000_000_000;

/** The local clock minus the server's, in milliseconds; differences below a second don't count. */
let offset = 0;

/** The server's time now. */
export const serverNow = (): Date => new Date(Date.now() - offset);

export function updateServerTimeOffset(value: unknown, receivedAt = Date.now()): void {
  if (typeof value !== 'number') return;
  if (!(Math.abs(value) <= LARGEST_TIME)) {
    logger.severe('Error while updating server time offsets', new RangeError('No such time'));
    return;
  }
  const raw = receivedAt - Math.trunc(value);
  const next = Math.abs(raw) > 999 ? raw : 0;
  if (next === offset) return;
  logger.info('Updated server time offset', { newRaw: raw, new: next, prev: offset });
  offset = next;
}
