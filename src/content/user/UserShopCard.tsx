/*
 * Draws a tappable card that opens a user's shop. The header picture decides the look: with one,
 * the card shows the picture under a dark shade and puts the content on it in the dark theme;
 * without one, the content stands on the plain surface colour. The same content element serves
 * both cases and is told which of them it is in.
 */
import { StyleSheet, View } from 'react-native';
import type { ShopOpenLocation } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { openContentShopPage } from '@/pages/shop';
import { ButtonFace } from '@/ui/button/ButtonFace';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface UserShopCardProps {
  user: Ref<User>;
  /** Where the card stands. */
  location: ShopOpenLocation;
}

/** Leads to what a user sells, on their header picture where they have one. */
export function UserShopCard({ user, location }: UserShopCardProps) {
  // Read outside the dark theme below, so the card's own background keeps the colour of the theme
  // around it.
  const { surface } = usePalette();
  // Both refs, the user and their header item, are read inside the builder, so a change to either
  // redraws the card. No header item gives `undefined`, which is the case tested below.
  const { username, header } = useReactive(() => ({
    username: user.value.username,
    header: user.value.headerMediaItem.value?.mediaserverUrl,
  }));
  const content = <CardContent username={username} isOnPicture={header !== undefined} />;
  return (
    <Tappable
      aria-label={`Open @${username}'s Shop`}
      onPress={() => void openContentShopPage(location, { user })}
      style={[styles.card, { backgroundColor: surface }]}
    >
      {header === undefined ? (
        content
      ) : (
        <AppThemeBuilder brightness="dark">
          <View style={styles.picture}>
            <AppImage url={header} fallback={null} />
            <View style={styles.shade} />
          </View>
          {content}
        </AppThemeBuilder>
      )}
    </Tappable>
  );
}

function CardContent({ username, isOnPicture }: { username: string; isOnPicture: boolean }) {
  const isWide = useIsWideLayout();
  // This is `false` off a picture, and a style list skips `false`.
  const shadow = isOnPicture && onPicture.shadow;
  return (
    <View style={styles.content}>
      <AppIcon name="marketplace-filled" size={19} style={shadow} />
      <AppText size={15} weight={700} numberOfLines={2} style={[styles.name, shadow]}>
        {`@${username}'s Shop`}
      </AppText>
      <ButtonFace
        label={isWide ? 'Open shop' : 'Open'}
        variant={isOnPicture ? 'outline' : 'solid'}
        overlay={isOnPicture}
      />
    </View>
  );
}

/**
 * The picture and its shade fill the card without taking up room, so the content alone sets the
 * height, at least 60. The hidden overflow cuts the picture to the rounded corners.
 */
const styles = StyleSheet.create({
  card: { borderRadius: radius.md, overflow: 'hidden' },
  picture: StyleSheet.absoluteFill,
  shade: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.4)' },
  content: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 60,
    padding: space.md,
  },
  name: { flex: 1, minWidth: 0 },
});
