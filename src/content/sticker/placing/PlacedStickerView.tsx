import { StyleSheet, View } from 'react-native';
import Animated, { type CSSAnimationKeyframes, cubicBezier } from 'react-native-reanimated';
import { AppImage } from '@/ui/image/AppImage';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { STICKER_SIZE } from '../StickerTile';
import {
  HALF,
  leanOf,
  type PlacedStickerViewProps,
  POP_DROP,
  POP_MS,
} from './placedStickerViewProps';

const easing = cubicBezier(0.19, 1, 0.22, 1);

const popIn: CSSAnimationKeyframes = {
  from: { opacity: 0, transform: [{ translateY: -POP_DROP }] },
  to: { opacity: 1, transform: [{ translateY: 0 }] },
};

export function PlacedStickerView({ placement, popsInAfter }: PlacedStickerViewProps) {
  const { positionX, positionY, rotation, sticker, isCharged } = placement;
  const { name, imgUrl } = sticker.peek();
  const motion = popsInAfter !== null && {
    animationName: popIn,
    animationDelay: popsInAfter,
    animationDuration: POP_MS - popsInAfter,
    animationTimingFunction: easing,
    animationFillMode: 'backwards' as const,
  };
  return (
    <Animated.View
      style={[styles.sticker, { left: `${positionX * 100}%`, top: `${positionY * 100}%` }, motion]}
    >
      <View style={{ transform: [{ rotate: `${leanOf(rotation)}deg` }] }}>
        <ShockEffect kind="square" size={STICKER_SIZE} disabled={!isCharged}>
          <AppImage url={imgUrl} alt={name ?? 'Sticker'} fit="contain" style={styles.picture} />
        </ShockEffect>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  sticker: { position: 'absolute', marginLeft: -HALF, marginTop: -HALF },
  picture: { width: STICKER_SIZE, height: STICKER_SIZE },
});
