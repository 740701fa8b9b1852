import { usePalette } from '@/ui/theme/AppThemeScope';
import { textStyleOf } from '@/ui/theme/typography';
import type { DateTimeWheelProps } from './DateTimeWheel';

const two = (number: number) => String(number).padStart(2, '0');
const dayOf = (at: Date) => `${at.getFullYear()}-${two(at.getMonth() + 1)}-${two(at.getDate())}`;

/** What a browser has to choose a day and a time. */
export function DateTimeWheel({ value, from, to, onChange }: DateTimeWheelProps) {
  const { brightness, surface, foreground, muted } = usePalette();
  const { fontFamily } = textStyleOf('bodyLarge');
  return (
    <input
      type="datetime-local"
      aria-label="Date and Time"
      defaultValue={`${dayOf(value)}T${two(value.getHours())}:${two(value.getMinutes())}`}
      min={`${dayOf(from)}T00:00`}
      max={`${dayOf(to)}T23:59`}
      onChange={({ target }) => {
        if (target.value && target.validity.valid) onChange(new Date(target.value));
      }}
      style={{
        width: '100%',
        boxSizing: 'border-box',
        padding: 12,
        border: `1.5px solid ${muted}`,
        borderRadius: 6,
        font: `16px ${fontFamily}`,
        colorScheme: brightness,
        color: foreground,
        backgroundColor: surface,
      }}
    />
  );
}
