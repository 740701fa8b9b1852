/*
 * Picks a picture by the product's class and centers it in a square box. Avatar frames are shown
 * around the signed-in user's own avatar, backgrounds as a tile, and sticker packs as a plain
 * image.
 */
import { StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import { AvatarFrameModel, BackgroundModel, StickerPackModel } from '@/models';
import type { ShopProduct } from '@/models/shopProduct';
import { AccountService } from '@/services/account/AccountService';
import { AppImage } from '@/ui/image/AppImage';
import { BackgroundTile } from '@/ui/image/tiles';
import { useScreenSize } from '@/ui/layout/screenSize';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

interface ShopProductPreviewProps {
  product: Ref<ShopProduct>;
  /** Without it, as large as a dialog has room for. */
  size?: number;
}

/** The picture of a shop product. */
export function ShopProductPreview({ product, ...props }: ShopProductPreviewProps) {
  const screen = useScreenSize();
  // Two fifths of the screen's height, up to 240: a height of 500 gives 200, while 800 would give
  // 320 and is held at 240.
  const size = props.size ?? Math.min(240, screen.height * 0.4);
  // The picture is built inside the reactive read, so the media item's value is read there too,
  // not only the product's.
  const picture = useReactive(() => pictureOf(product.value, size));
  return <View style={[styles.preview, { width: size, height: size }]}>{picture}</View>;
}

function pictureOf(product: ShopProduct, size: number) {
  if (product instanceof AvatarFrameModel) {
    return (
      <UserAvatar
        user={AccountService.instance.userRef}
        frame={product.toFrameData()}
        size={size}
        showMarks={false}
        shrinkInsideFrame
      />
    );
  }
  if (product instanceof BackgroundModel) {
    return <BackgroundTile url={product.mediaItem.value.mediaserverUrl} style={{ width: size }} />;
  }
  // Any other kind of product ends up with no url, and `AppImage` is left to deal with that.
  const item = product instanceof StickerPackModel ? product.mediaItem.value : null;
  return <AppImage url={item?.mediaserverUrl} fit="contain" />;
}

const styles = StyleSheet.create({
  preview: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center' },
});
