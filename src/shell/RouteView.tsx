import { memo, type ReactNode, type RefObject, useRef } from 'react';
import { Animated, Platform, StyleSheet, View } from 'react-native';
import { AppPageRoute, type AppRoute, ModalRoute } from '@/routes/AppRoute';
import { RouteContext, requestClose } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { AppButton } from '@/ui/button/AppButton';
import { useReducedMotion } from '@/ui/motion/motion';
import { useRouteMotion } from '@/ui/motion/routeMotion';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ErrorBoundary, FailedLine } from '@/ui/states/ErrorBoundary';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { closedWithZ, useHeldFocus, useReadingStart, type ViewElement } from './heldFocus';
import { PageScreen } from './PageScreen';
import { SplitView } from './split/SplitView';
import { drawTransition } from './transitions';

/** One open page, sheet or dialog with the motion that brings it in and out. */
export const RouteView = memo(function RouteView({ route }: { route: AppRoute }) {
  const box = useRef<ViewElement>(null);
  return (
    <RouteContext value={route}>
      {route instanceof AppPageRoute ? (
        <PageMotion route={route} box={box}>
          <SplitView route={route}>
            <PageScreen route={route} />
          </SplitView>
        </PageMotion>
      ) : (
        route instanceof ModalRoute && <ModalMotion route={route} box={box} />
      )}
      {/* Last, since the content must be there before it can take the focus. */}
      <HeldFocus route={route} box={box} />
    </RouteContext>
  );
});

/** Apart, so that a page isn't drawn again whenever something opens or closes above it. */
function HeldFocus({ route, box }: MotionProps<AppRoute>) {
  const isOnTop = useReactive(() => rootNavigator.current === route);
  useHeldFocus(box, isOnTop);
  useReadingStart(route, box, isOnTop);
  return null;
}

interface MotionProps<Route> {
  route: Route;
  box: RefObject<ViewElement | null>;
}

function PageMotion({ route, box, children }: MotionProps<AppPageRoute> & { children: ReactNode }) {
  const motion = useRouteMotion();
  const { page, clip } = drawTransition(route, motion, useReducedMotion());
  return (
    <Animated.View style={[styles.frame, clip]}>
      <Animated.View
        ref={box}
        {...closedWithZ}
        style={[styles.fill, page]}
        // The phone moves a still picture of the page; one that scrolls would be drawn twice.
        renderToHardwareTextureAndroid={route.allowSnapshot && motion.isMoving}
      >
        {children}
      </Animated.View>
    </Animated.View>
  );
}

/**
 * Sheets rise by their own height over a dimmed page; dialogs and overlays fade in and dim for
 * themselves.
 */
function ModalMotion({ route, box }: MotionProps<ModalRoute>) {
  const { entering } = useRouteMotion();
  const away = entering.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  const rise = Animated.multiply(away, route.shownHeight);
  const isSheet = route.kind === 'sheet';
  const isStill = useReducedMotion();
  const motion =
    isSheet && !isStill ? { transform: [{ translateY: rise }] } : { opacity: entering };
  return (
    <>
      {isSheet && (
        <Animated.View
          style={[
            StyleSheet.absoluteFill,
            route.leavesPageBright ? styles.veil : styles.barrier,
            { opacity: entering },
          ]}
        />
      )}
      <Animated.View
        ref={box}
        role="dialog"
        aria-modal
        {...closedWithZ}
        style={[styles.fill, motion]}
      >
        <ErrorBoundary
          name={route.name ?? route.kind}
          fallback={(retry) => <FailedModal route={route} onRetry={retry} />}
        >
          <ModalContent route={route} />
        </ErrorBoundary>
      </Animated.View>
    </>
  );
}

/** Drawn once, and not with every step of its motion. */
const ModalContent = memo(({ route }: { route: ModalRoute }) => route.render(route));

/**
 * A sheet or dialog that failed to draw, with a way to close it: its own may have failed with it.
 * The frame of dialogs is loaded with the first one.
 */
function FailedModal({ route, onRetry }: { route: ModalRoute; onRetry: () => void }) {
  const { background } = usePalette();
  return (
    <View style={styles.failed}>
      <View style={[styles.card, { backgroundColor: background }]}>
        <FailedLine onRetry={onRetry} />
        <AppButton label="Close" onPress={() => requestClose(route)} style={styles.close} />
      </View>
    </View>
  );
}

/**
 * Browsers make a covered page inert, so nothing has to lie between it and the fingers, and the
 * first tap after a sheet was closed arrives while that is still on its way out.
 */
const behindSheet = Platform.OS === 'web' ? 'none' : 'auto';

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // A browser takes no touches for a page that leaves, nor may its frame keep them from the next.
  frame: { flex: 1, pointerEvents: 'box-none' },
  barrier: { backgroundColor: 'rgba(0, 0, 0, 0.8667)', pointerEvents: behindSheet },
  failed: {
    flex: 1,
    justifyContent: 'center',
    padding: space.xl,
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
  },
  card: { padding: space.md, borderRadius: radius.md },
  close: { alignSelf: 'flex-end' },
  veil: { backgroundColor: 'rgba(0, 0, 0, 0.25)', pointerEvents: behindSheet },
});
