import type { ReactNode } from 'react';
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Ref } from '@/core/ref';
import type { BackgroundModel } from '@/models';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { GyroTilt } from '@/ui/motion/GyroTilt';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { BackgroundImage } from './BackgroundImage';

interface BackgroundViewProps {
  background: Ref<BackgroundModel | null>;
  /** How far the picture moves against the page while that scrolls from end to end. */
  parallax?: { amount: number; scrolled: Animated.Value };
  /** Moves the picture against the device as well, unless that is to rest. */
  tilt?: 'follows' | 'rests';
  /** How dark the layer over the picture is. */
  dimming?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A picture behind a post, a chat or a page. Nothing at all while there is no background. */
export function BackgroundView(props: BackgroundViewProps) {
  const { background, parallax, tilt, dimming = 0.05, style, children } = props;
  const drawn = useReactive(() => {
    const held = background.value;
    return held && { id: held.id, picture: <BackgroundImage background={held} /> };
  });
  if (!drawn) return null;
  const amount = parallax?.amount ?? 0;
  const shift = parallax?.scrolled.interpolate({
    inputRange: [0, 1],
    outputRange: [-amount, amount],
    extrapolate: 'clamp',
  });
  return (
    <View style={[styles.area, style]}>
      <Animated.View
        style={[styles.layer, { inset: -amount }, shift && { transform: [{ translateY: shift }] }]}
      >
        <FadeInSwitch of={drawn.id} duration={300} style={styles.fill}>
          {tilt ? <GyroTilt isResting={tilt === 'rests'}>{drawn.picture}</GyroTilt> : drawn.picture}
        </FadeInSwitch>
      </Animated.View>
      <View
        style={[
          StyleSheet.absoluteFill,
          styles.untouchable,
          { backgroundColor: '#000000', opacity: dimming },
        ]}
      />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { overflow: 'hidden' },
  layer: { position: 'absolute', pointerEvents: 'none' },
  fill: { flex: 1 },
  untouchable: { pointerEvents: 'none' },
});
