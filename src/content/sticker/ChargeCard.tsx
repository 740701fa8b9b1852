/*
 * A tappable card that shows the charge orbs and opens a sheet about them. Until the service knows
 * the charge, the orbs are faded under a spinner and the label names no amount. The orbs read the
 * service on their own, so this card only has to track the label and whether the charge is known.
 */
import { StyleSheet, View } from 'react-native';
import { StickerService } from '@/services/stickers/StickerService';
import { AppIcon } from '@/ui/icons/AppIcon';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { ChargeOrbs } from './ChargeOrbs';
import { showChargeOrbsSheet } from './showChargeOrbsSheet';

/** How much charge the user has; a tap tells what it is good for. */
export function ChargeCard() {
  const { surface } = usePalette();
  // Label and flag come from one reactive read, so they change together. With 2 of 3 known the
  // label is "Charge: 2 of 3"; before that it is just "Charge".
  const { label, isKnown } = useReactive(() => {
    const { currentCharge, maxCharge, knowsCharge } = StickerService.instance;
    const isKnown = knowsCharge.value;
    const amount = `${currentCharge.value} of ${maxCharge.value}`;
    return { isKnown, label: isKnown ? `Charge: ${amount}` : 'Charge' };
  });
  return (
    <Tappable
      aria-label={label}
      onPress={() => void showChargeOrbsSheet()}
      style={[styles.card, { backgroundColor: surface }]}
    >
      <AppText size={15} weight={800}>
        Charge
      </AppText>
      <AppIcon name="help-circle" size={14} color="fgMuted" />
      <View style={styles.orbs}>
        <View style={!isKnown && styles.unknown}>
          <ChargeOrbs size={28} />
        </View>
        {!isKnown && (
          <View style={styles.waiting}>
            <CircleProgress size={24} />
          </View>
        )}
      </View>
    </Tappable>
  );
}

/** With the gap of the row it makes 24. */
const BEFORE_ORBS = 20;

/**
 * The spinner is positioned absolutely, so the padding of the orbs box doesn't move it. It repeats
 * that padding as its `left` to be centred over the orbs.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    padding: space.md,
    borderRadius: 8,
  },
  orbs: { flex: 1, paddingLeft: BEFORE_ORBS },
  unknown: { opacity: 0.3 },
  waiting: {
    ...StyleSheet.absoluteFill,
    left: BEFORE_ORBS,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
