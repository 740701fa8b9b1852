import { Debouncer } from '@/core/async';
import { defineHook } from '@/core/hook';
import { AppLogger } from '@/core/logger';
import { LocalPref } from '@/core/prefs';
import { AppService, getService } from '@/core/services';
import { rootNavigator } from '@/routes/RouteNavigator';
import { rootRoute } from '@/routes/startRoutes';
import { AccountService } from '@/services/account/AccountService';
import {
  type AnyOption,
  appFeedbackInitialDelay,
  appFeedbackLaunchDelay,
  appFeedbackRemindMeDelay,
} from '@/services/config/options';

const logger = new AppLogger('FeedbackService');

/** Requests that people send when they enjoy themselves. */
const ENGAGEMENT = /\/(like|post|vote|more|add|join)\//;
const QUIET_MS = 1000;
const MINUTE_MS = 60_000;

export const feedbackGivenPref = new LocalPref<boolean>('feedback-given', false, {
  onChanged: (given) => {
    if (given) return;
    const service = FeedbackService.instance;
    service.handled = false;
    service.useStoreListing = true;
  },
});

/** The instant from which the question may be asked; 0 when it was never set. */
export const feedbackReminderPref = new LocalPref<number>('feedback-reminder', 0);

/** Asks whether people enjoy the app; resolves when the dialog is closed. */
export const askForFeedback = defineHook<() => Promise<void>>('askForFeedback');

/** Decides when to ask people whether they enjoy the app: after a while, and while they do. */
export class FeedbackService extends AppService {
  static override readonly serviceName = 'FeedbackService';

  static get instance(): FeedbackService {
    return getService(FeedbackService);
  }

  /** Feedback was given, or this run of the app has had its one attempt. */
  handled = false;
  /** "Yes" leads to the store's page, since the system shows its own question once. */
  useStoreListing = false;

  private readonly debouncer = new Debouncer(QUIET_MS);
  private ready: Promise<void> = Promise.resolve();

  override init(): void {
    super.init();
    this.ready = this.readLaunchState().catch((error) =>
      logger.severe('Failed to read when feedback was last asked for.', error),
    );
  }

  get canPrompt(): boolean {
    // The question comes over the main page.
    return AccountService.instance.isLoggedIn && rootNavigator.peek()[0]?.name === rootRoute.name;
  }

  get shouldTryPrompt(): boolean {
    return !this.handled && this.canPrompt;
  }

  maybeRequestFeedback(path: string): void {
    if (this.shouldTryPrompt && ENGAGEMENT.test(path)) this.schedulePrompt();
  }

  schedulePrompt(): void {
    if (this.shouldTryPrompt) this.debouncer.run(() => void this.checkPrompt());
    else this.debouncer.cancel();
  }

  /** Puts the question off, by as long as someone who wants to be reminded is given. */
  async scheduleReminder(delayMinutes?: number): Promise<void> {
    const minutes = delayMinutes ?? appFeedbackRemindMeDelay.value;
    if (delayMinutes === undefined) appFeedbackRemindMeDelay.logEngagement();
    await feedbackReminderPref.set(Math.floor(Date.now() + minutes * MINUTE_MS));
  }

  private async readLaunchState(): Promise<void> {
    this.handled = await feedbackGivenPref.get();
    const reminder = await feedbackReminderPref.get();
    if (reminder > 0 && reminder >= Date.now()) return;
    const delay = reminder > 0 ? appFeedbackLaunchDelay : appFeedbackInitialDelay;
    delay.logEngagement();
    await this.scheduleReminder(delay.value);
  }

  private async checkPrompt(): Promise<void> {
    if (!this.canPrompt) return;
    const wasHandled = this.handled;
    this.handled = true;
    await this.ready;
    if (wasHandled || (await feedbackGivenPref.get())) return;
    if (Date.now() < (await feedbackReminderPref.get())) return;
    void this.scheduleReminder();
    await this.showPrompt();
  }

  private async showPrompt(): Promise<void> {
    const seen: AnyOption[] = [
      appFeedbackInitialDelay,
      appFeedbackLaunchDelay,
      appFeedbackRemindMeDelay,
    ];
    try {
      for (const option of seen) option.logEngagement();
      await askForFeedback();
    } catch (error) {
      logger.severe('Something went wrong while requesting feedback', error);
    }
    this.handled = await feedbackGivenPref.get();
  }
}
