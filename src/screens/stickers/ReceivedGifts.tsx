/*
 * Lists the gifts that wait for an answer, each as a card with its preview, name and sender.
 * Pressing a card starts the service's response routine for that gift. The list follows the
 * account service's pending gifts, so a card goes when its gift leaves them.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ShopProductPreview } from '@/content/shop/ShopProductPreview';
import { AccountService, type PendingGift } from '@/services/account/AccountService';
import { appGifting } from '@/services/config/options';
import { respondToGift } from '@/services/shop/gifts';
import { AppIcon } from '@/ui/icons/AppIcon';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/** Gifts from others, to be accepted or declined. */
export function ReceivedGifts() {
  // With gifting switched off, the list is empty no matter what is pending, and the section
  // vanishes just as it does without gifts. Both sources are read in the callback, so a change of
  // either one redraws it.
  const gifts = useReactive(() =>
    appGifting.value ? [...AccountService.instance.pendingGifts.value] : [],
  );
  if (gifts.length === 0) return null;
  // A single gift gets one column. From two on, the column count is left open and the grid goes by
  // the largest item width of 400.
  return (
    <View style={styles.section}>
      <SectionHeader title="Gifts" size={19} />
      <GridLayout
        items={gifts}
        keyOf={({ gift }) => gift.peek().id}
        columns={gifts.length === 1 ? 1 : undefined}
        maxItemWidth={400}
        rowSpacing={space.sm}
        columnSpacing={space.sm}
        renderItem={(pending) => <ReceivedGiftCard {...pending} />}
      />
    </View>
  );
}

function ReceivedGiftCard({ gift, product }: PendingGift) {
  const { surface } = usePalette();
  const [isBusy, setBusy] = useState(false);
  // The sender can be missing. The card then shows no second line, and its spoken label ends in "a
  // gift" instead of naming someone.
  const { name, sender } = useReactive(() => ({
    name: product.value.name,
    sender: gift.value.fromUser.value?.username,
  }));
  // The flag belongs to this card alone, so other gifts can still be pressed while this one is
  // answered. It is cleared after a failure too, and also when the gift is still pending
  // afterwards, so the card can be pressed again.
  const respond = async () => {
    setBusy(true);
    try {
      await respondToGift(gift);
    } finally {
      setBusy(false);
    }
  };
  // While busy the card is both disabled and drawn at half opacity, so that the block can be seen.
  return (
    <Tappable
      aria-label={sender ? `${name}, a gift from @${sender}` : `${name}, a gift`}
      disabled={isBusy}
      onPress={() => void respond()}
      style={[styles.card, { backgroundColor: surface, opacity: isBusy ? 0.5 : 1 }]}
    >
      <ShopProductPreview product={product} size={48} />
      <View style={styles.texts}>
        <AppText variant="titleSmall" numberOfLines={1}>
          {name}
        </AppText>
        {sender && (
          <AppText size={11} italic color="fgMuted" numberOfLines={1}>
            {`@${sender}`}
          </AppText>
        )}
      </View>
      <AppIcon name="gift" size={20} />
    </Tappable>
  );
}

/**
 * The texts take the room between preview and icon, which pushes the icon to the right edge.
 */
const styles = StyleSheet.create({
  section: { gap: space.md },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 64,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
  },
  texts: { flex: 1 },
});
