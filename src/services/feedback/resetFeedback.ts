import {
  appFeedbackInitialDelay,
  appFeedbackLaunchDelay,
  appFeedbackRemindMeDelay,
} from '@/services/config/options';
import { feedbackGivenPref, feedbackReminderPref } from './FeedbackService';

/** As if nobody had been asked on this device. */
export async function resetFeedback(): Promise<void> {
  await feedbackGivenPref.set(feedbackGivenPref.defaultValue);
  await feedbackReminderPref.set(feedbackReminderPref.defaultValue);
}

/** The same, and also resets the times after which people are asked to those of the site. */
export async function resetFeedbackOptions(): Promise<void> {
  await resetFeedback();
  for (const option of [
    appFeedbackInitialDelay,
    appFeedbackLaunchDelay,
    appFeedbackRemindMeDelay,
  ]) {
    option.setOverride(option.remoteValue ?? option.defaultValue);
  }
}
