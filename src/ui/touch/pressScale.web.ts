import { Pressable, type ViewStyle } from 'react-native';
import { useReducedMotion } from '@/ui/motion/motion';

export const ScaledPressable = Pressable;

/** Browsers play it by themselves, whatever the page is busy with after a tap. */
export function usePressScale(factor = 1) {
  const scale = useReducedMotion() ? 1 : factor;
  return {
    transform: [{ scale }],
    transitionProperty: 'transform',
    transitionDuration: '200ms',
    transitionTimingFunction: 'cubic-bezier(0.3, 1.6, 0.6, 1)',
  } as ViewStyle;
}
