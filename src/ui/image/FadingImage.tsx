import { Image } from 'expo-image';
import { type ImageStyle, Platform, type StyleProp } from 'react-native';
import { FADE_MS, type FadingImageProps } from './fadingImageProps';

/**
 * Android would read and decode a picture again for each place that shows it, and each time that it
 * comes back into view. An iPhone's memory for that has no limit.
 */
const cachePolicy = Platform.select({ android: 'memory-disk' as const });
/** What the phone already has is there at once. */
const transition = { duration: FADE_MS, skipOnCacheHit: 'all' as const };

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
    cachePolicy={cachePolicy}
    transition={transition}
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
