import type { Node } from 'prosemirror-model';
import { AllSelection, type EditorState, Selection } from 'prosemirror-state';

/** The block that the selection begins in. Ctrl+A selects from before the first one. */
export function firstBlock({ selection, doc }: EditorState): Node {
  const first = selection instanceof AllSelection && Selection.findFrom(doc.resolve(0), 1, true);
  return (first || selection).$from.parent;
}
