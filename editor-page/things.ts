import { type Command, Plugin, Selection, TextSelection } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import { schema } from './schema.ts';

/** From a selected picture, or from between two of them, the cursor goes to the line below. */
function goBelow(view: EditorView): false {
  const { selection, doc, tr } = view.state;
  // Words are a selection that the browser shows by itself, and so is the whole text.
  if (selection.visible && Selection.findFrom(doc.resolve(0), 1, true)) return false;
  const { to } = selection;
  if (!doc.resolve(to).nodeAfter?.isTextblock) tr.insert(to, schema.node('paragraph'));
  const below = Selection.findFrom(tr.doc.resolve(to), 1, true);
  if (below) view.dispatch(tr.setSelection(below).scrollIntoView());
  return false;
}

/**
 * What is written while a picture is selected would take its place, or get lost. Keyboards begin a
 * word in different ways, and the line has to be there before they do.
 */
export const writeBelowThings = () =>
  new Plugin({
    props: {
      // Phones leave the cursor where it was when an emoji is tapped.
      handleClickOn({ state: { tr }, dispatch }, place, { isInline, isAtom }) {
        if (isInline && isAtom) dispatch(tr.setSelection(TextSelection.create(tr.doc, place)));
        return false;
      },
      handleKeyPress: goBelow,
      handleDOMEvents: {
        // The key that stands for whatever a composing keyboard is about to do.
        keydown: (view, { keyCode }) => keyCode === 229 && goBelow(view),
        // iPhones compose before they tell of a key, and write whole words without one.
        compositionstart: goBelow,
        textInput: (view, { data }) => data !== '\n' && goBelow(view),
      },
    },
  });

/** In an empty line Backspace takes away the thing above, and the line stays to be written in. */
export const deleteThingAbove: Command = ({ selection, doc, tr }, dispatch) => {
  const { $from, empty } = selection;
  if (!(selection instanceof TextSelection) || !empty || $from.parent.content.size > 0)
    return false;
  const place = $from.before();
  const above = doc.resolve(place).nodeBefore;
  if (!above?.isAtom) return false;
  dispatch?.(tr.delete(place - above.nodeSize, place).scrollIntoView());
  return true;
};
