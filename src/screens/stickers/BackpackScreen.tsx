/*
 * Shows the backpack as one long list: the banner, gifts and packs stand above, and the stickers
 * follow as rows. The loader fetches on the first draw and on refresh, while the lists themselves
 * are read from shared services, so changes made elsewhere show up here too. Errors of the loader
 * decide whether the content is drawn at all.
 */
import { memo, useEffect, useState } from 'react';

import { Balances } from '@/content/currency/Balances';
import { openContentShopPage } from '@/pages/shop';
import { AccountService } from '@/services/account/AccountService';
import { BackpackLoader } from '@/services/stickers/BackpackLoader';
import { StickerService } from '@/services/stickers/StickerService';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { IllustratedBanner } from '@/ui/image/IllustratedBanner';
import { PaddedColumn } from '@/ui/layout/AppPadding';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedRows } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { space } from '@/ui/theme/spacing';
import { useOnReturn } from '@/ui/visibility/useOnReturn';
import { OwnedPacks } from './OwnedPacks';
import { drawStickerRow, kindOfStickerRow, StickersHeader, useStickerRows } from './OwnedStickers';
import { ReceivedGifts } from './ReceivedGifts';

/** The backpack of the user: packs to open, stickers, gifts, and their coins and veskbux. */
export function BackpackScreen() {
  // Made in a state initialiser so that one loader, with its errors, lasts as long as the screen
  // instead of being rebuilt on each draw.
  const [loader] = useState(() => new BackpackLoader());
  useEffect(() => {
    void loader.load();
    void AccountService.instance.seeInitialPack();
  }, [loader]);
  // A page above may have read only the stickers that fit something there.
  useOnReturn(() => {
    const read = StickerService.instance.loadOwned();
    // A read that succeeds clears an error left by an earlier load, so the content can be shown
    // again. One that fails is ignored on purpose: what is on screen stays as it is.
    read.then(() => loader.errors.issue.set(null)).catch(() => {});
  });
  return (
    <PageFrame title="My Backpack" actions={<Balances />}>
      <LoadStateBuilder
        asPage={false}
        controller={loader.errors}
        builder={() => <Content loader={loader} />}
      />
    </PageFrame>
  );
}

function Content({ loader }: { loader: BackpackLoader }) {
  // Waits for both the stickers and the gifts. For the gifts it is enough that they have been
  // tried, so a failed attempt there doesn't keep the list loading.
  const isLoaded = useReactive(
    () => StickerService.instance.hasLoadedOwned.value && loader.hasTriedGifts.value,
  );
  const rows = useStickerRows();
  return (
    <PagedRows
      isLoading={!isLoaded}
      onRefresh={() => loader.load()}
      rows={rows}
      keyOf={({ key }) => key}
      kindOf={kindOfStickerRow}
      renderRow={drawStickerRow}
    >
      <AboveStickers />
    </PagedRows>
  );
}

/**
 * Has no props, so memo keeps it from being redrawn when only the rows below change. The parts
 * inside follow their own data.
 */
const AboveStickers = memo(() => (
  <PaddedColumn style={{ gap: space.xl }}>
    <IllustratedBanner illustration={illustrations.backpackOpen}>
      <OpenShopButton />
    </IllustratedBanner>
    <ReceivedGifts />
    <OwnedPacks />
    <StickersHeader />
  </PaddedColumn>
));

const OpenShopButton = () => (
  <AppButton
    label="Open Shop"
    capitalize={false}
    variant="solid"
    primary
    block
    onPress={() => void openContentShopPage('backpack')}
  />
);
