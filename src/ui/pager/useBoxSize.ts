import { type RefObject, useCallback, useLayoutEffect, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

interface BoxSize {
  width: number;
  height: number;
}

/**
 * The size of a view: known before the first paint, and followed by its `onLayout`. Measuring makes
 * a browser lay out the page at once, so who knows the size already leaves it out.
 */
export function useBoxSize(box: RefObject<ViewElement | null>, isKnown = false) {
  const [size, setSize] = useState<BoxSize>({ width: 0, height: 0 });
  const keep = useCallback(
    ({ width, height }: BoxSize) =>
      setSize((held) =>
        held.width === width && held.height === height ? held : { width, height },
      ),
    [],
  );
  useLayoutEffect(() => {
    if (isKnown) return;
    const view = box.current as Partial<HTMLElement> | null;
    if (view?.offsetHeight) keep({ width: view.offsetWidth ?? 0, height: view.offsetHeight });
  }, [box, isKnown, keep]);
  const onLayout = useCallback(
    ({ nativeEvent }: LayoutChangeEvent) => keep(nativeEvent.layout),
    [keep],
  );
  return { ...size, onLayout: isKnown ? undefined : onLayout };
}
