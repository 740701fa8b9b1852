import { serverNow } from '@/core/serverTime';
import { shorthandTimeSince } from '@/ui/format/durations';
import { useLiveText } from '@/ui/time/liveTime';

/**
 * Roughly how long until a scheduled post comes out; empty once it has, of which the app hears later
 * where it was away.
 */
export const useTimeToPublish = (scheduledFor: Date): string =>
  useLiveText(
    () => (scheduledFor > serverNow() ? shorthandTimeSince(scheduledFor, 'rough') : ''),
    1000,
  );
