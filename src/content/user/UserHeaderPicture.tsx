/*
 * Stacks a header image and any children on a media backdrop of full width, and adds the palette's
 * glow to the backdrop while there is no URL.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { AppImage } from '@/ui/image/AppImage';
import { headerGlow } from '@/ui/image/headerGlow';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';

const ASPECT_RATIO = 2.2857142857142856;

interface UserHeaderPictureProps {
  user: Ref<User>;
  /** Lies over the picture. */
  children?: ReactNode;
}

/** The wide picture that a user chose, or in its place a glow in the colors of their theme. */
export function UserHeaderPicture({ user, children }: UserHeaderPictureProps) {
  const palette = usePalette();
  // Two refs are read, the user and the media item they hold. The backdrop gets the item's ref,
  // the image just its URL.
  const { header, url } = useReactive(() => {
    const header = user.value.headerMediaItem;
    return { header, url: header.value?.mediaserverUrl };
  });
  return (
    <MediaItemBackdrop
      mediaItem={header}
      fallbackColor={palette.surface}
      style={[styles.picture, !url && headerGlow(palette)]}
    >
      <AppImage url={url} fallback={null} style={StyleSheet.absoluteFill} />
      {children}
    </MediaItemBackdrop>
  );
}

/**
 * The height follows from the width: 640 wide gives 280 high. Whatever reaches past the edge is
 * clipped, so an overlapping element must be a sibling, as AvatarOnEdge is.
 */
const styles = StyleSheet.create({
  picture: { width: '100%', aspectRatio: ASPECT_RATIO, overflow: 'hidden' },
});
