/*
 * Prepares what the first view depends on: logging, listeners on the navigator, the app backend,
 * the feature plug-ins, the services and the system bars. `startUp` goes through these in one
 * fixed sequence and waits for the backend before any service is constructed; only switching
 * analytics on is left to run by itself. Platform steps go through `attempt` with a description of
 * what was tried, while the plain calls between them are not wrapped, so an exception from one of
 * those rejects the promise that `startUp` returns.
 */
import { attempt } from '@/core/attempt';
import { ErrorControllerIssue, showErrorGrowl } from '@/core/errors';
import { AppLogger, attachLogPrinter, logRecordPrinter, setRootLogLevel } from '@/core/logger';
import { registerService } from '@/core/services';
import { ModelService } from '@/models';
import { setScreenPixelSize } from '@/models/imageAddress';
import { analytics } from '@/platform/analytics';
import { startAppBackend } from '@/platform/appBackend';
import { whenCodeIsMissed } from '@/platform/missedCode';
import { makeStatusBarTransparent, showSystemOverlays } from '@/platform/systemChrome';
import { rootNavigator } from '@/routes/RouteNavigator';
import { logRouteChange } from '@/routes/RouteTracker';
import { AccountService } from '@/services/account/AccountService';
import { PayloadActionService } from '@/services/actions/PayloadActionService';
import { RemoteConfigService } from '@/services/config/RemoteConfigService';
import { AppLinksService } from '@/services/device/AppLinksService';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { KeepAwakeService } from '@/services/device/KeepAwakeService';
import { OrientationService } from '@/services/device/OrientationService';
import { PictureCacheService } from '@/services/device/PictureCacheService';
import { FirstStartupService, TrailingStartupService } from '@/services/device/startupServices';
import { FeedbackService } from '@/services/feedback/FeedbackService';
import { SessionGridService } from '@/services/grid/SessionGridService';
import { MessagingService } from '@/services/messaging/MessagingService';
import { PostEventsService } from '@/services/posts/PostEventsService';
import { QuestService } from '@/services/quests/QuestService';
import { CbarService } from '@/services/shell/CbarService';
import { SystemNavigationService } from '@/services/shell/SystemNavigationService';
import { ThemeService } from '@/services/ThemeService';
import { takeNewBuild } from '@/services/unsent/takeNewBuild';
import { tellOfProcessedPosts } from '@/shell/processedPosts';
import { ignoreHiddenSizes } from '@/ui/layout/ignoreHiddenSizes';
import { screenPixelSize } from '@/ui/layout/screenPixelSize';
import { tellPageTitle } from '@/ui/layout/usePageTitle';
import { followReducedMotion } from '@/ui/motion/motion';
import { plugInFeatures } from './features';

const logger = new AppLogger('Service');

/**
 * Brings the app up to the point where its first view can be drawn. The order is fixed: a service
 * may rely on those registered before it, and their after-start hooks run in the same order.
 */
export async function startUp(): Promise<void> {
  // The level and the printer are set before anything else here runs, so that what the later steps
  // log already has somewhere to go.
  setRootLogLevel('INFO');
  attachLogPrinter(logRecordPrinter);
  setScreenPixelSize(screenPixelSize);
  followReducedMotion();
  ignoreHiddenSizes();
  // Both listeners are attached before the services exist, so navigation that a service causes is
  // noticed too. What these calls return is dropped, so nothing here can detach them later.
  rootNavigator.changes.subscribe(logRouteChange);
  rootNavigator.addListener(tellPageTitle);
  // None of the steps around the services is worth an app that doesn't open.
  await attempt(logger, 'start the app backend', startAppBackend);
  // Not awaited, so a slow answer doesn't hold up the first view. The function is passed without
  // its object and must not rely on `this`.
  void attempt(logger, 'switch analytics on', analytics.enable);

  plugInFeatures();
  // This only leaves a callback behind; nothing in it runs during these lines. When it does run,
  // the growl appears only if `takeNewBuild` resolves to false.
  whenCodeIsMissed(async () => {
    if (!(await takeNewBuild())) showErrorGrowl(ErrorControllerIssue.generalConnection);
  });
  registerServices();

  await attempt(logger, 'show the system bars', showSystemOverlays);
  // `instance` is read inside the arrow function, when `attempt` calls it. The orientation service
  // has to be registered by then, which is why this step stands after `registerServices`.
  await attempt(logger, 'lock the screen to portrait', () =>
    OrientationService.instance.lockPortraitOrientation(),
  );
  await attempt(logger, 'clear the status bar', makeStatusBarTransparent);
}

/**
 * The order of the lines is the order of registration. A new service belongs after those it relies
 * on, and between the first and the trailing startup service, which hold the two ends.
 */
function registerServices(): void {
  registerService(new FirstStartupService());
  registerService(new ConnectivityService());
  registerService(new AppLinksService());
  registerService(new ModelService());
  registerService(new AccountService());
  registerService(new ThemeService());
  registerService(new MessagingService());
  const grid = registerService(new SessionGridService());
  // Needs the grid instance that was just registered, and is connected before the services below
  // are constructed.
  tellOfProcessedPosts(grid);
  registerService(new CbarService());
  registerService(new PostEventsService());
  registerService(new PayloadActionService());
  registerService(new KeepAwakeService());
  registerService(new OrientationService());
  registerService(new PictureCacheService());
  registerService(new RemoteConfigService());
  registerService(new FeedbackService());
  registerService(new QuestService());
  registerService(new SystemNavigationService());
  registerService(new TrailingStartupService());
}
