import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import { StickerService } from '@/services/stickers/StickerService';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { chargeOrb } from '@/ui/sprite/sequences';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { ChargeOrb } from './ChargeOrb';
import { showChargeOrbsSheet } from './showChargeOrbsSheet';

const ORB = 28;

/** How much charge the user has; a tap tells what it is good for. */
export function ChargeCard() {
  const { surface } = usePalette();
  const { current, max, isFull } = useReactive(() => {
    const { currentCharge, maxCharge, canPlaceCharged } = StickerService.instance;
    return { current: currentCharge.value, max: maxCharge.value, isFull: canPlaceCharged };
  });
  return (
    <Tappable
      aria-label={`Charge: ${current} of ${max}`}
      onPress={() => void showChargeOrbsSheet()}
      style={[styles.card, { backgroundColor: surface }]}
    >
      <AppText size={15} weight={800}>
        Charge
      </AppText>
      <AppIcon name="help-circle" size={14} color="fgMuted" />
      <View style={styles.orbs}>
        <ShockEffect kind="adaptive" disabled={!isFull}>
          <View style={styles.row}>
            {Array.from({ length: max }, (_, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: an orb is its place
              <View key={index} style={styles.orb}>
                {index < current ? (
                  <ChargeOrb size={ORB} />
                ) : (
                  <Image source={chargeOrb.empty} accessibilityLabel="" style={styles.empty} />
                )}
              </View>
            ))}
          </View>
        </ShockEffect>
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
  row: { flexDirection: 'row', gap: space.xs },
  orb: { flex: 1, alignItems: 'center', height: ORB },
  empty: { width: ORB, height: ORB, opacity: 0.25 },
});
