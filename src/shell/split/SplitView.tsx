/*
 * Draws a page with its open panes below it, and moves the border between them. The route's list
 * of open panes drives this: the first pane squeezes the page, later ones slide over those before,
 * and closed ones stay drawn until their motion is over. One animated value runs from 0, the page
 * alone, to 1, the full split, and sets both the height of the page and the place where the panes
 * begin. Touches go to one SplitDrag, which sets that same value and ends by springing back or by
 * asking the route to close.
 */
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, Easing, type GestureResponderEvent, StyleSheet, View } from 'react-native';
import type { AppPageRoute, AppPane } from '@/routes/AppRoute';
import { PaneContext, PaneDragContext, requestClose } from '@/routes/back';
import { SHARE_BESIDE_PANES } from '@/routes/panes';
import { ClearOfBars } from '@/ui/layout/ClearOfBars';
import { clipped } from '@/ui/layout/clipped';
import { useScreenSize } from '@/ui/layout/screenSize';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { useRouteMotion } from '@/ui/motion/routeMotion';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';
import { closedWithZ, usePaneFocus, type ViewElement } from '../heldFocus';
import { reportScreen } from '../reportScreen';
import { SplitDrag } from './splitDrag';

const SPLIT_MS = 500;
const PANE_MS = 300;
const SPLIT_CURVE = Easing.bezier(0.455, 0.03, 0.515, 0.955);
const PANE_CURVE = Easing.bezier(1, 0, 0, 1);

/** A page, and below it the panes that it has open. */
export function SplitView({ route, children }: { route: AppPageRoute; children: ReactNode }) {
  const panes = useRefValue(route.openPanes);
  const drawn = useDrawnPanes(panes);
  const openPane = panes.at(-1);
  const isOpen = !!openPane;
  // The last pane stays on top while the split closes with it.
  const topId = useRef(0);
  if (isOpen) topId.current = openPane.id;
  // Panes before this index are covered, those after it leave. If b closes over a, both are drawn
  // and the index is 0, so b goes down and a comes back.
  const top = drawn.findIndex(({ id }) => id === topId.current);
  const { height } = useScreenSize();
  // With a pane open from the start, the page begins split.
  const [split] = useState(() => new Animated.Value(isOpen ? 1 : 0));
  // The value sets a height, which the native driver can't animate, so this motion runs without
  // it.
  const animate = useMemo(
    () => (toValue: number) =>
      Animated.timing(split, {
        toValue,
        duration: SPLIT_MS,
        easing: SPLIT_CURVE,
        useNativeDriver: false,
      }).start(),
    [split],
  );
  const wasOpen = useRef(isOpen);
  useEffect(() => {
    // Both are equal on the first run, so a page that begins split doesn't move into it.
    if (isOpen !== wasOpen.current) animate(isOpen ? 1 : 0);
    wasOpen.current = isOpen;
  }, [animate, isOpen]);
  useEffect(() => {
    if (openPane) reportScreen(openPane.name);
  }, [openPane]);

  const drag = useDrag(
    useMemo(
      () =>
        new SplitDrag({
          set: (value) => split.setValue(value),
          springBack: () => animate(1),
          // After a refusal the panes stay open and isOpen doesn't change, so no effect would
          // bring the split back from where the finger left it.
          close: () => {
            if (!requestClose(route)) animate(1);
          },
        }),
      [split, animate, route],
    ),
    height,
  );

  // With a height of 800 and a share of 0.4, say, the page shrinks from 800 to 320 and the panes
  // are 480 high. They are shifted down by this same value, so they start just below the screen
  // and touch the page's lower edge at every step.
  const pageHeight = split.interpolate({
    inputRange: [0, 1],
    outputRange: [height, height * SHARE_BESIDE_PANES],
  });
  const paneHeight = height * (1 - SHARE_BESIDE_PANES);
  const rise = useRise(route, height);
  return (
    <View style={styles.fill}>
      <Animated.View
        style={drawn.length > 0 ? [styles.squeezed, { height: pageHeight }] : styles.fill}
        {...(isOpen ? drag : {})}
      >
        {children}
      </Animated.View>
      {drawn.length > 0 && (
        <Animated.View style={[styles.rise, { transform: [{ translateY: rise }] }]}>
          <Animated.View
            style={[
              styles.panes,
              {
                height: paneHeight,
                transform: [{ translateY: pageHeight }],
              },
            ]}
          >
            <PaneDragContext value={drag}>
              {drawn.map((pane, i) => (
                <PaneView
                  key={pane.id}
                  pane={pane}
                  height={paneHeight}
                  isCovered={i < top}
                  isLeaving={i > top}
                  isFirst={i === 0}
                />
              ))}
            </PaneDragContext>
          </Animated.View>
        </Animated.View>
      )}
    </View>
  );
}

/**
 * Moves the panes with their page, if it is one whose picture flies while the page itself stays
 * still.
 */
function useRise(route: AppPageRoute, height: number) {
  const { entering } = useRouteMotion();
  const moves = useReducedMotion() || route.transition !== 'flight';
  return moves ? 0 : entering.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
}

/** The panes to draw: the open ones, and behind them what has closed, for a while longer. */
function useDrawnPanes(panes: readonly AppPane[]): readonly AppPane[] {
  const [shown, setShown] = useState(panes);
  // Worked out while rendering, from the list shown before, so a pane that has just closed isn't
  // missing for a single frame.
  const leaving = shown.filter((pane) => !panes.includes(pane));
  const isLeaving = leaving.length > 0;
  useEffect(() => {
    // The last pane goes down with the split, which takes longer than a pane alone. Taken away
    // after 300 ms, it would vanish on its way.
    const wait = panes.length > 0 ? PANE_MS : SPLIT_MS;
    const timer = setTimeout(() => setShown(panes), isLeaving ? wait : 0);
    return () => clearTimeout(timer);
  }, [panes, isLeaving]);
  return [...panes, ...leaving];
}

function useDrag(drag: SplitDrag, height: number) {
  // Read through a ref, so a new screen height reaches the drag without new handlers.
  const latest = useRef(height);
  latest.current = height;
  return useMemo(() => {
    const read =
      (act: (finger: number, y: number) => void) =>
      ({ nativeEvent }: GestureResponderEvent) => {
        for (const { identifier, pageY } of nativeEvent.changedTouches) {
          act(Number(identifier), pageY);
        }
      };
    const end = read((finger) => drag.end(finger));
    return {
      onTouchStart: read((finger, y) => drag.start(finger, y)),
      onTouchMove: read((finger, y) => drag.move(finger, y, latest.current)),
      onTouchEnd: end,
      onTouchCancel: end,
      // All that browsers say when they scroll with the finger.
      onPointerCancel: () => drag.end(),
    };
  }, [drag]);
}

interface PaneViewProps {
  pane: AppPane;
  height: number;
  isCovered: boolean;
  /** It goes down, and shows the one that it lay over. */
  isLeaving: boolean;
  /** Comes with the split itself. */
  isFirst: boolean;
}

function PaneView({ pane, height, isCovered, isLeaving, isFirst }: PaneViewProps) {
  const { background } = usePalette();
  // Drawn once, and not with every step of its motion.
  const content = useMemo(() => pane.render(), [pane]);
  const [entry] = useState(() => new Animated.Value(isFirst ? 1 : 0));
  // Runs to 1 while a later pane lies over this one, which shrinks to 0.8 and fades only in the
  // last tenth of the way. It runs back when that pane leaves.
  const [cover] = useState(() => new Animated.Value(0));
  const box = useRef<ViewElement>(null);
  const isAway = isCovered || isLeaving;
  usePaneFocus(box, !isAway);
  useEffect(() => {
    move(entry, isLeaving ? 0 : 1, () => {
      pane.hasArrived = true;
    });
  }, [entry, pane, isLeaving]);
  useEffect(() => move(cover, isCovered ? 1 : 0), [cover, isCovered]);
  const between = (value: Animated.Value, from: number, to: number) =>
    value.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  return (
    <Animated.View
      ref={box}
      role="dialog"
      aria-hidden={isAway}
      {...closedWithZ}
      style={[
        styles.pane,
        {
          backgroundColor: background,
          // It stays to be seen until the next one lies over it.
          opacity: cover.interpolate({ inputRange: [0, 0.9, 1], outputRange: [1, 1, 0] }),
          transform: [
            // In pixels: phones can't move a view by a share of its size while they animate it.
            { translateY: between(entry, height, 0) },
            { scale: between(cover, 1, 0.8) },
          ],
          pointerEvents: isAway ? 'none' : 'auto',
        },
      ]}
    >
      <PaneContext value={pane}>
        <ErrorBoundary name={`pane ${pane.name}`}>
          <ClearOfBars top>{content}</ClearOfBars>
        </ErrorBoundary>
      </PaneContext>
    </Animated.View>
  );
}

/**
 * A new motion on the same value stops the one before, whose onEnd runs then too.
 */
function move(value: Animated.Value, toValue: number, onEnd?: () => void): void {
  const motion = { toValue, duration: PANE_MS, easing: PANE_CURVE, useNativeDriver: nativeDriver };
  Animated.timing(value, motion).start(onEnd);
}

const styles = StyleSheet.create({
  fill: { flex: 1, overflow: clipped },
  // A browser has to leave the finger to the drag, except where something scrolls.
  squeezed: { touchAction: 'none' } as object,
  pane: {
    ...StyleSheet.absoluteFill,
    overflow: clipped,
    borderTopLeftRadius: radius.md,
    borderTopRightRadius: radius.md,
  },
  rise: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  panes: { position: 'absolute', top: 0, left: 0, right: 0, overflow: clipped },
});
