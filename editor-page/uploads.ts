import type { Node } from 'prosemirror-model';
import { type EditorState, Plugin, PluginKey } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import type { ContentEditorMessageAction } from '@/content/editor/messages';
import type { JsonMap } from '@/core/jsonTypes';
import { insertBlock } from './commands.ts';
import type { Hydration } from './hydration.ts';
import { element, reserve } from './nodeViews.ts';
import { plainJson, schema } from './schema.ts';

interface Upload {
  look: JsonMap;
  /** The uploaded node, once the upload has ended; null when it failed. */
  outcome?: Node | null;
}

const key = new PluginKey<Map<string, Upload>>('uploads');

const uploadsOf = (state: EditorState) => key.getState(state) ?? new Map<string, Upload>();

/**
 * A picture that is on its way is a node of the text, though never written: so it keeps its place
 * among words and other pictures, and what takes its place moves nothing.
 */
export const uploadPlaces = () =>
  new Plugin<Map<string, Upload>>({
    key,
    state: { init: () => new Map(), apply: (_, uploads) => uploads },
    // Undo takes what is appended to it for a part of itself, and would lose count of its places.
    view: () => ({ update: replaceEnded }),
    props: {
      nodeViews: {
        upload({ attrs: { id } }, { state }) {
          const dom = element('div', { role: 'progressbar', ariaLabel: 'Uploading' });
          dom.className = 'thing picture upload';
          dom.contentEditable = 'false';
          dom.dataset.upload = id;
          draw(dom, uploadsOf(state).get(id)?.look ?? {});
          return { dom, ignoreMutation: () => true };
        },
      },
    },
  });

/** Those on their way whose places were taken out of the text again. Undo may bring them back. */
export function takenOutUploads(state: EditorState): string[] {
  const left = new Set<string>();
  for (const [id, { outcome }] of uploadsOf(state)) if (outcome === undefined) left.add(id);
  if (left.size > 0) {
    state.doc.descendants((node) => {
      if (node.type === schema.nodes.upload) left.delete(node.attrs.id);
      return !node.isTextblock;
    });
  }
  return [...left];
}

/** Also a place that was cut out or undone, and comes back after its upload has ended. */
function replaceEnded({ state, dispatch }: EditorView): void {
  const uploads = uploadsOf(state);
  const { tr } = state;
  state.doc.descendants((node, pos) => {
    if (node.type !== schema.nodes.upload) return !node.isTextblock;
    const upload = uploads.get(node.attrs.id);
    const place = tr.mapping.map(pos);
    if (!upload || upload.outcome === null) tr.delete(place, place + 1);
    else if (upload.outcome) tr.replaceWith(place, place + 1, upload.outcome);
    return false;
  });
  if (tr.docChanged) dispatch(tr.setMeta('addToHistory', false));
}

function draw(box: HTMLElement, { thumbnail, progress, ...size }: JsonMap): void {
  reserve(box, size);
  box.style.setProperty('--progress', String(progress ?? 0));
  box.ariaValueNow = String(Math.round(Number(progress ?? 0) * 100));
  if (typeof thumbnail === 'string' && !box.querySelector('img')) {
    box.prepend(element('img', { src: thumbnail, alt: '' }));
  }
}

/** Puts an upload at the cursor, or shows what else is known of it by now. */
function show(view: EditorView, { uploadId, ...news }: JsonMap): void {
  const id = String(uploadId);
  const uploads = uploadsOf(view.state);
  const known = uploads.get(id);
  const look = { ...known?.look, ...news };
  uploads.set(id, { ...known, look });
  if (!known) {
    view.dispatch(insertBlock(view.state.tr, schema.node('upload', { id })));
    return;
  }
  for (const box of view.dom.querySelectorAll<HTMLElement>('.upload')) {
    if (box.dataset.upload === id) draw(box, look);
  }
}

function end(view: EditorView, uploadId: unknown, outcome: Node | null): void {
  const id = String(uploadId);
  const uploads = uploadsOf(view.state);
  // The picture was chosen for an earlier page, which has gone; this one takes it in.
  if (outcome && !uploads.has(id)) show(view, { uploadId });
  uploads.set(id, { look: {}, outcome });
  view.dispatch(view.state.tr);
}

function finish(view: EditorView, { uploadId, mediaItem }: JsonMap, hydration: Hydration): void {
  const { id, width, height } = mediaItem as JsonMap;
  hydration.answer('media-item-id', String(id), mediaItem);
  const attrs = { id, width, height, caption: '', align: 'center', href: null };
  end(view, uploadId, schema.node('mediaItem', { raw: plainJson('mediaItem', attrs) }));
}

export const uploadActions: Partial<
  Record<
    ContentEditorMessageAction,
    (view: EditorView, data: JsonMap, hydration: Hydration) => void
  >
> = {
  mediaUploadStart: show,
  mediaUploadProgress: (view, data) =>
    uploadsOf(view.state).has(String(data.uploadId)) && show(view, data),
  mediaUploadFinalize: finish,
  mediaUploadCancel: (view, { uploadId }) => end(view, uploadId, null),
};
