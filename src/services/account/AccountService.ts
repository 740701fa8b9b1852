import { setAnalyticsUser, trackEvent } from '@/core/analytics';
import { type AnswerContext, answerSteps, apiRequest, beginSessionEpoch } from '@/core/api';
import { attempt } from '@/core/attempt';
import { setCrashReportUser } from '@/core/crashReports';
import { showErrorGrowl } from '@/core/errors';
import { SignedOutError } from '@/core/failures';
import { dropHeadStart } from '@/core/headStart';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { checkPayloadSuccess } from '@/core/payload';
import { LocalPref } from '@/core/prefs';
import { Ref, replaceAll } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import { forgetSession } from '@/core/session';
import { type InventoryShopGiftModel, ModelService, User, UserTimeout } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import type { ShopProduct } from '@/models/shopProduct';
import { tellOtherTabs } from '@/platform/otherTabs';
import { keepUnsentTexts } from '../unsent/unsentTexts';
import type { SessionListener } from './SessionBoundService';

/**
 * The pages that the account opens when somebody signs in or out. The shell fills this in once the
 * first view stands.
 */
export interface AccountNavigation {
  /**
   * Leads to the main page, when somebody turns out to be signed in without having used the sign-in
   * pages here.
   */
  showMain(): void;
  /** Replaces everything that is open with the landing page. */
  showLanding(): void;
  /** Opens the page that tells of a timeout, unless it is open. */
  showTimeout(): void;
}

export interface PendingGift {
  gift: Ref<InventoryShopGiftModel>;
  product: Ref<ShopProduct>;
}

export type Currency = 'coins' | 'veskbux';

const logger = new AppLogger('AccountService');

/** Requests that sign in or out. */
const SESSION_PATHS = /^\/web\/(auth\/|dash\/account\/logout$)/;

export const autoplayVideosPref = new LocalPref<boolean>('autoplay-videos', true, {
  onChanged: (on) => AccountService.instance.autoplayVideos.set(on),
});

const initialPackPref = (user: User) =>
  new LocalPref<boolean>(`initial_pack_watermark/${user.id}`, false);

/**
 * Everything the app knows about the signed-in account. It never asks who is signed in: every
 * answer of the site may say so, and signing out is a request whose answer says "nobody".
 */
export class AccountService extends AppService {
  static override readonly serviceName = 'AccountService';

  static get instance(): AccountService {
    return getService(AccountService);
  }

  /** Services that follow the session, in the order in which they are told. */
  readonly sessionListeners: SessionListener[] = [];
  /** Work that has to be done before the listeners are told of a sign-in. */
  readonly signInPreparations: ((user: User) => Promise<void>)[] = [];
  navigation: AccountNavigation | null = null;

  readonly currentUserRef = currentUserRef;
  /** The user whose invitation brought somebody to this device. */
  readonly inviteUserRef = new Ref<Ref<User> | null>(null);
  readonly timeoutRef = new Ref<Ref<UserTimeout> | null>(null);

  readonly hasUnreadNotifications = new Ref(false);
  readonly activityCount = new Ref(0);
  readonly hasUnreadChats = new Ref(false);
  readonly hasFriendRequests = new Ref(false);
  readonly hasCollaborationRequests = new Ref(false);

  readonly veskbuxBalance = new Ref(0);
  readonly coinBalance = new Ref(0);
  /** False until the site has told a balance: no purse is shown empty before. */
  readonly knowsBalances = new Ref(false);
  readonly pendingGifts = new Ref<PendingGift[]>([]);

  /** The sticker pack that everybody starts with waits in a backpack that wasn't opened yet. */
  readonly initialPackWatermark = new Ref(false);
  readonly autoplayVideos = new Ref(true);

  private readonly nobody = new Ref<User | null>(null);

  override init(): void {
    super.init();
    answerSteps.user = (body, context) => this.applyResponseUser(body, context);
  }

  /** The signed-in user; holds null while nobody is. */
  get userRef(): Ref<User | null> {
    return this.currentUserRef.value ?? this.nobody;
  }

  get isLoggedIn(): boolean {
    return this.userRef.value !== null;
  }

  /** Takes in what an answer says about who is signed in, if it says anything. */
  async applyResponseUser(body: JsonMap, context: AnswerContext): Promise<void> {
    if (!('user' in body)) return;
    const user = isMap(body.user) ? body.user : null;
    const before = this.currentUserRef.peek();
    if (context.isFromEarlierSession()) {
      if (!user && !before) throw new SignedOutError();
      return;
    }
    const isOwnDoing = SESSION_PATHS.test(context.path);
    const isLost = !isOwnDoing && !!before && before.peek().id !== user?.id;
    // Keeps unsent texts, since the pages close with the session.
    if (isLost) void keepUnsentTexts();
    this.applyUserPayload(user);
    const now = this.currentUserRef.peek();
    if (now === before) return;
    if (isLost) showErrorGrowl(null, { message: "You've been logged out." });
    // The sign-in pages lead on by themselves; a sign-in from elsewhere is led on here.
    if (isOwnDoing) tellOtherTabs();
    else if (now && !this.isTimedOut) this.navigation?.showMain();
    if (now) return;
    await forgetSession(context.headers);
    if (isLost) throw new SignedOutError();
  }

  applyUserPayload(map: JsonMap | null): void {
    if (map) this.applyUser(map);
    // At the start there is nobody to sign out yet.
    else if (this.navigation && this.isLoggedIn) this.signOut(this.navigation);
  }

  setCounter(currency: Currency, balance: number | null): void {
    if (balance === null) return;
    const counter = currency === 'coins' ? this.coinBalance : this.veskbuxBalance;
    counter.set(Math.max(0, balance));
    this.knowsBalances.set(true);
  }

  get isTimedOut(): boolean {
    const timeout = this.timeoutRef.peek()?.peek();
    return timeout !== undefined && !timeout.isOver;
  }

  setTimeoutFrom(value: unknown): void {
    this.timeoutRef.set(UserTimeout.registerNullable(value));
  }

  /** A new member has got the sticker pack that everybody starts with. */
  announceInitialPack(): Promise<void> {
    return this.setInitialPackWatermark(true);
  }

  /** The user has opened the backpack that it is in. */
  async seeInitialPack(): Promise<void> {
    if (this.initialPackWatermark.peek()) await this.setInitialPackWatermark(false);
  }

  private async setInitialPackWatermark(isWaiting: boolean): Promise<void> {
    const user = this.currentUserRef.peek()?.peek();
    if (!user) return;
    this.initialPackWatermark.set(isWaiting);
    await initialPackPref(user).set(isWaiting);
  }

  private applyUser(map: JsonMap): void {
    const held = this.currentUserRef.peek();
    // In a browser another tab may have signed in somebody else.
    if (held && this.navigation && held.peek().id !== map.id) this.signOut(this.navigation);

    const isNew = !this.currentUserRef.peek();
    // Late answers for the last user may have filled the store again.
    if (isNew && this.navigation) getService(ModelService).clear();
    const user = User.register(map);
    this.currentUserRef.set(user);
    if (isNew) {
      beginSessionEpoch();
      void this.onUserSet(user);
    }

    this.setTimeoutFrom(map.timeout);
    if (this.isTimedOut) this.navigation?.showTimeout();
  }

  private async onUserSet(ref: Ref<User>): Promise<void> {
    const user = ref.peek();
    const isStillSignedIn = () => this.currentUserRef.peek() === ref;
    setCrashReportUser(String(user.id));
    setAnalyticsUser(user.id);
    for (const prepare of this.signInPreparations) {
      await attempt(logger, 'prepare the sign-in', () => prepare(user));
    }
    if (!isStillSignedIn()) return;

    for (const listener of this.sessionListeners) {
      void attempt(logger, 'tell a service of the sign-in', () => listener.onSignedIn(ref));
    }
    void attempt(logger, 'read the user settings', async () => {
      const [autoplays, isPackWaiting] = await Promise.all([
        autoplayVideosPref.get(),
        initialPackPref(user).get(),
      ]);
      if (!isStillSignedIn()) return;
      this.autoplayVideos.set(autoplays);
      this.initialPackWatermark.set(isPackWaiting);
    });
  }

  private signOut(navigation: AccountNavigation): void {
    beginSessionEpoch();
    dropHeadStart();
    navigation.showLanding();
    this.clearSession();
    getService(ModelService).clear();
  }

  clearSession(): void {
    this.currentUserRef.set(null);
    this.inviteUserRef.set(null);
    setCrashReportUser('');
    setAnalyticsUser(null);
    this.activityCount.set(0);
    this.hasUnreadNotifications.set(false);
    this.hasFriendRequests.set(false);
    this.hasCollaborationRequests.set(false);
    this.veskbuxBalance.set(0);
    this.coinBalance.set(0);
    this.knowsBalances.set(false);
    replaceAll(this.pendingGifts, []);
    this.initialPackWatermark.set(false);
    for (const listener of this.sessionListeners) {
      void attempt(logger, 'tell a service of the sign-out', () => listener.onSignedOut());
    }
  }
}

/** The answer says that nobody is signed in any more, and that is what signs out. */
export async function logout(): Promise<void> {
  try {
    checkPayloadSuccess(await apiRequest('/web/dash/account/logout', { data: {} }));
    trackEvent('logout');
  } catch (error) {
    showErrorGrowl(error);
    trackEvent('logout-fail');
  }
}

/** Removes the content that a timeout was given for; the timeout may end with that. */
export async function clearTimeoutResource(): Promise<void> {
  const payload = await apiRequest('/web/dash/timeout/clear-resource', { data: {} });
  checkPayloadSuccess(payload);
  AccountService.instance.setTimeoutFrom(payload.timeout);
}
