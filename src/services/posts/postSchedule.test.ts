import { fetchTimezoneList } from '@/core/api';
import { registerService } from '@/core/services';
import { EmberlitPost, ModelService } from '@/models';
import { findTimezone, loadTimezoneGroups } from '@/services/timezones';
import { scheduleAt, scheduleOf } from './postSchedule';

jest.mock('@/core/api');
/** With the offsets of a day in July. */
const listed = {
  'Etc/UTC': 0,
  'America/New_York': -14_400,
  'Asia/Kolkata': 19_800,
  'Australia/Lord_Howe': 37_800,
  'Moon/Crater': 7200,
};

beforeAll(() => {
  registerService(new ModelService());
  jest
    .mocked(fetchTimezoneList)
    .mockResolvedValue(Object.entries(listed).map(([i, o]) => ({ i, r: 'World', o })));
});
afterEach(() => jest.restoreAllMocks());

async function zoneOf(name: string) {
  const zone = findTimezone(await loadTimezoneGroups(), name);
  if (!zone) throw new Error(`${name} isn't listed.`);
  return zone;
}

const stored = (scheduled_for: number, scheduled_for_timezone: string) =>
  EmberlitPost.register({
    id: 1,
    scheduled_for,
    scheduled_for_timezone,
    communities: [],
    user: { id: 1 },
  }).peek();

const clocks: [zone: string, chosen: string, sent: string][] = [
  ['Etc/UTC', '2026-07-15T12:00', '2026-07-15T12:00'],
  ['America/New_York', '2026-03-08T01:59', '2026-03-08T06:59'],
  ['America/New_York', '2026-03-08T03:00', '2026-03-08T07:00'],
  ['America/New_York', '2026-11-01T00:59', '2026-11-01T04:59'],
  ['America/New_York', '2026-11-01T01:30', '2026-11-01T05:30'],
  ['America/New_York', '2026-11-01T02:00', '2026-11-01T07:00'],
  ['Asia/Kolkata', '2026-12-24T00:00', '2026-12-23T18:30'],
  ['Australia/Lord_Howe', '2026-04-05T12:00', '2026-04-05T01:30'],
  ['Australia/Lord_Howe', '2026-04-04T12:00', '2026-04-04T01:00'],
  // No device knows it, so the site's offset counts.
  ['Moon/Crater', '2026-12-24T12:00', '2026-12-24T10:00'],
];

test.each(clocks)('in %s, %s is %s and comes back', async (name, chosen, sent) => {
  const zone = await zoneOf(name);
  const localDateTime = new Date(`${chosen}Z`);
  const schedule = scheduleAt(zone, localDateTime);
  expect(new Date(schedule.instantMs).toISOString()).toBe(`${sent}:00.000Z`);
  expect(await scheduleOf(stored(schedule.instantMs, name))).toEqual(schedule);
});

test('an hour that the clocks skip is the one after it', async () => {
  const skipped = new Date('2026-03-08T02:30Z');
  const { instantMs } = scheduleAt(await zoneOf('America/New_York'), skipped);
  expect(new Date(instantMs)).toEqual(new Date('2026-03-08T07:30Z'));
});

test.each([
  ['7/15/2026, 7:05\u202fAM', 7],
  ['7/15/2026, 12:05 AM', 0],
  ['7/15/2026, 12:05 PM', 12],
  ['7/15/2026, 20:05', 20],
  ['7/15/2026, 24:05', 0],
  // Then the site's offset counts.
  ['Wednesday', 8],
])('a phone may write the time as "%s"', async (text, hour) => {
  const format = { format: () => text } as unknown as Intl.DateTimeFormat;
  jest.spyOn(Intl, 'DateTimeFormat').mockReturnValue(format);
  const schedule = await scheduleOf(stored(Date.UTC(2026, 6, 15, 12, 5), 'America/New_York'));
  expect(schedule?.localDateTime.getUTCHours()).toBe(hour);
});

test('a zone that is gone from the list is kept, one with another name is found', async () => {
  const moment = Date.UTC(2026, 6, 15, 12);
  expect(await scheduleOf(stored(moment, 'Europe/Lisbon'))).toMatchObject({
    zone: { name: 'Europe/Lisbon' },
    localDateTime: new Date('2026-07-15T13:00Z'),
    instantMs: moment,
  });
  expect((await scheduleOf(stored(moment, 'Asia/Calcutta')))?.zone).toBe(
    await zoneOf('Asia/Kolkata'),
  );
});
