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
  tooltipTrigger?: 'tap' | 'longPress';
}

const look: Partial<AppTextProps> = {
  variant: 'labelSmall',
  color: 'fgMuted',
  numberOfLines: 1,
};
const fallback = 'Expired';

/** How much time is left for a quest; more exactly when it is held. */
export function QuestTimeLeftLabel({
  endsOn,
  endedBuilder,
  hideSuffix = false,
  tooltipTrigger,
}: QuestTimeLeftLabelProps) {
  const left = useLiveText(
    () => (serverNow() > endsOn ? '' : shorthandTimeSince(endsOn, 'rough', { fallback })),
    1000,
  );
  if (left === '') return endedBuilder?.(look) ?? <AppText {...look}>This quest has ended</AppText>;
  return (
    <Tooltip
      trigger={tooltipTrigger}
      message={() => shorthandTimeSince(endsOn, 'exact', { fallback })}
    >
      <AppText {...look}>
        <AppIcon name="clock" size={11} color="fgMuted" />
        {hideSuffix ? ` ${left}` : ` ${left} left`}
      </AppText>
    </Tooltip>
  );
}
