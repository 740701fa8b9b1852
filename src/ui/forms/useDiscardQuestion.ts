import type { Ref } from '@/core/ref';
import { useBackRule } from '@/routes/back';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';

interface DiscardQuestion {
  /** Whether something would be lost. */
  applies: () => boolean;
  message?: string;
  /** What would be lost is on its way to the site. */
  isSending?: Ref<boolean>;
}

/** The question goes as soon as the site has answered, and the page is free to close by itself. */
export const askWhileSending = (isSending: Ref<boolean>, outcome = 'What you sent may arrive') =>
  showConfirmDialog({
    type: 'custom',
    title: 'Leave now?',
    message: `The site has not answered yet. ${outcome} all the same.`,
    confirmLabel: 'Leave',
    cancelLabel: 'Wait',
    onlyWhile: isSending,
  });

/** Asks before a page is left with changes. Every way out comes through here, and each asks once. */
export function useDiscardQuestion({
  applies,
  message = 'Are you sure you want to discard your changes?',
  isSending,
}: DiscardQuestion): void {
  useBackRule({
    applies,
    run: async (goOn) => {
      const leaves = await (isSending?.peek()
        ? askWhileSending(isSending)
        : showConfirmDialog({ type: 'yes', message }));
      if (leaves) goOn();
    },
  });
}
