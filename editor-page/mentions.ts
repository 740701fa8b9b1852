import { type EditorState, Plugin, PluginKey } from 'prosemirror-state';
import { schema } from './schema.ts';

/** The letters before the cursor in its own block; things between them read as one odd letter. */
export function textBefore({ selection: { $from } }: EditorState, most = 300): string {
  const start = Math.max(0, $from.parentOffset - most);
  return $from.parent.textBetween(start, $from.parentOffset, null, '\ufffc');
}

/** Whether the letters before the cursor were typed last, and whether Escape has left them as they are. */
type Typing = 'goes on' | 'was left' | null;

const key = new PluginKey<Typing>('typedName');

const NAME = /(?:^|[^\w@])@([\w-]{1,40})$/;

/** The user name that is being typed, and where its "@" stands. */
export function mentionBefore(state: EditorState): { name: string; from: number } | null {
  const { $from, empty } = state.selection;
  if (!empty || key.getState(state) !== 'goes on') return null;
  if ($from.marks().some(({ type }) => type === schema.marks.link)) return null;
  const [, name] = NAME.exec(textBefore(state, 42)) ?? [];
  const { node } = $from.parent.childBefore($from.parentOffset);
  const isMention = node?.marks.some(({ attrs }) => node.text === `@${attrs.attrs?.username}`);
  return name && !isMention ? { name, from: $from.pos - name.length - 1 } : null;
}

/** Knows of a name whether it is being typed: who only goes by it, or presses Escape, means none. */
export const typedNames = (mayMention: () => boolean) =>
  new Plugin<Typing>({
    key,
    state: {
      init: () => null,
      apply(tr, typing, before) {
        const isTyped = tr.docChanged && tr.getMeta('addToHistory') !== false;
        if (isTyped) {
          return typing === 'was left' && NAME.test(textBefore(before, 42)) ? typing : 'goes on';
        }
        return tr.selectionSet && !tr.getMeta('composition') ? null : (tr.getMeta(key) ?? typing);
      },
    },
    props: {
      handleKeyDown({ state, dispatch }, event) {
        if (event.key !== 'Escape' || !mayMention() || !mentionBefore(state)) return false;
        dispatch(state.tr.setMeta(key, 'was left'));
        // Else it would also lead back from the page around the text.
        event.stopPropagation();
        return true;
      },
    },
  });
