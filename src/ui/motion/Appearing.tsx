import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';
import { easeOutExpo, nativeDriver } from './motion';

interface AppearingProps {
  isShown: boolean;
  duration?: number;
  /** How far below its place it is while it is away. */
  sink?: number;
  /** Without it nothing of it takes a touch. */
  isTouched?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Comes into view and goes again, without ever leaving its place in the page. */
export function Appearing(props: AppearingProps) {
  const { isShown, duration = 1000, sink = 0, isTouched = false, style, children } = props;
  const seen = useRef(new Animated.Value(isShown ? 1 : 0)).current;
  useEffect(() => {
    const motion = { toValue: isShown ? 1 : 0, duration, easing: easeOutExpo };
    const run = Animated.timing(seen, { ...motion, useNativeDriver: nativeDriver });
    run.start();
    return () => run.stop();
  }, [seen, isShown, duration]);
  const translateY = seen.interpolate({ inputRange: [0, 1], outputRange: [sink, 0] });
  return (
    <Animated.View
      pointerEvents={isTouched && isShown ? 'box-none' : 'none'}
      style={[style, { opacity: seen, transform: [{ translateY }] }]}
    >
      {children}
    </Animated.View>
  );
}
