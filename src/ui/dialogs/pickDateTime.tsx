import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ExplainedButton } from '@/ui/button/ExplainedButton';
import { space } from '@/ui/theme/spacing';
import { DateTimeWheel, type DateTimeWheelProps } from './DateTimeWheel';
import { SheetTitleBar } from './SheetTitleBar';
import { showScrollableSheet } from './showScrollableSheet';

/** Dates that read in UTC as the clock of some place does. The time of the day is free. */
export type DateTimeRange = Omit<DateTimeWheelProps, 'onChange'>;

/** Asks for a day and a time. Nothing: the user thought better of it. */
export const pickDateTime = (range: DateTimeRange): Promise<Date | undefined> =>
  showScrollableSheet<Date>('date-time', (close) => <Choice {...range} onChosen={close} />);

function Choice({ value, onChosen, ...range }: DateTimeRange & { onChosen: (at: Date) => void }) {
  const [working, setWorking] = useState<Date | null>(value);
  return (
    <>
      <SheetTitleBar
        title="Date and Time"
        actions={
          <ExplainedButton
            obstacle={working ? null : 'Choose a date between today and five years from now.'}
            label="Select"
            variant="solid"
            primary
            onPress={() => working && onChosen(working)}
          />
        }
      />
      <View style={styles.wheel}>
        <DateTimeWheel {...range} value={working ?? value} onChange={setWorking} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ wheel: { padding: space.lg, alignItems: 'center' } });
