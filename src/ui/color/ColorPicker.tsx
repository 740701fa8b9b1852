/*
 * Lets a color be chosen by finger, arrow keys or screen reader, and keeps it in the caller's
 * `Ref<Hsv>`. Hue runs from 0 to 359, saturation and value from 0 to 1. Each kind of input ends in
 * `change`, which clamps and writes the ref; the picker reads the ref through `useRefValue` and
 * places its thumbs by it. `TouchArea` knows nothing of colors: it turns touches into fractions of
 * its own size and keys into calls of the given steps.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { memo, type ReactNode, useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View, type ViewProps } from 'react-native';
import { colorOfHsv, type Hsv } from '@/core/color';
import type { Ref } from '@/core/ref';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { adjustable } from '@/ui/text/spokenValue';
import { space } from '@/ui/theme/spacing';
import { keepsFinger } from '@/ui/touch/keepsFinger';
import { useOwnSwipes } from '@/ui/touch/useOwnSwipes';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** Finds a color with a finger: its shade on an area, its hue on a line below. */
export function ColorPicker({ color }: { color: Ref<Hsv> }) {
  const [hue, saturation, value] = useRefValue(color);
  const shown = colorOfHsv([hue, saturation, value]);
  // The keys 0, 1 and 2 are hue, saturation and value; what is left out keeps its present number.
  // It reads with `peek` and not from the rendered values, so that two events before the next
  // render add up. All three are clamped here, so callers may pass numbers beyond the range.
  const change = (next: Partial<Record<0 | 1 | 2, number>>) => {
    const [h, s, v] = color.peek();
    color.set([within(next[0] ?? h, 359), within(next[1] ?? s), within(next[2] ?? v)]);
  };
  const saturate = () => change({ 1: color.peek()[1] + STEP });
  const fade = () => change({ 1: color.peek()[1] - STEP });
  return (
    <View style={styles.picker}>
      <TouchArea
        name="Shade"
        now={Math.round(value * 100)}
        text={`${shown}, ${Math.round(saturation * 100)}% saturation`}
        actions={{ 'More saturation': saturate, 'Less saturation': fade }}
        steps={{
          ArrowRight: saturate,
          ArrowLeft: fade,
          // Up and down change the value, which is also what a screen reader's increment and
          // decrement do. That is why saturation needs the two named actions above.
          ArrowUp: () => change({ 2: color.peek()[2] + STEP }),
          ArrowDown: () => change({ 2: color.peek()[2] - STEP }),
        }}
        onTouch={(x, y) => change({ 1: x, 2: 1 - y })}
        style={[styles.area, { backgroundColor: colorOfHsv([hue, 1, 1]) }]}
      >
        <Shades />
        <Thumb x={saturation} y={1 - value} color={shown} />
      </TouchArea>
      <TouchArea
        name="Hue"
        now={Math.round(hue)}
        max={359}
        steps={{
          // The hue stops at its ends and doesn't wrap around: 357 + 6 is clamped to 359, not
          // turned into 3.
          ArrowUp: () => change({ 0: color.peek()[0] + HUE_STEP }),
          ArrowRight: () => change({ 0: color.peek()[0] + HUE_STEP }),
          ArrowDown: () => change({ 0: color.peek()[0] - HUE_STEP }),
          ArrowLeft: () => change({ 0: color.peek()[0] - HUE_STEP }),
        }}
        onTouch={(x) => change({ 0: x * 359 })}
        style={styles.line}
      >
        <Hues />
        <Thumb x={hue / 359} y={0.5} color={colorOfHsv([hue, 1, 1])} />
      </TouchArea>
    </View>
  );
}

/**
 * Twenty steps cross the whole range of saturation or value. The components above use these
 * constants only when they run, after the module has been evaluated.
 */
const STEP = 0.05;
const HUE_STEP = 6;

const within = (value: number, max = 1) => Math.min(Math.max(value, 0), max);

interface TouchAreaProps extends Pick<ViewProps, 'style'> {
  name: string;
  /**
   * Spoken as the present position between 0 and `max`, so it has to be in the same unit: percent
   * for the shade, degrees for the hue.
   */
  now: number;
  max?: number;
  text?: string;
  /** The steps for the arrow keys and the gestures of screen readers. */
  steps: Record<'ArrowUp' | 'ArrowDown' | 'ArrowLeft' | 'ArrowRight', () => void>;
  /** Further actions for screen readers on phones, whose gestures only go up and down. */
  actions?: Record<string, () => void>;
  /** Hears how far across and down the finger is, from 0 to 1 and beyond. */
  onTouch: (x: number, y: number) => void;
  children: ReactNode;
}

/**
 * One adjustable control for both areas. The owner supplies what is spoken and what each step
 * does; this part handles focus, keys, accessibility actions and the geometry of touches.
 */
function TouchArea(props: TouchAreaProps) {
  const { name, now, max = 100, text, steps, actions, onTouch, style, children } = props;
  // Looked up by action name. `actions` comes last, so an entry called `increment` or `decrement`
  // would replace the arrow's step.
  const spoken = { increment: steps.ArrowUp, decrement: steps.ArrowDown, ...actions };
  const box = useRef<ViewElement>(null);
  useOwnSwipes(box, () => true, { scrollersFirst: false });
  // A plain object that lasts through all renders and is changed in place, since nothing drawn
  // depends on it. The size starts at 1 so that there is no division by zero before the first
  // layout.
  const place = useRef({ left: 0, top: 0, width: 1, height: 1 }).current;
  // With the area's left edge at 20 and a width of 300, a finger at 170 gives 0.5. Past the edges
  // the result is below 0 or above 1.
  const follow = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) =>
    onTouch((pageX - place.left) / place.width, (pageY - place.top) / place.height);
  return (
    <View
      ref={box}
      accessible
      {...adjustable}
      aria-label={name}
      aria-valuemin={0}
      aria-valuemax={max}
      aria-valuenow={now}
      aria-valuetext={text}
      tabIndex={0}
      onKeyDown={({ nativeEvent: { key } }: { nativeEvent: { key: string } }) =>
        steps[key as keyof typeof steps]?.()
      }
      accessibilityActions={[
        { name: 'increment' },
        { name: 'decrement' },
        ...Object.keys(actions ?? {}).map((label) => ({ name: label, label })),
      ]}
      onAccessibilityAction={({ nativeEvent }) =>
        spoken[nativeEvent.actionName as keyof typeof spoken]?.()
      }
      onLayout={({ nativeEvent: { layout } }) => {
        // Only the size is taken from here: a layout's x and y count from the parent, while
        // touches are compared in page coordinates.
        place.width = layout.width;
        place.height = layout.height;
      }}
      onStartShouldSetResponder={() => true}
      {...keepsFinger((event) => {
        // The page position less the position within the area is the area's corner on the page. It
        // is taken anew at each touch, as the page may have scrolled since the last one. This has
        // to happen before `follow`, which reads it.
        const { pageX, pageY, locationX, locationY } = event.nativeEvent;
        place.left = pageX - locationX;
        place.top = pageY - locationY;
        follow(event);
      })}
      onResponderMove={follow}
      style={style}
    >
      <View style={styles.inside}>{children}</View>
    </View>
  );
}

/** White on the left, black below. Drawn once, since every move of the finger draws the picker. */
const Shades = memo(() => (
  <>
    <LinearGradient
      colors={['#ffffff', '#ffffff00']}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 0 }}
      style={styles.shades}
    />
    <LinearGradient colors={['#00000000', '#000000']} style={styles.shades} />
  </>
));

/**
 * Seven stops, 60 degrees apart, with red at both ends because the hue is a circle.
 */
const Hues = memo(() => (
  <LinearGradient
    colors={['#ff0000', '#ffff00', '#00ff00', '#00ffff', '#0000ff', '#ff00ff', '#ff0000']}
    start={{ x: 0, y: 0 }}
    end={{ x: 1, y: 0 }}
    style={[styles.shades, styles.hues]}
  />
));

/**
 * `x` and `y` are shares of the area. The negative margins in the style put the thumb's center on
 * that point, so at an edge half of it hangs over.
 */
const Thumb = ({ x, y, color }: { x: number; y: number; color: string }) => (
  <View
    style={[styles.thumb, { left: `${x * 100}%`, top: `${y * 100}%`, backgroundColor: color }]}
  />
);

/**
 * Also the height of the hue line, so the thumb fits it exactly.
 */
const THUMB = 28;

const styles = StyleSheet.create({
  picker: { width: '85%', alignSelf: 'center', gap: space.xl },
  area: { aspectRatio: 1 / 0.7, borderRadius: 2 },
  line: { height: THUMB, justifyContent: 'center' },
  /** Touches count from the edges of the area, not from what lies in it. */
  inside: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  shades: { ...StyleSheet.absoluteFill, borderRadius: 2 },
  hues: { top: 8, bottom: 8, borderRadius: 6 },
  thumb: {
    position: 'absolute',
    width: THUMB,
    height: THUMB,
    marginLeft: -THUMB / 2,
    marginTop: -THUMB / 2,
    borderRadius: THUMB / 2,
    borderWidth: 3,
    borderColor: '#ffffff',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.5)',
  },
});
