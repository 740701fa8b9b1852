import { type RefObject, useEffect } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { ContentEditorController } from './ContentEditorController';

/** The page of the editor may tell that it has lost the focus before another view has it. */
const HANDOVER_MS = 300;

/** Tells the editor when Tab has led from its text to the buttons after it, and when it leaves them. */
export function useKeysBeside(
  box: RefObject<ViewElement | null>,
  editor: ContentEditorController,
): void {
  useEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    if (!element) return;
    let usedAt = Number.NEGATIVE_INFINITY;
    let isInUse = false;
    const stop = editor.state.addListener(() => {
      if (isInUse) usedAt = performance.now();
      isInUse = editor.state.peek().isFocused;
    });
    const onFocus = ({ target }: FocusEvent) => {
      const comesFromText =
        isInUse || editor.keysBeside.peek() || performance.now() - usedAt < HANDOVER_MS;
      const frame = element.querySelector('iframe');
      editor.keysBeside.set(
        comesFromText &&
          target instanceof HTMLElement &&
          target.matches('button:focus-visible') &&
          frame !== null &&
          (frame.compareDocumentPosition(target) & Node.DOCUMENT_POSITION_FOLLOWING) > 0,
      );
    };
    const onBlur = ({ relatedTarget }: FocusEvent) => {
      if (!element.contains(relatedTarget as Node | null)) editor.keysBeside.set(false);
    };
    element.addEventListener('focusin', onFocus);
    element.addEventListener('focusout', onBlur);
    return () => {
      stop();
      element.removeEventListener('focusin', onFocus);
      element.removeEventListener('focusout', onBlur);
    };
  }, [box, editor]);
}
