import { Image } from 'expo-image';
import { memo, useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AssetSource } from '@/ui/assets/assetSource';
import { useReducedMotion } from '@/ui/motion/motion';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useIsOnScreen } from '@/ui/visibility/useIsOnScreen';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { SpritePlayer } from './SpritePlayer';
import type { SpriteProps } from './spriteProps';

/** A short animation drawn frame by frame. It rests while nobody can see it. */
export function Sprite({ sequence, player, size, align = 'center', style }: SpriteProps) {
  const own = useMemo(() => new SpritePlayer([sequence]), [sequence]);
  const playing = player ?? own;
  const box = useRef<ViewElement>(null);
  const isOnScreen = useIsOnScreen(box);
  const isStill = useReducedMotion();
  useEffect(() => {
    if (isOnScreen && !isStill) return playing.watch();
  }, [playing, isOnScreen, isStill]);
  const slot = useRefValue(playing.slot);

  // All frames stay mounted: one that had to load again would blink.
  return (
    <View
      ref={box}
      aria-hidden
      style={[size ? { width: size, height: size } : styles.fill, styles.untouchable, style]}
    >
      {sequence.frames.map((frame, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the frames of a sequence never change
        <Frame key={index} source={frame} align={align} isDue={index === slot} />
      ))}
    </View>
  );
}

interface FrameProps extends Required<Pick<SpriteProps, 'align'>> {
  source: AssetSource;
  isDue: boolean;
}

/**
 * The picture itself never changes: iPhones read it from the disk again after any change of its
 * view.
 */
const Frame = memo(({ source, align, isDue }: FrameProps) => (
  <View collapsable={false} style={[StyleSheet.absoluteFill, { opacity: isDue ? 1 : 0 }]}>
    <Image
      source={source}
      accessibilityLabel=""
      accessibilityIgnoresInvertColors
      contentFit="contain"
      contentPosition={align}
      style={StyleSheet.absoluteFill}
    />
  </View>
));

const styles = StyleSheet.create({
  fill: { width: '100%', height: '100%' },
  untouchable: { pointerEvents: 'none' },
});
