/*
 * Puts a relative time that updates itself into a tooltip that a tap opens; the caller's text
 * props come after the centering, so an `align` of theirs wins.
 */
import { formatDateWithStyle } from '@/ui/format/dates';
import type { AppTextProps } from '@/ui/text/AppText';
import { Tooltip } from '@/ui/touch/Tooltip';
import { RelativeTimeText } from './RelativeTimeText';

interface RelativeTimeWithDateProps extends Omit<AppTextProps, 'children'> {
  date: Date;
}

/** How long ago something was; a tap tells the day. */
export const RelativeTimeWithDate = ({ date, ...text }: RelativeTimeWithDateProps) => (
  <Tooltip trigger="tap" message={() => formatDateWithStyle(date, 'mediumDate')}>
    <RelativeTimeText date={date} align="center" {...text} />
  </Tooltip>
);
