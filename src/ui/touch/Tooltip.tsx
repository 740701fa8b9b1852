/*
 * Shows a bubble with more about a thing. `Tooltip` waits for the gesture and hands its message to
 * `useTooltip`, while `TooltipHost` watches `currentTooltip`, measures itself and places the
 * bubble from the anchor's rectangle and its own.
 */
import { type ComponentRef, type ReactNode, useEffect, useRef, useState } from 'react';
import { type LayoutRectangle, StyleSheet, View, type ViewStyle } from 'react-native';
import { rootNavigator } from '@/routes/RouteNavigator';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from './Tappable';
import { currentTooltip, hideTooltip } from './tooltip';
import { useTooltip } from './useTooltip';

interface TooltipProps {
  /**
   * A function, so that the text is made at the gesture and not at each render.
   */
  message: () => string;
  /** The gesture that shows it. */
  trigger?: 'tap' | 'longPress';
  children: ReactNode;
}

/** Says more about what it holds, in a bubble above it. */
export function Tooltip({ message, trigger = 'longPress', children }: TooltipProps) {
  // The anchor needs a native view to measure, which is why the one below must not be collapsed.
  const { anchor, tell } = useTooltip();
  const show = () => tell(message());
  return (
    <Tappable
      pressColor="none"
      {...(trigger === 'tap' ? { onPress: show } : { onLongPress: show })}
    >
      <View ref={anchor} collapsable={false}>
        {children}
      </View>
    </Tappable>
  );
}

/** Where the bubble appears: above every page, sheet and dialog. */
export function TooltipHost() {
  const tooltip = useRefValue(currentTooltip);
  useSpokenText(tooltip?.message, tooltip);
  // A tooltip goes with the page that it belongs to.
  useEffect(() => rootNavigator.addListener(hideTooltip), []);
  const host = useRef<ComponentRef<typeof View>>(null);
  // Null until the first layout has been measured; no bubble is drawn before that, as it could not
  // be placed.
  const [frame, setFrame] = useState<LayoutRectangle | null>(null);
  const measure = () =>
    host.current?.measureInWindow((x, y, width, height) => setFrame({ x, y, width, height }));
  return (
    <View ref={host} onLayout={measure} style={styles.host}>
      {tooltip && frame && (
        <View style={[styles.row, placeBeside(tooltip.anchor, frame)]}>
          <View role="tooltip" style={styles.bubble}>
            {tooltip.title && (
              <AppText variant="bodySmall" weight={700} color="#ffffff">
                {tooltip.title}
              </AppText>
            )}
            {tooltip.message !== '' && (
              <AppText variant="bodySmall" color="#ffffff">
                {tooltip.message}
              </AppText>
            )}
          </View>
        </View>
      )}
    </View>
  );
}

/**
 * Keeps the row at least 200 wide when the anchor is near an edge, at the price of being off its
 * middle.
 */
const SMALLEST_HALF = 100;

/** Centered above its anchor, or below one at the top of the screen. */
function placeBeside(anchor: LayoutRectangle, frame: LayoutRectangle): ViewStyle {
  // The row reaches equally far to both sides of the anchor, up to the nearer edge. In a frame 360
  // wide, a middle of 120 gives left 0 and width 240. A middle of 300 leaves only 60, so half
  // becomes 100 and left is held at 160.
  const middle = anchor.x - frame.x + anchor.width / 2;
  const half = Math.max(Math.min(middle, frame.width - middle), SMALLEST_HALF);
  const left = Math.min(Math.max(middle - half, 0), frame.width - 2 * half);
  // Above the anchor the row is fixed by its bottom, so that it grows upwards however tall the
  // text is.
  const top = anchor.y - frame.y;
  return {
    left,
    width: 2 * half,
    ...(top > 64
      ? { bottom: frame.height - top + space.xs }
      : { top: top + anchor.height + space.xs }),
  };
}

/**
 * The host covers everything, so it must let touches through.
 */
const styles = StyleSheet.create({
  host: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  row: { position: 'absolute', alignItems: 'center', paddingHorizontal: space.sm },
  bubble: {
    borderRadius: radius.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    backgroundColor: 'rgba(0, 0, 0, 0.9)',
  },
});
