import { StyleSheet } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { communityPlaceholder } from '@/ui/assets/brand';
import { AppImage } from '@/ui/image/AppImage';
import { BundledImage } from '@/ui/image/BundledImage';
import { type CoreMediaRadius, MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';

interface CommunityThumbnailImageProps {
  /** A community's thumbnail, or a realm's cover. */
  item: Ref<MediaItem | null>;
  height: number;
  /** Anything but a circle is as tall as a cover. */
  radius?: CoreMediaRadius;
}

/** The small picture of a community or a realm, or what stands for one that has none. */
export function CommunityThumbnailImage({
  item,
  height,
  radius = 'circle',
}: CommunityThumbnailImageProps) {
  const { surfaceAlt } = usePalette();
  const url = useReactive(() => item.value?.mediaserverUrl);
  const width = radius === 'circle' ? height : height * 0.75;
  return (
    <MediaItemBackdrop
      mediaItem={item}
      radius={radius}
      fallbackColor={surfaceAlt}
      style={{ width, height }}
    >
      <AppImage
        url={url}
        fallback={<BundledImage source={communityPlaceholder} fit="cover" style={styles.fill} />}
      />
    </MediaItemBackdrop>
  );
}

const styles = StyleSheet.create({ fill: { width: '100%', height: '100%' } });
