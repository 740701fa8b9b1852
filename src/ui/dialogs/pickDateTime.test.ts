import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { pickDateTime } from './pickDateTime.android';

const HOUR = 3_600_000;

/**
 * How far the phone's clock is ahead of GMT. Scripts apply today's rules to all years; Android
 * knows those of each year.
 */
const aheadIn = (at: Date, zone?: string) =>
  zone === 'GMT' ? 0 : -at.getTimezoneOffset() * 60_000 + (at.getFullYear() < 2024 ? HOUR : 0);

test("Android's clock begins with the time as it was, and gives back the chosen one", async () => {
  const shown: string[] = [];
  jest
    .spyOn(DateTimePickerAndroid, 'open')
    .mockImplementation(({ value, timeZoneName, onValueChange }) => {
      const ahead = aheadIn(value, timeZoneName);
      shown.push(new Date(value.getTime() + ahead).toISOString().slice(0, 16));
      const chosen = new Date(value.getTime() + HOUR);
      onValueChange?.({ nativeEvent: { timestamp: +chosen, utcOffset: ahead } }, chosen);
    });
  const value = new Date('2031-05-04T09:30Z');
  const picked = await pickDateTime({ value, from: value, to: new Date('2032-05-04T09:30Z') });
  expect(shown).toEqual(['2031-05-04T12:00', expect.stringContaining('T09:30')]);
  expect(picked).toEqual(new Date('2031-05-04T10:30Z'));
});
