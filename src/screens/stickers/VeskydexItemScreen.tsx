/*
 * Shows one collectible with its picture, its description, the packs it can come from and, if it
 * can be bought, a button to the shop. The collectible's ref drives the whole page, and the
 * collection it was opened from supplies the owner and the known packs. Those packs may still be
 * loading, in which case their places are held by blank tiles. Packs and the shop button both lead
 * to the same purchase page, each with its own target.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppStickerPack } from '@/content/sticker/pack/AppStickerPack';
import { StickerMasterySection } from '@/content/sticker/StickerMasterySection';
import { AvatarPicture } from '@/content/user/AvatarPicture';
import { FramedAvatar } from '@/content/user/FramedAvatar';
import { UserOwnedTitle } from '@/content/user/UserOwnedTitle';
import type { Ref } from '@/core/ref';
import type { Collectible } from '@/models';
import {
  CollectibleType,
  collectibleTypeLabels,
  type PackSlot,
  packEntriesForSources,
} from '@/models/collectible';
import { ShopProductType } from '@/models/shop';
import { shopTarget } from '@/models/shopProduct';
import { openContentShopPurchasePage } from '@/pages/shop';
import type { CollectibleTarget } from '@/pages/stickers';
import { AppButton } from '@/ui/button/AppButton';
import { AppImage } from '@/ui/image/AppImage';
import { BackgroundTile } from '@/ui/image/tiles';
import { PaddedColumn } from '@/ui/layout/AppPadding';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';

/** One item of a collection: what it looks like, and how one comes by it. */
export function VeskydexItemScreen({ collectible, collection }: CollectibleTarget) {
  // Added as padding inside the scrolled content, so the content can run under the system's bottom
  // bar while its last button can still be scrolled clear of it.
  const { bottom } = useSafeAreaInsets();
  const { type, name, description, stickerMastery } = useRefValue(collectible);
  // Worked out from the collectible and redone when that changes. Without a target there is
  // nothing to open, so the button is left out.
  const product = useReactive(() => shopTarget(collectible.value));
  // Parts appear only where they apply: mastery for stickers, the description when it isn't empty.
  // A collectible without a type gets the general title "Collectible".
  return (
    <PageFrame
      title={
        <UserOwnedTitle
          user={collection.owner}
          title={type ? collectibleTypeLabels[type] : 'Collectible'}
        />
      }
    >
      <ScrollView contentContainerStyle={{ paddingBottom: bottom }}>
        <PaddedColumn style={styles.column}>
          <AppText variant="titleLarge" size={24} align="center" role="heading">
            {name}
          </AppText>
          <Picture collectible={collectible} />
          {type === CollectibleType.sticker && (
            <View style={styles.section}>
              <SectionHeader title="Mastery" size={13} />
              <StickerMasterySection mastery={stickerMastery} />
            </View>
          )}
          {description !== '' && (
            <View style={styles.section}>
              <SectionHeader title="Description" size={13} />
              <AppText italic color="fgMuted">
                {description}
              </AppText>
            </View>
          )}
          <Packs collectible={collectible} packs={collection.packs.entries} />
          {product && (
            <AppButton
              label="Open shop"
              variant="solid"
              primary
              block
              onPress={() => void openContentShopPurchasePage(product)}
            />
          )}
        </PaddedColumn>
      </ScrollView>
    </PageFrame>
  );
}

function Picture({ collectible }: { collectible: Ref<Collectible> }) {
  const { height } = useScreenSize();
  // 40% of the screen's height, up to 240, so that the picture leaves room for the texts on a low
  // screen. A height of 500 gives 200; a height of 800 would give 320 and is held at 240.
  const size = Math.min(240, height * 0.4);
  const { type, imageUrl } = useRefValue(collectible);
  // Each type is shown the way it is used. A frame goes around an avatar that belongs to no user,
  // and the avatar's size comes from FramedAvatar, because it has to fit inside the frame. A
  // background is drawn as a tile, and anything else, a missing type included, as a plain image
  // that is fitted without being cropped.
  return (
    <View style={[styles.picture, { width: size, height: size }]}>
      {type === CollectibleType.avatarFrame ? (
        <FramedAvatar frame={{ imageUrl, scale: 1.2 }} size={size} shrinkInsideFrame>
          {(inner) => <AvatarPicture user={null} size={inner} />}
        </FramedAvatar>
      ) : type === CollectibleType.background ? (
        <BackgroundTile url={imageUrl} style={{ width: size }} />
      ) : (
        <AppImage url={imageUrl} fit="contain" />
      )}
    </View>
  );
}

interface PacksProps {
  collectible: Ref<Collectible>;
  /**
   * Both levels are refs: the map changes when slots are added, and a slot changes when its pack
   * arrives.
   */
  packs: Ref<ReadonlyMap<number, Ref<PackSlot>>>;
}

function Packs({ collectible, packs }: PacksProps) {
  const { faint } = usePalette();
  const isWide = useIsWideLayout();
  // Reads the collectible, the map and each slot in one callback, so a pack that finishes loading
  // replaces its blank tile. Until then the entry has no id to serve as key and uses its place,
  // such as "loading 2", which keeps several waiting packs apart.
  const entries = useReactive(() =>
    packEntriesForSources(collectible.value, packs.value).map(({ value: { pack } }, place) => ({
      key: pack?.value.id ?? `loading ${place}`,
      pack,
    })),
  );
  // Stands after the hooks, which React needs to run in the same order on every draw, even when
  // there are no packs to show.
  if (entries.length === 0) return null;
  // The number of columns is fixed at 8 or 6 by the layout, not by the number of packs, so a
  // single pack is as small as it would be among many. The press handler takes the id with peek(),
  // as it needs no redraw.
  return (
    <View style={styles.section}>
      <SectionHeader title="Packs" size={13} />
      <GridLayout
        items={entries}
        keyOf={({ key }) => key}
        columns={isWide ? 8 : 6}
        columnSpacing={space.sm}
        rowSpacing={space.sm}
        renderItem={({ pack }) =>
          pack ? (
            <AppStickerPack
              pack={pack}
              onPress={() =>
                void openContentShopPurchasePage({
                  kind: ShopProductType.stickerPack,
                  id: pack.peek().id,
                })
              }
            />
          ) : (
            <View style={[styles.loading, { backgroundColor: faint }]} />
          )
        }
      />
    </View>
  );
}

/**
 * The blank tile gets its height from its column's width: 60 wide makes it 90 high. Without the
 * ratio it would have no height, as it has no content.
 */
const styles = StyleSheet.create({
  column: { gap: space.lg },
  section: { gap: space.sm },
  picture: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center' },
  loading: { aspectRatio: 2 / 3, borderRadius: 8 },
});
