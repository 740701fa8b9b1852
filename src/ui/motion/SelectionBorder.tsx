/*
 * Draws a row of equally wide bars, the selected one thicker and in its own color, and presents it
 * to screen readers as one image. When `selected` changes, the bars concerned glide to their new
 * heights, while their colors change at once.
 */
import { useEffect, useRef } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import type { Color } from '@/core/color';
import { spokenAs } from '@/ui/text/spokenAs';
import { space } from '@/ui/theme/spacing';
import { easeOutExpo, useReducedMotion } from './motion';

interface SelectionBorderProps {
  count: number;
  selected: number;
  color: Color;
  selectedColor: Color;
  /** How thick the bar of the shown page is; the others are half as thick. */
  thickness?: number;
  gap?: number;
}

/** Which of several pages is shown; nothing for a single one. */
export function SelectionBorder({ count, selected, ...look }: SelectionBorderProps) {
  const { color, selectedColor, thickness = 3, gap = space.xs } = look;
  if (count <= 1) return null;
  // `selected` counts from 0, so 0 of 3 is read as "Page 1 of 3".
  return (
    <View
      {...spokenAs('img', `Page ${selected + 1} of ${count}`)}
      style={[styles.row, { height: thickness, gap }]}
    >
      {Array.from({ length: count }, (_, index) => (
        <Bar
          // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
          key={index}
          height={index === selected ? thickness : thickness / 2}
          color={index === selected ? selectedColor : color}
        />
      ))}
    </View>
  );
}

function Bar({ height, color }: { height: number; color: Color }) {
  // Starts at its height, so nothing moves on mounting; only later changes are animated.
  const animated = useRef(new Animated.Value(height)).current;
  const isStill = useReducedMotion();
  useEffect(() => {
    // A duration of 0 makes the bar jump to its height.
    const duration = isStill ? 0 : 500;
    const grow = { toValue: height, duration, easing: easeOutExpo, useNativeDriver: false };
    Animated.timing(animated, grow).start();
  }, [animated, height, isStill]);
  return (
    <Animated.View
      style={[styles.bar, { height: animated, backgroundColor: color, borderRadius: height }]}
    />
  );
}

/**
 * The row keeps the full thickness and bars stand on its lower edge, so they grow upwards without
 * moving the page.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end' },
  bar: { flex: 1 },
});
