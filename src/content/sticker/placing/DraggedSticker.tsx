import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { STICKER_SIZE, StickerTile } from '../StickerTile';
import { usePlacementMotion } from './dragSticker';
import type { PlacementRun } from './PlacementRun';
import { leanOf } from './placedStickerViewProps';

/** The sticker under the finger: gray where it can't stay, and leaning as it will lie where it can. */
export function DraggedSticker({ run }: { run: PlacementRun }) {
  const { finger, origin } = usePlacementMotion();
  const { dragged, isWelcome, isCharged } = useReactive(() => ({
    dragged: run.dragged.value,
    isWelcome: run.hoveredDropZone.value !== null,
    isCharged: run.chargedMode.value,
  }));
  const place = useAnimatedStyle(() => ({
    transform: [
      { translateX: finger.value.x - origin.value.x - STICKER_SIZE / 2 },
      { translateY: finger.value.y - origin.value.y - STICKER_SIZE / 2 },
    ],
  }));
  return (
    <Animated.View testID="dragged-sticker" pointerEvents="none" style={[styles.finger, place]}>
      {dragged && (
        <Animated.View
          style={[
            !isWelcome && styles.unwelcome,
            { transitionProperty: ['transform', 'opacity'], transitionDuration: 150 },
            {
              transform: isWelcome
                ? [{ rotate: `${leanOf(dragged.rotation)}deg` }, { scale: 1.12 }]
                : [{ rotate: '0deg' }, { scale: 1 }],
            },
          ]}
        >
          <ShockEffect kind="square" size={STICKER_SIZE} disabled={!isCharged}>
            <StickerTile sticker={dragged.sticker} />
          </ShockEffect>
        </Animated.View>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  finger: { position: 'absolute', left: 0, top: 0, width: STICKER_SIZE, height: STICKER_SIZE },
  unwelcome: { opacity: 0.5, filter: 'grayscale(1)' },
});
