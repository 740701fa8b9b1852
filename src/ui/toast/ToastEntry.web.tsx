/*
 * Computes the whole flight as keyframes once the element is there and leaves playing them to the
 * browser.
 */
import { useCallback } from 'react';
import { View } from 'react-native';
import { useReducedMotion } from '@/ui/motion/motion';
import { flightAt, moments } from './flight';
import type { Toast } from './ToastStack';
import { toastBox } from './toastBox';

/** The browser flies it by itself: rewards come by the dozen, and the page has other things to do. */
export function ToastEntry({ toast }: { toast: Toast }) {
  const isStill = useReducedMotion();
  // React calls a ref again when its function changes, so without a stable one each redraw would
  // restart the flight.
  const fly = useCallback(
    (view: unknown) => {
      const frames = moments.map((moment): Keyframe => {
        const { x, y, scale, rotation, opacity } = flightAt(moment, toast.launch);
        const transform = `translate(${x}px, ${y}px) scale(${scale}) rotate(${rotation}rad)`;
        return isStill ? { opacity } : { opacity, transform };
      });
      // Holds the last, invisible frame until the stack removes the toast; otherwise it could
      // flash up again.
      const options = { duration: toast.duration, fill: 'forwards' as const };
      (view as HTMLElement | null)?.animate(frames, options);
    },
    [toast, isStill],
  );
  return (
    <View ref={fly} style={toastBox(toast)}>
      {toast.content}
    </View>
  );
}
