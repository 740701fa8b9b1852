/*
 * Builds an avatar in layers: the round picture, a frame around it, and a mark at the lower right
 * corner. One useReactive callback reads the user and settles frame and mark; FramedAvatar then
 * tells the picture its size, and the mark is laid over the result. The ref may hold null: there
 * is then no mark, and no frame but one passed in.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import type { AvatarFrameData } from '@/models/avatarFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { Tappable } from '@/ui/touch/Tappable';
import { AvatarPicture } from './AvatarPicture';
import { FramedAvatar } from './FramedAvatar';
import { PartnerBadge, VerifiedBadge } from './UserBadges';

interface UserAvatarProps {
  user: Ref<User> | Ref<User | null>;
  size: number;
  /** Without it the avatar can't be tapped. */
  onPress?: () => void;
  showMarks?: boolean;
  showFrame?: boolean;
  /** Shown in place of the user's own frame. */
  frame?: AvatarFrameData;
  /** How far the mark stands out of the avatar's corner. */
  markOffset?: number;
  shrinkInsideFrame?: boolean;
}

/** A user's picture with their frame, and a mark for partners and verified users. */
export function UserAvatar(props: UserAvatarProps) {
  const { user, size, onPress, showMarks = true, showFrame = true, markOffset = 0 } = props;
  // `showFrame` set to false wins even over a frame passed in; otherwise the passed frame goes
  // before the user's own.
  const { held, frame, mark } = useReactive(() => {
    const held = user.value;
    return {
      held,
      frame: showFrame ? (props.frame ?? held?.avatarFrame.value?.toFrameData()) : null,
      mark: showMarks && held ? markOf(held) : null,
    };
  });
  const avatar = (
    <FramedAvatar frame={frame} size={size} shrinkInsideFrame={props.shrinkInsideFrame}>
      {(pictureSize) => <AvatarPicture user={held} size={pictureSize} />}
    </FramedAvatar>
  );
  // The mark takes 35% of the avatar's size, held between 8 and 24: 48 gives 16.8, 15 gives 5.25
  // and is raised to 8, and 100 is cut to 24. The offset is negated because a negative inset moves
  // the mark outward.
  const marked = mark ? (
    <View>
      {avatar}
      <View style={[styles.mark, { right: -markOffset, bottom: -markOffset }]}>
        <UserMark kind={mark} size={Math.min(Math.max(0.35 * size, 8), 24)} />
      </View>
    </View>
  ) : (
    avatar
  );
  if (!onPress) return marked;
  return (
    <Tappable
      aria-label={held ? `${held.displayName}'s profile` : 'Profile'}
      onPress={onPress}
      style={{ borderRadius: size / 2 }}
    >
      {marked}
    </Tappable>
  );
}

type Mark = 'partner' | 'verified';

/**
 * A creator who is also verified gets the partner mark alone.
 */
function markOf(user: User): Mark | null {
  if (user.isCreator) return 'partner';
  return user.isVerified ? 'verified' : null;
}

const UserMark = ({ kind, size }: { kind: Mark; size: number }) =>
  kind === 'partner' ? <PartnerBadge size={size} /> : <VerifiedBadge size={size} />;

const styles = StyleSheet.create({ mark: { position: 'absolute', pointerEvents: 'none' } });
