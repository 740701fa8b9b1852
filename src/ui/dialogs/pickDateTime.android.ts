import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import type { DateTimeRange } from './pickDateTime';

/** Android has a dialog for the day and another one for the time. */
export async function pickDateTime({ value, from, to }: DateTimeRange): Promise<Date | undefined> {
  const day = await ask({ mode: 'date', value, minimumDate: from, maximumDate: to });
  const time = day && (await ask({ mode: 'time', value, display: 'clock' }));
  if (!time) return undefined;
  const at = new Date(day);
  at.setHours(time.getHours(), time.getMinutes(), 0, 0);
  return at;
}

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
