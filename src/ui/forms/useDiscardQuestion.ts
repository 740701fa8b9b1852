import { useBackRule } from '@/routes/back';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';

interface DiscardQuestion {
  /** Whether something would be lost. */
  applies: () => boolean;
  message?: string;
}

/** Asks before a page is left with changes. Every way out comes through here, and each asks once. */
export function useDiscardQuestion({
  applies,
  message = 'Are you sure you want to discard your changes?',
}: DiscardQuestion): void {
  useBackRule({
    applies,
    run: async (goOn) => {
      if (await showConfirmDialog({ type: 'yes', message })) goOn();
    },
  });
}
