/*
 * Draws an avatar for either a full user or a chat user, with a frame and an optional mark over
 * its lower right corner. One useReactive callback reads the model, its frame and the mark;
 * FramedAvatar then passes the picture its size, and the mark is laid on top.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ChatUserModel, User } from '@/models';
import { isUserOnline } from '@/models/chat/isUserOnline';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AvatarPicture } from './AvatarPicture';
import { FramedAvatar } from './FramedAvatar';
import { PresenceDot } from './PresenceDot';
import { PartnerBadge, VerifiedBadge } from './UserBadges';

/** The mark in the corner of the picture. */
export type ChatAvatarIndicator = 'none' | 'online' | 'verified';

interface ChatAvatarProps {
  user: Ref<User> | Ref<ChatUserModel>;
  indicator?: ChatAvatarIndicator;
  size?: number;
}

/** A user in chats and lists. */
export function ChatAvatar({ user, indicator = 'none', size = 40 }: ChatAvatarProps) {
  const { held, frame, mark } = useReactive(() => {
    const held: User | ChatUserModel = user.value;
    return {
      held,
      frame: held.avatarFrame.value?.toFrameData(),
      mark: cornerMark(held, indicator),
    };
  });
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

/**
 * Runs inside the useReactive callback above, so the presence lookup is part of that reactive
 * read.
 */
function cornerMark(user: User | ChatUserModel, indicator: ChatAvatarIndicator) {
  if (indicator === 'verified') {
    // The two models carry the partner flag under different names; the `in` check picks the one at
    // hand. Partner goes before verified.
    const isPartner = 'isPartner' in user ? user.isPartner : user.isCreator;
    if (isPartner) return <PartnerBadge size={markSize} />;
    return user.isVerified ? <VerifiedBadge size={markSize} /> : null;
  }
  // Null means that no dot is drawn, while false still draws the hollow one, hence the comparison
  // with null instead of a test for truth.
  const online = indicator === 'online' ? isUserOnline(user.id) : null;
  return online === null ? null : <PresenceDot online={online} />;
}

const styles = StyleSheet.create({
  mark: { position: 'absolute', right: -3, bottom: -3, pointerEvents: 'none' },
});
