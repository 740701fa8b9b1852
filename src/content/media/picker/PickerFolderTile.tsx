/*
 * Draws one folder of the gallery's list, with a preview, its name and its counts. The preview is
 * loaded by the tile, while the number of chosen files is worked out from the selection shared by
 * all folders. A tap only sets the gallery's open folder, and whatever reads that ref then changes
 * from folders to assets.
 */
import { StyleSheet, View } from 'react-native';
import type { GalleryFolder, MediaGallery } from '@/services/media/MediaGallery';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useLoaded } from './useLoaded';

interface PickerFolderTileProps {
  gallery: MediaGallery;
  /**
   * Undefined is allowed because the grid looks folders up by index, which can find nothing.
   */
  folder: GalleryFolder | undefined;
}

/** One album, shown by its newest item. */
export function PickerFolderTile({ gallery, folder }: PickerFolderTileProps) {
  const { surface, accent } = usePalette();
  // Item 0 is asked for only if the folder has one. An empty or absent folder loads as `null`.
  const newest = useLoaded(async () => (folder && folder.count > 0 ? folder.itemAt(0) : null));
  // The selection can span folders, so its files are matched by folder id: with files from folders
  // a, a and b, the tile of a shows 2. A file without a folder counts for none of the tiles drawn.
  const chosen = useReactive(
    () => gallery.selection.value.filter((file) => file.folder?.id === folder?.id).length,
  );
  // Placed after the hooks, which have to run in each render, whether there is a folder or not.
  if (!folder) return <AppText>Invalid item</AppText>;
  // While the preview loads only the background shows, but the tile can be tapped already. A
  // failed load still brings the name and counts, over an image without a URL.
  return (
    <Tappable
      aria-label={`${folder.name}, ${folder.count}`}
      style={[styles.tile, { backgroundColor: surface }]}
      onPress={() => gallery.openFolder.set(folder)}
    >
      {newest.state !== 'loading' && (
        <>
          <AppImage url={newest.state === 'ready' ? newest.value?.preview : null} />
          <View style={styles.dim} />
          <AppText
            weight={700}
            color="#ffffff"
            align="center"
            numberOfLines={2}
            style={styles.name}
          >
            {folder.name}
          </AppText>
          {chosen > 0 && (
            <View style={[styles.badge, styles.chosen]}>
              <AppIcon name="check" size={12} color={accent} />
              <AppText size={12} weight={700} color={accent}>
                {chosen}
              </AppText>
            </View>
          )}
          <View style={[styles.badge, styles.count]}>
            <AppText size={12} weight={700} color="#ffffff">
              {folder.count}
            </AppText>
          </View>
        </>
      )}
    </Tappable>
  );
}

/**
 * Both badges share one style and differ in their side: the chosen count is on the left, the total
 * on the right.
 */
const styles = StyleSheet.create({
  tile: { flex: 1, overflow: 'hidden' },
  dim: { ...StyleSheet.absoluteFill, backgroundColor: '#0000008a' },
  name: {
    position: 'absolute',
    left: space.sm,
    right: space.sm,
    bottom: space.sm,
    textShadowColor: '#000000',
    textShadowRadius: 4,
  },
  badge: {
    position: 'absolute',
    top: space.sm,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    borderRadius: radius.md,
    backgroundColor: '#0000008a',
    paddingHorizontal: 6,
    paddingVertical: 2,
  },
  chosen: { left: space.sm },
  count: { right: space.sm },
});
