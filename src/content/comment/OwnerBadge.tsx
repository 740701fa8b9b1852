/*
 * Shows the avatar of the resource's owner with small marks if the owner has liked a comment or
 * replied to it, and nothing otherwise. One reactive read gathers the owner, both flags and the
 * sentence, so the marks and the words can't disagree. The same sentence serves the tooltip and
 * screen readers.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import type { CommentStore } from '@/services/comments/CommentStore';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { OverlayEdge } from '@/ui/overlay/OverlayEdge';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { spokenAs } from '@/ui/text/spokenAs';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { Tooltip } from '@/ui/touch/Tooltip';
import { UserAvatar } from '../user/UserAvatar';

/**
 * Outer size, ring included: the avatar gets 32 - 4 = 28, and the ring adds 2 on each side.
 */
const SIZE = 32;

/** "You liked this and replied" */
function ownerBadgeText(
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
  // Null stands for nothing to show. The owner is kept as a ref, since the avatar takes a ref,
  // while the text needs the value.
  const seen = useReactive(() => {
    const owner = store.resourceOwner.value;
    const { hasOwnerLike, hasOwnerReply } = comment.value;
    if (!hasOwnerLike && !hasOwnerReply) return null;
    const text = ownerBadgeText(owner.value, { hasOwnerLike, hasOwnerReply });
    return { owner, hasOwnerLike, hasOwnerReply, text };
  });
  if (!seen) return null;
  // The order decides the corner: the first mark goes to the lower right and a second to the upper
  // right. A reply without a like therefore takes the lower right.
  const marks: IconName[] = [];
  if (seen.hasOwnerLike) marks.push('heart-filled');
  if (seen.hasOwnerReply) marks.push('comment-filled');
  return (
    <Tooltip trigger="tap" message={() => seen.text}>
      <View {...spokenAs('img', seen.text)} style={styles.place}>
        <OverlayEdge
          size={SIZE}
          minSize={14}
          badges={marks.map((icon, place) => ({
            alignment: place === 0 ? lowerRight : upperRight,
            // The overlay chooses the size, with 14 given as the minimum, and the mark must scale
            // to it.
            draw: (size) => <Mark icon={icon} size={size} />,
          }))}
        >
          <View style={[styles.ring, { borderColor: accent }]}>
            <UserAvatar user={seen.owner} size={SIZE - 4} showMarks={false} showFrame={false} />
          </View>
        </OverlayEdge>
      </View>
    </Tooltip>
  );
}

/**
 * Here y grows downwards, so 1 is the bottom edge and -1 the top.
 */
const lowerRight = { x: 1, y: 1 };
const upperRight = { x: 1, y: -1 };

function Mark({ icon, size }: { icon: IconName; size: number }) {
  const { accent, background } = usePalette();
  // The border has the colour of the background, which sets the mark apart from the avatar
  // beneath. The icon is 6 smaller than the disc: at 14 it measures 8.
  const disc = { width: size, height: size, backgroundColor: accent, borderColor: background };
  return (
    <View style={[styles.mark, disc]}>
      <AppIcon name={icon} size={size - 6} color="background" />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { marginHorizontal: 6 },
  ring: { borderRadius: SIZE / 2, borderWidth: 2 },
  mark: {
    borderRadius: 8,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
