import { type EditorState, Plugin, PluginKey } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import type { JsonMap } from '@/core/jsonTypes';
import { insertMention } from './commands.ts';
import { mentionBefore } from './mentions.ts';

/** The users that the app has found for a name that is being typed, and the one that Enter takes. */
interface Suggestions {
  query: string;
  usernames: readonly string[];
  chosen: number;
}

const key = new PluginKey<Suggestions | null>('suggestions');

function current(state: EditorState): Suggestions | null {
  const found = key.getState(state);
  return found && mentionBefore(state)?.name.toLowerCase() === found.query ? found : null;
}

export function suggestedName(state: EditorState): string {
  const found = current(state);
  return found?.usernames[found.chosen] ?? '';
}

export function suggest({ state, dispatch }: EditorView, { query, usernames }: JsonMap): void {
  dispatch(state.tr.setMeta(key, { query, usernames, chosen: 0 }));
}

const steps: Record<string, number> = { ArrowUp: -1, ArrowLeft: -1, ArrowDown: 1, ArrowRight: 1 };

/** Lets keys choose among the names that the app shows beside the text. */
export const suggestions = () =>
  new Plugin<Suggestions | null>({
    key,
    state: { init: () => null, apply: (tr, found) => tr.getMeta(key) ?? found },
    props: {
      handleKeyDown({ state, dispatch }, event) {
        const found = current(state);
        const name = suggestedName(state);
        const isPlain = !event.shiftKey && !event.ctrlKey && !event.altKey && !event.metaKey;
        if (!found || !name || !isPlain) return false;
        if (event.key === 'Enter') return insertMention(name)(state, dispatch);
        const chosen = found.chosen + (steps[event.key] ?? Number.NaN);
        // Before the first name and behind the last one, the keys move the cursor again.
        if (!found.usernames[chosen]) return false;
        dispatch(state.tr.setMeta(key, { ...found, chosen }));
        return true;
      },
    },
  });
