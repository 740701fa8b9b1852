/*
 * Measures the box its children take up, throws random pieces of paper into it and lets each run
 * its own looping animation. Layout fills `box`, a changed `box` or `colors` makes new pieces, and
 * `isFalling` starts or stops them together. Before the first layout the height is 0 and there is
 * no paper.
 */
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, Easing, type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import type { Color } from '@/core/color';
import { useIsOnScreen } from '@/ui/visibility/useIsOnScreen';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { nativeDriver, useReducedMotion } from './motion';

const confettiColors: readonly Color[] = ['#fbc02d', '#e65100', '#1e90ff'];

/** One piece of paper for so much of the width. */
const WIDTH_OF_ONE = 5.5;

type ConfettiPosition = 'over' | 'under';

interface Box {
  width: number;
  height: number;
}

interface ConfettiViewProps {
  position?: ConfettiPosition;
  colors?: readonly Color[];
  children: ReactNode;
}

/** Lets paper fall behind its content, or in front of it. */
export function ConfettiView({
  position = 'under',
  colors = confettiColors,
  children,
}: ConfettiViewProps) {
  const [box, setBox] = useState<Box>({ width: 0, height: 0 });
  const view = useRef<ViewElement>(null);
  const isStill = useReducedMotion();
  // When this turns false the pieces stay drawn but stop moving; with reduced motion they hang
  // scattered at their starting points.
  const isFalling = useIsOnScreen(view) && !isStill;
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setBox({ width: layout.width, height: layout.height });
  // Pieces are random, so without the memo each render would throw new ones. Callers should pass a
  // `colors` array that keeps its identity, for the same reason.
  const pieces = useMemo(() => throwPieces(box, colors), [box, colors]);
  const layer = (
    <View aria-hidden style={styles.layer}>
      {pieces.map((piece) => (
        <FallingPiece key={piece.id} piece={piece} isFalling={isFalling} />
      ))}
    </View>
  );
  return (
    <View ref={view} onLayout={measure}>
      {position === 'under' && layer}
      {children}
      {position === 'over' && layer}
    </View>
  );
}

/** Each falls in its own time, from just above the box to just below it, again and again. */
function FallingPiece({ piece, isFalling }: { piece: Piece; isFalling: boolean }) {
  const progress = useRef(new Animated.Value(piece.start)).current;

  useEffect(() => {
    if (!isFalling) return;
    const fall = (part: number) =>
      Animated.timing(progress, {
        toValue: 1,
        duration: piece.duration * part,
        easing: Easing.linear,
        useNativeDriver: nativeDriver,
        isInteraction: false,
      });
    progress.setValue(piece.start);
    // The first fall covers only what is left of the way, at the same speed: with `start` 0.25 and
    // a duration of 3000 it takes 2250 ms, and then full falls of 3000 ms repeat.
    const first = fall(1 - piece.start);
    const onwards = Animated.loop(fall(1));
    first.start(({ finished }) => {
      // `stop()` calls this too, with `finished` false; going on here would start the loop after
      // the cleanup.
      if (!finished) return;
      progress.setValue(0);
      onwards.start();
    });
    return () => {
      first.stop();
      onwards.stop();
    };
  }, [isFalling, piece, progress]);

  const between = (from: number | string, to: number | string) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] as string[] });
  return (
    <Animated.View
      style={{
        position: 'absolute',
        left: piece.left,
        width: piece.size,
        height: piece.size * 0.4,
        backgroundColor: piece.color,
        opacity: piece.strength,
        transform: [
          { translateY: between(-piece.size, piece.bottom) },
          { rotate: between(`${piece.angle}deg`, `${piece.endAngle}deg`) },
        ],
      }}
    />
  );
}

type Piece = ReturnType<typeof throwPiece>;

/**
 * Counts on over all throws, so new pieces get new keys and mount afresh, with `progress` at their
 * own `start`.
 */
let lastId = 0;

function throwPieces(box: Box, colors: readonly Color[]): Piece[] {
  // A box 330 wide gets 60 pieces.
  const count = box.height > 0 ? Math.round(box.width / WIDTH_OF_ONE) : 0;
  return Array.from({ length: count }, () => throwPiece(box, colors));
}

function throwPiece(box: Box, colors: readonly Color[]) {
  const { random } = Math;
  const size = 3 + 7 * random();
  return {
    id: ++lastId,
    size,
    left: random() * box.width,
    bottom: box.height + size,
    strength: Math.min(random() + 0.5, 1),
    angle: random() * 360,
    endAngle: random() * 2000 - 1000,
    color: colors[Math.floor(random() * colors.length)],
    duration: 2000 + random() * 2000,
    start: random(),
  };
}

/**
 * Touches pass through to the content even when the paper lies over it, and pieces are cut off at
 * the edges of the box.
 */
const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
});
