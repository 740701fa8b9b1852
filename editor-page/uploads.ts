import { type EditorState, Plugin, PluginKey, type Transaction } from 'prosemirror-state';
import { Decoration, DecorationSet, type EditorView } from 'prosemirror-view';
import type { ContentEditorMessageAction } from '@/content/editor/messages';
import type { JsonMap } from '@/core/jsonTypes';
import type { Hydration } from './hydration.ts';
import { plainJson, schema } from './schema.ts';
import { element } from './things.ts';

interface Change {
  add?: { id: string; at: number; box: HTMLElement };
  remove?: string;
}

const key = new PluginKey<DecorationSet>('uploads');

const find = (state: EditorState, id: unknown) =>
  key.getState(state)?.find(undefined, undefined, (spec) => spec.id === id)[0];

/** Keeps the places of pictures that are on their way; they are no part of the text yet. */
export const uploadPlaces = () =>
  new Plugin<DecorationSet>({
    key,
    state: {
      init: () => DecorationSet.empty,
      apply(tr, places) {
        const mapped = places.map(tr.mapping, tr.doc);
        const { add, remove }: Change = tr.getMeta(key) ?? {};
        if (add) {
          const { id, at, box } = add;
          return mapped.add(tr.doc, [Decoration.widget(at, box, { id, side: -1, key: id })]);
        }
        return mapped.remove(mapped.find(undefined, undefined, (spec) => spec.id === remove));
      },
    },
    props: { decorations: (state) => key.getState(state) },
  });

/** Before the paragraph that waits for words, or else after the block that the cursor is in. */
function placeFor({ selection: { $from } }: EditorState): number {
  if ($from.depth === 0) return $from.pos;
  return $from.parent.content.size === 0 ? $from.before() : $from.after();
}

function drawUpload(thumbnail: unknown): HTMLElement {
  const box = element('div', { className: 'upload', role: 'progressbar', ariaLabel: 'Uploading' });
  if (typeof thumbnail === 'string') box.append(element('img', { src: thumbnail, alt: '' }));
  box.append(element('div', { className: 'bar' }));
  return box;
}

const boxes = new Map<unknown, HTMLElement>();

function start(view: EditorView, { uploadId, thumbnail }: JsonMap): void {
  const box = drawUpload(thumbnail);
  boxes.set(uploadId, box);
  const add = { id: String(uploadId), at: placeFor(view.state), box };
  view.dispatch(view.state.tr.setMeta(key, { add } satisfies Change));
}

function showProgress({ uploadId, progress }: JsonMap): void {
  const box = boxes.get(uploadId);
  box?.style.setProperty('--progress', String(progress));
  box?.setAttribute('aria-valuenow', String(Math.round(Number(progress) * 100)));
}

function end({ state }: EditorView, uploadId: unknown): Transaction {
  boxes.delete(uploadId);
  return state.tr.setMeta(key, { remove: String(uploadId) } satisfies Change);
}

/** Where its place went with the text around it, the picture comes to where the cursor is. */
function finish(view: EditorView, { uploadId, mediaItem }: JsonMap, hydration: Hydration): void {
  const { id, width, height } = mediaItem as JsonMap;
  hydration.answer('media-item-id', String(id), mediaItem);
  const attrs = { id, width, height, caption: '', align: 'center', href: null };
  const at = find(view.state, uploadId)?.from ?? placeFor(view.state);
  const tr = end(view, uploadId);
  tr.insert(at, schema.node('mediaItem', { raw: plainJson('mediaItem', attrs) }));
  if (tr.doc.lastChild?.type === schema.nodes.mediaItem) {
    tr.insert(tr.doc.content.size, schema.node('paragraph'));
  }
  view.dispatch(tr);
}

export const uploadActions: Partial<
  Record<
    ContentEditorMessageAction,
    (view: EditorView, data: JsonMap, hydration: Hydration) => void
  >
> = {
  mediaUploadStart: start,
  mediaUploadProgress: (_, data) => showProgress(data),
  mediaUploadFinalize: finish,
  mediaUploadCancel: (view, { uploadId }) => view.dispatch(end(view, uploadId)),
};
