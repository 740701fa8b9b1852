import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { Comment } from '../comment';
import type { Community } from '../community';
import type { CreatorExperienceLevelModel } from '../creatorExperience';
import type { Game } from '../game';
import type { EmberlitPost } from '../post';
import type { InventoryShopGiftModel } from '../shop';
import type { SupporterActionModel } from '../supporter';
import type { EarnedTrophy } from '../trophy';
import type { User } from '../user';

/** The things that a tap on a notification can open, with all that opening them needs. */
interface NotificationTargets {
  profile: { user: Ref<User> };
  post: { post: Ref<EmberlitPost> };
  game: { game: Ref<Game> };
  community: { community: Ref<Community> };
  /** The comments of a resource, at the thread of one of them. */
  comments: { resource: Ref<EmberlitPost> | Ref<Game> | Ref<User>; comment: Ref<Comment> };
  collaboratorRequests: object;
  creatorLevel: { level: Ref<CreatorExperienceLevelModel> };
  trophy: { trophy: EarnedTrophy };
  quest: { questId: number };
  gift: { gift: Ref<InventoryShopGiftModel> };
  supporterMessage: { action: Ref<SupporterActionModel> };
  avatarFrames: object;
}

export type NotificationTarget = {
  [Name in keyof NotificationTargets]: { opens: Name } & NotificationTargets[Name];
}[keyof NotificationTargets];

export type NotificationOpeners = {
  [Name in keyof NotificationTargets]: (target: NotificationTargets[Name]) => unknown;
};

export const openNotificationTarget =
  defineHook<(target: NotificationTarget) => unknown>('openNotificationTarget');
