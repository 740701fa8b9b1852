import { untilAnswered } from '@/core/untilAnswered';
import { requestFeatureToggles } from '../config/featureToggles';
import { featureToggleOptions } from '../config/options';

let lastQuestion = 0;

/**
 * Finds out whether the session still holds, and whose it is, until the site answers: what is written
 * meanwhile could go out under another name. Every answer tells that (`AccountService`), and feature
 * toggles are the smallest request.
 */
export async function checkSession(): Promise<void> {
  const question = ++lastQuestion;
  const ask = () => requestFeatureToggles(featureToggleOptions, { replace: false, force: true });
  // A refusal tells it, too.
  await untilAnswered(ask, () => question === lastQuestion).catch(() => {});
}
