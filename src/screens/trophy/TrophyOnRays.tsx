import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import Animated, { type CSSAnimationKeyframes, cubicBezier } from 'react-native-reanimated';
import { TrophyThumbnail } from '@/content/trophy/TrophyThumbnail';
import { type Trophy, trophyMetal } from '@/content/trophy/trophyLook';
import type { Color } from '@/core/color';
import type { Ref } from '@/core/ref';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useReducedMotion } from '@/ui/motion/motion';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

const WIDTH = 100;
const RAYS = 14;

const rise = {
  animationDuration: 900,
  animationTimingFunction: cubicBezier(0.19, 1, 0.22, 1),
  animationFillMode: 'backwards' as const,
};
const shine: CSSAnimationKeyframes = {
  from: { opacity: 0, transform: [{ rotate: '-40deg' }, { scale: 0.6 }] },
  to: { opacity: 1, transform: [{ rotate: '0deg' }, { scale: 1 }] },
};
const grow: CSSAnimationKeyframes = {
  from: { transform: [{ scale: 0.85 }] },
  to: { transform: [{ scale: 1 }] },
};

/** A trophy held up in the light of its metal. */
export function TrophyOnRays({ trophy }: { trophy: Ref<Trophy | null> }) {
  const screen = useScreenSize();
  const metal = useReactive(() => trophyMetal(trophy.value));
  const isStill = useReducedMotion();
  return (
    <View style={styles.stage}>
      <Animated.View style={[styles.rays, !isStill && { ...rise, animationName: shine }]}>
        <Image
          source={raysIn(metal)}
          accessibilityLabel=""
          accessibilityIgnoresInvertColors
          style={styles.light}
        />
      </Animated.View>
      <Animated.View style={!isStill && { ...rise, animationName: grow }}>
        <TrophyThumbnail trophy={trophy} width={Math.min(WIDTH, screen.width * 0.8)} />
      </Animated.View>
    </View>
  );
}

/** Rays that fade away from the middle, as a drawing. */
function raysIn(color: Color): string {
  const turn = 360 / RAYS;
  const rays = Array.from(
    { length: RAYS },
    (_, i) => `<path d="M0 0 L-11 -100 L11 -100 Z" transform="rotate(${i * turn})"/>`,
  ).join('');
  const light = (id: string, opacity: number) =>
    `<radialGradient id="${id}" cx="0" cy="0" r="100" gradientUnits="userSpaceOnUse">` +
    `<stop offset="0.2" stop-color="${color}" stop-opacity="${opacity}"/>` +
    `<stop offset="0.95" stop-color="${color}" stop-opacity="0"/></radialGradient>`;
  const drawing =
    '<svg xmlns="http://www.w3.org/2000/svg" width="600" height="600" viewBox="-100 -100 200 200">' +
    `<defs>${light('glow', 0.55)}${light('ray', 0.5)}</defs>` +
    `<circle r="100" fill="url(#glow)"/><g fill="url(#ray)">${rays}</g></svg>`;
  return `data:image/svg+xml;base64,${btoa(drawing)}`;
}

const LIGHT = 280;

const styles = StyleSheet.create({
  stage: { height: 190, alignItems: 'center', justifyContent: 'center' },
  rays: { position: 'absolute', width: LIGHT, height: LIGHT, pointerEvents: 'none' },
  light: { width: LIGHT, height: LIGHT },
});
