import type { ReactNode } from 'react';
import { countdownClock, relativeTime, shorthandAge } from '@/ui/format/durations';
import { AppText, type AppTextProps } from '@/ui/text/AppText';
import { useLiveText } from './liveTime';

const SECOND = 1000;
const MINUTE = 60 * SECOND;

interface RelativeTimeTextProps extends Omit<AppTextProps, 'children'> {
  date: Date;
  /** "5m" in place of "5 minutes ago". */
  shorthand?: boolean;
  /** "04:59", counted down. */
  countdown?: boolean;
  /** A future date says "from now". */
  allowFuture?: boolean;
  refreshPeriod?: number;
  /** Draws the text in another way. */
  builder?: (text: string) => ReactNode;
}

/** How long ago something was, or how long it takes, kept up to date. */
export function RelativeTimeText({
  date,
  shorthand = false,
  countdown = false,
  allowFuture = false,
  refreshPeriod = countdown ? SECOND : MINUTE,
  builder,
  ...textProps
}: RelativeTimeTextProps): ReactNode {
  const text = useLiveText(() => {
    if (shorthand) return shorthandAge(date);
    return countdown ? countdownClock(date) : relativeTime(date, { allowFuture });
  }, refreshPeriod);
  return builder ? builder(text) : <AppText {...textProps}>{text}</AppText>;
}
