/*
 * Builds sheets that rise from the lower edge, in two kinds that share `SheetFrame`. Each kind
 * only decides on the height, on how far down the sheet rests and on the distance that closes it;
 * the frame hands these to `useSheetDrag`, whose offset moves the sheet. A tap on the barrier and
 * the drag both close it through `requestClose` for the current route. The offset and the open
 * state also go to the content through two contexts, which lets a `SheetFoot` counter the
 * movement.
 */
import { type ReactNode, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { Animated, type LayoutChangeEvent, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ModalRoute } from '@/routes/AppRoute';
import { requestClose, useRoute } from '@/routes/back';
import { AboveKeyboard } from '@/ui/layout/AboveKeyboard';
import { ClearOfBars } from '@/ui/layout/ClearOfBars';
import { clipped } from '@/ui/layout/clipped';
import { usePageHeading } from '@/ui/layout/pageHeading';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';
import { useOwnSwipes } from '@/ui/touch/useOwnSwipes';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { Barrier } from './ModalSurroundings';
import { SheetPlaceContext, SheetScrollContext } from './sheetScroll';
import { draggableSheetSizes, HANDLE_SPACE, scrollableSheetLimit } from './sheetSizes';
import { type SheetDragOptions, useSheetDrag } from './useSheetDrag';

/** A sheet that can't grow closes when it is pulled down by this much of its height. */
const CLOSING_SHARE = 0.25;

interface SheetFrameProps {
  children: ReactNode;
}

/** As high as its content, up to a share of the screen. */
export function FittingSheet({
  heightFraction,
  ...rest
}: SheetFrameProps & { heightFraction?: number }) {
  const { height } = useScreenSize();
  const { top } = useSafeAreaInsets();
  const limit = scrollableSheetLimit(height, top, heightFraction);
  // Stands in with the limit until the first layout has told the real height.
  const ownHeight = useRef(limit);
  return (
    <SheetFrame
      {...rest}
      restAt={0}
      closesBelow={() => ownHeight.current * CLOSING_SHARE}
      onLayout={({ nativeEvent }) => {
        // A ref is enough, as `closesBelow` reads it only when called and nothing drawn depends on
        // it. A sheet 400 high gives a closing distance of 100.
        ownHeight.current = nativeEvent.layout.height;
      }}
      style={{ maxHeight: limit }}
    />
  );
}

/** Opens at a bit over half of the screen and can be dragged to nearly all of it. */
export function DraggableSheetBody(props: SheetFrameProps) {
  const screen = useScreenSize();
  const { top } = useSafeAreaInsets();
  // The three sizes are shares of the screen's height. If `largest` were 0.9 and `initial` 0.6 on
  // a screen 800 high, the sheet would rest 240 below its open position.
  const { initial, smallest, largest } = draggableSheetSizes(screen.height, top);
  // The handle is part of the moving box but lies above the surface, so its space is added to the
  // share of the screen.
  const height = largest * screen.height + HANDLE_SPACE;
  const restAt = (largest - initial) * screen.height;
  const closesBelow = () => (largest - smallest) * screen.height;
  return <SheetFrame {...props} restAt={restAt} closesBelow={closesBelow} style={{ height }} />;
}

/**
 * `close` is left out because the frame makes it from its own route.
 */
interface InnerFrameProps extends SheetFrameProps, Omit<SheetDragOptions, 'close'> {
  style: object;
  onLayout?: (event: LayoutChangeEvent) => void;
}

/**
 * Offsets are distances downward from the fully open position: 0 is open, `restAt` is where the
 * sheet rests at first. With a `restAt` of 0 the two are the same.
 */
function SheetFrame({ restAt, closesBelow, style, onLayout, children }: InnerFrameProps) {
  const route = useRoute();
  const close = () => requestClose(route);
  const { background } = usePalette();
  const { bottom } = useSafeAreaInsets();
  const drag = useSheetDrag({ restAt, closesBelow, close });
  const isOpen = useRefValue(drag.isOpen);
  const [height, setHeight] = useState<number | null>(null);
  // Tells a modal route how much of the sheet can be seen: 600 high with a `restAt` of 240 is 360
  // at rest and 600 once open. Nothing is reported before the first layout, or for other kinds of
  // routes. As a layout effect it runs before the browser or system paints the change.
  useLayoutEffect(() => {
    if (height === null || !(route instanceof ModalRoute)) return;
    route.shownHeight.setValue(height - (isOpen ? 0 : restAt));
  }, [route, height, isOpen, restAt]);
  const box = useRef<ViewElement>(null);
  useOwnSwipes(box, drag.ownsSwipe, { scrollersFirst: false });
  // Memoized so that the context's readers render again only when one of these values changes, not
  // with each render of the frame. `below` is the bottom inset, by which a foot reaches under the
  // content's padding.
  const place = useMemo(
    () => ({ offset: drag.offset, restAt, below: bottom }),
    [drag.offset, restAt, bottom],
  );
  // Only browsers know these two: a wheel opens the sheet too, and until then nothing scrolls.
  const wheel = { onWheel: drag.open };
  const touchAction = { touchAction: isOpen ? 'auto' : 'none' } as ViewStyle;
  return (
    <AboveKeyboard>
      <Barrier onTap={close} />
      <Animated.View
        ref={box}
        onLayout={(event) => {
          // Transforms don't affect layout, so this is the full height even while the sheet is
          // pushed down. The event is then passed on, since `FittingSheet` measures by it too.
          setHeight(event.nativeEvent.layout.height);
          onLayout?.(event);
        }}
        style={[styles.sheet, style, { transform: [{ translateY: drag.offset }] }]}
        {...drag.content.panHandlers}
      >
        <View style={styles.handle} {...drag.handle.panHandlers}>
          <View style={styles.grip} />
        </View>
        <View
          {...usePageHeading()}
          style={[
            styles.surface,
            touchAction,
            { backgroundColor: background, paddingBottom: bottom },
          ]}
          {...wheel}
        >
          <SheetScrollContext value={drag.isOpen}>
            <SheetPlaceContext value={place}>
              <ClearOfBars top bottom>
                {children}
              </ClearOfBars>
            </SheetPlaceContext>
          </SheetScrollContext>
        </View>
      </Animated.View>
    </AboveKeyboard>
  );
}

/**
 * The automatic top margin pushes the sheet to the lower edge. The handle's height must stay
 * `HANDLE_SPACE`, which `DraggableSheetBody` counts into its own height.
 */
const styles = StyleSheet.create({
  sheet: { marginTop: 'auto' },
  // A mouse that pulls would select the sheet's text.
  handle: { height: HANDLE_SPACE, alignItems: 'center', paddingTop: 12, userSelect: 'none' },
  grip: { width: 72, height: 4, borderRadius: 12, backgroundColor: '#ffffff' },
  surface: {
    flexShrink: 1,
    flexGrow: 1,
    borderTopLeftRadius: radius.md,
    borderTopRightRadius: radius.md,
    overflow: clipped,
  },
});
