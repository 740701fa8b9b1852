import type { Mark, ResolvedPos } from 'prosemirror-model';
import { Plugin } from 'prosemirror-state';

/** How the next letter looks where the cursor was put: as the one behind it, too, if there is one. */
export function looksAt($place: ResolvedPos): readonly Mark[] | null {
  const marks = $place.marks();
  const common = marks.filter((mark) => mark.isInSet($place.nodeAfter?.marks ?? []));
  return common.length < marks.length ? common : null;
}

/**
 * Who writes on in bold words goes on in bold; who has put the cursor behind them doesn't. Phones have
 * no other way to end it.
 */
export const endingLooks = () =>
  new Plugin({
    appendTransaction(changes, _, { selection, storedMarks, tr }) {
      const isWriting = changes.some((it) => it.docChanged || it.getMeta('composition'));
      const hasMoved = changes.some((it) => it.selectionSet);
      if (isWriting || !hasMoved || !selection.empty || storedMarks) return null;
      const marks = looksAt(selection.$from);
      return marks && tr.setStoredMarks(marks);
    },
  });
