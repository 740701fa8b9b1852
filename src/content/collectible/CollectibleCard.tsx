/*
 * Draws an item of a collection as a card that opens the item's page when pressed. One reactive
 * read gathers the fields that the card needs, and `waysToGet` boils the item's acquisitions down
 * to two flags. The ribbon follows from the unlocked state, the badges from those flags, and the
 * bar from the mastery.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Collectible } from '@/models';
import { CollectibleType } from '@/models/collectible';
import { openVeskydexItemPage } from '@/pages/stickers';
import type { VeskydexCollectionController } from '@/services/collection/VeskydexCollectionController';
import { AppImage } from '@/ui/image/AppImage';
import { CornerRibbon } from '@/ui/image/CornerRibbon';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { StickerMasteryBar } from '../sticker/StickerMasteryBar';
import { waysToGet } from './waysToGet';

interface CollectibleCardProps {
  collectible: Ref<Collectible>;
  /** The collection that the item belongs to, which its page needs too. */
  collection: VeskydexCollectionController;
}

/** An item of a collection: whether the user has it, and how one comes by it. */
export function CollectibleCard({ collectible, collection }: CollectibleCardProps) {
  const { surface, biBg, biFg } = usePalette();
  // `acquisitions` is a ref to a list whose entries are refs too, hence the two steps of
  // unwrapping. They are read inside the callback so that a change to the list or to one of its
  // entries reaches the card as well; reading them outside would leave the badges behind.
  const { type, name, imageUrl, isUnlocked, mastery, ways } = useReactive(() => {
    const { type, name, imageUrl, isUnlocked, stickerMastery, acquisitions } = collectible.value;
    const ways = waysToGet(acquisitions.value.map(({ value }) => value));
    return { type, name, imageUrl, isUnlocked, mastery: stickerMastery, ways };
  });
  // The label says 'unlocked' in words because it replaces the card's content for screen readers.
  // Both badges can stand together, and a mastery of 0 still gets its bar, as only null hides it.
  // Backgrounds alone are clipped to round corners, so the shape of other pictures stays whole.
  return (
    <Tappable
      aria-label={isUnlocked ? `${name}, unlocked` : name}
      onPress={() => void openVeskydexItemPage({ collectible, collection })}
      style={[styles.card, { backgroundColor: surface }]}
    >
      <View style={styles.frame}>
        <View style={[styles.picture, type === CollectibleType.background && styles.clipped]}>
          <AppImage url={imageUrl} fit="contain" />
          {isUnlocked && <CornerRibbon label="Unlocked" />}
        </View>
      </View>
      <AppText size={11} align="center" numberOfLines={2} style={styles.name}>
        {name}
      </AppText>
      <View style={styles.badges}>
        {ways.isInShop && <Badge text="Available in shop" color={biFg} ground={biBg} />}
        {ways.isChargeReward && <Badge text="Charge reward" color="#31d6ff" ground="#000000" />}
        {mastery !== null && <StickerMasteryBar mastery={mastery} />}
      </View>
    </Tappable>
  );
}

function Badge({ text, color, ground }: { text: string; color: string; ground: string }) {
  // Two badge lines have to do on narrow layouts too, so the letters shrink there from 11 to 9.
  const size = useIsWideLayout() ? 11 : 9;
  return (
    <View style={[styles.badge, { backgroundColor: ground }]}>
      <AppText variant="labelSmall" size={size} color={color} align="center" numberOfLines={2}>
        {text}
      </AppText>
    </View>
  );
}

/**
 * The badges take up the room left below the name and sit at its lower end, so they line up across
 * cards of equal height whether a name fills one line or two.
 */
const styles = StyleSheet.create({
  card: { flex: 1, borderRadius: 8, paddingBottom: space.sm },
  // Safari counts the margins of what has an aspect ratio into its height.
  frame: { paddingTop: space.xs, paddingHorizontal: space.sm },
  picture: { aspectRatio: 1 },
  clipped: { borderRadius: radius.sm, overflow: 'hidden' },
  name: { marginTop: space.xs, marginHorizontal: space.sm },
  badges: { flex: 1, justifyContent: 'flex-end', gap: space.xs, margin: space.sm, marginBottom: 0 },
  badge: { borderRadius: radius.md, paddingHorizontal: space.sm, paddingVertical: space.xxs },
});
