import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';

const ASPECT_RATIO = 2.2857142857142856;

interface AvatarHeaderBannerProps {
  user: Ref<User>;
  avatarSize: number;
  onAvatarPress?: () => void;
  /** Lies over the picture. */
  children?: ReactNode;
}

/** A user's header picture, with their avatar on its lower edge. */
export function AvatarHeaderBanner(props: AvatarHeaderBannerProps) {
  const { user, avatarSize, onAvatarPress, children } = props;
  const { background, surface } = usePalette();
  const { header, url } = useReactive(() => {
    const header = user.value.headerMediaItem;
    return { header, url: header.value?.mediaserverUrl };
  });
  const frame = avatarSize + 2 * BORDER;
  return (
    <View style={{ paddingBottom: frame / 2 }}>
      <MediaItemBackdrop mediaItem={header} fallbackColor={surface} style={styles.picture}>
        <AppImage url={url} style={StyleSheet.absoluteFill} />
        {children}
      </MediaItemBackdrop>
      <View
        style={[
          styles.avatar,
          { width: frame, height: frame, borderRadius: frame / 2, backgroundColor: background },
        ]}
      >
        <UserAvatar user={user} size={avatarSize} onPress={onAvatarPress} />
      </View>
    </View>
  );
}

const BORDER = 4;

const styles = StyleSheet.create({
  picture: { width: '100%', aspectRatio: ASPECT_RATIO, overflow: 'hidden' },
  avatar: {
    position: 'absolute',
    bottom: 0,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
