import type { ReactNode } from 'react';
import { serverNow } from '@/core/serverTime';
import { shorthandTimeSince } from '@/ui/format/durations';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppText, type AppTextProps } from '@/ui/text/AppText';
import { useLiveText } from '@/ui/time/liveTime';
import { Tooltip } from '@/ui/touch/Tooltip';

interface QuestTimeLeftLabelProps {
  endsOn: Date;
  /** Shown once the quest is over, in place of a line that says so. */
  endedBuilder?: (look: Partial<AppTextProps>) => ReactNode;
  /** Leaves out "left". */
  hideSuffix?: boolean;
  /**
   * The gesture that shows the exact time. Not for labels inside of something that is tapped
   * itself.
   */
  tooltipTrigger?: 'tap' | 'longPress';
}

const look: Partial<AppTextProps> = {
  variant: 'labelSmall',
  color: 'fgMuted',
  numberOfLines: 1,
};
const fallback = 'Expired';

export const exactTimeLeft = (endsOn: Date): string =>
  shorthandTimeSince(endsOn, 'exact', { fallback });

/** Roughly how much time is left; empty once it is over. */
export const useQuestTimeLeft = (endsOn: Date | null): string =>
  useLiveText(
    () =>
      !endsOn || serverNow() > endsOn ? '' : shorthandTimeSince(endsOn, 'rough', { fallback }),
    1000,
  );

/** How much time is left for a quest. */
export function QuestTimeLeftLabel({
  endsOn,
  endedBuilder,
  hideSuffix = false,
  tooltipTrigger,
}: QuestTimeLeftLabelProps) {
  const left = useQuestTimeLeft(endsOn);
  if (left === '') return endedBuilder?.(look) ?? <AppText {...look}>This quest has ended</AppText>;
  const label = (
    <AppText {...look}>
      <AppIcon name="clock" size={11} color="fgMuted" />
      {hideSuffix ? ` ${left}` : ` ${left} left`}
    </AppText>
  );
  if (!tooltipTrigger) return label;
  return (
    <Tooltip trigger={tooltipTrigger} message={() => exactTimeLeft(endsOn)}>
      {label}
    </Tooltip>
  );
}
