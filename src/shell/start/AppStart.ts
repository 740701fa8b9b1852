import { sleep } from '@/core/async';
import { HttpError, OutdatedAppError } from '@/core/failures';
import { dropHeadStart } from '@/core/headStart';
import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { LocalPref } from '@/core/prefs';
import { watchRefs } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { serviceMap } from '@/core/services';
import { currentUserRef } from '@/models/currentUser';
import { onToldByOtherTab } from '@/platform/otherTabs';
import { replaceStackWithRoute } from '@/routes/pushRoute';
import { RouteTracker } from '@/routes/RouteTracker';
import {
  authRoute,
  outdatedRoute,
  redirectToAuth,
  redirectToTimeout,
  rootRoute,
  timeoutRoute,
} from '@/routes/startRoutes';
import { AccountService } from '@/services/account/AccountService';
import { finishSignIn } from '@/services/account/afterAuth';
import { checkSession } from '@/services/account/checkSession';
import { RemoteConfigService } from '@/services/config/RemoteConfigService';
import { keepUnsentTexts, offerUnsentTexts } from '@/services/unsent/unsentTexts';
import { followLinks } from '../links/followLinks';
import { reportScreen } from '../reportScreen';

const RETRY_SPACING_MS = 5000;
/** So long a retry can be seen, also where it fails at once. */
const SEEN_MS = 600;

const logger = new AppLogger('Service');

/** Where a start leads now, for the next one. */
export const firstScreenPref = new LocalPref<string>('first-screen', authRoute.name);

/** `open`: the stack holds the one screen that fits. `refused`: the site has answered, but not told. */
export type StartState = 'loading' | 'offline' | 'refused' | 'open';

/** Waits for what the first screen needs to know, and decides once which screen that is. */
export class AppStart {
  readonly state = new Ref<StartState>('loading');
  private current: Promise<void> | null = null;
  private lastRetry = Number.NEGATIVE_INFINITY;
  private succeeded = false;
  private opened = false;

  /** Settles when it is known for the first time what is shown after the wait. */
  readonly ready: Promise<void>;

  constructor(load: () => Promise<void>) {
    this.ready = this.follow(load());
  }

  /** Asks the site again, five seconds after the last time: more often helps nobody. */
  retry = (): void => {
    if (!['offline', 'refused'].includes(this.state.peek())) return;
    this.state.set('loading');
    void this.follow(this.askAgain());
  };

  private async askAgain(): Promise<void> {
    // Not the time of day: people set a wrong clock right when the app can't connect.
    await sleep(Math.max(0, this.lastRetry + RETRY_SPACING_MS - performance.now()));
    this.lastRetry = performance.now();
    try {
      await RemoteConfigService.instance.loadAll();
    } catch (error) {
      await sleep(SEEN_MS);
      throw error;
    }
  }

  /** Called when the first screen of a successful start stands. */
  onFirstScreen = (): void => {
    if (this.opened || !this.succeeded) return;
    this.opened = true;
    followLinks();
    if (firstRoute() === rootRoute) void offerUnsentTexts();
    for (const service of serviceMap.values()) {
      void (async () => service.onAppStarted())().catch((error) =>
        logger.severe('A service failed after the start.', error),
      );
    }
  };

  private async follow(load: Promise<void>): Promise<void> {
    this.current = load;
    const failure = await load.then(
      () => null,
      async (error: unknown) => ((await saysWhoIsThere(error)) ? null : { error }),
    );
    if (this.current !== load) return;
    const first = failure ? outdatedRoute : firstRoute();
    if (first !== rootRoute) dropHeadStart();
    if (failure && !(failure.error instanceof OutdatedAppError)) {
      const { error } = failure;
      this.state.set(error instanceof HttpError && error.response ? 'refused' : 'offline');
      reportScreen('offline');
      return;
    }
    void replaceStackWithRoute(first);
    reportScreen(first.name);
    if (!failure) {
      this.succeeded = true;
      rememberFirstScreen();
      watchRefs([currentUserRef, AccountService.instance.timeoutRef], rememberFirstScreen);
      followAccount();
    }
    this.state.set('open');
  }
}

/**
 * Whether a refused start tells who is signed in. That is enough to go on, since the rest has
 * defaults. Somebody who left the app signed out still is, whatever the refusal.
 */
async function saysWhoIsThere(error: unknown): Promise<boolean> {
  if (!(error instanceof HttpError) || !error.response) return false;
  const { data } = error.response;
  return (isMap(data) && 'user' in data) || (await firstScreenPref.get()) === authRoute.name;
}

function firstRoute() {
  const account = AccountService.instance;
  if (!account.isLoggedIn) return authRoute;
  return account.isTimedOut ? timeoutRoute : rootRoute;
}

const rememberFirstScreen = () => void firstScreenPref.set(firstRoute().name);

/** From now on sign-outs and time-outs take the place of what is open. */
function followAccount(): void {
  AccountService.instance.navigation = {
    showMain: finishSignIn,
    showLanding: () => void redirectToAuth(),
    showTimeout: () => {
      if (RouteTracker.isCurrent(timeoutRoute.name)) return;
      void keepUnsentTexts();
      void redirectToTimeout();
    },
  };
  onToldByOtherTab(() => void checkSession());
}
