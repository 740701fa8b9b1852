import { View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { CommunityThumbnailImage } from './CommunityThumbnailImage';

interface CommunityThumbnailProps {
  community: Ref<Community>;
  size: number;
  /** Of a ring that sets it off from a picture behind it; verified communities have a bright one. */
  frameWidth?: number;
}

/** The round picture of a community. */
export function CommunityThumbnail({ community, size, frameWidth = 0 }: CommunityThumbnailProps) {
  const { accent } = usePalette();
  const { item, isVerified } = useReactive(() => {
    const { thumbnail, isVerified } = community.value;
    return { item: thumbnail, isVerified };
  });
  const picture = <CommunityThumbnailImage item={item} height={size - 2 * frameWidth} />;
  if (frameWidth === 0) return picture;
  return (
    <View
      style={{
        padding: frameWidth,
        borderRadius: size / 2,
        backgroundColor: isVerified ? accent : '#ffffff',
      }}
    >
      {picture}
    </View>
  );
}
