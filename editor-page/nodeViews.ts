/*
 * Draws the parts of a text that aren't edited as plain letters: pictures, films, cards, emojis
 * and mentions. A view builds its box at once from the attributes of its node, and where these
 * hold only an id or a name, it asks the `Hydration` for the rest and fills the box in when the
 * callback runs. The late changes reach the page behind ProseMirror's back, so each view says
 * through `ignoreMutation` which of them aren't edits. Mentions differ from the things in that
 * their letters stay editable.
 */
import type { Node } from 'prosemirror-model';
import type { MarkViewConstructor, NodeViewConstructor } from 'prosemirror-view';
import { embedCardOf } from '@/content/viewer/nodes/embeds';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import type { Hydration } from './hydration.ts';
import { schema } from './schema.ts';

type Draw = (attrs: JsonMap, box: HTMLElement) => void;

export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
): HTMLElementTagNameMap[Tag] {
  return Object.assign(document.createElement(tag), properties);
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

/**
 * NaN, zero, negative numbers and numbers written as strings all fail here. Emoji ids go through
 * the same check.
 */
const isSize = (value: unknown): value is number => typeof value === 'number' && value > 0;

/** Keeps the room of a picture free while it is on its way; it is never higher than `most`. */
export function reserve(box: HTMLElement, { width, height }: JsonMap, most = Infinity): void {
  if (!isSize(width) || !isSize(height)) return;
  box.style.aspectRatio = `${width} / ${height}`;
  // The ratio gives the height, so only the width is scaled: 640 by 320 with `most` 160 gets the
  // factor 0.5, thus 320px wide and 160px high. Smaller pictures keep their width, since the
  // factor never exceeds 1.
  box.style.width = `${width * Math.min(1, most / height)}px`;
}

const GIF_HEIGHT = 160;

const card = (box: HTMLElement, label: string) => {
  box.classList.add('card');
  box.append(element('span', { textContent: label }));
};

/** How the things look that stand between letters or blocks. */
const drawings = (hydration: Hydration, emojis: Record<string, string>): Record<string, Draw> => ({
  hr: (_, box) => box.append(element('hr')),
  qvEmoji({ id, type }, box) {
    const name = textOf(type);
    const img = element('img', { alt: name || 'emoji', draggable: false });
    const ownEmoji = () => {
      img.src = emojis[name] ?? emojis.huh ?? '';
    };
    box.append(img);
    if (!isSize(id)) return ownEmoji();
    img.onerror = () => {
      // Cleared first, or an own picture that fails to load as well would call this handler again
      // and again.
      img.onerror = null;
      ownEmoji();
    };
    hydration.ask('emoji-id', String(id), (data) => {
      if (isMap(data) && data.img_url) img.src = textOf(data.img_url);
      else ownEmoji();
    });
  },
  mediaItem(attrs, box) {
    reserve(box, attrs);
    box.classList.add('picture');
    hydration.ask('media-item-id', String(attrs.id), (data) => {
      if (!isMap(data)) return;
      // An animated picture skips `mediaserver_url` and takes `img_url`, which also steps in where
      // the former is missing.
      const sized = data.is_animated ? '' : textOf(data.mediaserver_url);
      const img = element('img', { alt: textOf(attrs.caption) || 'Picture', draggable: false });
      img.src = sized || textOf(data.img_url);
      box.replaceChildren(img);
    });
  },
  gif({ media, ...size }, box) {
    const mp4 = isMap(media) && isMap(media.mp4) ? media.mp4 : {};
    reserve(box, size, GIF_HEIGHT);
    box.classList.add('picture');
    // Browsers hold back films that start by themselves unless they are muted, and iPhones would
    // open them full screen without `playsInline`.
    const film = element('video', { muted: true, loop: true, autoplay: true, playsInline: true });
    film.src = textOf(mp4.url);
    // Tab would stop at it in Firefox, and never get any further.
    film.tabIndex = -1;
    box.append(film);
  },
  sticker({ id }, box) {
    box.classList.add('sticker');
    hydration.ask('sticker-id', String(id), (data) => {
      if (isMap(data))
        box.replaceChildren(element('img', { src: textOf(data.img_url), alt: 'Sticker' }));
    });
  },
  embed(attrs, box) {
    // `embedCardOf` takes a whole document node, so the attributes are wrapped in an otherwise
    // empty one.
    const found = embedCardOf({ type: 'embed', attrs, text: '', content: [], marks: [] });
    if (!found || found === 'unknown') return card(box, textOf(attrs.source) || 'Embed');
    card(box, found.kind === 'video' ? 'YouTube' : found.label);
    if (found.kind === 'video') {
      box.classList.add('film');
      // The quotes from `JSON.stringify` keep a bracket or blank in the address from ending the
      // `url()` early.
      box.style.backgroundImage = `url(${JSON.stringify(found.thumbnail)})`;
    }
  },
  chatInvite: (_, box) => card(box, 'Chat invite'),
  customButton({ id }, box) {
    card(box, 'Button');
    hydration.ask('custom-button-id', String(id), (data) => {
      if (isMap(data) && data.text) box.textContent = textOf(data.text);
    });
  },
});

const isKnown = (type: string) => Object.hasOwn(schema.nodes, type);

/** The words in something that can't be edited here, so that nobody deletes it unseen. */
function wordsIn(raw: unknown): string {
  if (!isMap(raw)) return '';
  const below = Array.isArray(raw.content) ? raw.content.map(wordsIn) : [];
  // A node's own text comes before that of its children, and empty parts are dropped so that no
  // double blanks arise.
  return [textOf(raw.text), ...below].filter(Boolean).join(' ');
}

const drawOpaque = ({ attrs: { raw } }: Node, box: HTMLElement) => {
  box.classList.add('opaque');
  // Words show only for a type that the schema has; an unknown type, or a known one without words,
  // gets the dots.
  box.textContent = (isMap(raw) && isKnown(textOf(raw.type)) && wordsIn(raw)) || '…';
  box.title = 'This part can only be changed in a newer version of the app.';
};

/** One view for each kind of thing: drawn once, since a thing is replaced and never changed. */
export function buildNodeViews(
  hydration: Hydration,
  emojis: Record<string, string>,
): Record<string, NodeViewConstructor> {
  const draw = drawings(hydration, emojis);
  const view =
    (name: string): NodeViewConstructor =>
    (node) => {
      const dom = element(node.isInline ? 'span' : 'div', { className: `thing ${name}` });
      dom.contentEditable = 'false';
      const { raw } = node.attrs;
      // `attrs` may be null in a document, but the drawings take it apart, so they get an empty
      // map instead. The two opaque names have no drawing and end in `drawOpaque`.
      if (draw[name]) draw[name]((raw as { attrs: JsonMap | null }).attrs ?? {}, dom);
      else drawOpaque(node, dom);
      return { dom, ignoreMutation: () => true };
    };
  const names = [...Object.keys(draw), 'opaque', 'opaqueInline'];
  return Object.fromEntries(names.map((name) => [name, view(name)]));
}

/** A name with the face of whom it means. */
export const mentionView =
  (hydration: Hydration): MarkViewConstructor =>
  (mark) => {
    const username = textOf(mark.attrs.attrs?.username);
    const dom = element('span');
    dom.dataset.mention = username;
    hydration.ask('username', username, (data) => {
      if (!isMap(data) || !data.img_avatar) return;
      dom.style.setProperty('--face', `url(${JSON.stringify(data.img_avatar)})`);
    });
    // Only attribute changes are ignored, such as the late `--face`. Changes to the letters must
    // still reach ProseMirror, as they are real edits.
    return { dom, contentDOM: dom, ignoreMutation: ({ type }) => type === 'attributes' };
  };
