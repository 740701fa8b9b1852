/*
 * Presents a creator's reward pack as a card that opens the pack's product page. The wording
 * depends on who looks: the owner of the shop reads what others will get, and anyone else reads
 * how to earn the pack.
 */
import { StyleSheet, View } from 'react-native';
import { AppStickerPack } from '@/content/sticker/pack/AppStickerPack';
import type { Ref } from '@/core/ref';
import type { StickerPackModel, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { ShopProductType } from '@/models/shop';
import { openContentShopPurchasePage } from '@/pages/shop';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { cardShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface ShopRewardPackCardProps {
  /**
   * May be null while the shop's owner isn't known. The card then shows the text for visitors, and
   * changes by itself if the owner turns out to be the current user.
   */
  owner: Ref<User> | null;
  pack: Ref<StickerPackModel>;
}

/** The pack that a creator gives for charged stickers. */
export function ShopRewardPackCard({ owner, pack }: ShopRewardPackCardProps) {
  const { surface } = usePalette();
  const isWide = useIsWideLayout();
  // The null check on the owner comes first because it guards the read of their id. For a
  // signed-out user the left side is undefined, which doesn't equal an id, so they count as a
  // visitor.
  const isOwn = useReactive(
    () => owner !== null && currentUserRef.value?.value.id === owner.value.id,
  );
  // The id is read when the card is pressed, not when it is drawn. The page is opened with the
  // sticker pack kind, so it shows the reward pack like any other pack.
  const open = () =>
    openContentShopPurchasePage({ kind: ShopProductType.stickerPack, id: pack.peek().id });
  return (
    <Tappable
      aria-label="Reward Pack: view contents"
      onPress={() => void open()}
      style={[styles.card, { backgroundColor: surface }]}
    >
      <View style={styles.texts}>
        <AppText variant="titleLarge" size={18}>
          Reward Pack
        </AppText>
        <AppText size={15}>
          {isOwn
            ? 'Users will get this reward pack every time they place a charged sticker on your content'
            : "Place a charged sticker on this user's content to get their reward pack"}
        </AppText>
        <AppText size={13} italic color="fgMuted">
          (Tap to view contents)
        </AppText>
      </View>
      <View style={{ width: isWide ? 46 : 61 }}>
        <AppStickerPack pack={pack} />
      </View>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    boxShadow: cardShadows,
  },
  texts: { flex: 1, gap: space.xs },
});
