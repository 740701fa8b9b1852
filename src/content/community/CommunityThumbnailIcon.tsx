/*
 * Draws the thumbnail of a community as a circle of 20, with a bundled placeholder where there is
 * none.
 */
import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { communityPlaceholder } from '@/ui/assets/brand';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';

/** A community's picture in the place of an icon. */
export function CommunityThumbnailIcon({ community }: { community: Ref<Community> }) {
  const { muted } = usePalette();
  // Reads through two refs, so the icon follows another thumbnail as well as a change inside the
  // current one. Without a thumbnail the circle is muted and the image gets no address.
  const thumbnail = useReactive(() => community.value.thumbnail.value);
  return (
    <View style={[styles.circle, { backgroundColor: thumbnail?.avgImgColor ?? muted }]}>
      <AppImage
        url={thumbnail?.mediaserverUrl}
        fit="contain"
        fallback={<Image source={communityPlaceholder} style={styles.picture} />}
      />
    </View>
  );
}

/**
 * The radius is half of 20, and overflow cuts the square picture to the circle.
 */
const styles = StyleSheet.create({
  circle: { width: 20, height: 20, borderRadius: 10, overflow: 'hidden' },
  picture: { width: 20, height: 20 },
});
