import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';
import { nativeDriver } from './motion';

interface FadeInSwitchProps {
  /** The key of the content; when it changes, the new content fades in. */
  of?: string | number;
  duration?: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Fades its content in, and again whenever that becomes another. */
export const FadeInSwitch = ({ of, ...rest }: FadeInSwitchProps) => <FadeIn key={of} {...rest} />;

function FadeIn({ duration = 250, style, children }: Omit<FadeInSwitchProps, 'of'>) {
  const opacity = useRef(new Animated.Value(duration > 0 ? 0 : 1)).current;
  useEffect(() => {
    const fade = Animated.timing(opacity, { toValue: 1, duration, useNativeDriver: nativeDriver });
    fade.start();
    return () => fade.stop();
  }, [opacity, duration]);
  return <Animated.View style={[style, { opacity }]}>{children}</Animated.View>;
}
