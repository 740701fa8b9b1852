/*
 * Draws a box in the picture's average colour with a faint gamepad in its middle, then lays the
 * picture over both. `AppImage` gets `null` as its fallback, so the gamepad shows through while
 * there is no picture.
 */
import { StyleSheet, View } from 'react-native';
import { contrastingForeground, withAlpha } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';

interface GameThumbnailProps {
  game: Ref<Game>;
  width: number;
  aspectRatio?: number;
  borderRadius?: number;
}

/** The wide picture of a game, over a gamepad that stays where there is none. */
export function GameThumbnail({
  game,
  width,
  aspectRatio = 16 / 9,
  borderRadius = radius.md,
}: GameThumbnailProps) {
  const { surface } = usePalette();
  // Without a thumbnail `ground` is the palette's surface and `url` is undefined. The gamepad's
  // colour is derived from `ground`, so it contrasts in either case.
  const { ground, url } = useReactive(() => {
    const item = game.value.thumbnailMediaItem.value;
    return { ground: item?.avgImgColor ?? surface, url: item?.mediaserverUrl };
  });
  // The gamepad is 16 in boxes narrower than 160 and 32 from 160 on.
  return (
    <View style={[styles.box, { width, aspectRatio, borderRadius, backgroundColor: ground }]}>
      <AppIcon
        name="gamepad"
        size={width < 160 ? 16 : 32}
        color={withAlpha(contrastingForeground(ground), 0.3)}
      />
      <View style={StyleSheet.absoluteFill}>
        <AppImage url={url} fallback={null} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
});
