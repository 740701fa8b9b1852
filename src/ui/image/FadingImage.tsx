import { Image } from 'expo-image';
import type { ImageStyle, StyleProp } from 'react-native';
import { FADE_MS, type FadingImageProps } from './fadingImageProps';

/** A picture that fades in when it has to be waited for. */
export const FadingImage = ({
  url,
  alt,
  fit,
  position,
  style,
  onLoad,
  onError,
  keepsPixels = false,
}: FadingImageProps) => (
  <Image
    source={url}
    contentFit={fit}
    contentPosition={position}
    transition={FADE_MS}
    recyclingKey={url}
    allowDownscaling={!keepsPixels}
    accessible={alt !== ''}
    accessibilityLabel={alt}
    accessibilityIgnoresInvertColors
    onLoad={({ cacheType }) => onLoad(cacheType === 'none')}
    onError={onError}
    style={style as StyleProp<ImageStyle>}
  />
);
