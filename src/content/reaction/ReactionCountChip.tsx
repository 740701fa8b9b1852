/*
 * Shows an emoji beside its count, as a chip that can be pressed. The chip reads its reaction
 * reactively and feeds the count to `useHop`, which returns an animated scale for the emoji alone,
 * so the number stays still. Whether `chosenId` is given switches between two ways of marking: a
 * border for the user's own reaction, or a filled background for the chosen one.
 */
import { useEffect, useRef } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ReactionCount } from '@/models';
import { formatCount, formatCountCompact } from '@/ui/format/counts';
import { AppImage } from '@/ui/image/AppImage';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface ReactionCountChipProps {
  reaction: Ref<ReactionCount>;
  /** Where one of several is looked at closely: that emoji's id. */
  chosenId?: number;
  emojiSize?: number;
  textSize?: number;
  onPress?: () => void;
  onLongPress?: () => void;
}

/** One emoji that people gave, and how many of them; it hops when somebody joins in. */
export function ReactionCountChip({
  reaction,
  chosenId,
  emojiSize = 16,
  textSize = 12,
  onPress,
  onLongPress,
}: ReactionCountChipProps) {
  const { accent, faint, biBg, biFg, surface } = usePalette();
  // The count is held at 1 or more, so a chip whose count drops to 0 while it is still on screen
  // reads 1.
  const { id, imgUrl, name, count, didReact } = useReactive(() => {
    const { id, imgUrl, prefix, shortName, count, didReact } = reaction.value;
    return { id, imgUrl, name: `:${prefix}${shortName}:`, count: Math.max(count, 1), didReact };
  });
  const scale = useHop(count);
  const isChosen = chosenId === id;
  // Any `chosenId`, even one that matches no chip, turns off the border for the user's own
  // reactions, so the two marks don't compete.
  const isOwn = chosenId === undefined && didReact;
  return (
    <Tappable
      aria-label={`${name} ${formatCount(count)}`}
      aria-pressed={didReact}
      disabled={!onPress && !onLongPress}
      onPress={onPress}
      onLongPress={onLongPress}
      pressColor={faint}
      style={[styles.chip, { borderColor: isOwn ? accent : 'transparent' }]}
    >
      <View style={[styles.inner, { backgroundColor: isChosen ? biBg : surface }]}>
        <Animated.View style={{ width: emojiSize, height: emojiSize, transform: [{ scale }] }}>
          <AppImage url={imgUrl} fit="contain" fallback={null} />
        </Animated.View>
        <AppText variant="labelSmall" size={textSize} color={isChosen ? biFg : 'foreground'}>
          {formatCountCompact(count)}
        </AppText>
      </View>
    </Tappable>
  );
}

/** Grows by half and shrinks back each time that the count goes up. */
function useHop(count: number) {
  const progress = useRef(new Animated.Value(0)).current;
  const last = useRef(count);
  // Set while a hop runs, so that quick increases don't restart it halfway.
  const isHopping = useRef(false);
  const isStill = useReducedMotion();
  useEffect(() => {
    const isMore = count > last.current;
    // Stored before the early return, so falls and skipped increases count too: going 3, 4, 3, 4
    // hops at both rises if the first hop has ended by then.
    last.current = count;
    if (!isMore || isHopping.current || isStill) return;
    isHopping.current = true;
    progress.setValue(0);
    const hop = { toValue: 1, duration: 300, useNativeDriver: nativeDriver };
    // The callback also runs when the animation is stopped early, so the flag can't stay set.
    Animated.timing(progress, hop).start(() => {
      isHopping.current = false;
    });
  }, [count, progress, isStill]);
  useEffect(() => () => progress.stopAnimation(), [progress]);
  // Progress 0 and 1 both give scale 1, so resetting to 0 before the next hop causes no jump; at
  // 0.25 the emoji stands at 1.25.
  return progress.interpolate({ inputRange: [0, 0.5, 1], outputRange: [1, 1.5, 1] });
}

const styles = StyleSheet.create({
  chip: { alignSelf: 'flex-start', borderWidth: 1.5, borderRadius: radius.sm },
  inner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingVertical: space.xs,
    paddingLeft: space.xs,
    paddingRight: 6,
    borderRadius: radius.sm * 0.75,
  },
});
