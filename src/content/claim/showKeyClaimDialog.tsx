/*
 * Leads the user through claiming a key: it looks the key up, shows what it gives, claims it on
 * request and then applies the item to the app. A `KeyClaim` made for each call holds the state;
 * the view follows it while the dialog is open, and `showKeyClaimDialog` reads it again once the
 * dialog has closed. Closing passes back the claimed item or nothing. As a claim may still be
 * under way at that moment, its outcome is awaited before anything is reported.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ProductStage } from '@/content/shop/ProductStage';
import { showStickerPackContents } from '@/content/sticker/pack/StickerPackContentsView';
import { trackKeyClaim } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import { StickerPackModel } from '@/models';
import { type ClaimedItem, KeyClaim, KeyClaimStatus } from '@/services/claims/KeyClaim';
import { applyAcquiredShopProduct } from '@/services/shop/acquiredProducts';
import { StickerService } from '@/services/stickers/StickerService';
import { type Illustration, illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { showAppDialog } from '@/ui/dialogs/showAppDialog';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useScreenSize } from '@/ui/layout/screenSize';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { space } from '@/ui/theme/spacing';

interface KeyClaimCall {
  /** Whether the user had to sign in before this could go on. */
  wasDeferred: boolean;
  isNewAccount: boolean;
}

const { unclaimed, claimed, cannotClaim, invalidKey, failed } = KeyClaimStatus;

/** Shows what a key gives, and claims it for the user if they want it. */
export async function showKeyClaimDialog(key: string, call: KeyClaimCall): Promise<void> {
  const joined = call.isNewAccount;
  trackKeyClaim(call.wasDeferred ? 'show-on-auth' : 'show', joined);
  const claim = new KeyClaim(key);
  const shown = await showAppDialog<ClaimedItem>((close) => (
    <KeyClaimView claim={claim} joined={joined} onClose={close} />
  ));
  // Back closes it also while the key is being claimed, and then it is used up all the same.
  const wasLeft = claim.isClaiming.peek();
  // `shown` is set when the claim succeeded with the dialog still open. Otherwise the outcome
  // tells whether one went through after the dialog had gone.
  const item = shown ?? (await claim.outcome);
  if (!item) {
    const status = claim.status.peek();
    // Only someone who left during the claim is told here that the key was taken, because an open
    // dialog has already shown the same message.
    const isRefused = wasLeft && (status === claimed || status === cannotClaim);
    if (isRefused) showGrowlSnackbar('error', { message: alreadyClaimed.message });
    return;
  }
  showGrowlSnackbar('success', { message: 'This key was successfully claimed by you!' });
  // The answer got lost, so there is nothing to celebrate with, but the user has the item.
  if (item.typeName === '') await StickerService.instance.loadOwned().catch(() => {});
  else await applyAcquiredShopProduct(item.typeName, item.map);
}

interface KeyClaimViewProps {
  claim: KeyClaim;
  joined: boolean;
  onClose: (item?: ClaimedItem) => void;
}

function KeyClaimView({ claim, joined, onClose }: KeyClaimViewProps) {
  // Loads again only if another claim is passed in. `void` keeps the effect from returning the
  // promise, where React expects a cleanup function or nothing.
  useEffect(() => void claim.load(), [claim]);
  const { height } = useScreenSize();
  const isLoading = useRefValue(claim.isLoading);
  const isClaiming = useRefValue(claim.isClaiming);
  const status = useRefValue(claim.status);
  const item = useRefValue(claim.item);
  // Decides on the claim button, the pack button and whether the last button reads 'Cancel' or
  // 'Close'.
  const isFree = status === unclaimed;

  const take = async () => {
    const got = await claim.claim();
    // Read anew, since the `status` of the enclosing render dates from before the request.
    const status = claim.status.peek();
    // A request that never arrived has left the key free.
    const hasFailed = !got && (status === failed || status === unclaimed);
    // A key that turns out to be claimed or invalid sends neither event: the request worked, and
    // the answer was no. The dialog then stays open and shows the message for the new status.
    if (got) trackKeyClaim('claim', joined);
    else if (hasFailed) trackKeyClaim('claim-error', joined);
    if (got) onClose(got);
  };
  // Also handles the button when it reads 'Close', so the 'cancel' event covers both labels.
  const leave = () => {
    trackKeyClaim('cancel', joined);
    onClose();
  };
  // Loading and status together form the key of the fade, so a change of either brings in the new
  // content softly. `isClaiming` is left out of it, so the start of a claim alters just the
  // buttons.
  return (
    <FadeInSwitch of={isLoading ? 'loading' : `${status}`} duration={300}>
      <View style={styles.column}>
        {isLoading ? (
          <View style={[styles.loading, { height: height / 4 }]}>
            <LoadingMascot />
          </View>
        ) : item && isFree ? (
          <ScrollView style={{ maxHeight: height / 2 }}>
            <ProductStage product={item} />
          </ScrollView>
        ) : (
          <EmptyState {...messages[status ?? failed]} maxHeight={height / 4} scrollable={false} />
        )}
        {isFree && (
          <AppButton
            label="Claim"
            variant="solid"
            primary
            block
            loading={isClaiming}
            loadingType="circleProgress"
            onPress={() => void take()}
          />
        )}
        {isFree && item?.peek() instanceof StickerPackModel && (
          <AppButton
            label="View pack contents"
            variant="outline"
            block
            onPress={() => void showStickerPackContents(item as unknown as Ref<StickerPackModel>)}
          />
        )}
        <AppButton
          label={isFree ? 'Cancel' : 'Close'}
          block
          disabled={isClaiming}
          onPress={leave}
        />
      </View>
    </FadeInSwitch>
  );
}

/**
 * Shared by two statuses and by the snackbar shown after the dialog, so that the wording stays the
 * same.
 */
const alreadyClaimed = {
  illustration: illustrations.extremeSadness,
  message: 'This key was already claimed.',
};

/**
 * The `Record` type demands an entry for each status, so a new one doesn't compile without its
 * message. The entry for `unclaimed` is drawn only if the key is free but no item is there to
 * show, and a status that is still null or undefined is drawn as `failed`.
 */
const messages: Record<KeyClaimStatus, { illustration: Illustration; message: string }> = {
  [unclaimed]: {
    illustration: illustrations.highFive,
    message: 'This key is ready to be claimed!',
  },
  [claimed]: alreadyClaimed,
  [cannotClaim]: alreadyClaimed,
  [invalidKey]: { illustration: illustrations.timeOut, message: 'This key is invalid.' },
  [failed]: {
    illustration: illustrations.error,
    message: 'Something went wrong. Please try again in a few minutes.',
  },
};

const styles = StyleSheet.create({
  column: { gap: space.md },
  loading: { alignItems: 'center', justifyContent: 'center' },
});
