import { type ReactNode, useSyncExternalStore } from 'react';
import { Dimensions, type LayoutChangeEvent, Platform, StyleSheet, View } from 'react-native';
import {
  initialWindowMetrics,
  type Metrics,
  SafeAreaProvider,
} from 'react-native-safe-area-context';
import { isLargeScreen } from '@/platform/orientation';
import { mayTurn } from '@/services/device/OrientationService';
import { clipped } from '@/ui/layout/clipped';
import { setScreenSize } from '@/ui/layout/screenSize';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { hideTooltip } from '@/ui/touch/tooltip';
import { START_BACKGROUND } from './start/StartViews';

const PORTRAIT_RATIO = 9 / 16;
const SMALLEST_WIDTH = 390;

/** Browsers measure their window only after the first drawing, which would be empty until then. */
const firstMetrics: Metrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, ...Dimensions.get('window') },
  insets: { top: 0, bottom: 0, left: 0, right: 0 },
};

/** Hides the tooltip at the next touch anywhere, and leaves the touch to others. */
function seeTouch(): boolean {
  hideTooltip();
  return false;
}

/** With the part that a keyboard covers, which React Native leaves out in browsers. */
function windowSize() {
  if (Platform.OS !== 'web') return Dimensions.get('window');
  const { clientWidth: width, clientHeight: height } = document.documentElement;
  return { width, height };
}

/**
 * The width of the frame in a wide window, as a number: browsers also report a size that hasn't
 * changed, and then nothing is drawn again.
 */
function widestFrame(): number | undefined {
  const { width, height } = windowSize();
  const isWide = width > height && isLargeScreen();
  return isWide ? Math.max(height * PORTRAIT_RATIO, SMALLEST_WIDTH) : undefined;
}

function onResize(listener: () => void): () => void {
  const subscription = Dimensions.addEventListener('change', listener);
  return () => subscription.remove();
}

/**
 * Fills a phone. A wide browser window, or a tablet held sideways, shows the app as a phone held
 * upright in its middle; only a video may have all of the tablet.
 */
export function AppFrame({ children }: { children: ReactNode }) {
  const upright = useSyncExternalStore(onResize, widestFrame);
  const maxWidth = useRefValue(mayTurn) ? undefined : upright;
  const measure = ({ nativeEvent }: LayoutChangeEvent) => setScreenSize(nativeEvent.layout);
  return (
    <SafeAreaProvider initialMetrics={firstMetrics} style={styles.around}>
      <View
        role="main"
        onLayout={measure}
        onStartShouldSetResponderCapture={seeTouch}
        style={[styles.frame, { maxWidth }]}
      >
        {children}
      </View>
    </SafeAreaProvider>
  );
}

const styles = StyleSheet.create({
  around: { flex: 1, alignItems: 'center', backgroundColor: '#000000' },
  // Seen for a moment, between the start and the first page.
  frame: { flex: 1, width: '100%', overflow: clipped, backgroundColor: START_BACKGROUND },
});
