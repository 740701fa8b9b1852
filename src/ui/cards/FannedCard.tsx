import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { cubicBezier } from 'react-native-reanimated';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useReducedMotion } from '@/ui/motion/motion';
import { fanAngle, fanCardSize, fanDistance } from './fan';

const movement = cubicBezier(0.55, 0.085, 0.68, 0.53);
const turnOut = cubicBezier(0.175, 0.885, 0.32, 1.275);
const turnIn = cubicBezier(0.455, 0.03, 0.515, 0.955);

/** Texts on a card turn back by this share of its tilt, so that they can be read. */
const UPRIGHT = 0.75;
const STASHED_LIFT = 80;
const STASHED_SCALE = 0.4;

interface FannedCardProps {
  index: number;
  count: number;
  /** Spread out like a hand of cards, or stashed where they came from. */
  isExpanded: boolean;
  /** How far the whole hand stands above the middle while it is spread. */
  lift?: number;
  children: ReactNode;
}

/**
 * One card of a hand that fans out from the middle of the screen. The system moves it from one place
 * to the other by itself, since a whole hand is more than JavaScript can follow in every frame.
 */
export function FannedCard({ index, count, isExpanded, lift = 0, children }: FannedCardProps) {
  const screen = useScreenSize();
  const isStill = useReducedMotion();
  const size = fanCardSize(screen);
  const angle = fanAngle(index, count, screen);
  const duration = isExpanded ? 500 : 750;
  const glide = (timing: ReturnType<typeof cubicBezier>) => ({
    transitionProperty: 'transform' as const,
    transitionDuration: isStill ? 0 : duration,
    transitionTimingFunction: timing,
  });
  const turn = glide(isExpanded ? turnOut : turnIn);
  return (
    <Animated.View
      style={[
        styles.card,
        { width: size, height: size, marginLeft: -size / 2, marginTop: -size / 2 },
        { transform: [{ translateY: isExpanded ? 0.6 * lift : STASHED_LIFT }] },
        glide(movement),
      ]}
    >
      <Animated.View
        style={[styles.fill, { transform: [{ rotate: `${isExpanded ? angle : 0}deg` }] }, turn]}
      >
        <Animated.View
          style={[
            styles.fill,
            {
              opacity: isExpanded ? 1 : 0,
              transform: [
                { translateY: isExpanded ? -fanDistance(angle, screen) : 0 },
                { rotate: `${isExpanded ? -UPRIGHT * angle : 0}deg` },
                { scale: isExpanded ? 1 : STASHED_SCALE },
              ],
            },
            turn,
            {
              transitionProperty: ['transform', 'opacity'],
              // A card fades out only once it has arrived.
              transitionDelay: [0, isExpanded || isStill ? 0 : duration - 200],
              transitionDuration: isStill ? 0 : [duration, 200],
            },
          ]}
        >
          {children}
        </Animated.View>
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  card: { position: 'absolute', left: '50%', top: '50%', pointerEvents: 'none' },
  fill: { flex: 1 },
});
