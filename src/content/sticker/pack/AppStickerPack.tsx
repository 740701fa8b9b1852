/*
 * Draws a closed sticker pack as a card with a picture and, if wanted, its name. With a press
 * handler the card becomes a button, otherwise it is a plain view with the same content. The
 * picture is a component of its own, exported for use without the card, and falls back to a drawn
 * placeholder.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { StickerPackModel } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { cardShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface AppStickerPackProps {
  pack: Ref<StickerPackModel>;
  /**
   * Even when set, a pack with an empty name gets no text line.
   */
  showsName?: boolean;
  /** Keeps it from being tapped for now. */
  disabled?: boolean;
  onPress?: () => void;
  /** Lies over the picture. */
  children?: ReactNode;
}

/** A pack of stickers, closed. */
export function AppStickerPack(props: AppStickerPackProps) {
  const { pack, showsName = false, disabled, onPress, children } = props;
  const name = useReactive(() => pack.value.name);
  const card = (
    <>
      <View style={styles.picture}>
        <StickerPackPicture pack={pack} />
        {children}
      </View>
      {showsName && name !== '' && (
        <AppText size={11} align="center" numberOfLines={2}>
          {name}
        </AppText>
      )}
    </>
  );
  // Without a handler there is nothing to press, so the card isn't announced as a button and
  // `disabled` has no effect.
  if (!onPress) return <View style={styles.card}>{card}</View>;
  return (
    <Tappable
      aria-label={name || 'Sticker pack'}
      disabled={disabled}
      pressColor="none"
      pressScale={0.96}
      onPress={onPress}
      style={styles.card}
    >
      {card}
    </Tappable>
  );
}

export function StickerPackPicture({ pack }: { pack: Ref<StickerPackModel> }) {
  // The media item may be missing, and the url is then undefined. As it is read reactively, the
  // picture follows once the item is there.
  const url = useReactive(() => pack.value.mediaItem.value?.mediaserverUrl);
  return <AppImage url={url} fallback={<PlainPack />} />;
}

/**
 * Fills the box of the picture, so the parent has to give it a size.
 */
function PlainPack() {
  const { surface, fgQuarter } = usePalette();
  return (
    <View style={[styles.plain, { backgroundColor: surface }]}>
      <AppIcon name="sticker-filled" size={28} color={fgQuarter} />
    </View>
  );
}

/**
 * The fixed ratio reserves the space whatever the picture does: a card 120 wide has a picture 180
 * high.
 */
const styles = StyleSheet.create({
  card: { gap: space.xs },
  picture: { aspectRatio: 2 / 3 },
  plain: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    boxShadow: cardShadows,
  },
});
