import { useBackRule } from '@/routes/back';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import type { AppForm } from './AppForm';

interface DiscardQuestion {
  /** Whether something would be lost. */
  applies: () => boolean;
  message?: string;
  /** What would be lost may be on its way to the site. */
  form?: AppForm;
}

/** The question goes as soon as the site has answered, and the page is free to close by itself. */
export async function askWhileSending(
  form: AppForm,
  outcome = 'what you sent may still go through',
): Promise<boolean | undefined> {
  const { isUnderWay } = form;
  const leaves = await showConfirmDialog({
    type: 'custom',
    title: 'Leave now?',
    message: isUnderWay
      ? "Your image hasn't finished uploading. If you leave now, nothing will be sent."
      : `Quorvel hasn't answered yet. If you leave, ${outcome}.`,
    confirmLabel: 'Leave',
    cancelLabel: 'Wait',
    onlyWhile: form.submitting,
  });
  // Where the picture has arrived under the question, all is on its way by now.
  const isSentByNow = isUnderWay && !form.isUnderWay && form.submitting.peek();
  return leaves && isSentByNow ? askWhileSending(form, outcome) : leaves;
}

/** Asks before a page is left with changes. Every way out comes through here, and each asks once. */
export function useDiscardQuestion({
  applies,
  message = 'Are you sure you want to discard your changes?',
  form,
}: DiscardQuestion): void {
  useBackRule({
    applies,
    run: async (goOn) => {
      const leaves = await (form?.submitting.peek()
        ? askWhileSending(form)
        : showConfirmDialog({ type: 'yes', message }));
      if (leaves) goOn();
    },
  });
}
