import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { StickerTargetController } from '@/services/stickers/StickerTargetController';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { PlacedStickerView } from './PlacedStickerView';

/** The stickers that lie on a target, while they are shown. */
export const StickerLayer = ({ target }: { target: StickerTargetController }) =>
  useRefValue(target.layerVisible) && <ShownStickers target={target} />;

const POP_MS = 500;

/** The first ones drop into place at once, the last ones a quarter of a second later. */
const delayOf = (index: number, count: number) => POP_MS * Math.max((index * 0.5) / count, 0.05);

function ShownStickers({ target }: { target: StickerTargetController }) {
  const placements = useRefValue(target.placements);
  // One that was put here just now lies where it was dropped, and moves no more.
  const [shownAt, setShownAt] = useState(placements.length > 0 ? placements : null);
  useEffect(() => {
    void target.load().then(() => setShownAt((shown) => shown ?? target.placements.peek()));
  }, [target]);
  const popping = shownAt ?? placements;
  return (
    <View style={styles.layer}>
      {placements.map((placement, index) => (
        <PlacedStickerView
          key={placement.peek().id || `new ${index}`}
          placement={placement.peek()}
          popsInAfter={popping.includes(placement) ? delayOf(index, popping.length) : null}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
