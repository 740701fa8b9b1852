/*
 * Turns a background model into a single image: a tiled one repeats at its own pixel size, and the
 * rest fill the area once.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import type { BackgroundModel } from '@/models';
import { AppImage } from '@/ui/image/AppImage';

interface BackgroundImageProps {
  background: BackgroundModel;
  style?: StyleProp<ViewStyle>;
}

/** A background as its maker meant it: repeated, stretched, or covering the area. */
export function BackgroundImage({ background, style }: BackgroundImageProps) {
  const item = background.mediaItem.value;
  const url = item.isAnimated ? item.imgUrl : item.mediaserverUrl;
  if (background.isTiled) {
    return (
      <AppImage
        url={url}
        repeat
        pixelWidth={item.width}
        pixelHeight={item.height}
        scale={background.displayScale}
        fallback={null}
        style={style}
      />
    );
  }
  // Not consulted for tiled backgrounds, which have returned above; 'stretch' becomes 'fill', and
  // whatever else the model holds falls back to 'cover'.
  const fit = background.scaling === 'stretch' ? 'fill' : 'cover';
  return <AppImage url={url} fit={fit} fallback={null} style={style} />;
}
