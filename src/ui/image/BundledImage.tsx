import { Image } from 'expo-image';
import type { ImageStyle, StyleProp } from 'react-native';
import type { BundledImageProps } from './bundledImageProps';

/** A picture that comes with the app, as decoration. */
export const BundledImage = ({ source, fit = 'contain', style }: BundledImageProps) => (
  <Image
    source={source}
    accessibilityLabel=""
    contentFit={fit}
    style={style as StyleProp<ImageStyle>}
  />
);
