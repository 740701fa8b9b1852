/*
 * Draws one place in an open folder's grid, known at first only by its index. `PickerAssetTile`
 * has the gallery inspect the asset there, and starts the same for one further down. Once an asset
 * with a preview is known, `InspectedTile` takes over and follows the gallery's selection and the
 * item's own errors and opening state. A tap goes back to the gallery, whose changed selection
 * then redraws the tiles that read it.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { GalleryFolder, InspectedAsset, MediaGallery } from '@/services/media/MediaGallery';
import { formatDurationClock } from '@/ui/format/durations';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { ScrollBox } from '@/ui/layout/ScrollBox';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useLoaded } from './useLoaded';

/** So many tiles further down are looked at already, and are drawn in one go when they come. */
const LOOKS_AHEAD = 48;

interface PickerAssetTileProps {
  gallery: MediaGallery;
  folder: GalleryFolder;
  index: number;
}

/** One photo or video: chosen with a tap, or with the reasons why it can't be. */
export function PickerAssetTile({ gallery, folder, index }: PickerAssetTileProps) {
  const { surfaceAlt } = usePalette();
  // `inspected` asks the gallery for what it may already hold for this index, next to the loader
  // that has it inspected.
  const item = useLoaded(() => gallery.inspect(folder, index), gallery.inspected(folder, index));
  // Tile 10 of a folder of 100 has number 58 inspected; tile 60 would reach 108, past the end, and
  // starts nothing. A failure is dropped here because the tile at that index makes its own request
  // and shows how it went.
  useEffect(() => {
    const next = index + LOOKS_AHEAD;
    if (next < folder.count) gallery.inspect(folder, next).catch(() => {});
  }, [gallery, folder, index]);
  const inspected = item.state === 'ready' ? item.value : null;
  // The tile with its hooks is a component of its own, so it can be returned on a condition.
  if (inspected?.asset.preview) {
    return <InspectedTile {...{ gallery, folder, index }} item={inspected} />;
  }
  // Three cases are left without a preview to draw. Loading shows the spinner, a result of `null`
  // leaves the tile blank, and a failed inspection or an asset without a preview is called
  // ineligible.
  const isMissing = item.state === 'ready' && item.value === null;
  return (
    <View style={[styles.tile, styles.centre, { backgroundColor: surfaceAlt }]}>
      {item.state === 'loading' && <CircleProgress />}
      {item.state !== 'loading' && !isMissing && <AppText size={12}>Ineligible file</AppText>}
    </View>
  );
}

function InspectedTile({
  gallery,
  folder,
  index,
  item,
}: PickerAssetTileProps & { item: InspectedAsset }) {
  const { asset, isGif } = item;
  const { highlight } = usePalette();
  // A full gallery blocks new choices but not chosen ones, or nobody could take one back: at the
  // maximum a selected tile can still be tapped and the others can't. A tile with errors can't be
  // tapped in either case.
  const { isSelected, errors, isOpening, mayTap } = useReactive(() => {
    const isSelected = gallery.isSelected(asset);
    const errors = item.errors.value;
    const mayTap = errors.length === 0 && (isSelected || !gallery.isFull);
    return { isSelected, errors, isOpening: item.isOpening.value, mayTap };
  });
  // A plain photo gets "GIF" here too, but the label is drawn only for videos and GIFs, and `kind`
  // calls it "Photo".
  const label = asset.kind === 'video' ? formatDurationClock(asset.duration * 1000) : 'GIF';
  const kind = asset.kind === 'video' ? `Video, ${label}` : isGif ? 'GIF' : 'Photo';
  // The gallery decides at the tap whether the file is taken. If it answers with false, the
  // message is the only sign, since the tile was open to taps until then.
  const onPress = async () => {
    if (await gallery.toggleAssetSelection(folder, item)) return;
    showGrowlSnackbar('error', { message: 'Your selected media does not meet the requirements.' });
  };
  // Later children lie over earlier ones, so the reasons come last and stay readable on the dark
  // layer. That layer and the dimming for a full gallery exclude each other through the check on
  // `errors`. The spoken label counts from 1 and ends with the reasons, so the first photo is
  // "Photo 1".
  return (
    <Tappable
      role="checkbox"
      aria-checked={isSelected}
      aria-label={[`${kind} ${index + 1}`, ...errors].join(', ')}
      aria-busy={isOpening}
      disabled={!mayTap}
      style={styles.tile}
      onPress={() => void onPress()}
    >
      <AppImage url={asset.preview} style={errors.length > 0 && styles.grey} />
      {errors.length > 0 && <View style={[styles.layer, styles.refused]} />}
      {!mayTap && errors.length === 0 && (
        <FadeInSwitch style={styles.layer}>
          <View style={[styles.layer, styles.dim]} />
        </FadeInSwitch>
      )}
      {isSelected && (
        <FadeInSwitch style={styles.layer}>
          <View style={[styles.layer, { backgroundColor: highlight, opacity: 0.2 }]} />
          <View style={styles.check}>
            <AppIcon name="check" size={16} color="#000000" />
          </View>
        </FadeInSwitch>
      )}
      {isOpening && (
        <FadeInSwitch style={styles.layer}>
          <View style={[styles.layer, styles.centre, styles.dim]}>
            <CircleProgress />
          </View>
        </FadeInSwitch>
      )}
      {(asset.kind === 'video' || isGif) && (
        <AppText size={12} color="#ffffff" style={styles.label}>
          {label}
        </AppText>
      )}
      {errors.length > 0 && <Reasons errors={errors} />}
    </Tappable>
  );
}

/**
 * Reasons can be longer than the small tile, so they scroll. Each text is its own React key, which
 * requires the texts of one item to differ.
 */
function Reasons({ errors }: { errors: readonly string[] }) {
  const { fgMuted } = usePalette();
  return (
    <ScrollBox style={styles.layer} contentStyle={styles.reasons}>
      <AppIcon name="exclamation-circle" size={16} color={fgMuted} />
      {errors.map((text) => (
        <AppText key={text} weight={700} size={12} color="#ffffff" align="center">
          {text}
        </AppText>
      ))}
    </ScrollBox>
  );
}

/**
 * `flexGrow` in `reasons` stretches short content to the height of the tile, so that it is
 * centred; longer content grows past it and scrolls.
 */
const styles = StyleSheet.create({
  tile: { flex: 1, overflow: 'hidden' },
  centre: { alignItems: 'center', justifyContent: 'center' },
  grey: { filter: [{ grayscale: 1 }] },
  layer: StyleSheet.absoluteFill,
  refused: { backgroundColor: '#000000de' },
  dim: { backgroundColor: '#0000008a' },
  check: {
    position: 'absolute',
    top: space.sm,
    right: space.sm,
    borderRadius: 10,
    padding: 2,
    backgroundColor: '#ffffff',
  },
  label: {
    position: 'absolute',
    right: space.sm,
    bottom: space.sm,
    borderRadius: 6,
    paddingHorizontal: 6,
    paddingVertical: 2,
    backgroundColor: '#0000008a',
  },
  reasons: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    padding: space.xs,
  },
});
