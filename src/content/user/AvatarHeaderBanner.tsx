import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { UserAvatar } from './UserAvatar';
import { UserHeaderPicture } from './UserHeaderPicture';

interface AvatarOnEdgeProps {
  user: Ref<User>;
  avatarSize: number;
  onAvatarPress?: () => void;
}

/** A user's header picture, with their avatar on its lower edge. */
export const AvatarHeaderBanner = ({
  children,
  ...avatar
}: AvatarOnEdgeProps & { children?: ReactNode }) => (
  <View>
    <UserHeaderPicture user={avatar.user}>{children}</UserHeaderPicture>
    <AvatarOnEdge {...avatar} />
  </View>
);

/** Overlaps the picture that it follows with its upper half. */
export function AvatarOnEdge({ user, avatarSize, onAvatarPress }: AvatarOnEdgeProps) {
  const { background } = usePalette();
  const size = avatarSize + 2 * BORDER;
  const marginBottom = Math.max(useFrameReach(user, avatarSize) - BORDER, 0);
  const ring = { width: size, height: size, borderRadius: size / 2, marginTop: -size / 2 };
  return (
    <View style={[styles.ring, ring, { marginBottom, backgroundColor: background }]}>
      <UserAvatar user={user} size={avatarSize} onPress={onAvatarPress} />
    </View>
  );
}

const BORDER = 4;

/** How far a user's frame reaches beyond their avatar: so much lower begins what is written below. */
export const useFrameReach = (user: Ref<User>, avatarSize: number): number =>
  useReactive(() => {
    const scale = user.value.avatarFrame.value?.toFrameData().scale ?? 1;
    return (avatarSize * (scale - 1)) / 2;
  });

const styles = StyleSheet.create({
  ring: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center' },
});
