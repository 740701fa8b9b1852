import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { STICKER_SIZE, StickerTile } from '../StickerTile';
import { usePlacementMotion, useStickerDrag } from './dragSticker';
import type { PendingStickerPlacement, PlacementRun } from './PlacementRun';
import { HALF, leanOf } from './placedStickerViewProps';

/** The sticker that was dropped. It can be moved on until it is placed. */
export function PendingSticker({ run }: { run: PlacementRun }) {
  const { pending, isLifted } = useReactive(() => ({
    pending: run.pendingPlacement.value ?? run.lifted.value,
    isLifted: run.lifted.value !== null,
  }));
  return pending && <Ghost run={run} pending={pending} isLifted={isLifted} />;
}

interface GhostProps {
  run: PlacementRun;
  pending: PendingStickerPlacement;
  /** It is under the finger now. */
  isLifted: boolean;
}

function Ghost({ run, pending, isLifted }: GhostProps) {
  const { origin } = usePlacementMotion();
  const { sticker, rotation, dropPosition } = pending;
  const { isCharged, isPlacing, name } = useReactive(() => ({
    isCharged: run.isCharged,
    isPlacing: run.isPlacing.value,
    name: sticker.value.name ?? 'Sticker',
  }));
  const gesture = useStickerDrag(sticker, 'page');
  const place = useAnimatedStyle(() => ({
    transform: [
      { translateX: dropPosition.x - origin.value.x - HALF },
      { translateY: dropPosition.y - origin.value.y - HALF },
    ],
  }));
  return (
    <Animated.View aria-hidden={isLifted} style={[styles.place, place, isLifted && styles.lifted]}>
      <GestureDetector gesture={gesture}>
        <View accessible role="img" aria-label={`${name}, ready to be placed`} collapsable={false}>
          <View style={{ transform: [{ rotate: `${leanOf(rotation)}deg` }] }}>
            <ShockEffect kind="square" size={STICKER_SIZE} disabled={!isCharged}>
              <StickerTile sticker={sticker} />
            </ShockEffect>
          </View>
          {!isPlacing && (
            <View style={styles.badge}>
              <AppIcon name="arrows" size={18} color="#ffffff" />
            </View>
          )}
        </View>
      </GestureDetector>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, top: 0 },
  lifted: { opacity: 0 },
  badge: {
    position: 'absolute',
    right: -8,
    top: -8,
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 13,
    backgroundColor: '#2f2c38',
    pointerEvents: 'none',
  },
});
