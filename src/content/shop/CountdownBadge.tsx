import { StyleSheet, View } from 'react-native';
import { serverNow } from '@/core/serverTime';
import { shorthandTimeSince } from '@/ui/format/durations';
import { ImageOverlayLabel } from '@/ui/image/ImageOverlayLabel';
import { TightTexts } from '@/ui/text/textGrowth';
import { space } from '@/ui/theme/spacing';
import { useLiveText } from '@/ui/time/liveTime';
import { hasEnd } from './hasEnd';

/** Says on the picture of something for sale how long it can still be bought. */
export function CountdownBadge({ endsOn }: { endsOn: Date | null }) {
  const text = useLiveText(() => {
    if (!hasEnd(endsOn)) return '';
    if (endsOn <= serverNow()) return 'No longer for sale';
    return `${shorthandTimeSince(endsOn, 'rough')} left to purchase`;
  }, 1000);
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
