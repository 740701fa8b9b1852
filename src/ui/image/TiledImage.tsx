import { Image, type StyleProp, type ViewStyle } from 'react-native';

export interface TiledImageProps {
  url: string;
  tile: { width: number; height: number };
  style?: StyleProp<ViewStyle>;
}

/** `expo-image` has no way to repeat a picture. */
export const TiledImage = ({ url, tile, style }: TiledImageProps) => (
  <Image
    source={{ uri: url, ...tile }}
    resizeMode="repeat"
    style={[{ width: '100%', height: '100%' }, style as object]}
  />
);
