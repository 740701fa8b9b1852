/*
 * Turns what happens in the app into analytics events. The typed helpers build an event name and
 * its parameters and pass them to `trackEvent`, which puts `x_` before the name, makes the values
 * fit for the platform and writes a log line. Events that the platform knows by itself go through
 * `platformEvent` instead, with plain names and no log line. Both ways, and the setters for the
 * user, end in `send`, which swallows thrown errors and rejections alike, so callers neither await
 * nor catch anything.
 */
import { analytics, type EventParameters } from '@/platform/analytics';
import { AppLogger } from './logger';

const logger = new AppLogger('Analytics');

export type AnalyticsAuthMethod = 'email' | 'google' | 'apple';
export type EmailValidationMethod = 'email' | 'poller';
/**
 * Members go out as text, such as `UserFollowLocation.profileScreen`, so renaming one changes what
 * is reported.
 */
export type UserFollowLocation =
  'feedShortcut' | 'feedUserSheet' | 'inviteDialog' | 'profileScreen' | 'userList';
export type RealmFollowSource = 'realmFullCard' | 'realmHeader';
/** @public */
export type GameFollowLocation = 'gameScreen';
export type StickerLayerContext = 'fullscreenFeed';
export type AppFeedbackAction = 'none' | 'negative' | 'positive' | 'remindMe' | 'request';
export type GiftAction = 'accept' | 'ignore' | 'reject' | 'send' | 'view';
export type ShopOpenLocation =
  | 'profile'
  | 'backpack'
  | 'home-currencies'
  | 'veskydex-collection'
  | 'veskydex'
  | 'shell-route'
  | 'profile-link'
  | 'user-shortcut-grid'
  | 'shop-product';
export type KeyClaimAction = 'show' | 'show-on-auth' | 'claim' | 'claim-error' | 'cancel';
export type CommunityOpenSource =
  | 'auditScreen'
  | 'collaboratorRequest'
  | 'communityGrid'
  | 'create'
  | 'gameCommunityBadge'
  | 'linkRouter'
  | 'notification'
  | 'pill';
export type PostOpenSource =
  | 'comment'
  | 'communityAudit'
  | 'creatorDashSupporters'
  | 'gridNotification'
  | 'link'
  | 'notification';

/**
 * Hides TypeScript's built-in `Parameters<T>` within this module. Values may be anything here, as
 * `platformParameters` converts them before they leave.
 */
type Parameters = Record<string, unknown>;

/** Reports a product event. Never waits and never fails. */
export function trackEvent(name: string, parameters?: Parameters): void {
  // The conversion runs inside the callback, so that a value whose `toString` throws is caught by
  // `send` too.
  send(() => analytics.logEvent(`x_${name}`, parameters && platformParameters(parameters)));
  // The log gets the name without `x_` and the values as they were before conversion.
  logger.info('Track event.', { name, parameters: parameters ?? null });
}

/**
 * Strings and numbers pass unchanged, the rest becomes text: `true` goes out as "true" and null as
 * "null". Optional values therefore have to pass `present` first if they should be missing
 * instead.
 */
function platformParameters(parameters: Parameters): EventParameters {
  return Object.fromEntries(
    Object.entries(parameters).map(([key, value]) => [
      key,
      typeof value === 'string' || typeof value === 'number' ? value : String(value),
    ]),
  );
}

/** Leaves out the optional parameters that have no value. */
function present(parameters: Parameters): Parameters {
  // The loose comparison drops null and undefined but keeps 0, false and the empty string.
  return Object.fromEntries(Object.entries(parameters).filter(([, value]) => value != null));
}

/**
 * Takes a function and not a promise: the `try` can then catch what is thrown before a promise
 * exists, while the inner `catch` handles a later rejection.
 */
function send(run: () => Promise<unknown>): void {
  try {
    run().catch(() => {});
  } catch {
    // Measuring must never disturb the app.
  }
}

export function trackKeyClaim(action: KeyClaimAction, joined: unknown): void {
  trackEvent('key_claim', { action, joined });
}

export function trackPostOpen(source: PostOpenSource): void {
  // `feed_context` doesn't pass `present`, so it is reported as the text "null".
  trackEvent('post_open', { source: `PostOpenSource.${source}`, feed_context: null });
}

export function trackGotoCommunity(
  source: CommunityOpenSource,
  community: { id?: number | null; path?: string | null; channel?: string | null } = {},
): void {
  // For `{ id: 5, path: null }` only `source` and `community_id` go out.
  trackEvent('goto_community', {
    source: `CommunityOpenSource.${source}`,
    ...present({
      community_id: community.id,
      community_path: community.path,
      community_channel: community.channel,
    }),
  });
}

export function trackGiftAction(
  action: GiftAction,
  gift: { currency?: string; giftId?: number; saleId?: number; userId?: number } = {},
): void {
  const { currency, giftId, saleId, userId } = gift;
  trackEvent('gift_action', { action, ...present({ currency, giftId, saleId, userId }) });
}

export function trackUserFollow(event: {
  follow: boolean;
  failed: boolean;
  location: UserFollowLocation;
}): void {
  // A failed unfollow is reported as `x_user_unfollow_fail`.
  trackEvent(followEvent('user', event), { location: `UserFollowLocation.${event.location}` });
}

export function trackGameFollow(event: { follow: boolean; failed: boolean }): void {
  trackEvent(followEvent('game', event), { location: 'GameFollowLocation.gameScreen' });
}

export function trackRealmFollow(event: {
  follow: boolean;
  failed: boolean;
  realmId: number;
  source: RealmFollowSource;
}): void {
  trackEvent(followEvent('realm', event), {
    realm_id: event.realmId,
    source: `RealmFollowSource.${event.source}`,
  });
}

/**
 * Builds names such as `realm_follow` or, for an unfollow that failed, `realm_unfollow_fail`. As a
 * `const` it has no value until the module has loaded, so the functions above may use it only when
 * they are called.
 */
const followEvent = (what: string, { follow, failed }: { follow: boolean; failed: boolean }) =>
  `${what}_${follow ? 'follow' : 'unfollow'}${failed ? '_fail' : ''}`;

export function trackPostLike(event: { like: boolean; failed: boolean; feed: string }): void {
  const name = `post_${event.like ? 'like' : 'unlike'}${event.failed ? '_fail' : ''}`;
  trackEvent(name, { feed: event.feed, location: 'PostLikeLocation.feed' });
}

export function trackFeedback(action: AppFeedbackAction): void {
  trackEvent('feedback', { action: `AppFeedbackAction.${action}` });
}

export function trackEmailValidation(method: EmailValidationMethod): void {
  trackEvent('validate_email', { method: `EmailValidationMethod.${method}` });
}

export function trackEmailValidationFailure(method: EmailValidationMethod): void {
  trackEvent('validate_email_failure', { method: `EmailValidationMethod.${method}` });
}

/**
 * The reason can be a caught error: an `Error` is reported as its name and message, a plain object
 * merely as "[object Object]".
 */
export function trackLoginFailure(reason?: unknown): void {
  trackEvent('login_fail', { method: 'email', ...present({ reason }) });
}

export function trackJoinFailure(reason?: string): void {
  trackEvent('join_fail', { method: 'email', ...present({ reason }) });
}

export function trackSocialAuthFail(method: AnalyticsAuthMethod, reason?: string): void {
  // Failures by email have events of their own, `login_fail` and `join_fail`, so they are dropped
  // here.
  if (method !== 'email') trackEvent('social_auth_fail', { method, ...present({ reason }) });
}

export function trackCommunityCreate(): void {
  trackEvent('community_create');
}

export function trackStickerPlace(resourceName: string, context?: StickerLayerContext): void {
  // Without a context the `&&` yields undefined, which `present` removes; the bare template would
  // report "StickerLayerContext.undefined".
  trackEvent('sticker_place', {
    ...present({ sticker_context: context && `StickerLayerContext.${context}` }),
    resource_name: resourceName,
  });
}

export function trackFullscreenMediaSwipe(feedTag: string, next: boolean): void {
  trackEvent(`fs_feed_media_swipe_${next ? 'next' : 'previous'}`, { feed_tag: feedTag });
}

// The platform knows the following events and settings by itself, so they keep their plain names.

export const trackSignUp = (method: AnalyticsAuthMethod) => platformEvent('sign_up', { method });
export const trackLogin = (method: AnalyticsAuthMethod) => platformEvent('login', { method });
export const trackSearch = (term: string) => platformEvent('search', { search_term: term });
export const trackSearchResults = (term: string) =>
  platformEvent('view_search_results', { search_term: term });
export const trackScreenView = (name: string) =>
  platformEvent('screen_view', { screen_name: name });
export const trackAppOpen = () => platformEvent('app_open');

/**
 * Adds no prefix and converts nothing, so the parameters must already have the types that the
 * platform takes.
 */
function platformEvent(name: string, parameters?: EventParameters): void {
  send(() => analytics.logEvent(name, parameters));
}

export function setAnalyticsUser(userId: number | null): void {
  // Null has to stay null: `String(null)` would name a user "null". An id of 0 still counts as a
  // user.
  send(() => analytics.setUserId(userId === null ? null : String(userId)));
}

export function setUserProperty(
  name: 'acquisition_cohort' | 'theme_brightness',
  value: string | null,
): void {
  send(() => analytics.setUserProperty(name, value));
}
