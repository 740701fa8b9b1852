import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';
import { AppImage } from './AppImage';

interface TileProps {
  url: string | null | undefined;
  alt?: string;
  style?: StyleProp<ViewStyle>;
}

/** A square piece of a background. */
export const BackgroundTile = ({ url, alt, style }: TileProps) => (
  <View style={[styles.square, style]}>
    <AppImage url={url} alt={alt} fallback={<FaintBox />} />
  </View>
);

/** A cover as tall as a book's. */
export const PortraitImageTile = ({ url, alt, style }: TileProps) => (
  <View style={[styles.portrait, style]}>
    <AppImage url={url} alt={alt} fit="contain" fallback={<FaintBox corners={8} />} />
  </View>
);

/** A picture cut to a square, on black. */
export function MediaSquare({ item, width }: { item: Ref<MediaItem>; width: number }) {
  const { mediaserverUrl } = useRefValue(item);
  const side = Math.min(300, width * 0.6);
  return (
    <View style={[styles.black, { width: side, height: side }]}>
      <AppImage url={mediaserverUrl} />
    </View>
  );
}

function FaintBox({ corners = 0 }: { corners?: number }) {
  const { faint } = usePalette();
  return <View style={[styles.fill, { borderRadius: corners, backgroundColor: faint }]} />;
}

const styles = StyleSheet.create({
  square: { aspectRatio: 1, overflow: 'hidden', borderRadius: radius.md },
  portrait: { aspectRatio: 2 / 3 },
  black: { backgroundColor: '#000000' },
  fill: { flex: 1 },
});
