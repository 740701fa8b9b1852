/*
 * Checks the wording of ages, countdowns and dates against one fixed moment. The tables give
 * distances in seconds, which before and after turn into dates around it. The last time test swaps
 * the time zone under the formatters instead.
 */
import { AppState } from 'react-native';
import { formatDateWithStyle } from './dates';
import { countdownClock, relativeTime, shorthandAge, shorthandTimeSince } from './durations';
import { toTitleCase } from './texts';

/**
 * Months count from 0, so 6 is July. The time is local, which keeps the expected texts the same in
 * every zone.
 */
const now = new Date(2026, 6, 24, 17, 8, 37);
/**
 * Seconds here, whereas durations.ts counts in milliseconds.
 */
const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const before = (seconds: number) => new Date(now.getTime() - seconds * 1000);
const after = (seconds: number) => before(-seconds);

// Stops the clock at now for the calls that pass no moment of their own.
beforeAll(() => jest.useFakeTimers({ now }));
afterAll(() => jest.useRealTimers());

// 50 days are a month of 30, two weeks and 6 days. Empty units drop out, except the seconds.
test.each([
  [65, '1m, 5s', '1m, 5s'],
  [HOUR, '1h, 0s', '1h'],
  [50 * DAY, '1M, 2w, 6d, 0s', '1M'],
  [15 * MINUTE, '15m, 0s', '15m'],
  [9 * MINUTE, '9m, 0s', '9m, 0s'],
  [3 * DAY + 4 * HOUR, '3d, 4h, 0s', '3d'],
  [400 * DAY, '1Y, 1M, 1w, 3d, 0s', '1Y'],
  [30, '30s', '30s'],
  [0.5, 'now', 'now'],
])('%d seconds from now are %s, roughly %s', (seconds, exact, rough) => {
  for (const date of [before(seconds), after(seconds)]) {
    expect(shorthandTimeSince(date, 'exact')).toBe(exact);
    expect(shorthandTimeSince(date, 'rough')).toBe(rough);
  }
});

test.each([
  [59, 'now'],
  [61, '1m'],
  [7 * DAY - HOUR, '6d'],
  [29 * DAY, '4w'],
  [45 * DAY, '6/9'],
  [400 * DAY, '6/19/2025'],
])('an age of %d seconds reads %s', (seconds, text) => {
  expect(shorthandAge(before(seconds))).toBe(text);
});

// 3 days and 2 hours read as 74 hours; from 4 whole days on, days get a place of their own.
test.each([
  [3 * DAY + 2 * HOUR + 5 * MINUTE + 7, '74:05:07'],
  [5 * DAY, '05:00:00:00'],
  [HOUR, '01:00:00'],
  [62, '01:02'],
  [45, '45'],
  [9, '9'],
  [0, '0'],
  [-9, '0'],
])('%d seconds left are counted down as %s', (seconds, clock) => {
  expect(countdownClock(after(seconds))).toBe(clock);
});

// Months are rounded: 200 / 30 is 6.67, hence 7.
test.each([
  [44, 'a moment ago'],
  [89, 'a minute ago'],
  [20 * MINUTE, '20 minutes ago'],
  [80 * MINUTE, 'about an hour ago'],
  [47 * HOUR, 'a day ago'],
  [29 * DAY, '29 days ago'],
  [200 * DAY, '7 months ago'],
  [800 * DAY, '2 years ago'],
])('%d seconds ago is %s', (seconds, text) => {
  expect(relativeTime(before(seconds))).toBe(text);
  expect(relativeTime(after(seconds), { allowFuture: true })).toBe(text.replace('ago', 'from now'));
});

test.each([
  ['medium', 'Jul 24, 2026 5:08:37 PM'],
  ['short', '7/24/2026 5:08 PM'],
  ['longDate', 'July 24, 2026'],
  ['mediumTimeNoMeridiem', '5:08:37'],
  ['shortTimeNoMeridiem', '5:08'],
] as const)('a date in the style %s is %s', (style, text) => {
  expect(formatDateWithStyle(now, style)).toBe(text);
});

test('times are those of the place where people have flown to', () => {
  const noon = new Date('2026-07-24T12:00Z');
  // Keeps the real constructor, as the mock would otherwise call itself.
  const { DateTimeFormat } = Intl;
  const flyTo = (timeZone: string) => {
    jest
      .spyOn(Intl, 'DateTimeFormat')
      .mockImplementation((locale, parts) => new DateTimeFormat(locale, { ...parts, timeZone }));
    // Replays the app's return to the foreground, which empties the cache of formatters. Without
    // it, Lisbon would still get Tokyo's.
    for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls)
      listener('active');
  };
  flyTo('Asia/Tokyo');
  expect(formatDateWithStyle(noon, 'shortTime')).toBe('9:00 PM');
  flyTo('Europe/Lisbon');
  expect(formatDateWithStyle(noon, 'shortTime')).toBe('1:00 PM');
  jest.restoreAllMocks();
});

// Splitting at single spaces and joining with them again preserves the double one.
test('a title has capitals, and keeps its blanks', () => {
  expect(toTitleCase('hello  WORLD')).toBe('Hello  World');
});
