import { type ComponentRef, type RefObject, useEffect, useRef } from 'react';
import { AccessibilityInfo, Platform, TextInput, type View } from 'react-native';
import type { AppRoute } from '@/routes/AppRoute';
import { requestBack } from '@/routes/back';
import { panesOf } from '@/routes/panes';
import { rootNavigator } from '@/routes/RouteNavigator';
import { headingOf } from '@/ui/layout/pageHeading';
import { useRouteMotion } from '@/ui/motion/routeMotion';

export type ViewElement = ComponentRef<typeof View>;

/** Phones move the reading position themselves and keep covered pages out of it. */
export function useHeldFocus(_box: RefObject<ViewElement | null>, _isOnTop: boolean): void {}
export const usePaneFocus = useHeldFocus;

/**
 * VoiceOver closes things by two fingers that draw a Z. On the first page Back would also lead from
 * tab to tab, which is not what that stands for.
 */
export const closedWithZ = {
  onAccessibilityEscape() {
    const routes = rootNavigator.peek();
    const [first] = routes;
    if (routes.length > 1 || (first && panesOf(first).length > 0)) requestBack();
  },
};

/**
 * VoiceOver would go on from where the tap was that opened a page. It is led to the page's title
 * once that stands still, or to the first thing of what has none.
 */
export function useReadingStart(
  route: AppRoute,
  box: RefObject<ViewElement | null>,
  isOnTop: boolean,
): void {
  const { isMoving } = useRouteMotion();
  // What comes without a transition arrives unnoticed, and is no new page when one comes back to it.
  const isRead = useRef(route.duration === 0);
  useEffect(() => {
    if (Platform.OS !== 'ios' || isRead.current || !isOnTop || isMoving || !route.hasArrived)
      return;
    isRead.current = true;
    // Who writes here already has the reader in that field: those of covered pages lose the focus.
    if (TextInput.State.currentlyFocusedInput()) return;
    const start = headingOf(route) ?? box.current;
    if (start) AccessibilityInfo.sendAccessibilityEvent(start, 'focus');
  }, [route, box, isOnTop, isMoving]);
}
