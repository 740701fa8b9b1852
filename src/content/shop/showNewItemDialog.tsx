/*
 * Puts a dark overlay over the app that presents one shop product amid confetti. The class of the
 * model in the ref decides the heading and what follows the picture: a button to equip an avatar
 * frame, a hint for a background, and nothing more for other products. Equipping keeps its state
 * in the button alone, so the dialog neither waits for it nor closes after it. Closing goes
 * through the route, which also ends the wait of the caller.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Ref } from '@/core/ref';
import { AvatarFrameModel, BackgroundModel } from '@/models';
import type { ShopProduct } from '@/models/shopProduct';
import { ModalRoute } from '@/routes/AppRoute';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';
import { equipAvatarFrame } from '@/services/shop/equipAvatarFrame';
import { AppButton } from '@/ui/button/AppButton';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { ConfettiView } from '@/ui/motion/ConfettiView';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { ShopProductPreview } from './ShopProductPreview';

/** Celebrates a frame or background that is new to the user; resolves when it is closed. */
export async function showNewItemDialog(item: Ref<ShopProduct>): Promise<void> {
  // The builder names `route` inside its own initializer. That works because `onClose` reads it
  // only on a press, long after the constant is set.
  const route = new ModalRoute({ kind: 'overlay', duration: 250 }, () => (
    <AppThemeBuilder brightness="dark">
      <NewItemDialog item={item} onClose={() => closeRoute(route)} />
    </AppThemeBuilder>
  ));
  await pushBuiltRoute(route);
}

interface NewItemDialogProps {
  item: Ref<ShopProduct>;
  onClose: () => void;
}

function NewItemDialog({ item, onClose }: NewItemDialogProps) {
  const model = useRefValue(item);
  const { height } = useScreenSize();
  const isWide = useIsWideLayout();
  // A quarter of the screen height, held between 64 and the cap for the layout. A narrow screen
  // 800 high gives 200, cut to 160; one 200 high gives 50, raised to 64.
  const size = Math.max(64, Math.min(isWide ? 240 : 160, height / 4));
  const isFrame = model instanceof AvatarFrameModel;
  const isBackground = model instanceof BackgroundModel;
  return (
    <View style={styles.backdrop}>
      <AppText size={20} weight={700} align="center" role="heading" style={styles.shadow}>
        {isFrame ? 'New avatar frame!' : isBackground ? 'New background!' : 'New item!'}
      </AppText>
      <ConfettiView>
        <View style={styles.picture}>
          <ShopProductPreview product={item} size={size} />
        </View>
      </ConfettiView>
      {isFrame && <EquipButton frameId={model.id} />}
      {isBackground && (
        <AppText size={13} weight={400} align="center" style={styles.shadow}>
          You can use this background when creating posts!
        </AppText>
      )}
      <AppButton label="Close" variant="solid" onPress={onClose} />
    </View>
  );
}

function EquipButton({ frameId }: { frameId: number }) {
  // Made once per mounted button, so the state outlives renders.
  const [state] = useState(() => new Ref<'off' | 'sending' | 'on'>('off'));
  const equip = async () => {
    // `sending` is set before the first await, so a second quick press ends here and only one
    // request goes out.
    if (state.peek() !== 'off') return;
    state.set('sending');
    try {
      await equipAvatarFrame(frameId);
      state.set('on');
    } catch {
      // The button is there again.
      state.set('off');
    }
  };
  const shown = useRefValue(state);
  // Once equipped there is nothing left to press, so the button goes and the dialog stays open.
  if (shown === 'on') return null;
  return (
    <AppButton
      label="Equip item"
      variant="solid"
      primary
      loading={shown === 'sending'}
      loadingType="circleProgress"
      onPress={() => void equip()}
    />
  );
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    padding: space.xl,
    backgroundColor: 'rgba(0, 0, 0, 0.867)',
  },
  picture: { padding: space.xxl },
  shadow: {
    textShadowColor: 'rgba(0, 0, 0, 0.8)',
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 6,
  },
});
