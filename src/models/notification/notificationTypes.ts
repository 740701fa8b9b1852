/*
 * Holds the table that tells, for each type of notification, which record its payload carries, how
 * its headline and preview read and what it opens. `NotificationModel` finds its entry by type and
 * calls `sentence`, `preview` and `target` with itself, while its payload reader uses `action` to
 * choose the kind of record to parse. The helpers before the table build these functions. The refs
 * of a notification can hold several kinds, so `asRefOf` or `instanceof` narrows them first, and a
 * record that is missing or of another kind mostly ends in null.
 */
import type { Ref } from '@/core/ref';
import { Comment } from '../comment';
import { CommunityUserNotification, PostCommunity } from '../communityPlacement';
import { CreatorExperienceLevelModel } from '../creatorExperience';
import { Game } from '../game';
import { Mention } from '../mention';
import { EmberlitPost } from '../post';
import { oneLinePreview } from '../postPreview';
import { QuestNotificationModel } from '../quest';
import { OrderItemModel } from '../sellable';
import { InventoryShopGiftModel } from '../shop';
import { StickerPlacementModel } from '../sticker';
import { asRefOf } from '../store/asRefOf';
import type { Kind } from '../store/fields';
import { SupporterActionModel } from '../supporter';
import { UserGameTrophy, UserSiteTrophy } from '../trophy';
import { User } from '../user';
import { UserAvatarFrame } from '../userPossessions';
import type { NotificationModel } from './notification';
import { NotificationModelType as Type } from './notificationType';
import {
  bold,
  formatSaleAmount,
  italic,
  notificationObjectName,
  notificationSubjectName,
  type SentencePart,
} from './sentence';
import type { NotificationTarget } from './target';

/** The preview under the headline: a content document in JSON text, or a plain text. */
export type NotificationPreview = { content: string } | { text: string; isItalic?: boolean };

/**
 * Plain strings are wrapped as `{ text }` by `NotificationModel.sentence`, which also turns null
 * into an empty list.
 */
type SentenceParts = (string | SentencePart)[] | null;

/**
 * Whatever an entry leaves out counts as absent: `{}` gives an empty headline, no preview and no
 * target. `action` is more than a label, because `action_resource_model` is parsed as that kind;
 * if it names another kind than the functions of the entry ask for, their checks find nothing.
 * `NotificationModel` is imported as a type only, since its module needs this table when it runs.
 */
export interface NotificationTypeInfo {
  /** In the filter of the list; types without one are not offered there. */
  filterLabel?: string;
  /** A push message of this type opens the post's page by the notification's id. */
  opensPost?: boolean;
  /** The record that tells what was done. */
  action?: Kind;
  /** Who the headline begins with. */
  subject?: 'actor' | 'game' | 'community';
  /** The headline; null where something needed for it is missing. */
  sentence?: (notification: NotificationModel) => SentenceParts;
  preview?: (notification: NotificationModel) => NotificationPreview | null;
  target?: (notification: NotificationModel) => NotificationTarget | null;
}

const subject = (notification: NotificationModel) => bold(notificationSubjectName(notification));
const object = (notification: NotificationModel) => bold(notificationObjectName(notification));

/**
 * Returns a function, so an entry can store the result as its `sentence`, or first choose the
 * words and then call it at once with the notification. It is called while the module loads, so it
 * has to be defined before `mentionSentences` and the table.
 */
const actorDid =
  (...what: string[]) =>
  (notification: NotificationModel): SentenceParts => [subject(notification), ...what];

/**
 * Puts the words between two bold names: who did it, 'followed your game', and the game.
 */
const actorDidTo =
  (what: string) =>
  (notification: NotificationModel): SentenceParts => [
    subject(notification),
    what,
    object(notification),
  ];

/**
 * Gives null when the sender is no user; `fromKinds` also lets communities and posts through.
 */
const openActor = ({ fromModel }: NotificationModel): NotificationTarget | null => {
  const user = asRefOf(User, fromModel);
  return user && { opens: 'profile', user };
};

const openPost = (ref: Ref<unknown>): NotificationTarget | null => {
  const post = asRefOf(EmberlitPost, ref);
  return post && { opens: 'post', post };
};

/**
 * Opens a comment within the thing it was written on, and needs both. The container may be a post,
 * a game or a user; under anything else, such as a community, `resource` stays null and nothing
 * opens.
 */
function openThread(
  container: Ref<unknown> | null,
  found: Ref<unknown>,
): NotificationTarget | null {
  const comment = asRefOf(Comment, found);
  const resource =
    container &&
    (asRefOf(EmberlitPost, container) ?? asRefOf(Game, container) ?? asRefOf(User, container));
  return comment && resource && { opens: 'comments', resource, comment };
}

/**
 * For a new comment, the comment is what the action made and `toModel` is what it was written on.
 */
const openAddedComment = ({ toModel, actionModel }: NotificationModel) =>
  openThread(toModel, actionModel);

/**
 * Trophies of games and of the site are separate records but open in the same way, so both entries
 * share this.
 */
const openTrophy = ({ actionModel }: NotificationModel): NotificationTarget | null => {
  const trophy = asRefOf(UserGameTrophy, actionModel) ?? asRefOf(UserSiteTrophy, actionModel);
  return trophy && { opens: 'trophy', trophy };
};

/**
 * Goes by `resource`, which names the sort of text that holds the mention, and opens the place of
 * that text.
 */
function openMention({ actionModel, toModel }: NotificationModel): NotificationTarget | null {
  const mention = asRefOf(Mention, actionModel)?.value;
  if (!mention) return null;
  // The bio belongs to `user`, who wrote the mention, and not to `mentionedUser`.
  if (mention.resource === 'User') return { opens: 'profile', user: mention.user };
  const game = asRefOf(Game, toModel);
  if (mention.resource === 'Game' && game) return { opens: 'game', game };
  // Each side is false or null when it doesn't apply, so `||` moves on to the next.
  const there =
    (mention.resource === 'Comment' && openThread(toModel, mention.comment)) ||
    (mention.resource === 'Emberlit_Post' && openPost(toModel));
  // The mention's own post is the last resort, and only where the mention has no comment. With a
  // comment whose thread can't be opened, the result is null, so the user isn't led to a place
  // that doesn't show it.
  return there || (mention.comment.value ? null : openPost(mention.emberlitPost));
}

/**
 * Tests for `undefined` alone, as that is what the `?.` chains of the callers give when a record
 * is missing.
 */
const content = (document: string | undefined): NotificationPreview | null =>
  document === undefined ? null : { content: document };

/**
 * Stricter than `content`: an empty text gives no preview either, so a trophy without a
 * description shows no blank line.
 */
const plain = (text: string | undefined): NotificationPreview | null => (text ? { text } : null);

const previewPost = (post: EmberlitPost | null | undefined) =>
  plain(post ? oneLinePreview(post) : '');

const previewComment = ({ actionModel }: NotificationModel) =>
  content(asRefOf(Comment, actionModel)?.value.content);

/**
 * The keys are the values of `resource` as the site writes them, hence `Emberlit_Post` with its
 * underscore. A resource without a key here gets no headline.
 */
const mentionSentences: Record<string, (notification: NotificationModel) => SentenceParts> = {
  Game: actorDidTo('mentioned you in the game'),
  User: actorDid('mentioned you in their user bio'),
  Emberlit_Post: actorDidTo('mentioned you in the post'),
  // The words depend on what the comment was written on, so the choice waits until there is a
  // notification to look at.
  Comment: (notification) => {
    const to = notification.toModel.value;
    if (to instanceof Game)
      return actorDidTo('mentioned you in a comment on the game')(notification);
    if (to instanceof EmberlitPost) {
      return actorDidTo('mentioned you in a comment on the post')(notification);
    }
    if (!(to instanceof User)) return null;
    // A comment on a user is called a shout. The name is fetched directly here, because `object`
    // would return it already bold, with no room for the `@`.
    const name = bold(`@${notificationObjectName(notification)}`);
    return [subject(notification), 'mentioned you in a shout to', name];
  },
};

const MOVED = 'posts/move';
const EJECTED = 'posts/eject';

/**
 * Shared by `preview` and `target`, so that both appear for the same two actions that `sentence`
 * has words for.
 */
const isAboutPost = ({ actionModel }: NotificationModel) =>
  [MOVED, EJECTED].includes(asRefOf(CommunityUserNotification, actionModel)?.value.type ?? '');

/** Everything that the app knows about each type of notification. */
export const notificationTypes: Record<Type, NotificationTypeInfo> = {
  [Type.chargedSticker]: {
    filterLabel: 'Charged stickers',
    action: 'StickerPlacementModel',
    subject: 'actor',
    // Both conditions are needed: the record has to be a sticker placement, and the words 'your
    // post' only hold for a post.
    sentence: (notification) =>
      notification.actionModel.value instanceof StickerPlacementModel &&
      notification.toResource === 'Emberlit_Post'
        ? actorDidTo('placed a charged sticker on your post')(notification)
        : null,
    target: openActor,
  },
  [Type.collaboratorInvite]: {
    filterLabel: 'Collaborator invites',
    action: 'Collaborator',
    subject: 'actor',
    // For a game this reads 'invited you to collaborate on the game' and then its name. `target`
    // lets the same two resources through, so a headline and a target come together.
    sentence: (notification) => {
      const { toResource } = notification;
      if (toResource !== 'Game' && toResource !== 'Community') return null;
      return actorDidTo(`invited you to collaborate on the ${toResource.toLowerCase()}`)(
        notification,
      );
    },
    target: ({ toResource }) =>
      toResource === 'Game' || toResource === 'Community'
        ? { opens: 'collaboratorRequests' }
        : null,
  },
  [Type.commentAdd]: {
    filterLabel: 'Comment replies',
    action: 'Comment',
    subject: 'actor',
    // Both wordings end in the name of what was commented on; for a shout that is the user whose
    // profile it stands on.
    sentence: (notification) =>
      actorDidTo(
        notification.toModel.value instanceof User
          ? 'replied to your shout to'
          : 'replied to your comment on',
      )(notification),
    preview: previewComment,
    target: openAddedComment,
  },
  [Type.commentAddObjectOwner]: {
    filterLabel: 'Comments on your content',
    action: 'Comment',
    subject: 'actor',
    // Here the user is the reader, so the headline ends at 'shouted at you' and names nobody else.
    sentence: (notification) =>
      notification.toModel.value instanceof User
        ? actorDid('shouted at you')(notification)
        : actorDidTo('commented on')(notification),
    preview: previewComment,
    target: openAddedComment,
  },
  [Type.commentUpvote]: {
    action: 'CommentVote',
    subject: 'actor',
    // The comment itself is `toModel` here, so its container has to be read from it.
    // `openAddedComment` would take the comment for the container and open nothing.
    target: ({ toModel }) =>
      openThread(asRefOf(Comment, toModel)?.value.container ?? null, toModel),
  },
  [Type.creatorLevelUp]: {
    filterLabel: 'Creator level ups',
    action: 'CreatorExperienceLevelModel',
    // Falls back to general words when the level's record is missing, while `target` then gives
    // null.
    sentence: ({ actionModel }) => {
      const reached = asRefOf(CreatorExperienceLevelModel, actionModel)?.value;
      return reached
        ? ["You've reached", bold(`Creator Level ${reached.level}`)]
        : ["You've gained a new", bold('Creator Level')];
    },
    target: ({ actionModel }) => {
      const level = asRefOf(CreatorExperienceLevelModel, actionModel);
      return level && { opens: 'creatorLevel', level };
    },
  },
  [Type.communityUserNotification]: {
    filterLabel: 'Community actions',
    action: 'CommunityUserNotification',
    subject: 'community',
    sentence: ({ actionModel }) => {
      const action = asRefOf(CommunityUserNotification, actionModel)?.value;
      // The fallback name never reaches a headline: without an action both type checks below fail,
      // and the result is null.
      const community = bold(action?.community.value.name ?? '');
      if (action?.type === MOVED) {
        return ['Your post in the', community, 'community has been moved to a different channel'];
      }
      if (action?.type !== EJECTED) return null;
      return ['Your post has been ejected from the', community, 'community'];
    },
    preview: (notification) =>
      isAboutPost(notification)
        ? previewPost(asRefOf(EmberlitPost, notification.toModel)?.value)
        : null,
    // The moved or ejected post is `toModel`; the action record supplies the community and the
    // type.
    target: (notification) => (isAboutPost(notification) ? openPost(notification.toModel) : null),
  },
  [Type.friendshipAccept]: {
    filterLabel: 'Accepted friend requests',
    action: 'UserFriendship',
    subject: 'actor',
    sentence: actorDid('accepted your friend request'),
    target: openActor,
  },
  [Type.friendshipCancel]: {},
  [Type.friendshipRequest]: {
    action: 'UserFriendship',
    subject: 'actor',
    sentence: actorDid('sent you a friend request'),
    target: openActor,
  },
  [Type.gameFollow]: {
    filterLabel: 'Game follows',
    action: 'GameLibraryGame',
    subject: 'actor',
    sentence: actorDidTo('followed your game'),
    target: openActor,
  },
  [Type.gameRatingAdd]: {
    filterLabel: 'Game ratings',
    action: 'GameRating',
    subject: 'actor',
    sentence: actorDidTo('liked your game'),
    target: openActor,
  },
  [Type.gameTrophyAchieved]: {
    filterLabel: 'Game trophies',
    action: 'UserGameTrophy',
    subject: 'actor',
    // Needs the trophy and the game alike. If either is missing there is no headline at all,
    // rather than half of one.
    sentence: ({ actionModel }) => {
      const achieved = asRefOf(UserGameTrophy, actionModel)?.value;
      const [trophy, game] = [achieved?.gameTrophy.value, achieved?.game.value];
      return trophy && game ? ['You achieved', italic(trophy.title), 'on', bold(game.title)] : null;
    },
    preview: ({ actionModel }) =>
      plain(asRefOf(UserGameTrophy, actionModel)?.value.gameTrophy.value?.description),
    target: openTrophy,
  },
  [Type.mention]: {
    filterLabel: 'Mentions',
    action: 'Mention',
    subject: 'actor',
    // The words come from `mentionSentences`; a missing mention or a resource unknown there ends
    // in null.
    sentence: (notification) => {
      const mention = asRefOf(Mention, notification.actionModel)?.value;
      return mentionSentences[mention?.resource ?? '']?.(notification) ?? null;
    },
    preview: ({ actionModel }) => {
      const mention = asRefOf(Mention, actionModel)?.value;
      // Mentions in a game, a bio or a post show no preview. If the comment is missing, `content`
      // receives `undefined` and gives null.
      return mention?.resource === 'Comment' ? content(mention.comment.value?.content) : null;
    },
    target: openMention,
  },
  [Type.pollEnded]: {
    filterLabel: 'Polls',
    opensPost: true,
    action: 'Poll',
    sentence: () => ["Poll's closed, results are in!"],
    // The post is the sender here, but the action's record in `postAdd` and the receiver in
    // `postLike`. With the wrong one `openPost` gives null, and nothing would open.
    target: ({ fromModel }) => openPost(fromModel),
  },
  [Type.postAdd]: {
    opensPost: true,
    action: 'EmberlitPost',
    subject: 'game',
    target: ({ actionModel }) => openPost(actionModel),
  },
  [Type.postFeaturedInCommunity]: {
    filterLabel: 'Post featured',
    opensPost: true,
    action: 'PostCommunity',
    sentence: ({ actionModel }) => {
      const placement = asRefOf(PostCommunity, actionModel)?.value;
      return placement
        ? ['Your post in the', bold(placement.community.value.name), 'community has been featured']
        : null;
    },
    preview: ({ actionModel }) =>
      previewPost(asRefOf(PostCommunity, actionModel)?.value.emberlitPost.value),
    // Opens the community where the post was featured, while the preview shows the post itself.
    target: ({ actionModel }) => {
      const placement = asRefOf(PostCommunity, actionModel)?.value;
      return placement ? { opens: 'community', community: placement.community } : null;
    },
  },
  [Type.postLike]: {
    opensPost: true,
    action: 'PostLike',
    subject: 'actor',
    target: ({ toModel }) => openPost(toModel),
  },
  [Type.questNotification]: {
    action: 'QuestNotificationModel',
    sentence: ({ actionModel }) => {
      const quest = asRefOf(QuestNotificationModel, actionModel)?.value;
      return quest ? [quest.title] : null;
    },
    preview: ({ actionModel }) =>
      plain(asRefOf(QuestNotificationModel, actionModel)?.value.subtitle),
    // Hands over the quest's id, because the record at hand is the notice about the quest.
    target: ({ actionModel }) => {
      const quest = asRefOf(QuestNotificationModel, actionModel)?.value;
      return quest ? { opens: 'quest', questId: quest.questId } : null;
    },
  },
  [Type.sellableSell]: {
    filterLabel: 'Sales',
    action: 'OrderItemModel',
    subject: 'actor',
    // The price shares one string with 'for', so the headline has four parts: buyer, words, title
    // and price.
    sentence: (notification) => {
      const sold = asRefOf(OrderItemModel, notification.actionModel)?.value;
      return sold
        ? [
            subject(notification),
            'bought a package in',
            bold(sold.sellable.value.title),
            `for ${formatSaleAmount(sold.amount)}`,
          ]
        : null;
    },
    target: openActor,
  },
  [Type.shopGiftReceived]: {
    filterLabel: 'Gifts',
    action: 'InventoryShopGiftModel',
    subject: 'actor',
    sentence: actorDid('sent you a gift!'),
    // Needs a product and a message. A product 'Hat' with the message 'Enjoy' reads 'Hat: Enjoy';
    // without a message there is no preview, not a name with a bare colon.
    preview: ({ actionModel }) => {
      const gift = asRefOf(InventoryShopGiftModel, actionModel)?.value;
      const product = gift?.product.value;
      return product && gift.message
        ? { text: `${product.name}: ${gift.message}`, isItalic: true }
        : null;
    },
    target: ({ actionModel }) => {
      const gift = asRefOf(InventoryShopGiftModel, actionModel);
      return gift && { opens: 'gift', gift };
    },
  },
  [Type.siteTrophyAchieved]: {
    filterLabel: 'Site trophies',
    action: 'UserSiteTrophy',
    subject: 'actor',
    // Only the trophy is needed, as its title is all that the words use.
    sentence: ({ actionModel }) => {
      const trophy = asRefOf(UserSiteTrophy, actionModel)?.value.siteTrophy.value;
      return trophy ? ['You achieved the Quorvel Trophy', italic(trophy.title)] : null;
    },
    preview: ({ actionModel }) =>
      plain(asRefOf(UserSiteTrophy, actionModel)?.value.siteTrophy.value?.description),
    target: openTrophy,
  },
  [Type.supporterMessage]: {
    filterLabel: 'Creator thank-you messages',
    action: 'SupporterActionModel',
    subject: 'actor',
    // Always gives a headline: a missing action, or one of another type, reads 'supporting them'.
    sentence: (notification) => {
      const action = asRefOf(SupporterActionModel, notification.actionModel)?.value;
      const gaveSticker = action?.type === 'charged-sticker-placement';
      const deed = gaveSticker ? 'giving them a charged sticker' : 'supporting them';
      return actorDid(`thanked you for ${deed}`)(notification);
    },
    // The message may be missing even where the action is there, hence the second `?.`.
    preview: ({ actionModel }) =>
      content(asRefOf(SupporterActionModel, actionModel)?.value.message.value?.content),
    target: ({ actionModel }) => {
      const action = asRefOf(SupporterActionModel, actionModel);
      return action && { opens: 'supporterMessage', action };
    },
  },
  [Type.unlockedAvatarFrame]: {
    filterLabel: 'Avatar frame unlocks',
    action: 'UserAvatarFrame',
    sentence: () => ['You unlocked a new', bold('avatar frame!')],
    preview: ({ actionModel }) =>
      actionModel.value instanceof UserAvatarFrame ? { text: 'Tap to view!' } : null,
    // Reads nothing from the notification, so the frames open even when the record is missing and
    // the preview is null.
    target: () => ({ opens: 'avatarFrames' }),
  },
  [Type.userFollow]: {
    filterLabel: 'Follows',
    action: 'Subscription',
    subject: 'actor',
    sentence: actorDid('followed you'),
    target: openActor,
  },
  [Type.unknown]: {},
};
