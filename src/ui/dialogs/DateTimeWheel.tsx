import DateTimePicker from '@react-native-community/datetimepicker';
import { usePalette } from '@/ui/theme/AppThemeScope';

export interface DateTimeWheelProps {
  value: Date;
  /** The first and the last day that can be chosen. */
  from: Date;
  to: Date;
  /** Null for what can't be chosen, as far as it can be entered at all. */
  onChange: (at: Date | null) => void;
}

/** The system's own way to choose a day and a time. */
export function DateTimeWheel({ value, from, to, onChange }: DateTimeWheelProps) {
  const { brightness, accent } = usePalette();
  return (
    <DateTimePicker
      mode="datetime"
      display="spinner"
      timeZoneName="GMT"
      value={value}
      minimumDate={from}
      maximumDate={to}
      themeVariant={brightness}
      accentColor={accent}
      onValueChange={(_event, date) => onChange(date)}
    />
  );
}
