/*
 * Wraps a browser's `datetime-local` input and treats its text as UTC in both directions. `value`
 * only fills the input at first; afterwards the browser keeps the text, and each change is passed
 * on as a Date or null.
 */
import { usePalette } from '@/ui/theme/AppThemeScope';
import { textStyleOf } from '@/ui/theme/typography';
import type { DateTimeWheelProps } from './DateTimeWheel';

/**
 * `toISOString` writes UTC, and the length of the pattern cuts off the time.
 */
const dayOf = (at: Date) => at.toISOString().slice(0, 'yyyy-mm-dd'.length);
/**
 * Ends before the seconds and the zone, which the input doesn't take; `onChange` puts the Z back
 * on before parsing.
 */
const minuteOf = (at: Date) => at.toISOString().slice(0, 'yyyy-mm-ddThh:mm'.length);

/** The input that browsers have for a day and a time. */
export function DateTimeWheel({ value, from, to, onChange }: DateTimeWheelProps) {
  // The limits span whole days, up to 23:59 of the last. An emptied input or a time outside them
  // yields null.
  const { brightness, surface, foreground, muted } = usePalette();
  const { fontFamily } = textStyleOf('bodyLarge');
  return (
    <input
      type="datetime-local"
      aria-label="Date and Time"
      defaultValue={minuteOf(value)}
      min={`${dayOf(from)}T00:00`}
      max={`${dayOf(to)}T23:59`}
      onChange={({ target: { value, validity } }) =>
        onChange(value && validity.valid ? new Date(`${value}Z`) : null)
      }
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
