import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppButton } from '@/ui/button/AppButton';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { useTooltip } from '@/ui/touch/useTooltip';
import type { PlacementRun } from './PlacementRun';

/** Sends the sticker that was dropped, charged where the user wants that and the place allows it. */
export function PlaceBar({ run }: { run: PlacementRun }) {
  const isCharged = useComputed(() => run.isCharged);
  const isReady = useComputed(
    () => run.pendingPlacement.value !== null && run.dragged.value === null,
  );
  const isPlacing = useRefValue(run.isPlacing);
  const foot = usePageFoot(useSafeAreaInsets().bottom);
  return (
    <View {...foot} style={styles.bar}>
      {!isCharged && <ChargeToggle run={run} />}
      <View style={styles.button}>
        <ShockEffect kind="wideRect" disabled={!isCharged}>
          <AppButton
            label={isCharged ? 'Place charged sticker' : 'Place sticker'}
            icon="check"
            variant={isCharged ? 'solid' : 'outline'}
            primary={isCharged}
            block
            disabled={!isReady}
            loading={isPlacing}
            onPress={() => void run.place()}
          />
        </ShockEffect>
      </View>
    </View>
  );
}

function ChargeToggle({ run }: { run: PlacementRun }) {
  const { anchor, tell } = useTooltip();
  const { accent } = usePalette();
  const canCharge = useComputed(() => run.canPlaceChargedHere);
  const isAsked = useComputed(() => run.scope.rootTarget.acceptsCharged);
  const hint = useComputed(() =>
    run.chargedAllowedHere
      ? 'Complete daily quests to earn charge'
      : "Charged stickers can't be placed here",
  );
  return (
    <View ref={anchor} collapsable={false} style={!canCharge && styles.dimmed}>
      {isAsked && <View style={[styles.pointer, { borderBottomColor: accent }]} />}
      <ShockEffect kind="adaptive" disabled={!canCharge}>
        <AppButton
          icon="bolt-unfilled"
          shape="rectangle"
          variant={canCharge ? 'solid' : 'outline'}
          accessibilityLabel={canCharge ? 'Charge the sticker' : hint}
          onPress={() => (canCharge ? run.chargedMode.set(true) : tell(hint))}
        />
      </ShockEffect>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
  },
  button: { flex: 1 },
  dimmed: { opacity: 0.5 },
  /** Leads from the button to the band that asks for support. */
  pointer: {
    position: 'absolute',
    alignSelf: 'center',
    top: -9,
    borderLeftWidth: 8,
    borderRightWidth: 8,
    borderBottomWidth: 7,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
  },
});
