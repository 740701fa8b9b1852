import DateTimePicker from '@react-native-community/datetimepicker';
import { usePalette } from '@/ui/theme/AppThemeScope';

export interface DateTimeWheelProps {
  value: Date;
  /** The first and the last day that can be chosen. */
  from: Date;
  to: Date;
  onChange: (at: Date) => void;
}

/** The system's own way to choose a day and a time. */
export function DateTimeWheel({ value, from, to, onChange }: DateTimeWheelProps) {
  const { brightness, accent } = usePalette();
  return (
    <DateTimePicker
      mode="datetime"
      display="spinner"
      value={value}
      minimumDate={from}
      maximumDate={to}
      themeVariant={brightness}
      accentColor={accent}
      onValueChange={(_event, date) => onChange(date)}
    />
  );
}
