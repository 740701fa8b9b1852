import {
  buildCommunityModerationItems,
  buildPostActionItems,
  type CommunityModerationActions,
  type PostActions,
} from '@/content/post/postActionItems';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import { type EmberlitPost, Game, type PostCommunity } from '@/models';
import { currentUserRef, isCurrentUser } from '@/models/currentUser';
import { hasPermissions } from '@/models/permissions';
import {
  openCommunityBlockPage,
  openCommunityEjectPage,
  openCommunityMovePage,
} from '@/pages/communities';
import { openPostEditorPage, openReportPage } from '@/pages/posts';
import { openBlockUserPage } from '@/pages/settings';
import { togglePostFeatured } from '@/services/communities/featuredPosts';
import type { FeedController } from '@/services/feeds/FeedController';
import { postModerationUrl, removePost, togglePostPin } from '@/services/posts/managePost';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showListDialog } from '@/ui/dialogs/showListDialog';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { sharePost } from './sharePost';

/** Offers everything else that the user can do with a post; `feed` is the one that shows it. */
export async function showPostActionsSheet(
  post: Ref<EmberlitPost>,
  feed: FeedController | null = null,
): Promise<void> {
  const items = buildPostActionItems(post, actionsOn(post, feed), {
    pinTarget: feed,
    canPin: feed !== null && mayPin(post.peek(), feed),
  });
  if (items.length > 0) await showActionItemsSheet(closingFirst(items));
}

function actionsOn(post: Ref<EmberlitPost>, feed: FeedController | null): PostActions {
  return {
    share: () => void sharePost(post),
    togglePin: () => void (feed && togglePin(post, feed)),
    blockAuthor: () => void openBlockUserPage({ user: post.peek().displayUser }),
    report: () => void openReportPage({ post }),
    edit: () => void openPostEditorPage({ post }),
    remove: () => void askAndRemove(post),
    moderate: () => void openInAppBrowser(postModerationUrl(post.peek())),
    moderateFor: (placement) =>
      void showListDialog(
        closingFirst(buildCommunityModerationItems(placement, post, moderationOf(post, placement))),
        `Moderate for ${placement.peek().community.peek().name}`,
      ),
  };
}

async function togglePin(post: Ref<EmberlitPost>, feed: FeedController): Promise<void> {
  const action = post.peek().isPinnedPostOf(feed) ? 'unpinned' : 'pinned';
  if (await togglePostPin(post, feed)) tellDone(`${action} post`);
}

async function askAndRemove(post: Ref<EmberlitPost>): Promise<void> {
  const message = 'Are you sure you want to remove this post?';
  if (!(await showConfirmDialog({ message }))) return;
  await removePost(post).then(
    () => tellDone('removed post'),
    (error) => showErrorGrowl(error),
  );
}

function moderationOf(
  post: Ref<EmberlitPost>,
  placement: Ref<PostCommunity>,
): CommunityModerationActions {
  const { community } = placement.peek();
  return {
    toggleFeatured: () =>
      void togglePostFeatured(placement.peek()).then(
        (done) => tellDone(`${done} post`),
        (error) => showErrorGrowl(error),
      ),
    move: () => void openCommunityMovePage({ placement, post }),
    eject: () => void openCommunityEjectPage({ placement, post }),
    blockAuthor: () => void openCommunityBlockPage({ community, user: post.peek().displayUser }),
  };
}

const tellDone = (what: string) =>
  showGrowlSnackbar('success', { message: `Successfully ${what}` });

/** Whether the user looks after the page that the feed belongs to. */
function mayPin(post: EmberlitPost, feed: FeedController): boolean {
  const target = feed.context.pinTargetFor(post)?.peek();
  if (!target || !currentUserRef.peek() || post.status !== 'active') return false;
  if (target instanceof Game) return post.canManageAsPostAuthorOrDevlogs;
  if (!('community' in target)) return isCurrentUser(target);
  return hasPermissions(target.community.peek(), { required: ['community-posts'] });
}
