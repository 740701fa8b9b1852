/*
 * Draws a square with the background image of a channel, and puts a sign or the first letter of
 * the name in its middle where there is no picture. The size of the letter and the rounding of the
 * corners follow from the size of the square. Children are drawn after the image and are clipped
 * by the same corners.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';

interface ChannelPictureProps {
  name: string;
  background: Ref<MediaItem | null>;
  size: number;
  /** Stands for a missing picture, in place of the name's first letter. */
  sign?: ReactNode;
  /** Lies over the picture, inside of its corners. */
  children?: ReactNode;
}

/** The square picture of a channel. */
export function ChannelPicture({ name, background, size, sign, children }: ChannelPictureProps) {
  const { surface } = usePalette();
  const url = useReactive(() => background.value?.mediaserverUrl);
  // Spreading the name splits it by code points, so a leading emoji isn't cut in half as it would
  // be with name[0]. An empty name gives no letter. At size 40 the letter is set at 17.6.
  const letter = (
    <AppText size={size * 0.44} weight={800} color="accent">
      {[...name][0]?.toUpperCase()}
    </AppText>
  );
  // A square of 40 gets the small corner radius, one of 48 already the medium one.
  return (
    <View
      style={[
        styles.picture,
        {
          width: size,
          height: size,
          borderRadius: size < 48 ? radius.sm : radius.md,
          backgroundColor: surface,
        },
      ]}
    >
      <AppImage url={url} fallback={<View style={styles.letter}>{sign ?? letter}</View>} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  picture: { overflow: 'hidden', isolation: 'isolate' },
  letter: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
