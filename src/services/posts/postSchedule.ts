import type { EmberlitPost } from '@/models';
import {
  findTimezone,
  loadTimezoneGroups,
  offsetAt,
  type TimezoneEntry,
} from '@/services/timezones';

const DAY_MS = 86_400_000;

/** When a post is to be published, as its author reads the clock. */
export interface PostSchedule {
  readonly zone: TimezoneEntry;
  /** In UTC this date reads as the chosen time does in `zone`: a device's own clock skips an hour. */
  readonly localDateTime: Date;
  /** The moment itself, in milliseconds since the epoch. */
  readonly instantMs: number;
}

export function scheduleAt(zone: TimezoneEntry, localDateTime: Date): PostSchedule {
  const reading = localDateTime.getTime();
  // Either side of a change of clocks. An hour that comes twice is the first one, one that is
  // skipped counts on from the time before.
  const offsets = [reading - DAY_MS, reading + DAY_MS].map((moment) => offsetAt(zone, moment));
  const [before = 0] = offsets;
  const offset = offsets.find((it) => offsetAt(zone, reading - it) === it) ?? before;
  return { zone, localDateTime, instantMs: reading - offset };
}

/** The date and time that clocks in a zone show at a moment, as a date that reads so in UTC. */
export const localDateTimeAt = (zone: TimezoneEntry, moment: number): Date =>
  new Date(moment + offsetAt(zone, moment));

/** Null for a post that isn't scheduled. A zone that the site no longer lists is kept. */
export async function scheduleOf({
  scheduledFor,
  scheduledForTimezone,
}: EmberlitPost): Promise<PostSchedule | null> {
  if (!scheduledFor) return null;
  const name = scheduledForTimezone || 'Etc/UTC';
  const zone = findTimezone(await loadTimezoneGroups(), name) ?? {
    name,
    region: '',
    offset: 0,
    label: name,
  };
  const instantMs = scheduledFor.getTime();
  return { zone, localDateTime: localDateTimeAt(zone, instantMs), instantMs };
}
