import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { isCurrentUser } from '@/models/signedInUser';
import type { CommentStore } from '@/services/comments/CommentStore';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { Tooltip } from '@/ui/touch/Tooltip';
import { UserAvatar } from '../user/UserAvatar';

const SIZE = 32;

/** "You liked this and replied" */
export function ownerBadgeText(
  owner: { id: number; username: string },
  { hasOwnerLike, hasOwnerReply }: Pick<Comment, 'hasOwnerLike' | 'hasOwnerReply'>,
): string {
  return [
    isCurrentUser(owner) ? 'You' : `@${owner.username}`,
    hasOwnerLike && 'liked this',
    hasOwnerLike && hasOwnerReply && 'and',
    hasOwnerReply && 'replied',
  ]
    .filter(Boolean)
    .join(' ');
}

/** Tells that the owner of the post, the game or the profile has been here. */
export function OwnerBadge({ store, comment }: { store: CommentStore; comment: Ref<Comment> }) {
  const { accent } = usePalette();
  const seen = useReactive(() => {
    const owner = store.resourceOwner.value;
    const { hasOwnerLike, hasOwnerReply } = comment.value;
    if (!owner || !(hasOwnerLike || hasOwnerReply)) return null;
    const text = ownerBadgeText(owner.value, { hasOwnerLike, hasOwnerReply });
    return { owner, hasOwnerLike, hasOwnerReply, text };
  });
  if (!seen) return null;
  return (
    <Tooltip trigger="tap" message={() => seen.text}>
      <View role="img" aria-label={seen.text} style={[styles.ring, { borderColor: accent }]}>
        <UserAvatar user={seen.owner} size={SIZE - 4} showMarks={false} showFrame={false} />
        {seen.hasOwnerLike && <Mark icon="heart-filled" style={styles.lower} />}
        {seen.hasOwnerReply && (
          <Mark icon="comment-filled" style={seen.hasOwnerLike ? styles.upper : styles.lower} />
        )}
      </View>
    </Tooltip>
  );
}

function Mark({ icon, style }: { icon: IconName; style: object }) {
  const { accent, background } = usePalette();
  return (
    <View style={[styles.mark, style, { backgroundColor: accent, borderColor: background }]}>
      <AppIcon name={icon} size={9} color="background" />
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { width: SIZE, height: SIZE, borderRadius: SIZE / 2, borderWidth: 2, marginHorizontal: 8 },
  mark: {
    position: 'absolute',
    right: -6,
    width: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  lower: { bottom: -4 },
  upper: { top: -4 },
});
