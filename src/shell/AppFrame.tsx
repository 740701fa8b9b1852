import type { ReactNode } from 'react';
import {
  Dimensions,
  type LayoutChangeEvent,
  Platform,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import {
  initialWindowMetrics,
  type Metrics,
  SafeAreaProvider,
} from 'react-native-safe-area-context';
import { clipped } from '@/ui/layout/clipped';
import { setScreenSize } from '@/ui/layout/screenSize';
import { hideTooltip } from '@/ui/touch/tooltip';
import { START_BACKGROUND } from './start/StartViews';

const PORTRAIT_RATIO = 9 / 16;
const SMALLEST_WIDTH = 390;

/** Browsers measure their window only after the first drawing, which would be empty until then. */
const firstMetrics: Metrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, ...Dimensions.get('window') },
  insets: { top: 0, bottom: 0, left: 0, right: 0 },
};

/** A tooltip goes with the next touch, wherever that is. The touch is not for the frame. */
function seeTouch(): boolean {
  hideTooltip();
  return false;
}

/** Fills a phone. A wide browser window shows the app as a phone held upright in its middle. */
export function AppFrame({ children }: { children: ReactNode }) {
  const window = useWindowDimensions();
  const isWide = Platform.OS === 'web' && window.width > window.height;
  const width = Math.max(window.height * PORTRAIT_RATIO, SMALLEST_WIDTH);
  const measure = ({ nativeEvent }: LayoutChangeEvent) =>
    setScreenSize(nativeEvent.layout, nativeEvent.layout.x);
  return (
    <SafeAreaProvider initialMetrics={firstMetrics} style={styles.around}>
      <View
        role="main"
        onLayout={measure}
        onStartShouldSetResponderCapture={seeTouch}
        style={[styles.frame, isWide && { maxWidth: width }]}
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
