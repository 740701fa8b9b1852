import { Plugin } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';

const { userAgent, maxTouchPoints } = navigator;
const IS_ANDROID = /Android.*Chrome/.test(userAgent);
/** An iPad says that it is a Mac. */
const IS_IPHONE = /iP(hone|ad|od)/.test(userAgent) || (/Mac/.test(userAgent) && maxTouchPoints > 2);

const isEnter = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent) =>
  key === 'Enter' && !ctrlKey && !altKey && !metaKey;

/**
 * WebKit adds each key to the last one while the cursor hasn't been moved in between, and loses a new
 * line where that one's letter was drawn anew since.
 */
function endTyping({ dom }: EditorView): void {
  const selection = getSelection();
  const { anchorNode, anchorOffset, focusNode, focusOffset } = selection ?? {};
  if (!selection || !anchorNode || !focusNode) return;
  selection.collapse(dom, 0);
  selection.setBaseAndExtent(anchorNode, anchorOffset ?? 0, focusNode, focusOffset ?? 0);
}

/**
 * A browser tells only later that the cursor has moved. On a busy page the next key comes first, and
 * would act where the cursor was.
 */
export const readCursor = () => void document.dispatchEvent(new Event('selectionchange'));

/** The keys for what a browser is about to do. */
const keys: Record<string, KeyboardEventInit> = {
  insertParagraph: { key: 'Enter' },
  insertLineBreak: { key: 'Enter', shiftKey: true },
  deleteContentBackward: { key: 'Backspace' },
};

/**
 * Phones' keyboards get confused when a key of theirs does nothing, or tell only what is to happen,
 * so that is what counts here. ProseMirror by itself looks for it in the page afterwards, where a new
 * line can't always be told from none.
 */
export const phoneKeys = () =>
  new Plugin({
    view(view) {
      const hear = (event: KeyboardEvent) => {
        if (IS_IPHONE && isEnter(event) && !view.composing) endTyping(view);
      };
      // ProseMirror passes on no Enter that closely follows a composed word.
      view.dom.addEventListener('keydown', hear, true);
      return { destroy: () => view.dom.removeEventListener('keydown', hear, true) };
    },
    props: {
      handleDOMEvents: {
        keydown: (_, event) => (IS_ANDROID || IS_IPHONE) && isEnter(event),
        keypress: (_, event) => isEnter(event),
        beforeinput(view, event) {
          const key = keys[event.inputType];
          if (!key || !event.cancelable || view.composing) return false;
          readCursor();
          const press = new KeyboardEvent('keydown', key);
          const isDone = view.someProp('handleKeyDown', (handle) => handle(view, press)) === true;
          if (isDone) event.preventDefault();
          // ProseMirror waits for a thing to go, and meanwhile the next letter would come twice.
          return isDone || view.state.selection.$from.nodeBefore?.isText !== false;
        },
      },
    },
  });
