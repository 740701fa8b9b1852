import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Color } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { radius as radii } from '@/ui/theme/spacing';

const corners = { none: 0, sm: radii.sm, md: radii.md, pill: radii.pill, circle: '50%' } as const;

export type CoreMediaRadius = keyof typeof corners;

interface MediaItemBackdropProps {
  mediaItem?: Ref<MediaItem | null> | Ref<MediaItem> | null;
  radius?: CoreMediaRadius;
  /** Behind a picture that one sees through, and where no average color is known. */
  fallbackColor?: Color;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Fills the space behind a picture with its average color, and clips both. */
export function MediaItemBackdrop(props: MediaItemBackdropProps) {
  const { mediaItem, radius = 'none', fallbackColor = 'transparent', style, children } = props;
  const backgroundColor = useReactive(() => {
    const item = mediaItem?.value;
    return (item && !item.imgHasTransparency && item.avgImgColor) || fallbackColor;
  });
  return (
    <View
      style={[
        { backgroundColor, borderRadius: corners[radius] },
        radius !== 'none' && styles.clipped,
        style,
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ clipped: { overflow: 'hidden' } });
