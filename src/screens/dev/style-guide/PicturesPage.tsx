/*
 * Shows how pictures are drawn: single images, backdrops, thumbnails, backgrounds, tiles, theme
 * drawings and emoji. The sample models are built once at module level, with samplePicture as the
 * source of many of their addresses. The only state is the index of the selected thumbnail; the
 * picture found by it feeds several sections, so a choice in the strip also changes samples
 * further up and down the page.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackgroundView } from '@/content/background/BackgroundView';
import { EmojiImage } from '@/content/emoji/EmojiImage';
import { EmojiPickerCell } from '@/content/emoji/EmojiPickerCell';
import { ShopProductPreview } from '@/content/shop/ShopProductPreview';
import { Ref } from '@/core/ref';
import { BackgroundModel, Emoji } from '@/models';
import { wordmark } from '@/ui/assets/brand';
import { illustrations } from '@/ui/assets/illustrations';
import { AppImage } from '@/ui/image/AppImage';
import { MediaFrame16x9 } from '@/ui/image/AspectMediaFrame';
import { BottomGradientBackdrop } from '@/ui/image/BottomGradientBackdrop';
import { ImageOverlayLabel } from '@/ui/image/ImageOverlayLabel';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { MediaItemImage } from '@/ui/image/MediaItemImage';
import { SelectableThumbnailStrip } from '@/ui/image/SelectableThumbnailStrip';
import { ThemedDrawing } from '@/ui/image/ThemedDrawing';
import { BackgroundTile, MediaSquare, PortraitImageTile } from '@/ui/image/tiles';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { GuideRow, GuideSection } from './GuideSection';
import { sampleFrame, sampleItem, samplePicture } from './samples';

/**
 * Six items whose hues lie 60 apart, from 20 to 320. Their order is the order of the strip, and
 * the selected state is an index into this array.
 */
const items = [20, 80, 140, 200, 260, 320].map((hue) => sampleItem(hue));
/**
 * Marked as transparent, and the only backdrop below that is given a fallback color. The five
 * samples of corners beside it share the other item instead.
 */
const seeThrough = sampleItem(0, { img_has_transparency: true, mediaserver_url: '' });
const loading = sampleItem(1, { mediaserver_url: '' });

/**
 * The given fields are spread last, so they win over the defaults: { id: 2 } replaces the id, and
 * { scaling: 'tile' } is added while the id stays 1. As the parameter is a plain object, the
 * compiler does not catch a misspelled field. The picture is asked for at 160 by 120, the same
 * measures that the media item states.
 */
const background = (fields: object) =>
  new Ref(
    BackgroundModel.fromJson({
      id: 1,
      media_item: { id: 9, width: 160, height: 120, mediaserver_url: samplePicture(180, 160, 120) },
      ...fields,
    }),
  );
/**
 * Needs an id other than the default, because the page uses the ids as React keys: 2 here and 1
 * for the tiled one. With equal ids React would warn of duplicate keys and could mix the two up.
 */
const covering = background({ id: 2 });
const tiled = background({ scaling: 'tile' });

/**
 * Serves both picker cells, the open and the locked one, so that they differ in nothing but the
 * lock.
 */
const wave = Emoji.fromJson({
  id: 1,
  img_url: samplePicture(60, 100, 100),
  short_name: 'wave',
  prefix: 'ada',
});

/**
 * The list of corner names is marked as const so that each keeps its literal type for the radius
 * prop and is not widened to string. The sections also pass null to some tiles and to one emoji,
 * which shows what those components draw when they have nothing to load.
 */
export function PicturesPage() {
  // Starts at the first item and is set by the thumbnail strip. The label counts from 1, so index
  // 0 reads "Picture 1 of 6".
  const [selected, setSelected] = useState(0);
  // An index outside 0 to 5 finds no item, and reading shown.value further down would then throw;
  // the fallback keeps shown defined. It is also the picture of the tappable sample and of the
  // square tile, not just of the large stage.
  const shown = items[selected] ?? sampleItem(0);
  return (
    <>
      <GuideSection title="Pictures" note="With an address, without one, and broken.">
        <View style={styles.row}>
          <AppImage url={samplePicture(200)} alt="A valley at dusk" style={styles.picture} />
          <AppImage url="" style={styles.picture} />
          <AppImage url="/nowhere.png" style={styles.picture} />
        </View>
      </GuideSection>
      <GuideSection title="In their own shape">
        <GuideRow>
          <MediaItemImage item={shown} alt="Open" onTap={() => {}} style={styles.shaped} />
        </GuideRow>
        <MediaFrame16x9 builder={() => <AppImage url={samplePicture(320)} />} />
      </GuideSection>
      <GuideSection title="Backdrops">
        <GuideRow>
          {(['none', 'sm', 'md', 'pill', 'circle'] as const).map((corners) => (
            <MediaItemBackdrop
              key={corners}
              mediaItem={loading}
              radius={corners}
              style={styles.backdrop}
            />
          ))}
          <MediaItemBackdrop
            mediaItem={seeThrough}
            fallbackColor="#ff9f1c"
            style={styles.backdrop}
          />
        </GuideRow>
      </GuideSection>
      <GuideSection title="Thumbnails">
        <View style={styles.stage}>
          <AppImage url={shown.value.mediaserverUrl} />
          <View style={StyleSheet.absoluteFill}>
            <BottomGradientBackdrop>
              <View style={styles.labels}>
                <ImageOverlayLabel text={`Picture ${selected + 1} of ${items.length}`} />
              </View>
            </BottomGradientBackdrop>
          </View>
        </View>
        <SelectableThumbnailStrip
          name="Pictures"
          items={items}
          selected={selected}
          onSelect={setSelected}
        />
      </GuideSection>
      <GuideSection title="Backgrounds" note="Covering and tiled.">
        {[covering, tiled].map((held) => (
          <BackgroundView key={held.value.id} background={held} style={styles.background}>
            <AppText variant="titleLarge" color="#ffffff">
              On a background
            </AppText>
          </BackgroundView>
        ))}
      </GuideSection>
      <GuideSection title="Tiles">
        <View style={styles.row}>
          <BackgroundTile url={samplePicture(40)} style={styles.tile} />
          <BackgroundTile url={null} style={styles.tile} />
          <PortraitImageTile url={null} style={styles.tile} />
          <MediaSquare item={shown} width={140} />
        </View>
        <ShopProductPreview product={new Ref(sampleFrame)} />
      </GuideSection>
      <GuideSection title="Drawings" note="In the theme's colors.">
        <View style={styles.row}>
          <ThemedDrawing source={illustrations.backpackOpen.source} style={styles.drawing} />
          <ThemedDrawing source={illustrations.backpackClosed.source} style={styles.drawing} />
          <ThemedDrawing source={wordmark.dark} style={styles.drawing} />
        </View>
      </GuideSection>
      <GuideSection title="Emoji">
        <GuideRow>
          <EmojiImage emoji="smile" />
          <EmojiImage emoji="ninja" fontSize={24} />
          <EmojiImage emoji={null} />
          <EmojiPickerCell emoji={wave} onSelect={() => {}} />
          <EmojiPickerCell emoji={wave} locked onSelect={() => {}} />
        </GuideRow>
      </GuideSection>
    </>
  );
}

/**
 * The shaped style sets a width alone and leaves the height to the picture. The stage has a fixed
 * height, which also bounds the layer that fills it absolutely, and its hidden overflow cuts both
 * the picture and the gradient to the rounded corners. Without that, their square corners would
 * stick out.
 */
const styles = StyleSheet.create({
  shaped: { width: 120 },
  row: { flexDirection: 'row', gap: space.sm, alignItems: 'center' },
  picture: { width: 120, height: 90, borderRadius: radius.md },
  backdrop: { width: 56, height: 40 },
  stage: { height: 200, borderRadius: radius.md, overflow: 'hidden' },
  labels: { paddingBottom: space.md },
  background: {
    height: 120,
    borderRadius: radius.md,
    alignItems: 'center',
    justifyContent: 'center',
  },
  tile: { width: 80 },
  drawing: { width: 96, height: 96 },
});
