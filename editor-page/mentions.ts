import type { Command, EditorState } from 'prosemirror-state';
import { schema } from './schema.ts';

/** The letters before the cursor in its own block; things between them read as one odd letter. */
export function textBefore({ selection: { $from } }: EditorState, most = 300): string {
  const start = Math.max(0, $from.parentOffset - most);
  return $from.parent.textBetween(start, $from.parentOffset, null, '\ufffc');
}

/** The user name that is being typed, and where its "@" stands. */
export function mentionBefore(state: EditorState): { name: string; from: number } | null {
  const { $from, empty } = state.selection;
  if (!empty || $from.marks().some(({ type }) => type === schema.marks.link)) return null;
  const [, name] = /(?:^|[^\w@])@([\w-]{1,40})$/.exec(textBefore(state, 42)) ?? [];
  return name ? { name, from: $from.pos - name.length - 1 } : null;
}

/** Puts the whole name in place of what was typed of it, and goes on after a space. */
export const insertMention =
  (username: string): Command =>
  (state, dispatch) => {
    const { from, to } = state.selection;
    const mention = schema.mark('mention', { attrs: { username } });
    const words = [schema.text(`@${username}`, [mention]), schema.text(' ')];
    dispatch?.(
      state.tr.replaceWith(mentionBefore(state)?.from ?? from, to, words).scrollIntoView(),
    );
    return true;
  };
