import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorGrowl } from '@/core/errors';
import { toggleLikeInFeed } from '@/services/posts/likes';
import { HoldRecognizer, type Point } from '@/ui/touch/HoldRecognizer';
import { TapRecognizer } from '@/ui/touch/TapRecognizer';
import { tapWithoutFinger } from '@/ui/touch/tapWithoutFinger';
import { touchHandlers } from '@/ui/touch/touchHandlers';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { useHeartBursts } from './HeartBursts';
import { usePostPage } from './postPageScope';
import { showPostActionsSheet } from './showPostActionsSheet';

interface PostMediaGesturesProps {
  /** The name of a tap's action, for screen readers. */
  name?: string;
  /** Is told where across the page it was tapped, from 0 to 1. */
  onTap?: (across: number) => void;
  children: ReactNode;
}

/** A tap is the content's own; two of them like the post, and a long one offers everything else. */
export function PostMediaGestures({ name, onTap, children }: PostMediaGesturesProps) {
  const { post, feed } = usePostPage();
  const { burst, hearts } = useHeartBursts();
  const box = useRef<ViewElement>(null);

  const like = (x: number, y: number) => {
    if (!post.peek().allowsComments) return;
    burst(x, y);
    if (post.peek().userLike.peek()) return;
    toggleLikeInFeed(post, feed.context).catch((error) => showErrorGrowl(error));
  };
  const handlers = useTouches({
    onTap: (at) => onTap && box.current?.measureInWindow((x, _y, w) => onTap((at.x - x) / w)),
    onDoubleTap: (at) => box.current?.measureInWindow((x, y) => like(at.x - x, at.y - y)),
    onHold: () => void showPostActionsSheet(post, feed),
  });
  return (
    <View ref={box} {...handlers} style={styles.fill}>
      {children}
      {name !== undefined && <TapStandIn name={name} onPress={() => onTap?.(1)} />}
      {hearts}
    </View>
  );
}

/**
 * The tap for keyboards and screen readers. It lies over the content, which may have buttons of its
 * own, and lets fingers through.
 */
const TapStandIn = ({ name, onPress }: { name: string; onPress: () => void }) => (
  <View role="button" aria-label={name} {...tapWithoutFinger(onPress)} style={styles.standIn} />
);

interface TapListeners {
  onTap: (at: Point) => void;
  onDoubleTap: (at: Point) => void;
  onHold: () => void;
}

/** Tells a tap, a double one and a long one from each other. */
function useTouches({ onTap, onDoubleTap, onHold }: TapListeners) {
  const { taps, hold, handlers } = useMemo(() => {
    const taps = new TapRecognizer();
    const hold = new HoldRecognizer();
    return {
      taps,
      hold,
      handlers: touchHandlers({
        down(at) {
          taps.down(at);
          hold.down(at);
        },
        move(at) {
          taps.move(at);
          hold.move(at);
        },
        up() {
          taps.up();
          hold.reset();
        },
        reset() {
          taps.reset();
          hold.reset();
        },
        hold: hold.hold,
      }),
    };
  }, []);
  taps.listeners = { onTap, onDoubleTap };
  hold.onHold = () => {
    // The finger still has to leave, which would count as a tap.
    taps.reset();
    onHold();
  };
  useEffect(
    () => () => {
      taps.reset();
      hold.reset();
    },
    [taps, hold],
  );
  return handlers;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  standIn: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
