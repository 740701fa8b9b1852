import { AccessibilityInfo, Easing, Platform } from 'react-native';
import { Ref } from '@/core/ref';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';

/** Browsers have no native side to hand an animation to, and warn when they are asked for it. */
export const nativeDriver = Platform.OS !== 'web';

/** Leaves fast and settles slowly: the app's usual curve. */
export const easeOutExpo = Easing.bezier(0.19, 1, 0.22, 1);

/** Whether the user asked the system for less motion. */
export const reducedMotion = new Ref(false);

export function followReducedMotion(): void {
  void AccessibilityInfo.isReduceMotionEnabled().then((reduced) => reducedMotion.set(reduced));
  AccessibilityInfo.addEventListener('reduceMotionChanged', (reduced) =>
    reducedMotion.set(reduced),
  );
}

export const useReducedMotion = (): boolean => useRefValue(reducedMotion);
