import { Image } from 'expo-image';
import { useEffect, useRef } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { TrophyThumbnail } from '@/content/trophy/TrophyThumbnail';
import { type Trophy, trophyMetal } from '@/content/trophy/trophyLook';
import type { Color } from '@/core/color';
import type { Ref } from '@/core/ref';
import { useScreenSize } from '@/ui/layout/screenSize';
import { easeOutExpo, nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

const WIDTH = 100;
const RAYS = 14;
const RISES_MS = 900;

/** A trophy held up in the light of its metal. */
export function TrophyOnRays({ trophy }: { trophy: Ref<Trophy | null> }) {
  const screen = useScreenSize();
  const metal = useReactive(() => trophyMetal(trophy.value));
  const isStill = useReducedMotion();
  const risen = useRef(new Animated.Value(isStill ? 1 : 0)).current;
  useEffect(() => {
    const rise = Animated.timing(risen, {
      toValue: 1,
      duration: isStill ? 0 : RISES_MS,
      easing: easeOutExpo,
      useNativeDriver: nativeDriver,
    });
    rise.start();
    return () => rise.stop();
  }, [risen, isStill]);
  const between = (from: string | number, to: string | number) =>
    risen.interpolate({ inputRange: [0, 1], outputRange: [from, to] as string[] });
  return (
    <View style={styles.stage}>
      <Animated.View
        style={[
          styles.rays,
          {
            opacity: risen,
            transform: [{ rotate: between('-40deg', '0deg') }, { scale: between(0.6, 1) }],
          },
        ]}
      >
        <Image source={raysIn(metal)} accessibilityLabel="" style={styles.light} />
      </Animated.View>
      <Animated.View style={{ transform: [{ scale: between(0.85, 1) }] }}>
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
