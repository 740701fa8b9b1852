import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type TenorCategory, toggleFavoriteGif } from '@/services/gifs/GifSearch';
import type { TenorGif } from '@/services/gifs/TenorGif';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface CategoryTileProps {
  category: TenorCategory;
  onChoose: (searchterm: string) => void;
}

export function CategoryTile({ category, onChoose }: CategoryTileProps) {
  const { searchterm } = category;
  const preview = useRefValue(category.preview);
  const { surface } = usePalette();
  const longestWord = Math.max(...searchterm.split(' ').map((word) => word.length));
  return (
    <View style={styles.place}>
      <Tappable
        aria-label={searchterm}
        onPress={() => onChoose(searchterm)}
        style={[styles.tile, { backgroundColor: surface }]}
      >
        <AppImage url={preview} fallback={null} style={StyleSheet.absoluteFill} />
        <View style={styles.shade}>
          <AppText
            // Browsers fit no text into its box by themselves, and would break a long word.
            size={Math.min(19, 128 / longestWord)}
            weight={700}
            color="#ffffff"
            align="center"
            numberOfLines={4}
            adjustsFontSizeToFit
            style={onPicture.shadow}
          >
            {searchterm}
          </AppText>
        </View>
      </Tappable>
    </View>
  );
}

interface GifTileProps {
  gif: TenorGif;
  onChoose: () => void;
}

export function GifTile({ gif, onChoose }: GifTileProps) {
  const { surface } = usePalette();
  return (
    <View style={styles.place}>
      <Tappable
        aria-label={`GIF ${gif.id}`}
        onPress={onChoose}
        style={[styles.tile, { backgroundColor: surface }]}
      >
        <AppImage url={gif.previewGif ?? gif.preview} style={StyleSheet.absoluteFill} />
      </Tappable>
      <FavoriteButton gif={gif} />
    </View>
  );
}

const FAILED =
  "You've reached the maximum amount of favorite GIFs. Unfavorite some from your Favorites list to add more.";

function FavoriteButton({ gif }: { gif: TenorGif }) {
  const isFavorite = useRefValue(gif.favorite);
  const [isBusy, setBusy] = useState(false);
  const toggle = async () => {
    setBusy(true);
    try {
      await toggleFavoriteGif(gif);
    } catch {
      showGrowlSnackbar('error', { message: FAILED });
    }
    setBusy(false);
  };
  return (
    <Tappable
      aria-label="Favorite"
      aria-pressed={isFavorite}
      disabled={isBusy}
      onPress={() => void toggle()}
      style={styles.favorite}
    >
      {isBusy ? (
        <CircleProgress size={16} />
      ) : (
        <AppIcon
          name={isFavorite ? 'heart-filled' : 'heart'}
          size={16}
          color={isFavorite ? '#f11a5c' : '#ffffff'}
        />
      )}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  place: { aspectRatio: 1, padding: space.xs },
  tile: { flex: 1, borderRadius: radius.md, overflow: 'hidden' },
  shade: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'center',
    padding: space.xs,
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
  },
  favorite: {
    position: 'absolute',
    top: space.xs + 4,
    right: space.xs + 4,
    width: 28.5,
    height: 28.5,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
  },
});
