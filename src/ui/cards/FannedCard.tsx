import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { useScreenSize } from '@/ui/layout/screenSize';
import { nativeDriver } from '@/ui/motion/motion';
import { fanAngle, fanCardSize, fanDistance } from './fan';

const movement = Easing.bezier(0.55, 0.085, 0.68, 0.53);
const turnOut = Easing.bezier(0.175, 0.885, 0.32, 1.275);
const turnIn = Easing.bezier(0.455, 0.03, 0.515, 0.955);

/** What stands on a card turns back this much, so that it can be read. */
const UPRIGHT = 0.75;
const STASHED_LIFT = 80;

interface FannedCardProps {
  index: number;
  count: number;
  /** Spread out like a hand of cards, or stashed where they came from. */
  isExpanded: boolean;
  /** How far the whole hand stands above the middle while it is spread. */
  lift?: number;
  children: ReactNode;
}

/** One card of a hand that fans out from the middle of the screen. */
export function FannedCard({ index, count, isExpanded, lift = 0, children }: FannedCardProps) {
  const screen = useScreenSize();
  const moved = useRef(new Animated.Value(0)).current;
  const turned = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const run = (value: Animated.Value, easing: (t: number) => number) =>
      Animated.timing(value, {
        toValue: isExpanded ? 1 : 0,
        duration: isExpanded ? 500 : 750,
        easing,
        useNativeDriver: nativeDriver,
      });
    const motion = Animated.parallel([
      run(moved, movement),
      run(turned, isExpanded ? turnOut : turnIn),
    ]);
    motion.start();
    return () => motion.stop();
  }, [isExpanded, moved, turned]);

  const size = fanCardSize(screen);
  const angle = fanAngle(index, count, screen);
  const between = (value: Animated.Value, from: number, to: number) =>
    value.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  const turnedBy = (degrees: number) =>
    turned.interpolate({ inputRange: [0, 1], outputRange: ['0deg', `${degrees}deg`] });
  return (
    <Animated.View
      style={[
        styles.card,
        { width: size, height: size, marginLeft: -size / 2, marginTop: -size / 2, opacity: moved },
        {
          transform: [
            { translateY: between(moved, STASHED_LIFT, 0.6 * lift) },
            { rotate: turnedBy(angle) },
            { translateY: between(moved, 0, -fanDistance(angle, screen)) },
            { rotate: turnedBy(-UPRIGHT * angle) },
          ],
        },
      ]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ card: { position: 'absolute', left: '50%', top: '50%' } });
