/*
 * Draws a row with one place per unit of the maximum charge, glowing up to the current charge and
 * faint after it. The values are read live from the sticker service, which also decides when the
 * spark effect around the row is on.
 */
import { StyleSheet, View } from 'react-native';
import { StickerService } from '@/services/stickers/StickerService';
import { BundledImage } from '@/ui/image/BundledImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { chargeOrb } from '@/ui/sprite/sequences';
import { space } from '@/ui/theme/spacing';
import { ChargeOrb } from './ChargeOrb';

/** The user's charge, side by side with what is missing. It sparks when it is full. */
export function ChargeOrbs({ size }: { size: number }) {
  // With a charge of 2 and a maximum of 3, places 0 and 1 glow and place 2 is empty.
  const { current, max, isFull } = useReactive(() => {
    const { currentCharge, maxCharge, canPlaceCharged } = StickerService.instance;
    return { current: currentCharge.value, max: maxCharge.value, isFull: canPlaceCharged };
  });
  return (
    <ShockEffect kind="adaptive" disabled={!isFull}>
      <View style={styles.row}>
        {Array.from({ length: max }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: an orb is its place
          <View key={index} style={[styles.orb, { height: size }]}>
            {index < current ? (
              <ChargeOrb size={size} />
            ) : (
              <BundledImage
                source={chargeOrb.empty}
                style={[styles.empty, { width: size, height: size }]}
              />
            )}
          </View>
        ))}
      </View>
    </ShockEffect>
  );
}

/**
 * The places share the width of the row equally, and each orb keeps its size in the middle of its
 * place.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.xs },
  orb: { flex: 1, alignItems: 'center' },
  empty: { opacity: 0.25 },
});
