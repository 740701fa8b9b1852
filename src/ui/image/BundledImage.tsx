import { Image } from 'expo-image';
import type { ImageStyle, StyleProp } from 'react-native';
import type { BundledImageProps } from './bundledImageProps';

/** A picture that comes with the app. */
export const BundledImage = ({ source, alt = '', fit = 'contain', style }: BundledImageProps) => (
  <Image
    source={source}
    accessible={alt !== ''}
    accessibilityLabel={alt}
    accessibilityIgnoresInvertColors
    contentFit={fit}
    style={style as StyleProp<ImageStyle>}
  />
);
