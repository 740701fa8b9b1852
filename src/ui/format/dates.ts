import { Ref } from '@/core/ref';
import { onLifecycleChange } from '@/platform/lifecycle';

type DateParts = Intl.DateTimeFormatOptions;
type Formatter = (date: Date) => string;

const hourMinute: DateParts = { hour: 'numeric', minute: '2-digit' };
const hourMinuteSecond: DateParts = { ...hourMinute, second: '2-digit' };
const namedDate: DateParts = { year: 'numeric', month: 'short', day: 'numeric' };

export type DateFormatShortcut =
  | 'medium'
  | 'short'
  | 'longDate'
  | 'mediumDate'
  | 'shortDate'
  | 'mediumTime'
  | 'shortTime'
  | 'mediumTimeNoMeridiem'
  | 'shortTimeNoMeridiem';

/**
 * Each keeps the time zone that it was made in. Nothing tells of a flight, so people find new ones when
 * they come back.
 */
const formats = new Ref(new Map<DateParts, Intl.DateTimeFormat>());
onLifecycleChange((state) => state === 'resumed' && formats.set(new Map()));

function formatter(parts: DateParts): Formatter {
  return (date) => {
    const known = formats.value;
    const format = known.get(parts) ?? new Intl.DateTimeFormat('en-US', parts);
    known.set(parts, format);
    // Newer systems put a narrow space before AM and PM that some fonts lack.
    return format.format(date).replace(/\u202f/g, ' ');
  };
}

const joined = (date: Formatter, time: Formatter): Formatter => {
  return (moment) => `${date(moment)} ${time(moment)}`;
};

const withoutMeridiem = (time: Formatter): Formatter => {
  return (moment) => time(moment).replace(/ [AP]M$/, '');
};

/** "7/24/2026" */
export const shortDateFormat = formatter({ year: 'numeric', month: 'numeric', day: 'numeric' });
/** "7/24" */
export const monthDayFormat = formatter({ month: 'numeric', day: 'numeric' });

const mediumDate = formatter(namedDate);
const mediumTime = formatter(hourMinuteSecond);
const shortTime = formatter(hourMinute);

const formatters: Record<DateFormatShortcut, Formatter> = {
  medium: joined(mediumDate, mediumTime),
  short: joined(shortDateFormat, shortTime),
  longDate: formatter({ ...namedDate, month: 'long' }),
  mediumDate,
  shortDate: shortDateFormat,
  mediumTime,
  shortTime,
  mediumTimeNoMeridiem: withoutMeridiem(mediumTime),
  shortTimeNoMeridiem: withoutMeridiem(shortTime),
};

const inUtc: DateParts = { timeZone: 'UTC' };
/** "medium", for a date that reads in UTC as a clock elsewhere does. */
export const mediumUtcFormat = joined(
  formatter({ ...namedDate, ...inUtc }),
  formatter({ ...hourMinuteSecond, ...inUtc }),
);

export function formatDateWithStyle(date: Date, style: DateFormatShortcut): string {
  return formatters[style](date);
}
