import { StyleSheet, View } from 'react-native';
import { serverNow } from '@/core/serverTime';
import { shorthandTimeSince } from '@/ui/format/durations';
import { ImageOverlayLabel } from '@/ui/image/ImageOverlayLabel';
import { TightTexts } from '@/ui/text/textGrowth';
import { space } from '@/ui/theme/spacing';
import { useLiveText } from '@/ui/time/liveTime';
import { hasEnd } from './hasEnd';

/** How long something can still be bought; empty where that has no end. */
export const useSaleTimeLeft = (endsOn: Date | null): string =>
  useLiveText(() => {
    if (!hasEnd(endsOn)) return '';
    if (endsOn <= serverNow()) return 'No longer for sale';
    return `${shorthandTimeSince(endsOn, 'rough')} left to purchase`;
  }, 1000);

/** Says it on the picture of something for sale. */
export function CountdownBadge({ endsOn }: { endsOn: Date | null }) {
  const text = useSaleTimeLeft(endsOn);
  if (text === '') return null;
  return (
    <View style={styles.place}>
      <TightTexts>
        <ImageOverlayLabel text={text} maxLines={2} align="right" />
      </TightTexts>
    </View>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    top: space.xs,
    // The other corner is for the ribbon of what is owned.
    left: '30%',
    right: space.xs,
    pointerEvents: 'none',
  },
});
