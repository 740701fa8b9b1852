/*
 * Fades a strip over the bottom of the page in and out as the store's back press timer starts and
 * ends. Whether it should show and whether it is mounted are kept apart, so that it can stay in
 * the tree while it fades out.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import type { ShellStore } from '@/services/shell/ShellStore';
import { nativeDriver } from '@/ui/motion/motion';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { space } from '@/ui/theme/spacing';

const FADE_MS = 200;
const TEXT = 'Press back again to close app';

/** Says that the next press of Back leads out of the app, for as long as that is so. */
export function BackToCloseBanner({ store }: { store: ShellStore }) {
  const shown = useReactive(() => store.backPressTimer.value !== null);
  useSpokenText(shown ? TEXT : undefined);
  // Turns true as soon as the strip is wanted, but false only when the fade to 0 has ended.
  const [drawn, setDrawn] = useState(false);
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (shown) setDrawn(true);
    const fade = Animated.timing(opacity, {
      toValue: shown ? 1 : 0,
      duration: FADE_MS,
      easing: Easing.bezier(0.35, 0.91, 0.33, 0.97),
      useNativeDriver: nativeDriver,
    });
    // A fade that is stopped reports `finished` as false, so a second Back press during the fade
    // out doesn't remove the strip.
    fade.start(({ finished }) => finished && !shown && setDrawn(false));
    return () => fade.stop();
  }, [shown, opacity]);
  if (!drawn) return null;
  return (
    <Animated.View role="status" style={[styles.strip, { opacity }]}>
      <AppText size={20} weight={700} color="#ffffff" align="center">
        {TEXT}
      </AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    padding: space.lg,
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
    pointerEvents: 'none',
  },
});
