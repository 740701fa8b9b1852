import { textAttr } from './attributes';
import { parseContent } from './ContentDocument';
import { type AnyNode, type ContentNode, isKnown, node } from './ContentNode';
import type { ContentObjectType } from './nodeKinds';

type Names = { [Type in ContentObjectType]?: (item: ContentNode) => string };

const wordsAlone: Names = { hardBreak: () => ' ' };

/** What has no words is called as its view is. */
const everything: Names = {
  ...wordsAlone,
  qvEmoji: (emoji) => ` ${textAttr(emoji, 'type') || 'Emoji'} `,
  gif: () => 'GIF',
  mediaItem: (picture) => textAttr(picture, 'caption') || 'Picture',
  sticker: () => 'Sticker',
  embed: () => 'Link',
  chatInvite: () => 'Chat invite',
  customButton: () => 'Button',
  // Not to give anything away.
  spoiler: () => 'Spoiler',
};

/** The words of a document's text. */
export const plainText = (json: string): string => textOf(json, wordsAlone);

/** The same for a screen reader that takes a view as a whole, with whatever else is in the text. */
export const spokenText = (json: string): string => inOneLine(textOf(json, everything));

/** One line of text, for a screen reader that says nothing of the pictures in it. */
export const spokenLine = (content: readonly AnyNode[]): string =>
  inOneLine(wordsOf(node('paragraph', { content }), everything));

const inOneLine = (text: string) => text.replace(/\s+/g, ' ').trim();

const textOf = (json: string, names: Names): string =>
  (parseContent(json)?.content ?? [])
    .map((item) => wordsOf(item, names))
    .filter(Boolean)
    .join(' ');

function wordsOf(item: AnyNode, names: Names): string {
  if (!isKnown(item)) return '';
  const name = names[item.type];
  if (name) return name(item);
  if (item.text) return item.text;
  // Marks divide a line of text, and blocks divide a text.
  const separator = item.content.some((child) => isKnown(child) && child.text) ? '' : ' ';
  return item.content.map((child) => wordsOf(child, names)).join(separator);
}
