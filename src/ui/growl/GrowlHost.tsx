/*
 * Draws the growl held in `currentGrowl` and lets it fade out after that has turned null.
 * `CurrentGrowl` keeps the last growl in its own state and hands it to `GrowlCard` with `visible`
 * false, until the card reports through `onLeft` that its fade is over. A tap, a drag and the
 * timer all end in `hideGrowl`, so that they share this one way out.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AboveKeyboard } from '@/ui/layout/AboveKeyboard';
import { easeOutExpo, nativeDriver } from '@/ui/motion/motion';
import { useDragAway } from '@/ui/motion/useDragAway';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { liveInBrowsers, useSpokenText } from '@/ui/text/useSpokenText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { shownFootHeight } from './pageFoot';
import { currentGrowl, type Growl, hideGrowl } from './showGrowlSnackbar';

/**
 * Where growls appear: above every page, sheet and dialog. A keyboard covers the system's own bar, so
 * that they need no room for both.
 */
export function GrowlHost() {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.layer, { paddingBottom: bottom }]}>
      <AboveKeyboard>
        <CurrentGrowl />
      </AboveKeyboard>
    </View>
  );
}

/** Apart, since browsers lay out the page whenever `AboveKeyboard` is drawn again. */
function CurrentGrowl() {
  const growl = useRefValue(currentGrowl);
  const [leaving, setLeaving] = useState<Growl | null>(null);
  // A new growl wins over a leaving one at once. Its other `id` makes a new card, so the old one
  // goes without a fade and the new one rises from the start.
  const shown = growl ?? leaving;
  useEffect(() => {
    if (growl) setLeaving(growl);
  }, [growl]);
  const { bottom } = useSafeAreaInsets();
  const floor = useReactive(shownFootHeight);
  // The layer above has already kept `bottom` free, so only the rest of the foot counts. With a
  // foot of 64 and an inset of 34 that adds 30; with no foot the difference is negative and counts
  // as 0.
  const paddingBottom = Math.max(floor - bottom, 0) + space.md;
  return (
    <View {...liveInBrowsers} style={[styles.host, { paddingBottom }]}>
      {shown && (
        <GrowlCard
          key={shown.id}
          growl={shown}
          visible={growl !== null}
          onLeft={() => setLeaving(null)}
        />
      )}
    </View>
  );
}

interface GrowlCardProps {
  growl: Growl;
  visible: boolean;
  onLeft: () => void;
}

function GrowlCard({ growl, visible, onLeft }: GrowlCardProps) {
  const palette = usePalette();
  useSpokenText(growl.message);
  const presence = useRef(new Animated.Value(0)).current;
  // `onLeft` is a new function at each drawing. Read through a ref, it stays out of the effect's
  // dependencies, where it would start the motion again.
  const left = useRef(onLeft);
  left.current = onLeft;
  useEffect(() => {
    const motion = Animated.timing(presence, {
      toValue: visible ? 1 : 0,
      duration: 250,
      easing: easeOutExpo,
      useNativeDriver: nativeDriver,
    });
    // A motion that is stopped reports `finished` as false, so only a fade that ran to its end
    // drops the card.
    motion.start(({ finished }) => {
      if (finished && !visible) left.current();
    });
    return () => motion.stop();
  }, [visible, presence]);
  const drag = useDragAway({ axis: 'y', towards: 1, size: 96, onAway: () => hideGrowl(growl) });
  const rise = presence.interpolate({ inputRange: [0, 1], outputRange: [space.xl, 0] });
  const content = (
    <>
      <View
        style={[
          styles.bar,
          { backgroundColor: growl.type === 'success' ? palette.accent : palette.notice },
        ]}
      />
      {growl.content ?? <AppText>{growl.message}</AppText>}
    </>
  );
  const look = [styles.card, { backgroundColor: palette.background, borderColor: palette.faint }];
  return (
    <Animated.View
      role={growl.type === 'error' ? 'alert' : 'status'}
      {...drag.handlers}
      style={{
        opacity: presence,
        transform: [{ translateY: rise }, { translateY: drag.offset }],
      }}
    >
      {growl.onTap ? (
        <Tappable
          style={look}
          onPress={() => {
            // If the tap shows another growl, `hideGrowl` finds that this one is no longer current
            // and leaves the new one alone.
            growl.onTap?.();
            hideGrowl(growl);
          }}
        >
          {content}
        </Tappable>
      ) : (
        <View style={look}>{content}</View>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  host: {
    flex: 1,
    justifyContent: 'flex-end',
    paddingHorizontal: space.lg,
    pointerEvents: 'box-none',
  },
  card: {
    borderRadius: radius.sm,
    borderWidth: 1,
    paddingLeft: 20,
    paddingTop: space.md,
    paddingRight: space.lg,
    paddingBottom: space.md,
    boxShadow: '0 2px 8px 0 rgba(0, 0, 0, 0.5)',
    overflow: 'hidden',
  },
  bar: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
});
