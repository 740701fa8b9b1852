/*
 * Draws all frames of a sequence on top of each other as hidden images and makes one of them
 * visible at a time. The player's slot says which; a listener writes the change straight to the
 * elements, so a new frame costs no render. The player is watched only while the sprite is on
 * screen and reduced motion is off.
 */
import { useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { assetAddress } from '@/ui/assets/assetSource';
import { tryAgainOnline } from '@/ui/image/tryAgainOnline';
import { useReducedMotion } from '@/ui/motion/motion';
import { useIsOnScreen } from '@/ui/visibility/useIsOnScreen';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { SpritePlayer } from './SpritePlayer';
import type { SpriteProps } from './spriteProps';

/**
 * The same with bare elements, whose frames change beside React: a post full of charged stickers has
 * dozens of them.
 */
export function Sprite({ sequence, player, size, align = 'center', style }: SpriteProps) {
  const own = useMemo(() => new SpritePlayer([sequence]), [sequence]);
  // A player that is handed in lets several sprites run in step; without one, the sprite follows
  // its own.
  const playing = player ?? own;
  const box = useRef<ViewElement>(null);
  const isOnScreen = useIsOnScreen(box);
  const isStill = useReducedMotion();
  useEffect(() => {
    // What `watch` returns serves as the cleanup, so the watch ends when the sprite leaves the
    // screen or changes its player.
    if (isOnScreen && !isStill) return playing.watch();
  }, [playing, isOnScreen, isStill]);
  useEffect(() => {
    // The children stand in the order of `sequence.frames`, so a slot is also an index into this
    // list.
    const frames = [...((box.current as unknown as HTMLElement | null)?.children ?? [])];
    let shown: Element | undefined;
    const turn = () => {
      if (shown instanceof HTMLElement) shown.style.visibility = 'hidden';
      // A slot beyond the last frame gives undefined, and then no frame is shown.
      shown = frames[playing.slot.peek()];
      // `inherit` and not `visible`, which would show the frame even inside a hidden ancestor.
      if (shown instanceof HTMLElement) shown.style.visibility = 'inherit';
    };
    // The images all start out hidden, so the current one has to be shown without waiting for the
    // first change.
    turn();
    return playing.slot.addListener(turn);
  }, [playing]);

  // `visibility` stays `hidden` in each render. React writes only the styles that differ from the
  // last render, so it leaves alone what the listener has set.
  return (
    <View
      ref={box}
      aria-hidden
      style={[size ? { width: size, height: size } : styles.fill, styles.untouchable, style]}
    >
      {sequence.frames.map((frame) => (
        <img
          key={assetAddress(frame)}
          src={assetAddress(frame)}
          alt=""
          onError={tryAgainOnline}
          style={{
            position: 'absolute',
            width: '100%',
            height: '100%',
            objectFit: 'contain',
            objectPosition: align,
            visibility: 'hidden',
          }}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { width: '100%', height: '100%' },
  untouchable: { pointerEvents: 'none' },
});
