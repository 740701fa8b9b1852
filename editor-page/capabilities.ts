import type { EditorState } from 'prosemirror-state';
import type { CapabilityName, ContentEditorMarks } from '@/content/editor/messages';
import { firstBlock } from './firstBlock.ts';
import { mentionBefore } from './mentions.ts';

export type Capabilities = ReadonlySet<CapabilityName>;

/** The capability that each type of node and mark needs; the others are always there. */
const needs: Record<string, readonly CapabilityName[]> = {
  strong: ['TextBold'],
  em: ['TextItalic'],
  strike: ['TextStrike'],
  code: ['TextCode'],
  link: ['TextLink', 'CustomLink'],
  mention: ['Mention'],
  tag: ['Tag'],
  heading: ['Heading'],
  codeBlock: ['CodeBlock'],
  blockquote: ['Blockquote'],
  spoiler: ['Spoiler'],
  orderedList: ['List'],
  bulletList: ['List'],
  listItem: ['List'],
  hr: ['HorizontalRule'],
  qvEmoji: ['Emoji'],
  mediaItem: ['Media'],
  gif: ['Gif'],
  sticker: ['Sticker'],
  embed: ['EmbedVideo', 'EmbedMusic', 'EmbedModel'],
};

export const allows = (capabilities: Capabilities, type: string): boolean =>
  needs[type]?.some((name) => capabilities.has(name)) ?? true;

/**
 * The tools that are allowed at the cursor: things to insert, or looks for the selected words.
 * Inside code there is only plain text.
 */
export function marksAt(
  state: EditorState,
  capabilities: Capabilities,
): Omit<ContentEditorMarks, 'suggested'> {
  const { selection } = state;
  const parent = firstBlock(state);
  const isCode = parent.type.spec.code === true;
  const canFormat = !selection.empty && !isCode && parent.inlineContent;
  const canInsert = selection.empty && !isCode;
  const format = (type: string) => canFormat && allows(capabilities, type);
  const insert = (type: string) => canInsert && allows(capabilities, type);
  return {
    bold: format('strong'),
    italic: format('em'),
    strike: format('strike'),
    code: format('code'),
    link: canFormat && capabilities.has('CustomLink'),
    h1: format('heading'),
    h2: format('heading'),
    emoji: insert('qvEmoji'),
    gif: insert('gif'),
    list: insert('bulletList'),
    media: insert('mediaItem'),
    embed: insert('embed'),
    // Inside a code block the same button leads out of it.
    codeBlock: selection.empty && allows(capabilities, 'codeBlock'),
    blockquote: insert('blockquote'),
    spoiler: insert('spoiler'),
    hr: insert('hr'),
    mention: insert('mention') ? (mentionBefore(state)?.name ?? '') : '',
  };
}
