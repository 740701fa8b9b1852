import { CommunityThumbnail } from '@/content/community/CommunityThumbnail';
import type { Ref } from '@/core/ref';
import type { Community, EmberlitPost, PostCommunity } from '@/models';
import { currentUserIsStaff, isCurrentUser } from '@/models/currentUser';
import { hasPermissions } from '@/models/permissions';
import type { ActionSheetItem } from '@/ui/dialogs/showActionItemsSheet';
import type { ListDialogItem } from '@/ui/dialogs/showListDialog';

/** A page that can show one post above all others. */
interface PinTarget {
  pinnedPost: Ref<Ref<EmberlitPost> | null>;
}

/** The actions behind the entries. Each closes the sheet where it should. */
export interface PostActions {
  share: () => void;
  togglePin: () => void;
  blockAuthor: () => void;
  report: () => void;
  edit: () => void;
  remove: () => void;
  moderate: () => void;
  moderateFor: (community: Ref<PostCommunity>) => void;
}

interface PostActionsPlace {
  pinTarget?: PinTarget | null;
  canPin?: boolean;
}

/** The entries in the menu of a post, as far as the signed-in user may use them. */
export function buildPostActionItems(
  postRef: Ref<EmberlitPost>,
  actions: PostActions,
  { pinTarget, canPin = false }: PostActionsPlace = {},
): ActionSheetItem[] {
  const post = postRef.value;
  const author = post.displayUser.value;
  const isActive = post.status === 'active';
  const isOwn = isCurrentUser(author);
  const mayManage = post.canManageAsPostAuthorOrDevlogs;
  const items: (ActionSheetItem | false)[] = [
    isActive && { label: 'Share', icon: 'arrow-forward', onTap: actions.share },
    canPin &&
      !!pinTarget && {
        label: post.isPinnedPostOf(pinTarget) ? 'Unpin' : 'Pin',
        icon: 'thumbtack',
        onTap: actions.togglePin,
      },
    !isOwn &&
      !author.isBlocked && {
        label: 'Block Author',
        icon: 'friend-remove-2',
        onTap: actions.blockAuthor,
      },
    !isOwn && { label: 'Report Post', icon: 'flag', onTap: actions.report },
    mayManage && { label: 'Edit Post', icon: 'edit', showChevron: true, onTap: actions.edit },
    mayManage && { label: 'Remove Post', icon: 'remove', onTap: actions.remove },
    currentUserIsStaff() && { label: 'Moderate', icon: 'cog', onTap: actions.moderate },
    ...(isActive ? post.communities.value : []).map((placement) => {
      const community = placement.value.community;
      return (
        mayModerate(community.value) && {
          label: `Moderate for ${community.value.name}`,
          leading: <CommunityThumbnail community={community} size={20} />,
          showChevron: true,
          onTap: () => actions.moderateFor(placement),
        }
      );
    }),
  ];
  return items.filter((item) => item !== false);
}

const mayModerate = (community: Community) =>
  hasPermissions(community, { required: ['community-features', 'community-posts'], any: true });

export interface CommunityModerationActions {
  toggleFeatured: () => void;
  move: () => void;
  eject: () => void;
  blockAuthor: () => void;
}

/** The entries for moderators in the menu of a post in their community. */
export function buildCommunityModerationItems(
  placementRef: Ref<PostCommunity>,
  postRef: Ref<EmberlitPost>,
  actions: CommunityModerationActions,
): ListDialogItem[] {
  const placement = placementRef.value;
  const community = placement.community.value;
  const managesPosts = hasPermissions(community, { required: ['community-posts'] });
  const isOwn = isCurrentUser(postRef.value.displayUser.value);
  const items: (ListDialogItem | false)[] = [
    hasPermissions(community, { required: ['community-features'] }) && {
      label: placement.featuredOn ? 'Unfeature' : 'Feature',
      icon: 'star',
      onTap: actions.toggleFeatured,
    },
    managesPosts && {
      label: 'Move',
      icon: 'arrow-forward',
      showChevron: true,
      onTap: actions.move,
    },
    managesPosts && { label: 'Eject', icon: 'remove', showChevron: true, onTap: actions.eject },
    !isOwn &&
      hasPermissions(community, { required: ['community-blocks'] }) && {
        label: 'Block Author from Community',
        icon: 'friend-remove-2',
        showChevron: true,
        onTap: actions.blockAuthor,
      },
  ];
  return items.filter((item) => item !== false);
}
