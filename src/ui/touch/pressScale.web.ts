import { Pressable, StyleSheet, type ViewStyle } from 'react-native';
import { reducedMotion } from '@/ui/motion/motion';

export const ScaledPressable = Pressable;

/**
 * Browsers play it by themselves, whatever the page is busy with after a tap. At rest there is no
 * scale: a list with one in each tile is put together in as many pieces.
 */
export const usePressScale = (factor = 1): ViewStyle[] =>
  factor === 1 || reducedMotion.peek()
    ? [styles.springing]
    : [styles.springing, { transform: [{ scale: factor }] }];

const styles = StyleSheet.create({
  springing: {
    transitionProperty: 'transform',
    transitionDuration: '200ms',
    transitionTimingFunction: 'cubic-bezier(0.3, 1.6, 0.6, 1)',
  } as ViewStyle,
});
