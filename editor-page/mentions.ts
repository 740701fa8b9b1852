import type { EditorState } from 'prosemirror-state';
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
