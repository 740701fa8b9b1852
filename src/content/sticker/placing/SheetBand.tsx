import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { cubicBezier } from 'react-native-reanimated';
import { contrastingForeground } from '@/core/color';
import { StickerService } from '@/services/stickers/StickerService';
import { useReducedMotion } from '@/ui/motion/motion';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { ChargeOrbs } from '../ChargeOrbs';
import { StickersRow } from '../StickersRow';
import type { PlacementRun } from './PlacementRun';
import { WhileOut } from './WhileOut';

export const BAND_HEIGHT = 32;

/**
 * Stands on the sheet. First it shows what lies on the page already; once a sticker is out, it asks
 * for support where a charged one would give some, with the user's charge above it.
 */
export function SheetBand({ run }: { run: PlacementRun }) {
  const { surface } = usePalette();
  const { rootTarget } = run.scope;
  const acceptsCharged = useReactive(() => rootTarget.acceptsCharged);
  return (
    <View style={styles.place}>
      {acceptsCharged && (
        <WhileOut run={run} style={styles.layer}>
          <Promotion run={run} />
        </WhileOut>
      )}
      <WhileOut run={run} not style={[styles.layer, { backgroundColor: surface }]}>
        <StickersRow
          target={rootTarget}
          style={styles.chips}
          onLeave={() => run.closePlacement()}
        />
      </WhileOut>
    </View>
  );
}

function Promotion({ run }: { run: PlacementRun }) {
  const { accent } = usePalette();
  const isDragging = useComputed(() => run.dragged.value !== null);
  const [isExpanded, setExpanded] = useState(false);
  return (
    <>
      <ChargeStrip isShown={isDragging || isExpanded} />
      <Tappable
        aria-label="Support your favorite creators with charged stickers!"
        aria-expanded={isExpanded}
        onPress={() => setExpanded(!isExpanded)}
        style={[styles.band, { backgroundColor: accent }]}
      >
        <AppText
          size={12}
          weight={700}
          align="center"
          numberOfLines={1}
          color={contrastingForeground(accent)}
        >
          Support your favorite creators with charged stickers!
        </AppText>
      </Tappable>
    </>
  );
}

/** The user's charge, and what a sticker takes of it. It slides out from behind the band. */
function ChargeStrip({ isShown }: { isShown: boolean }) {
  const { surface } = usePalette();
  const isStill = useReducedMotion();
  const cost = useRefValue(StickerService.instance.chargeCost);
  return (
    <Animated.View
      aria-hidden={!isShown}
      style={[
        styles.strip,
        { backgroundColor: surface, transform: [{ translateY: isShown ? -BAND_HEIGHT : 0 }] },
        { transitionProperty: 'transform', transitionDuration: isStill ? 0 : 250 },
        { transitionTimingFunction: cubicBezier(0.455, 0.03, 0.515, 0.955) },
      ]}
    >
      <View style={styles.orbs}>
        <ChargeOrbs size={20} />
      </View>
      <AppText size={12} color="fgMuted">{`${cost} for each charged sticker`}</AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { height: BAND_HEIGHT, pointerEvents: 'box-none' },
  band: { height: BAND_HEIGHT, justifyContent: 'center' },
  /** Both stand on the sheet, one at a time. */
  layer: { position: 'absolute', left: 0, right: 0, bottom: 0, justifyContent: 'center' },
  chips: { paddingVertical: 4.5 },
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: BAND_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
  },
  orbs: { flex: 1 },
});
