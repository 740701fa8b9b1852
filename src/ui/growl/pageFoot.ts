import { useCallback, useContext, useEffect, useState } from 'react';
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
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (!route || height === 0) return;
    const foot = { route, height: height + below };
    feet.set([...feet.peek(), foot]);
    return () => feet.set(feet.peek().filter((other) => other !== foot));
  }, [route, height, below]);
  const onLayout = useCallback(
    ({ nativeEvent }: LayoutChangeEvent) => setHeight(nativeEvent.layout.height),
    [],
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
