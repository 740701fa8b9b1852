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
  const time = day && (await ask({ mode: 'time', value: timeOf(value), display: 'clock' }));
  if (!time) return undefined;
  const [year, month, date] = [day.getFullYear(), day.getMonth(), day.getDate()];
  return new Date(Date.UTC(year, month, date, time.getHours(), time.getMinutes()));
}

// The dialogs read the phone's own clock, which skips an hour on some nights, and never these.
const noonOf = (at: Date) => new Date(at.getUTCFullYear(), at.getUTCMonth(), at.getUTCDate(), 12);
const timeOf = (at: Date) => new Date(2020, 0, 15, at.getUTCHours(), at.getUTCMinutes());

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
