import { createContext, type RefObject, useContext, useEffect, useMemo, useState } from 'react';
import type { ScrollViewInstance } from 'react-native';
import {
  type DerivedValue,
  type SharedValue,
  useAnimatedReaction,
  useAnimatedRef,
  useDerivedValue,
  useScrollOffset,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Scroller } from '@/ui/lists/usePagedScroller';

/** How far a page's header has gone out of view: `offset` of at most `height`. */
export interface Fold {
  /** How far the page has scrolled in all. */
  scrolled: SharedValue<number>;
  offset: DerivedValue<number>;
  height: number;
  /** How much of `height` it takes until the picture is gone that the header begins with. */
  pictureHeight: number;
}

export const FoldContext = createContext<Fold | null>(null);

/** For what changes while the header around it folds. */
export function useEnclosingFold(): Fold {
  const fold = useContext(FoldContext);
  if (!fold) throw new Error('No FoldingPage above this view.');
  return fold;
}

/** Follows a scroller frame by frame, as far as the header goes. */
export function useFold(
  scroller: RefObject<Scroller | null>,
  { height, pictureHeight }: Pick<Fold, 'height' | 'pictureHeight'>,
): Fold {
  const view = useAnimatedRef<ScrollViewInstance>();
  useEffect(() => {
    const followed = scroller.current?.getView?.();
    if (followed) view(followed);
  }, [scroller, view]);
  const scrolled = useScrollOffset(view);
  const offset = useDerivedValue(
    () => Math.min(Math.max(scrolled.value, 0), height),
    [scrolled, height],
  );
  return useMemo(
    () => ({ scrolled, offset, height, pictureHeight }),
    [scrolled, offset, height, pictureHeight],
  );
}

/** Whether the header has gone out of view as far as that. */
export function useHasFolded({ offset }: Fold, by: number): boolean {
  const [hasFolded, setFolded] = useState(false);
  useAnimatedReaction(
    () => by > 0 && offset.value >= by,
    (now, before) => {
      'worklet';
      if (now !== (before ?? false)) scheduleOnRN(setFolded, now);
    },
    [offset, by],
  );
  return hasFolded;
}
