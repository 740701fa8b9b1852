import type { EmberlitPost } from '@/models';
import { loadTimezoneGroups, type TimezoneEntry } from '@/services/timezones';

/** When a post is to be published, as its author reads the clock. */
export interface PostSchedule {
  readonly zone: TimezoneEntry;
  /** In the device's own zone this date reads as the chosen time does in `zone`. */
  readonly localDateTime: Date;
  /** The moment itself, in milliseconds since the epoch. */
  readonly instantMs: number;
}

const deviceOffsetMs = () => -Math.trunc(new Date().getTimezoneOffset()) * 60_000;

/** The site tells one offset for each zone, and counts with it all year. */
export const scheduleAt = (zone: TimezoneEntry, localDateTime: Date): PostSchedule => ({
  zone,
  localDateTime,
  instantMs: localDateTime.getTime() + deviceOffsetMs() - zone.offset * 1000,
});

/** Null for a post that isn't scheduled, or in a zone that the site no longer lists. */
export async function scheduleOf(post: EmberlitPost): Promise<PostSchedule | null> {
  const { scheduledFor, scheduledForTimezone } = post;
  if (!scheduledFor) return null;
  const zones = [...(await loadTimezoneGroups()).values()].flat();
  const zone = zones.find(({ name }) => name === scheduledForTimezone);
  if (!zone) return null;
  const instantMs = scheduledFor.getTime();
  const localDateTime = new Date(instantMs + zone.offset * 1000 - deviceOffsetMs());
  return { zone, localDateTime, instantMs };
}
