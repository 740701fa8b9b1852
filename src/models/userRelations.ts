import { serverNow } from '@/core/serverTime';
import { int, one, oneOrNull, text, time, timeOrNull } from './store/fields';
import { record } from './store/record';

/** A block of a user, made by the signed-in user or by a community. */
export class UserBlock extends record('UserBlock', {
  reason: text,
  resource: text,
  resourceId: int,
  blockedOn: time,
  /** None for a block that stays. */
  expiresOn: timeOrNull,
  user: one('User'),
  blockedByUser: oneOrNull('User'),
}) {}

/** How a friendship stands, as the signed-in user sees it. */
export const FriendshipState = {
  none: 0,
  requestSent: 1,
  requestReceived: 2,
  friends: 3,
} as const;

/** A friendship, or the request for one. */
export class UserFriendship extends record('UserFriendship', {
  userId: int,
  targetUserId: int,
  user: one('User'),
  targetUser: one('User'),
  createdOn: time,
  acceptedOn: timeOrNull,
  declinedOn: timeOrNull,
  state: int,
}) {}

/** Keeps the signed-in user out of the site until it ends. */
export class UserTimeout extends record('UserTimeout', {
  expiresOn: time,
  reason: text,
  reasonTemplate: text,
  /** The content that it was given for, until the user has removed it. */
  resourceContent: text,
}) {
  get hasExpired(): boolean {
    return serverNow() >= this.expiresOn;
  }

  /** The timeout lasts at least until the offending content is removed. */
  get isOver(): boolean {
    return this.hasExpired && !this.resourceContent;
  }
}

/** The signed-in user hears of news about a resource. */
export class Subscription extends record('Subscription', {
  userId: int,
  resourceId: int,
  resource: text,
  type: text,
  createdOn: time,
}) {}

export class YoutubeChannel extends record('YoutubeChannel', {
  userId: int,
  channelId: text,
  title: text,
}) {}
