/*
 * Builds the menu of a comment and runs the entry that the user picks. showCommentMenu makes a
 * closure for each action, buildCommentActionItems chooses the entries that the user's rights and
 * the comment's state allow, and a wrapper around each handler turns failures into a growl. The
 * labels are fixed when the menu opens, while the pin and follow handlers read the comment again
 * after their request to word their message.
 */
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { currentUserIsStaff, currentUserRef, isCurrentUser } from '@/models/currentUser';
import { openCommentComposer, openReportPage } from '@/pages/posts';
import { siteBaseUrl } from '@/platform/addresses';
import type { CommentStore } from '@/services/comments/CommentStore';
import { mayModerateComments } from '@/services/comments/commentRights';
import {
  removeComment,
  toggleFollowedThread,
  togglePinnedComment,
} from '@/services/comments/manageComment';
import {
  type ActionSheetItem,
  closingFirst,
  showActionItemsSheet,
} from '@/ui/dialogs/showActionItemsSheet';
import type { CloseModal } from '@/ui/dialogs/showAppDialog';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { shareAddress } from '@/ui/links/shareAddress';

/** The actions behind the entries, which run once the menu is closed. */
interface CommentActions {
  share: () => unknown;
  togglePin: () => unknown;
  edit: () => unknown;
  toggleFollow: () => unknown;
  remove: () => unknown;
  report: () => unknown;
  moderate: () => unknown;
}

/**
 * Whether the user can follow the replies to a comment. The owner of the post, game or profile
 * hears of every reply anyway.
 */
function canFollowThread(store: CommentStore, { parentId }: Comment): boolean {
  const isOwner = isCurrentUser(store.resourceOwner.value.value);
  // Replies carry the id of their parent, so only a comment with parentId 0 starts a thread that
  // can be followed. A signed-in user on someone else's post gets true for parentId 0 and false
  // for parentId 12.
  return currentUserRef.value !== null && parentId === 0 && !isOwner;
}

/** The entries in the menu of a comment, as far as the signed-in user may use them. */
function buildCommentActionItems(
  store: CommentStore,
  comment: Ref<Comment>,
  actions: CommentActions,
): ActionSheetItem[] {
  const held = comment.value;
  const isOwn = isCurrentUser(held.user.value);
  // Having written a comment is enough to remove it but not to pin it: pinning asks for the
  // moderation right even on one's own comment, and leaves out replies.
  const mayPin = held.parentId === 0 && mayModerateComments(store, ['comments']);
  const mayRemove = isOwn || mayModerateComments(store, ['comments', 'community-comments']);
  // An entry whose condition fails leaves false in its place, so the order of the entries is the
  // order of this list whatever the user may do.
  const items: (ActionSheetItem | false)[] = [
    { label: 'Share', icon: 'arrow-forward', onTap: actions.share },
    mayPin && {
      label: held.isPinned ? 'Unpin Comment' : 'Pin Comment',
      icon: 'thumbtack',
      onTap: actions.togglePin,
    },
    isOwn && { label: 'Edit Comment', icon: 'edit', showChevron: true, onTap: actions.edit },
    canFollowThread(store, held) && {
      label: held.subscription.value ? 'Following' : 'Follow Thread',
      icon: held.subscription.value ? 'bell-filled' : 'bell-unfilled',
      onTap: actions.toggleFollow,
    },
    mayRemove && { label: 'Remove Comment', icon: 'remove', onTap: actions.remove },
    !isOwn && { label: 'Report Comment', icon: 'flag', onTap: actions.report },
    currentUserIsStaff() && {
      label: 'Remove Comment (Moderate)',
      icon: 'cog',
      onTap: actions.moderate,
    },
  ];
  // The comparison with false lets TypeScript narrow the element type to ActionSheetItem;
  // filtering with Boolean would drop the same entries but keep false in the type.
  return items.filter((item) => item !== false);
}

/** Resolves when the menu is closed again. */
export function showCommentMenu(
  store: CommentStore,
  comment: Ref<Comment>,
  onRemoved?: () => void,
): Promise<unknown> {
  const { id } = comment.peek();
  const actions: CommentActions = {
    share: () => shareAddress(`${siteBaseUrl}/x/permalink/comment/${id}`),
    togglePin: async () => {
      await togglePinnedComment(comment);
      // Read after the await, so the message names the state that the comment holds once the
      // request is done: isPinned true gives "pinned", false gives "unpinned".
      const done = comment.peek().isPinned ? 'pinned' : 'unpinned';
      showGrowlSnackbar('success', { message: `Comment was successfully ${done}` });
    },
    edit: () => openCommentComposer({ store, resource: store.resource, editing: comment }),
    toggleFollow: async () => {
      await toggleFollowedThread(comment);
      const message = comment.peek().subscription.peek()
        ? 'You are now following this comment thread.'
        : 'You are no longer following this comment thread.';
      showGrowlSnackbar('success', { message });
    },
    remove: async () => {
      const message = 'Are you sure you want to remove this comment?';
      // Declining ends the action quietly: the comment stays, no message appears and onRemoved
      // isn't called.
      if (!(await showConfirmDialog({ message }))) return;
      // The order matters. If the request throws, the lines below are skipped, so the store keeps
      // the comment and the wrapper shows the error. onRemoved comes last, when the store has been
      // told of the removal.
      await removeComment(comment);
      store.remove(comment);
      showGrowlSnackbar('success', { message: 'The comment was removed successfully' });
      onRemoved?.();
    },
    report: () => openReportPage({ comment }),
    moderate: () => openInAppBrowser(`${siteBaseUrl}/moderate/comments/remove/${id}`),
  };
  // Copies each entry and replaces only its handler, so that the single actions above need no
  // error handling of their own.
  const items = buildCommentActionItems(store, comment, actions).map(({ onTap, ...item }) => ({
    ...item,
    onTap: async (close: CloseModal<void>) => {
      try {
        // The await keeps a rejected promise inside the try block; without it, only errors thrown
        // synchronously would reach the growl. It also accepts handlers that return no promise.
        await onTap(close);
      } catch (error) {
        showErrorGrowl(error);
      }
    },
  }));
  return showActionItemsSheet(closingFirst(items));
}
