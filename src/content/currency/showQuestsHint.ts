/*
 * Asks in a dialog whether the user wants to see the quests, and opens their page after a yes.
 */
import { openMyQuestsPage } from '@/pages/quests';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';

/** For users who are short of coins. */
export async function showQuestsHint(): Promise<void> {
  const wantsQuests = await showConfirmDialog({
    type: 'custom',
    title: 'Looking for Coins?',
    message: 'You can earn Coins by completing Quests!',
    confirmLabel: 'View current Quests',
    cancelLabel: 'Close',
    capitalizeLabels: false,
  });
  // The page isn't awaited, so the returned promise settles without it.
  if (wantsQuests) void openMyQuestsPage();
}
