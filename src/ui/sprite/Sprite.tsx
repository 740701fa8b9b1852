import { Image } from 'expo-image';
import { useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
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
        <Image
          // biome-ignore lint/suspicious/noArrayIndexKey: the frames of a sequence never change
          key={index}
          source={frame}
          accessibilityLabel=""
          contentFit="contain"
          contentPosition={align}
          style={[StyleSheet.absoluteFill, { opacity: index === slot ? 1 : 0 }]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { width: '100%', height: '100%' },
  untouchable: { pointerEvents: 'none' },
});
