/*
 * Lays a user's image over a round media backdrop and gives the image a user icon on a plain
 * surface as its fallback. The caller sets the size, and a null user is allowed: media item and
 * URL are then both undefined.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { usePalette } from '@/ui/theme/AppThemeScope';

interface AvatarPictureProps {
  /** A user, or a person in chat. */
  user: { imgAvatar: string; avatarMediaItem?: Ref<MediaItem | null> } | null;
  size: number;
}

/** The round picture of a user, or a quiet figure in its place. */
export function AvatarPicture({ user, size }: AvatarPictureProps) {
  const { surfaceAlt } = usePalette();
  // The icon in the fallback takes half of the size, rounded to a whole number: 48 gives 24, and
  // 15 gives 8, from 7.5.
  return (
    <MediaItemBackdrop
      mediaItem={user?.avatarMediaItem}
      radius="circle"
      style={{ width: size, height: size }}
    >
      <AppImage
        url={user?.imgAvatar}
        fit="contain"
        fallback={
          <View style={[styles.fallback, { backgroundColor: surfaceAlt }]}>
            <AppIcon name="user" size={Math.round(size / 2)} color="fgMuted" />
          </View>
        }
      />
    </MediaItemBackdrop>
  );
}

const styles = StyleSheet.create({
  fallback: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
