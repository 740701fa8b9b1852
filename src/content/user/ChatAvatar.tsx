import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AvatarPicture } from './AvatarPicture';
import { FramedAvatar } from './FramedAvatar';
import { presence } from './presence';
import { PartnerBadge, PresenceDot, VerifiedBadge } from './UserBadges';

/** What the corner tells of a user. */
export type ChatAvatarIndicator = 'none' | 'online' | 'verified';

interface ChatAvatarProps {
  user: Ref<User>;
  indicator?: ChatAvatarIndicator;
  size?: number;
}

/** A user in chats and lists. */
export function ChatAvatar({ user, indicator = 'none', size = 40 }: ChatAvatarProps) {
  const { held, frame, mark } = useReactive(() => ({
    held: user.value,
    frame: user.value.avatarFrame.value?.toFrameData(),
    mark: cornerMark(user.value, indicator),
  }));
  return (
    <View>
      <FramedAvatar frame={frame} size={size}>
        {(pictureSize) => <AvatarPicture user={held} size={pictureSize} />}
      </FramedAvatar>
      {mark && <View style={styles.mark}>{mark}</View>}
    </View>
  );
}

const markSize = 14;

function cornerMark(user: User, indicator: ChatAvatarIndicator) {
  if (indicator === 'verified') {
    if (user.isPartner) return <PartnerBadge size={markSize} />;
    return user.isVerified ? <VerifiedBadge size={markSize} /> : null;
  }
  const online = indicator === 'online' ? presence.isUserOnline(user.id) : null;
  return online === null ? null : <PresenceDot online={online} />;
}

const styles = StyleSheet.create({
  mark: { position: 'absolute', right: -3, bottom: -3, pointerEvents: 'none' },
});
