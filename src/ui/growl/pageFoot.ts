import { useCallback, useContext, useEffect, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { Ref } from '@/core/ref';
import type { AppRoute } from '@/routes/AppRoute';
import { RouteContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';

interface Foot {
  route: AppRoute;
  height: Ref<number>;
  below: number;
}

const feet = new Ref<readonly Foot[]>([]);

/**
 * For what stands at the lower edge of a page, or `below` above it: a bar of tabs, a place to write,
 * a menu, a button that floats. Growls appear above it while it is `shown`, so that they cover
 * nothing that is needed next.
 */
export function usePageFoot(
  below = 0,
  shown = true,
): { onLayout: (event: LayoutChangeEvent) => void } {
  const route = useContext(RouteContext);
  // The page isn't drawn again for it.
  const [height] = useState(() => new Ref(0));
  useEffect(() => {
    if (!route || !shown) return;
    const foot = { route, height, below };
    feet.set([...feet.peek(), foot]);
    return () => feet.set(feet.peek().filter((other) => other !== foot));
  }, [route, height, below, shown]);
  const onLayout = useCallback(
    ({ nativeEvent }: LayoutChangeEvent) => height.set(nativeEvent.layout.height),
    [height],
  );
  return { onLayout };
}

/** How much of the lower edge the page in view has taken. */
export const shownFootHeight = (): number =>
  feet.value
    .filter(({ route, height }) => route === rootNavigator.current && height.value > 0)
    .reduce((highest, { height, below }) => Math.max(highest, height.value + below), 0);
