import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Ref } from '@/core/ref';
import type { Realm } from '@/models';
import { openPostEditorPage } from '@/pages/posts';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { AppIcon } from '@/ui/icons/AppIcon';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { floatingShadows } from '@/ui/theme/shadows';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

const SIZE = 56;
const MOVE_MS = 300;
const popIn = Easing.bezier(0.175, 0.885, 0.32, 1.275);
const shrinkAway = Easing.bezier(0.42, 0, 1, 1);

interface NewPostButtonProps {
  shown: boolean;
  /** Where the new post is to appear. */
  realm?: Ref<Realm>;
}

/** Floats over the corner of a page where people may post. */
export function NewPostButton({ shown, realm }: NewPostButtonProps) {
  const { biBg } = usePalette();
  const [scale] = useState(() => new Animated.Value(shown ? 1 : 0));
  const isStill = useReducedMotion();
  const bottom = useSafeAreaInsets().bottom + space.lg;
  const foot = usePageFoot(bottom, shown);
  useEffect(() => {
    const motion = Animated.timing(scale, {
      toValue: shown ? 1 : 0,
      duration: isStill ? 0 : MOVE_MS,
      easing: shown ? popIn : shrinkAway,
      useNativeDriver: nativeDriver,
    });
    motion.start();
    return () => motion.stop();
  }, [scale, shown, isStill]);
  return (
    <Animated.View
      {...foot}
      aria-hidden={!shown}
      style={[
        styles.place,
        { bottom, transform: [{ scale }] },
        { pointerEvents: shown ? 'auto' : 'none' },
      ]}
    >
      <Tappable
        aria-label="New post"
        disabled={!shown}
        onPress={() => void openPostEditorPage({ realm }, { transition: 'fadeIn' })}
        style={[styles.button, { backgroundColor: biBg }]}
      >
        <AppIcon name="add-box" size={24} color="biFg" />
      </Tappable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', right: space.lg },
  button: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: floatingShadows,
  },
});
