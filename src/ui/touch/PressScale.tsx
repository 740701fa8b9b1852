/*
 * Passes the pressed state of a `Tappable` on as a target size, 1 or `factor`, which an inner view
 * springs to. The press color is off, so that growth alone shows the press.
 */
import type { ReactNode } from 'react';
import { useEffect, useRef } from 'react';
import { Animated } from 'react-native';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { Tappable, type TappableProps } from './Tappable';

interface PressScaleProps extends Omit<TappableProps, 'children' | 'pressColor'> {
  /** How large it gets under the finger. */
  factor?: number;
  children: ReactNode;
}

/** Something that grows towards the finger that presses it. */
export function PressScale({ factor = 1.2, children, ...rest }: PressScaleProps) {
  return (
    <Tappable {...rest} pressColor="none">
      {({ pressed }) => <Scaled to={pressed ? factor : 1}>{children}</Scaled>}
    </Tappable>
  );
}

function Scaled({ to, children }: { to: number; children: ReactNode }) {
  // The ref keeps one value through all renders; a new one would begin at 1 again.
  const scale = useRef(new Animated.Value(1)).current;
  const isStill = useReducedMotion();
  useEffect(() => {
    if (isStill) return;
    const spring = Animated.spring(scale, {
      toValue: to,
      speed: 40,
      bounciness: 8,
      useNativeDriver: nativeDriver,
    });
    spring.start();
    // Stopped before the next spring starts, so that a quick release shrinks from the size reached
    // so far.
    return () => spring.stop();
  }, [scale, to, isStill]);
  return <Animated.View style={{ transform: [{ scale }] }}>{children}</Animated.View>;
}
