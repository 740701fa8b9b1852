import { showAppDialog } from '@/ui/dialogs/showAppDialog';
import { FeedbackPrompt } from './FeedbackPrompt';

export async function askForFeedback(): Promise<void> {
  await showAppDialog((close) => <FeedbackPrompt close={() => close()} />, { dismissible: true });
}
