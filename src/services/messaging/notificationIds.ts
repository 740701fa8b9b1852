import { randomBytes } from '@/platform/random';

/** An id that no notification on the screen has. */
export function newNotificationId(shown: readonly number[]): number {
  for (;;) {
    const [a = 0, b = 0, c = 0, d = 0] = randomBytes(4);
    const id = (((a << 24) | (b << 16) | (c << 8) | d) >>> 1) as number;
    if (!shown.includes(id)) return id;
  }
}
