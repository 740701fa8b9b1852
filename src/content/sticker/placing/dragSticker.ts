import { createContext, use, useMemo } from 'react';
import { usePanGesture } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Ref } from '@/core/ref';
import type { StickerModel } from '@/models';
import { vibrate } from '@/platform/haptics';
import { screenLogicalSize } from '@/ui/layout/screenSize';
import { type PlacementRun, type Point, zoneAt } from './PlacementRun';

/** How much of the foot of the screen counts as the sheet while a sticker is dragged. */
const SHEET_INSET = 76;

interface PlacementMotion {
  run: PlacementRun;
  /** Where the dragged sticker is, in the window. */
  finger: SharedValue<Point>;
  /** Where the view that draws it stands in the window. */
  origin: SharedValue<Point>;
}

export const PlacementMotionContext = createContext<PlacementMotion | null>(null);

export function usePlacementMotion(): PlacementMotion {
  const motion = use(PlacementMotionContext);
  if (!motion) throw new Error('Only a sticker that is being placed can be dragged.');
  return motion;
}

/** Takes a sticker along with the finger: out of the sheet upwards, or from where it was dropped. */
export function useStickerDrag(sticker: Ref<StickerModel>, from: 'sheet' | 'page') {
  const { run, finger, origin } = usePlacementMotion();
  const config = useMemo(() => {
    const look = (point: Point) => {
      const foot = origin.value.y + screenLogicalSize().height - SHEET_INSET;
      const before = run.hoveredDropZone.peek();
      run.hover(zoneAt(run.zones.peek(), point), point.y > foot);
      const zone = run.hoveredDropZone.peek();
      if (zone && zone !== before) vibrate();
    };
    const take = (point: Point) => {
      run.take(sticker, from);
      look(point);
    };
    const drop = (point: Point) => {
      if (!run.dragged.peek()) return;
      look(point);
      run.drop(point);
    };
    type Event = { absoluteX: number; absoluteY: number };
    return {
      // Sideways the finger turns the pages of the sheet, which takes it after the same distance.
      ...(from === 'sheet'
        ? {
            activeOffsetY: [-10, 10] as [number, number],
            failOffsetX: [-24, 24] as [number, number],
          }
        : { minDistance: 2 }),
      onActivate: ({ absoluteX: x, absoluteY: y }: Event) => {
        'worklet';
        finger.value = { x, y };
        scheduleOnRN(take, { x, y });
      },
      onUpdate: ({ absoluteX: x, absoluteY: y }: Event) => {
        'worklet';
        finger.value = { x, y };
        scheduleOnRN(look, { x, y });
      },
      onFinalize: ({ absoluteX: x, absoluteY: y }: Event) => {
        'worklet';
        scheduleOnRN(drop, { x, y });
      },
    };
  }, [run, sticker, from, finger, origin]);
  return usePanGesture(config);
}
