import type { StyleProp, ViewStyle } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { PressScale } from '@/ui/touch/PressScale';
import { AppImage } from './AppImage';
import { MediaItemBackdrop } from './MediaItemBackdrop';

interface MediaItemImageProps {
  item: Ref<MediaItem>;
  /** What the picture shows, or what a tap on it does. */
  alt: string;
  onTap: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A picture to tap. */
export function MediaItemImage({ item, alt, onTap, style }: MediaItemImageProps) {
  const { mediaserverUrl, cropAspectRatio } = useRefValue(item);
  return (
    <PressScale aria-label={alt} onPress={onTap} style={style}>
      <MediaItemBackdrop mediaItem={item} radius="md" style={{ aspectRatio: cropAspectRatio }}>
        <AppImage url={mediaserverUrl} fit="contain" />
      </MediaItemBackdrop>
    </PressScale>
  );
}
