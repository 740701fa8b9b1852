import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Color, mixColors } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { AppImage } from './AppImage';
import { headerGlow } from './headerGlow';

interface GradientBannerProps {
  /** The header picture of a game, a community, a realm. */
  item: Ref<MediaItem | null>;
  /** Stands in for a picture until it is there, a little darker. */
  color: Color;
  /** For texts at the foot of it. */
  hasBottomShade?: boolean;
  children?: ReactNode;
}

/** The wide picture that a page begins with, shaded so that white texts and icons can be read. */
export function GradientBanner({ item, color, hasBottomShade, children }: GradientBannerProps) {
  const url = useReactive(() => item.value?.mediaserverUrl);
  const palette = usePalette();
  return (
    <View
      style={[
        styles.banner,
        { backgroundColor: mixColors(color, '#000000', 0.15) },
        !url && headerGlow(palette),
      ]}
    >
      <View style={StyleSheet.absoluteFill}>
        <AppImage url={url} fallback={null} />
      </View>
      <View style={[StyleSheet.absoluteFill, styles.shade]} />
      {hasBottomShade && <View style={styles.bottomShade} />}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { aspectRatio: 16 / 7, overflow: 'hidden' },
  shade: {
    backgroundColor: 'rgba(0, 0, 0, 0.12)',
    backgroundImage: 'linear-gradient(rgba(0, 0, 0, 0.38), transparent)',
    pointerEvents: 'none',
  } as object,
  bottomShade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 60,
    maxHeight: '100%',
    backgroundImage: 'linear-gradient(transparent, rgba(0, 0, 0, 0.38))',
    pointerEvents: 'none',
  } as object,
});
