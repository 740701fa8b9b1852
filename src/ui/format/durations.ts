import { serverNow } from '@/core/serverTime';
import { monthDayFormat, shortDateFormat } from './dates';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;
const MONTH = 30 * DAY;
const YEAR = 12 * MONTH;

/** `exact` names every unit, `rough` the largest one. */
export type ShorthandTimePrecision = 'exact' | 'rough';

const UNITS = Object.entries({
  Y: YEAR,
  M: MONTH,
  w: WEEK,
  d: DAY,
  h: HOUR,
  m: MINUTE,
  s: SECOND,
});

interface ShorthandOptions {
  /** For distances below a second. */
  fallback?: string;
  transform?: (text: string) => string;
}

/** How far a moment is from now, in letters: "1h, 5m, 0s", or "1h" roughly. */
export function shorthandTimeSince(
  date: Date,
  precision: ShorthandTimePrecision,
  { fallback = 'now', transform = (text) => text }: ShorthandOptions = {},
): string {
  let rest = Math.abs(serverNow().getTime() - date.getTime());
  const counts = UNITS.map(([letter, length]) => {
    const count = Math.floor(rest / length);
    rest -= count * length;
    return { letter, count };
  });
  const from = counts.findIndex(({ count }) => count > 0);
  const largest = counts[from];
  if (!largest) return fallback;
  // A few minutes are short enough for their seconds to matter.
  const roughLength = largest.letter === 'm' && largest.count < 10 ? 2 : 1;
  const shown = counts
    .slice(from, precision === 'rough' ? from + roughLength : undefined)
    .filter(({ letter, count }) => count > 0 || letter === 's');
  return transform(shown.map(({ letter, count }) => `${count}${letter}`).join(', '));
}

/** The age of a post or message: "now", "5m", "3d", and from a month on its date. */
export function shorthandAge(date: Date, now = serverNow()): string {
  const distance = Math.abs(now.getTime() - date.getTime());
  if (distance < MINUTE) return 'now';
  if (distance < HOUR) return `${Math.floor(distance / MINUTE)}m`;
  if (distance < DAY) return `${Math.floor(distance / HOUR)}h`;
  if (distance < WEEK) return `${Math.floor(distance / DAY)}d`;
  if (distance < MONTH) return `${Math.floor(distance / WEEK)}w`;
  const isThisYear = date.getFullYear() === now.getFullYear();
  return isThisYear ? monthDayFormat(date) : shortDateFormat(date);
}

const twoDigits = (count: number) => String(count).padStart(2, '0');

/** The time left, as a clock: "74:05:07". Hours carry up to three days; a past date gives "0". */
export function countdownClock(date: Date, now = serverNow()): string {
  const left = date.getTime() - now.getTime();
  if (left < MINUTE) return String(Math.max(Math.floor(left / SECOND), 0));
  const wholeDays = Math.floor(left / DAY);
  const days = wholeDays < 4 ? 0 : wholeDays;
  const hours = Math.floor((left - days * DAY) / HOUR);
  const parts = [
    days,
    hours,
    Math.floor((left % HOUR) / MINUTE),
    Math.floor((left % MINUTE) / SECOND),
  ];
  const first = parts.findIndex((part) => part > 0);
  return parts.slice(first).map(twoDigits).join(':');
}

const PHRASES: [below: number, phrase: (distance: number) => string][] = [
  [45 * SECOND, () => 'a moment'],
  [90 * SECOND, () => 'a minute'],
  [45 * MINUTE, (distance) => `${Math.round(distance / MINUTE)} minutes`],
  [90 * MINUTE, () => 'about an hour'],
  [DAY, (distance) => `${Math.round(distance / HOUR)} hours`],
  [2 * DAY, () => 'a day'],
  [MONTH, (distance) => `${Math.round(distance / DAY)} days`],
  [2 * MONTH, () => 'about a month'],
  [365 * DAY, (distance) => `${Math.round(distance / MONTH)} months`],
  [2 * 365 * DAY, () => 'about a year'],
  [Number.POSITIVE_INFINITY, (distance) => `${Math.round(distance / (365 * DAY))} years`],
];

/** "5 minutes ago"; a future date says "from now" where that is allowed. */
export function relativeTime(date: Date, { allowFuture = false } = {}, now = serverNow()): string {
  const elapsed = now.getTime() - date.getTime();
  const distance = Math.abs(elapsed);
  const [, phrase] = PHRASES.find(([below]) => distance < below) ?? [];
  return `${phrase?.(distance)} ${allowFuture && elapsed < 0 ? 'from now' : 'ago'}`;
}

/** How long a video is, or how far it has come: 0:07, 1:05, 1:02:05. */
export function formatDurationClock(milliseconds: number): string {
  const whole = Math.floor(milliseconds / 1000);
  const [hours, minutes, seconds] = [whole / 3600, (whole / 60) % 60, whole % 60].map(Math.floor);
  const padded = (part = 0) => String(part).padStart(2, '0');
  return hours ? `${hours}:${padded(minutes)}:${padded(seconds)}` : `${minutes}:${padded(seconds)}`;
}
