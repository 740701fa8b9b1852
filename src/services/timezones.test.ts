/*
 * Checks how time zones are grouped and labelled, and when the loaded groups are kept for later
 * calls.
 */
import { fetchTimezoneList } from '@/core/api';
import { loadTimezoneGroups } from './timezones';

jest.mock('@/core/api');
const answer = jest.mocked(fetchTimezoneList);

test('an empty answer is not kept, a full one is', async () => {
  answer.mockResolvedValueOnce([]);
  expect((await loadTimezoneGroups()).size).toBe(0);
  answer.mockResolvedValueOnce([
    { i: 'Europe/Paris', r: 'Europe', o: 7200 },
    { i: 'America/New_York', r: 'America', o: -18000 },
    { i: 'Europe/London', r: 'Europe', o: 0 },
    { r: 'Asia', o: 19800 },
  ]);
  const groups = await loadTimezoneGroups();
  const labels = [...groups].map(([region, zones]) => [region, ...zones.map((zone) => zone.label)]);
  // Regions keep the order of their first entry. 19800 seconds are 330 minutes, hence +5:30, and a
  // missing name becomes ERROR.
  expect(labels).toEqual([
    ['Europe', '(UTC+2:00) Europe/Paris', '(UTC) Europe/London'],
    ['America', '(UTC-5:00) America/New_York'],
    ['Asia', '(UTC+5:30) ERROR'],
  ]);
  expect(await loadTimezoneGroups()).toBe(groups);
  // The third load took the kept groups.
  expect(answer).toHaveBeenCalledTimes(2);
});
