/*
 * Fills the space between a product's picture and its prices with one of three views: the creator
 * to visit, the friend who gets the gift, or a hint with an optional gift button. ObtainArea picks
 * among them from the product's details, the offer's recipient and the signed-in user. The gift
 * button hands the offer's giftRecipient Ref to the page that chooses a friend; once that page
 * sets it, the reactive read here swaps the hint for the recipient's card.
 */
import { StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { openUserProfile } from '@/pages/profiles';
import { openGiftRecipientPage } from '@/pages/shop';
import { appGifting } from '@/services/config/options';
import type { ProductDetails } from '@/services/shop/fetchProduct';
import { obtainHint, type ProductOffer } from '@/services/shop/ProductOffer';
import { AppButton } from '@/ui/button/AppButton';
import { ButtonFace } from '@/ui/button/ButtonFace';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { OverlineTitle } from '@/ui/text/OverlineTitle';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface ObtainAreaProps {
  offer: ProductOffer;
  details: ProductDetails;
}

/** How the user can come by a product, or to whom they give it. */
export function ObtainArea({ offer, details }: ObtainAreaProps) {
  // These values are read together, so a change to the user, the recipient or the gifting option
  // brings a new view. Gifting needs both the option and a signed-in user. The current user is a
  // Ref within a Ref, hence the two value steps to reach the id.
  const { hint, recipient, canGift } = useReactive(() => ({
    hint: obtainHint(details, currentUserRef.value?.value.id),
    recipient: offer.recipient,
    canGift: appGifting.value && currentUserRef.value !== null,
  }));
  const { sale } = details;
  // A creator in the hint comes first: their card shows even if a recipient has been chosen.
  if (hint.creator) return <CreatorCard creator={hint.creator} text={hint.text} />;
  if (recipient) {
    // Clearing sets the same Ref that the chooser fills, so the area falls back to the hint and
    // the gift button, and Prices goes back to buying for the user.
    return <RecipientCard user={recipient} onClear={() => offer.giftRecipient.set(null)} />;
  }
  // A product without a sale can't be gifted. The check also narrows sale to non-null for the
  // press handler below.
  const isGiftable = canGift && sale !== null;
  // The empty view in front is as wide as the gift button, 44 on each side, which keeps the hint
  // centred in the row. Both appear under the same condition; with just one of them the text would
  // shift sideways.
  return (
    <View style={styles.row}>
      {isGiftable && <View style={styles.gift} />}
      <AppText variant="titleLarge" size={24} align="center" style={styles.hint}>
        {hint.text}
      </AppText>
      {isGiftable && (
        <AppButton
          icon="gift"
          shape="circle"
          variant="solid"
          accessibilityLabel="Gift this to a friend"
          onPress={() => void openGiftRecipientPage({ sale, recipient: offer.giftRecipient })}
          style={styles.gift}
        />
      )}
    </View>
  );
}

/**
 * The whole card is what the user presses. ButtonFace gets no handler of its own here. With
 * allowSelf set, the same call also serves creators who look at their own product.
 */
function CreatorCard({ creator, text }: { creator: Ref<User>; text: string }) {
  const { surface } = usePalette();
  const { username } = useRefValue(creator);
  return (
    <Tappable
      aria-label={`View @${username}'s profile`}
      onPress={() => void openUserProfile({ user: creator, allowSelf: true })}
      style={[styles.card, { backgroundColor: surface }]}
    >
      <UserAvatar user={creator} size={64} />
      <AppText color="fgMuted">{`@${username}`}</AppText>
      <AppText align="center">{text}</AppText>
      <ButtonFace label="View profile" variant="outline" />
    </Tappable>
  );
}

/**
 * The hint style is borrowed for its flex of 1: the name takes up the free width and pushes the
 * remove button to the end of the row.
 */
function RecipientCard({ user, onClear }: { user: Ref<User>; onClear: () => void }) {
  const { surface } = usePalette();
  const { username } = useRefValue(user);
  return (
    <View style={[styles.recipient, { backgroundColor: surface }]}>
      <View style={styles.hint}>
        <OverlineTitle
          leading={<UserAvatar user={user} size={36} shrinkInsideFrame />}
          overline="Gifting to"
          overlineSize={9}
          title={`@${username}`}
          titleSize={15}
        />
      </View>
      <AppButton icon="remove" accessibilityLabel="Keep it for myself" onPress={onClear} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 56,
  },
  hint: { flex: 1 },
  gift: { width: 44, height: 44 },
  recipient: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
  },
  card: { alignItems: 'center', gap: space.sm, padding: space.lg, borderRadius: radius.md },
});
