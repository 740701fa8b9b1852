import { type RefObject, useEffect, useRef } from 'react';
import type { Ref } from '@/core/ref';
import { useIsInFront } from '@/ui/visibility/useIsInFront';
import { useIsOnScreen } from '@/ui/visibility/useIsOnScreen';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** Keeps `isVisible` true while the view is on screen, with nothing over it, in an app in front. */
export function useWatchVisibility(isVisible: Ref<boolean>): RefObject<ViewElement | null> {
  const view = useRef<ViewElement>(null);
  const isInFront = useIsInFront();
  const isOnScreen = useIsOnScreen(view);
  useEffect(() => {
    isVisible.set(isInFront && isOnScreen);
    return () => isVisible.set(false);
  }, [isVisible, isInFront, isOnScreen]);
  return view;
}
