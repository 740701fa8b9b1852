import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import type { DateTimeRange } from './pickDateTime';

/** Android has a dialog for the day and another one for the time. */
export async function pickDateTime({ value, from, to }: DateTimeRange): Promise<Date | undefined> {
  const day = await ask({
    mode: 'date',
    value: noonOf(value),
    minimumDate: noonOf(from),
    maximumDate: noonOf(to),
  });
  const time = day && (await ask({ mode: 'time', value, timeZoneName: 'GMT', display: 'clock' }));
  if (!time) return undefined;
  const [year, month, date] = [day.getFullYear(), day.getMonth(), day.getDate()];
  return new Date(Date.UTC(year, month, date, time.getUTCHours(), time.getUTCMinutes()));
}

// The first dialog reads the phone's own clock, which skips an hour on some nights, but never noon.
const noonOf = (at: Date) => new Date(at.getUTCFullYear(), at.getUTCMonth(), at.getUTCDate(), 12);

type Question = Parameters<typeof DateTimePickerAndroid.open>[0];

const ask = (question: Question): Promise<Date | undefined> =>
  new Promise((answer, fail) =>
    DateTimePickerAndroid.open({
      ...question,
      onValueChange: (_event, date) => answer(date),
      onDismiss: () => answer(undefined),
      onError: fail,
    }),
  );
