/*
 * Sums up the selection for the app: its positions, where its ends lie on the screen, and which
 * formats hold there. `readScope` only reads the view and dispatches nothing.
 */
import type { MarkType } from 'prosemirror-model';
import type { EditorState } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import type { ContentEditorState } from '@/content/editor/messages';
import { firstBlock } from './firstBlock.ts';
import { levelOf, schema } from './schema.ts';

const { strong, em, strike, code, link } = schema.marks;

/** Whether the next letter, or the whole selection, has the mark. */
function isActive({ selection, storedMarks, doc }: EditorState, type: MarkType): boolean {
  const { from, to, empty, $from } = selection;
  // Stored marks win: after bold is switched on at a bare cursor, no letter carries it yet.
  if (empty) return type.isInSet(storedMarks ?? $from.marks()) !== undefined;
  // One marked letter within the selection is enough.
  return doc.rangeHasMark(from, to, type);
}

/**
 * Links aren't inclusive, so at a link's edge `isActive` can miss it; the neighbors on both sides
 * are checked instead.
 */
const isInLink = ({ selection: { $from, empty } }: EditorState) =>
  empty && [$from.nodeBefore, $from.nodeAfter].some((node) => node && link.isInSet(node.marks));

/** The state of the cursor, as the app is told. */
export function readScope(view: EditorView): ContentEditorState {
  const { state } = view;
  const { selection } = state;
  const { from, to, empty } = selection;
  const parent = firstBlock(state);
  const level = parent.type === schema.nodes.heading ? levelOf(parent.attrs.own) : 0;
  const start = view.coordsAtPos(from, 1);
  // Each end is measured on the side of the selected letters, which matters where a line wraps.
  const end = empty ? start : view.coordsAtPos(to, -1);
  return {
    isFocused: view.hasFocus(),
    hasSelection: !empty,
    cursorStartPos: from,
    cursorEndPos: to,
    cursorStartTop: start.top,
    cursorStartBottom: start.bottom,
    cursorEndTop: end.top,
    cursorEndBottom: end.bottom,
    bold: isActive(state, strong),
    italic: isActive(state, em),
    strike: isActive(state, strike),
    code: isActive(state, code),
    link: isActive(state, link) || isInLink(state),
    h1: level === 1,
    h2: level === 2,
  };
}
