import type { StyleProp, ViewStyle } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { Tappable } from '@/ui/touch/Tappable';
import { AppImage } from './AppImage';
import { MediaItemBackdrop } from './MediaItemBackdrop';

interface MediaItemImageProps {
  item: Ref<MediaItem>;
  /** A description of the picture, or of what a tap on it does. */
  alt: string;
  onTap: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A picture to tap. */
export function MediaItemImage({ item, alt, onTap, style }: MediaItemImageProps) {
  const { mediaserverUrl, cropAspectRatio } = useRefValue(item);
  return (
    <Tappable aria-label={alt} onPress={onTap} pressColor="none" pressScale={1.2} style={style}>
      <MediaItemBackdrop mediaItem={item} radius="md" style={{ aspectRatio: cropAspectRatio }}>
        <AppImage url={mediaserverUrl} fit="contain" />
      </MediaItemBackdrop>
    </Tappable>
  );
}
