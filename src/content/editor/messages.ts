import { isMap, type JsonMap } from '@/core/jsonTypes';
import type { ContentContext, ContextCapabilityType } from '../document/vocabulary';

/** The messages between the app and the editor's page, by their names on the wire. */
const editorActions = [
  'initialize',
  'initialized',
  'window',
  'scope',
  'content',
  'theme',
  'bold',
  'italic',
  'strikethrough',
  'code',
  'link',
  'unlink',
  'h1',
  'h2',
  'bulletList',
  'numberedList',
  'spoiler',
  'blockquote',
  'hr',
  'codeBlock',
  'emoji',
  'gif',
  'mention',
  'mediaUploadStart',
  'mediaUploadProgress',
  'mediaUploadFinalize',
  'mediaUploadCancel',
  'hydrationRequest',
  'hydrationResponse',
  'capabilities',
  'debug',
] as const;
export type ContentEditorMessageAction = (typeof editorActions)[number];

export interface ContentEditorMessage {
  action: ContentEditorMessageAction;
  data: JsonMap | null;
}

export const capabilityNames = {
  'text-bold': 'TextBold',
  'text-italics': 'TextItalic',
  'text-link': 'TextLink',
  'text-code': 'TextCode',
  'text-strike': 'TextStrike',
  'custom-link': 'CustomLink',
  media: 'Media',
  'embed-video': 'EmbedVideo',
  'embed-music': 'EmbedMusic',
  'embed-model': 'EmbedModel',
  'code-block': 'CodeBlock',
  blockquote: 'Blockquote',
  emoji: 'Emoji',
  list: 'List',
  hr: 'HorizontalRule',
  spoiler: 'Spoiler',
  tag: 'Tag',
  heading: 'Heading',
  mention: 'Mention',
  gif: 'Gif',
  sticker: 'Sticker',
} as const satisfies Record<ContextCapabilityType, string>;
export type CapabilityName = (typeof capabilityNames)[ContextCapabilityType];

/** The data that the page starts with. */
export interface EditorStart extends JsonMap {
  context: ContentContext;
  capabilities: CapabilityName[];
  initialContent: string;
  placeholder: string;
  theme: JsonMap;
  lightMode: boolean;
  textScale: number;
  revision: number;
}

/**
 * A text on its way. Each one that the app sends has a number of its own, which the page repeats
 * with whatever is typed after it: so a text from before never replaces a newer one. Without a text
 * the app asks for the latest one; the page answers without one while nobody has typed.
 */
export interface EditorContent extends JsonMap {
  content?: string;
  revision: number;
  /**
   * Only the app tells: its text takes the place of the one that it last asked for, and not of what
   * was typed after that since.
   */
  keepsTyped?: boolean;
  /** Only the page tells: ids of pictures on their way that don't stand in the text any more. */
  takenOutUploads?: string[];
}

const stateFlags = {
  isFocused: false,
  hasSelection: false,
  bold: false,
  italic: false,
  strike: false,
  code: false,
  link: false,
  h1: false,
  h2: false,
};
const statePlaces = {
  cursorStartPos: null,
  cursorEndPos: null,
  cursorStartTop: null,
  cursorStartBottom: null,
  cursorEndTop: null,
  cursorEndBottom: null,
};
/** The state of the cursor, as the page tells it. */
export type ContentEditorState = typeof stateFlags &
  Record<keyof typeof statePlaces, number | null>;

const markFlags = {
  bold: false,
  italic: false,
  strike: false,
  code: false,
  link: false,
  h1: false,
  h2: false,
  emoji: false,
  gif: false,
  list: false,
  media: false,
  embed: false,
  codeBlock: false,
  blockquote: false,
  spoiler: false,
  hr: false,
};
const markNames = {
  /** The part of a user name that was typed after an "@". */
  mention: '',
  /** The suggested user that Enter takes. */
  suggested: '',
};
/** The marks and things that are allowed at the cursor. */
export type ContentEditorMarks = typeof markFlags & typeof markNames;

export const noEditorState: ContentEditorState = { ...stateFlags, ...statePlaces };
export const noEditorMarks: ContentEditorMarks = { ...markFlags, ...markNames };

const readFlags = <T extends object>(flags: T, map: JsonMap): T =>
  Object.fromEntries(Object.keys(flags).map((key) => [key, map[key] === true])) as T;

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
const numberOrNull = (value: unknown) => (typeof value === 'number' ? value : null);

export function readEditorScope({ s, c }: JsonMap): [ContentEditorState, ContentEditorMarks] {
  if (!isMap(s) || !isMap(c)) throw new TypeError('The page tells of its cursor in two maps.');
  const places = Object.keys(statePlaces).map((key) => [key, numberOrNull(s[key])]);
  return [
    { ...readFlags(stateFlags, s), ...(Object.fromEntries(places) as typeof statePlaces) },
    { ...readFlags(markFlags, c), mention: textOf(c.mention), suggested: textOf(c.suggested) },
  ];
}

export function readEditorMessage(text: unknown): ContentEditorMessage {
  const map: unknown = JSON.parse(String(text));
  if (!isMap(map)) throw new TypeError('A message is a map.');
  const { action, data = null } = map;
  if (!(editorActions as readonly unknown[]).includes(action)) {
    throw new TypeError('Unknown action.');
  }
  if (data !== null && !isMap(data)) throw new TypeError('The data of a message is a map.');
  return { action: action as ContentEditorMessageAction, data };
}
