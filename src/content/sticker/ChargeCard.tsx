import { StyleSheet, View } from 'react-native';
import { StickerService } from '@/services/stickers/StickerService';
import { AppIcon } from '@/ui/icons/AppIcon';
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
  const label = useReactive(() => {
    const { currentCharge, maxCharge } = StickerService.instance;
    return `Charge: ${currentCharge.value} of ${maxCharge.value}`;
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
        <ChargeOrbs size={28} />
      </View>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    padding: space.md,
    borderRadius: 8,
  },
  orbs: { flex: 1, paddingLeft: space.md },
});
