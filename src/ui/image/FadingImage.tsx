import { Image } from 'expo-image';
import { type ImageStyle, Platform, type StyleProp } from 'react-native';
import { FADE_MS, type FadingImageProps } from './fadingImageProps';

/**
 * The addresses of pictures that turned out to be still. Android keeps those decoded, and doesn't
 * read them again for each place that shows them, or each time that they come back into view. An
 * animated one would run on in that memory, and start again everywhere with each new place. An
 * iPhone's memory for that has no limit.
 */
const stillUrls = new Set<string>();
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
    cachePolicy={stillUrls.has(url) ? 'memory-disk' : 'disk'}
    // Android fades again with each new size of the view, and then loses what it keeps decoded.
    transition={stillUrls.has(url) ? null : transition}
    recyclingKey={url}
    allowDownscaling={!keepsPixels}
    accessible={alt !== ''}
    accessibilityLabel={alt}
    accessibilityIgnoresInvertColors
    onLoad={({ cacheType, source }) => {
      if (Platform.OS === 'android' && !source.isAnimated) {
        // Without its transition while it still fades in, a change of size would make it vanish.
        setTimeout(() => stillUrls.add(url), 2 * FADE_MS);
      }
      onLoad(cacheType === 'none');
    }}
    onError={onError}
    style={style as StyleProp<ImageStyle>}
  />
);
