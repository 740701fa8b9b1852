import { useCallback, useContext, useEffect, useRef } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { Ref } from '@/core/ref';
import type { AppRoute } from '@/routes/AppRoute';
import { RouteContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';

interface Foot {
  route: AppRoute;
  height: number;
}

const feet = new Ref<readonly Foot[]>([]);

/**
 * For what stands at the lower edge of a page, or `below` above it: a bar of tabs, a place to write,
 * a menu. Growls appear above it, so that they cover no button that is needed next.
 */
export function usePageFoot(below = 0): { onLayout: (event: LayoutChangeEvent) => void } {
  const route = useContext(RouteContext);
  const height = useRef(0);
  const foot = useRef<Foot | null>(null);
  // The page isn't drawn again for it.
  const tell = useCallback(() => {
    const others = feet.peek().filter((other) => other !== foot.current);
    foot.current = route && height.current > 0 ? { route, height: height.current + below } : null;
    feet.set(foot.current ? [...others, foot.current] : others);
  }, [route, below]);
  useEffect(() => {
    if (height.current > 0) tell();
    return () => feet.set(feet.peek().filter((other) => other !== foot.current));
  }, [tell]);
  const onLayout = useCallback(
    ({ nativeEvent }: LayoutChangeEvent) => {
      height.current = nativeEvent.layout.height;
      tell();
    },
    [tell],
  );
  return { onLayout };
}

/** How much of the lower edge the page in view has taken. */
export const shownFootHeight = (): number =>
  feet.value.reduce(
    (highest, { route, height }) =>
      route === rootNavigator.current ? Math.max(highest, height) : highest,
    0,
  );
