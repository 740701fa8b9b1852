/*
 * Presents a gift in a dialog and resolves to the user's answer. `showGiftDialog` passes the
 * dialog's `close` down as `onAnswer`, so answering and closing are one step. The dialog itself
 * accepts or rejects nothing; acting on the answer is up to the caller. Sender, product and
 * buttons all follow the gift's ref while it is open.
 */
import { StyleSheet, View } from 'react-native';
import { showStickerPackContents } from '@/content/sticker/pack/StickerPackContentsView';
import type { Ref } from '@/core/ref';
import type { InventoryShopGiftModel, StickerPackModel } from '@/models';
import { ShopProductType } from '@/models/shop';
import type { ShopProduct } from '@/models/shopProduct';
import { presentRef } from '@/models/store/asRefOf';
import { openUserProfile } from '@/pages/profiles';
import { waitsForAnswer } from '@/services/shop/gifts';
import type { GiftAnswer } from '@/services/shop/shopHooks';
import { AppButton } from '@/ui/button/AppButton';
import { showAppDialog } from '@/ui/dialogs/showAppDialog';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { EvenCells } from '@/ui/layout/EvenCells';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { OverlineTitle } from '@/ui/text/OverlineTitle';
import { space } from '@/ui/theme/spacing';
import { UserAvatar } from '../user/UserAvatar';
import { ProductStage } from './ProductStage';

type Gift = Ref<InventoryShopGiftModel>;

/** Shows a gift, to be taken or turned down. Null for neither. */
export async function showGiftDialog(gift: Gift): Promise<GiftAnswer | null> {
  const answer = await showAppDialog<GiftAnswer>(
    (close) => <GiftActionDialog gift={gift} onAnswer={close} />,
    { dismissible: true, padding: space.lg },
  );
  // Closing without an answer gives undefined, which becomes null here so that callers have one
  // value to check for.
  return answer ?? null;
}

interface GiftActionDialogProps {
  gift: Gift;
  /**
   * Called without an argument, it closes the dialog with no answer, as the Close button does.
   */
  onAnswer: (answer?: GiftAnswer) => void;
}

function GiftActionDialog({ gift, onAnswer }: GiftActionDialogProps) {
  // When the gift no longer waits for an answer, Reject and Accept disappear, and the dialog only
  // shows the gift. The product is cast because its type alone doesn't rule out a missing one.
  const { product, isPack, isWaiting } = useReactive(() => ({
    // Gifts of something unknown are never shown.
    product: gift.value.product as Ref<ShopProduct>,
    isPack: gift.value.productType === ShopProductType.stickerPack,
    isWaiting: waitsForAnswer(gift),
  }));
  // Rejecting asks once more, while accepting answers at once. Saying no to the question leaves
  // this dialog open with nothing decided.
  const reject = async () => {
    const isSure = await showConfirmDialog({
      message: 'Are you sure you want to reject this gift?',
    });
    if (isSure) onAnswer('reject');
  };
  // `isPack` is what justifies the cast to a sticker pack ref further down, so the contents button
  // must stay behind it.
  return (
    <View style={styles.column}>
      <GiftSender gift={gift} />
      <ProductStage product={product} />
      {isWaiting && (
        <EvenCells>
          <AppButton
            label="Reject"
            variant="solid"
            primary
            color="#f11a5c"
            block
            onPress={() => void reject()}
          />
          <AppButton
            label="Accept"
            variant="solid"
            primary
            block
            onPress={() => onAnswer('accept')}
          />
        </EvenCells>
      )}
      {isPack && (
        <AppButton
          label="View pack contents"
          variant="outline"
          block
          onPress={() => void showStickerPackContents(product as Ref<StickerPackModel>)}
        />
      )}
      <AppButton label="Close" block onPress={() => onAnswer()} />
    </View>
  );
}

function GiftSender({ gift }: { gift: Gift }) {
  // Both reactive reads come before the early return, since hooks have to run in the same order on
  // every render. Without a sender the username is undefined, but then the plain "New gift"
  // heading is returned and it is never shown.
  const sender = useReactive(() => presentRef(gift.value.fromUser));
  const username = useReactive(() => sender?.value.username);
  if (!sender) {
    return (
      <AppText variant="titleLarge" align="center" role="heading">
        New gift
      </AppText>
    );
  }
  // `allowSelf` is passed because the sender may be the user themselves.
  return (
    <OverlineTitle
      centered
      leading={
        <UserAvatar
          user={sender}
          size={36}
          shrinkInsideFrame
          onPress={() => void openUserProfile({ user: sender, allowSelf: true })}
        />
      }
      overline="Gift from"
      title={`@${username}`}
    />
  );
}

const styles = StyleSheet.create({ column: { gap: space.md } });
