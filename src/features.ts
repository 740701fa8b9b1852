/*
 * Fills hooks that other modules define with the functions that answer them, so that those modules
 * needn't import the features. Some answers call statically imported functions directly; others
 * load their module with `import()` inside the function, so its code is fetched at the first call
 * and a failed load rejects the promise that the function returns. Notifications take one more
 * step, through the table `notificationOpeners`, which picks the opener by the target's `opens`.
 * Hooks reach these answers only after `plugInFeatures` has run.
 */
import { openComments, showComments } from '@/content/comment/commentHooks';
import { placeSticker } from '@/content/post/postHooks';
import { showUserSheet } from '@/content/user/userSheet';
import { afterSuccess, leaveOutdatedApp } from '@/core/api';
import { drawErrorGrowl, takeBackErrorGrowl } from '@/core/errors';
import { showSuccessGrowl } from '@/core/successGrowl';
import { UserGameTrophy } from '@/models';
import { type NotificationOpeners, openNotificationTarget } from '@/models/notification/target';
import { openCollaboratorRequestsPage, openCommunityPage } from '@/pages/communities';
import { openGamePage, openTrophyPage } from '@/pages/games';
import { openPostPage } from '@/pages/posts';
import { openUserProfile } from '@/pages/profiles';
import { openQuestPage } from '@/pages/quests';
import { openAvatarFramePage } from '@/pages/settings';
import { loadChatClient } from '@/realtime/grid/service';
import { askForFeedback, FeedbackService } from '@/services/feedback/FeedbackService';
import { openPush, showPush } from '@/services/messaging/pushHooks';
import { askAboutGift, showNewItem } from '@/services/shop/shopHooks';
import { openStickerPack } from '@/services/stickers/packHooks';
import { offerUnsentPages } from '@/services/unsent/unsentTexts';
import { claimKey, openLinkedCommentSheet } from '@/shell/links/linkHooks';
import { showOutdated } from '@/shell/start/showOutdated';
import { hideGrowlAbout, showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { openLink } from '@/ui/links/openLink';
import { openMediaViewer } from '@/ui/media/AppZoomableController';
import { openVideoFullscreen } from '@/ui/video/videoHooks';

/**
 * Where features plug in. Each answer is a function that fetches the code of its feature when it is
 * called, since this file comes with the first load.
 */
export function plugInFeatures(): void {
  afterSuccess.fill((path) => FeedbackService.instance.maybeRequestFeedback(path));
  // Passes on what the dialog returns. The answers with braces around their `await` wait for the
  // feature too, but resolve to nothing.
  askAboutGift.fill(async (gift) =>
    (await import('@/content/shop/showGiftDialog')).showGiftDialog(gift),
  );
  askForFeedback.fill(async () => {
    await (await import('@/screens/feedback/askForFeedback')).askForFeedback();
  });
  claimKey.fill(async (...key) => {
    await (await import('@/content/claim/showKeyClaimDialog')).showKeyClaimDialog(...key);
  });
  drawErrorGrowl.fill((message, question) => showGrowlSnackbar('error', { message, question }));
  leaveOutdatedApp.fill(showOutdated);
  // Resolves to a factory rather than a client: the class is loaded once, and each call of the
  // factory makes a new client for its connection.
  loadChatClient.fill(async () => {
    const { ChatClient } = await import('@/services/chat/ChatClient');
    return (connection) => new ChatClient(connection);
  });
  // `new URL` throws on text without a scheme, which rejects this promise, so callers need to pass
  // a complete address.
  openLink.fill(async (address, options) => {
    await (await import('@/shell/links/handleLink')).handleLink(new URL(address), options);
  });
  openLinkedCommentSheet.fill(async (id, owner) => {
    await (await import('@/content/comment/openLinkedCommentSheet')).openLinkedCommentSheet(
      id,
      owner,
    );
  });
  openMediaViewer.fill(async (...args) => (await mediaViewer()).showMediaViewer(...args));
  openStickerPack.fill(async (pack) => {
    await (await import('@/content/sticker/pack/openStickerPack')).openStickerPack(pack);
  });
  placeSticker.fill(async (scope) => {
    await (await import('@/content/sticker/placing/openPlacementSheet')).openPlacementSheet(scope);
  });
  // The table is read when a notification is opened, not while the hook is filled, so it may stand
  // further down as a `const`.
  openNotificationTarget.fill((target) =>
    // TypeScript can't tell that the opener of a target's name takes that target.
    (notificationOpeners[target.opens] as (given: typeof target) => unknown)(target),
  );
  offerUnsentPages.fill(async (user) =>
    (await import('@/content/unsent/offerUnsentPages')).offerUnsentPages(user),
  );
  openPush.fill(async (...tap) => (await import('@/shell/push/openPush')).openPush(...tap));
  showPush.fill(async (message) => (await import('@/shell/push/showPush')).showPush(message));
  openVideoFullscreen.fill(async (video) => (await mediaViewer()).showVideoFullscreen(video));
  showComments.fill(async (resource, options) => {
    // Both modules load side by side, and the comments show only when both are there. Without
    // `below` the second entry is just a falsy value, which `Promise.all` passes through, and the
    // viewer isn't fetched.
    const [comments] = await Promise.all([
      import('@/content/comment/showComments'),
      options?.below && mediaViewer(),
    ]);
    comments.showComments(resource, options);
  });
  showNewItem.fill(async (item) => {
    await (await import('@/content/shop/showNewItemDialog')).showNewItemDialog(item);
  });
  showSuccessGrowl.fill((message) => showGrowlSnackbar('success', { message }));
  takeBackErrorGrowl.fill(hideGrowlAbout);
  showUserSheet.fill(async (...about) => {
    await (await import('@/content/user/openUserSheet')).openUserSheet(...about);
  });
}

/**
 * Shared by the hooks for media, for video and for comments. Repeated calls get the same module,
 * since `import()` evaluates it only once.
 */
const mediaViewer = () => import('@/content/media/viewer/showMediaViewer');

/** Opens the page for each kind of notification. */
const notificationOpeners: NotificationOpeners = {
  avatarFrames: openAvatarFramePage,
  collaboratorRequests: openCollaboratorRequestsPage,
  comments: ({ resource, comment }) => openComments(resource, { comment }),
  community: (target) => openCommunityPage('notification', target),
  creatorLevel: async (target) =>
    (await import('@/content/creator/showCreatorLevelUp')).showCreatorLevelUp(target),
  game: openGamePage,
  // Takes the gift out of the target, since `respondToGift` expects the gift alone.
  gift: async ({ gift }) => (await import('@/services/shop/gifts')).respondToGift(gift),
  post: (target) => openPostPage('notification', target),
  profile: openUserProfile,
  quest: ({ questId }) => openQuestPage({ id: questId }),
  supporterMessage: async (target) =>
    (await import('@/content/creator/showSupporterMessage')).showSupporterMessage(target),
  // Uses `peek` so that opening the page doesn't register the trophy with a current reader. The
  // page gets the `Ref` itself besides the id, and the class of the held value decides
  // `isGameTrophy`, which is why `UserGameTrophy` is imported as a value and not as a type.
  trophy: ({ trophy }) =>
    openTrophyPage({
      id: trophy.peek().id,
      trophy,
      isGameTrophy: trophy.peek() instanceof UserGameTrophy,
    }),
};
