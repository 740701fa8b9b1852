import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppButton } from '@/ui/button/AppButton';
import { space } from '@/ui/theme/spacing';
import { DateTimeWheel, type DateTimeWheelProps } from './DateTimeWheel';
import { SheetTitleBar } from './SheetTitleBar';
import { showScrollableSheet } from './showScrollableSheet';

/** Days in the device's own zone; the time of the day is free. */
export type DateTimeRange = Omit<DateTimeWheelProps, 'onChange'>;

/** Asks for a day and a time. Nothing: the user thought better of it. */
export const pickDateTime = (range: DateTimeRange): Promise<Date | undefined> =>
  showScrollableSheet<Date>('date-time', (close) => <Choice {...range} onChosen={close} />);

function Choice({ value, onChosen, ...range }: DateTimeRange & { onChosen: (at: Date) => void }) {
  const [working, setWorking] = useState(value);
  return (
    <>
      <SheetTitleBar
        title="Date and Time"
        actions={
          <AppButton label="Select" variant="solid" primary onPress={() => onChosen(working)} />
        }
      />
      <View style={styles.wheel}>
        <DateTimeWheel {...range} value={working} onChange={setWorking} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ wheel: { padding: space.lg, alignItems: 'center' } });
