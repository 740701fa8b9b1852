import type { EditorView } from 'prosemirror-view';
import { isMap } from '@/core/jsonTypes';
import type { Capabilities } from './capabilities.ts';
import { insertBlock } from './commands.ts';
import { type EmbedSource, embedOf } from './embeds.ts';
import type { Hydration } from './hydration.ts';
import { plainJson, schema } from './schema.ts';

/**
 * Shows what an address leads to in place of the address, where that stands alone. True when it is
 * done: for a song the site has to be asked first, and until then its address stays.
 */
export function embedAddress(
  view: EditorView,
  address: string,
  capabilities: Capabilities,
  hydration: Hydration,
): boolean {
  const found = embedOf(address, capabilities);
  if (!found) return false;
  if (found.type !== 'soundcloud-song') return putInPlaceOf(view, address, found);
  hydration.ask('soundcloud-track-url', found.source, (data) => {
    const id = isMap(data) ? data.id : data;
    if (id) putInPlaceOf(view, address, { ...found, source: String(id) });
  });
  return false;
}

function putInPlaceOf(view: EditorView, address: string, embed: EmbedSource): boolean {
  const { state } = view;
  let place = -1;
  state.doc.descendants((node, pos) => {
    if (node.type === schema.nodes.paragraph && node.textContent === address) place = pos;
    return place < 0;
  });
  if (place < 0) return false;
  const tr = state.tr.delete(place + 1, place + 1 + address.length);
  const node = schema.node('embed', { raw: plainJson('embed', { ...embed }) });
  const isHere = state.selection.$from.parent.textContent === address;
  view.dispatch(isHere ? insertBlock(tr, node) : tr.replaceWith(place, place + 2, node));
  return true;
}
