import {
  baseKeymap,
  chainCommands,
  newlineInCode,
  setBlockType,
  toggleMark,
} from 'prosemirror-commands';
import { gapCursor } from 'prosemirror-gapcursor';
import { history, redo, undo } from 'prosemirror-history';
import { keymap } from 'prosemirror-keymap';
import { liftListItem, sinkListItem, splitListItem } from 'prosemirror-schema-list';
import { type Command, Plugin, TextSelection } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import { allows, type Capabilities } from './capabilities.ts';
import { embedAddress } from './embedding.ts';
import type { Hydration } from './hydration.ts';
import { endingLooks } from './looks.ts';
import { textBefore } from './mentions.ts';
import { phoneKeys, readCursor } from './phoneKeys.ts';
import { schema } from './schema.ts';
import { deleteThingAbove, writeBelowThings } from './things.ts';
import { markWords } from './words.ts';

const { paragraph, listItem, hardBreak } = schema.nodes;

/** A link or a tag is known to be whole once something follows it. */
function markWordBefore(capabilities: () => Capabilities): Plugin {
  const mark = ({ state, composing, dispatch }: EditorView) => {
    const text = composing ? '' : textBefore(state);
    if (!/[\s,;!?)]$/.test(text.slice(-1))) return;
    const word = /\S*$/.exec(text.slice(0, -1))?.[0] ?? '';
    // An address may go on after a question mark or a comma.
    if (!/[#@.]/.test(word) || (/:\/\/|www\./i.test(word) && !/\s$/.test(text))) return;
    const end = state.selection.from - 1;
    const tr = markWords(state.tr, end - word.length, end, capabilities());
    // Undone as a step of its own, the mark would be made again at once.
    if (tr.docChanged) dispatch(tr.setMeta('addToHistory', false));
  };
  return new Plugin({
    view: () => ({
      update: (view, before) => void (view.state.doc !== before.doc && mark(view)),
    }),
    props: {
      handleDOMEvents: { compositionend: (view) => void setTimeout(() => mark(view)) },
    },
  });
}

/** Enter ends a word too, and an address that stands alone shows what it leads to. */
const finishWordBeforeEnter = (capabilities: () => Capabilities, hydration: Hydration) =>
  new Plugin({
    props: {
      handleKeyDown(view, { key }) {
        const word = key === 'Enter' && /\S+$/.exec(textBefore(view.state))?.[0];
        if (!word) return false;
        const { from, $from } = view.state.selection;
        const tr = markWords(view.state.tr, from - word.length, from, capabilities());
        if (tr.docChanged) view.dispatch(tr);
        return (
          $from.parent.textContent === word && embedAddress(view, word, capabilities(), hydration)
        );
      },
    },
  });

/** On phones an empty last line is the only way out of a code block. */
const leaveCode: Command = ({ selection: { $from, empty }, tr }, dispatch) => {
  const { parent, parentOffset, pos } = $from;
  const isAtEnd = empty && parentOffset === parent.content.size;
  if (!parent.type.spec.code || !isAtEnd || !parent.textContent.endsWith('\n')) return false;
  const below = tr.delete(pos - 1, pos).selection.$from.after();
  tr.insert(below, paragraph.create());
  dispatch?.(tr.setSelection(TextSelection.create(tr.doc, below + 1)).scrollIntoView());
  return true;
};

/** What can't join anything above, as a heading at the top, becomes plain first. */
const makePlain: Command = (state, dispatch) => {
  const { $from, empty } = state.selection;
  return empty && $from.parentOffset === 0 && setBlockType(paragraph)(state, dispatch);
};

const breakLine: Command = (state, dispatch) => {
  dispatch?.(state.tr.replaceSelectionWith(hardBreak.create()).scrollIntoView());
  return true;
};

const toggleIfAllowed =
  (name: 'strong' | 'em', capabilities: () => Capabilities): Command =>
  (state, dispatch) =>
    allows(capabilities(), name) && toggleMark(schema.marks[name])(state, dispatch);

/** Writes what was typed, as the browser would, unless a rule makes something else of it. */
function writeText(view: EditorView, text: string): void {
  const { from, to } = view.state.selection;
  const write = () => view.state.tr.insertText(text).scrollIntoView();
  const isHandled = view.someProp('handleTextInput', (handle) =>
    handle(view, from, to, text, write),
  );
  if (!isHandled) view.dispatch(write());
}

/**
 * Apple's devices correct typed words, but only those that they have written into the page
 * themselves.
 */
const IS_APPLE = /Mac|iP(hone|ad|od)/.test(navigator.userAgent);

/**
 * A letter goes straight into the text. The browser would write it into the page, where it is read
 * back from, and that takes much longer.
 */
const writeKeys = new Plugin({
  props: {
    handleKeyPress(view, { key }) {
      if (IS_APPLE || [...key].length !== 1) return false;
      writeText(view, key);
      return true;
    },
  },
});

const readCursorFirst = new Plugin({ props: { handleDOMEvents: { keydown: readCursor } } });

/** The plugins that act on keys and typed text. */
export const typing = (capabilities: () => Capabilities, hydration: Hydration): Plugin[] => [
  readCursorFirst,
  phoneKeys(),
  endingLooks(),
  writeBelowThings(),
  finishWordBeforeEnter(capabilities, hydration),
  markWordBefore(capabilities),
  keymap({
    'Mod-z': undo,
    'Shift-Mod-z': redo,
    'Mod-y': redo,
    'Mod-b': toggleIfAllowed('strong', capabilities),
    'Mod-i': toggleIfAllowed('em', capabilities),
    Enter: chainCommands(leaveCode, newlineInCode, splitListItem(listItem)),
    'Shift-Enter': chainCommands(newlineInCode, breakLine),
    Backspace: deleteThingAbove,
    Tab: sinkListItem(listItem),
    'Shift-Tab': liftListItem(listItem),
  }),
  keymap(baseKeymap),
  keymap({ Backspace: makePlain }),
  history(),
  gapCursor(),
  writeKeys,
];
