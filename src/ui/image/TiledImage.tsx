import { Image, PixelRatio, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

export interface TiledImageProps {
  url: string;
  tile: { width: number; height: number };
  /** How many pixels of the picture lie side by side in a point of the tile. */
  scale: number;
  style?: StyleProp<ViewStyle>;
}

/**
 * `expo-image` has no way to repeat a picture. React Native gives each of its pixels one of the
 * screen's, and makes it smaller where it doesn't fit: it repeats in a box of that measure, enlarged.
 */
export function TiledImage({ url, tile, scale, style }: TiledImageProps) {
  const growth = PixelRatio.get() / scale;
  // Sizes are rounded to whole pixels, which could leave a gap at the end.
  const share = `${100 / growth + 1}%` as const;
  const box = {
    width: share,
    height: share,
    minWidth: tile.width / growth,
    minHeight: tile.height / growth,
    transform: [{ scale: growth }],
  };
  return (
    <View accessibilityIgnoresInvertColors style={[styles.window, style]}>
      <Image source={{ uri: url }} resizeMode="repeat" style={[styles.fromCorner, box]} />
    </View>
  );
}

const styles = StyleSheet.create({
  window: { width: '100%', height: '100%', overflow: 'hidden' },
  fromCorner: { transformOrigin: 'top left' },
});
