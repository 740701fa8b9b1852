import { isMap, type JsonMap } from '@/core/jsonTypes';
import { type ContentObjectType, kindOf, nodeTypes } from './nodeKinds';
import { type ContentMarkObjectType, isOneOf } from './vocabulary';

export interface ContentMark {
  /** Kept as it came, so that a mark this version doesn't know survives an edit. */
  readonly type: ContentMarkObjectType | (string & {});
  readonly attrs: JsonMap;
}

/** A part of a document that this version can draw. Never changed once it is made. */
export interface ContentNode {
  readonly type: ContentObjectType;
  readonly attrs: JsonMap;
  readonly text: string;
  readonly content: readonly AnyNode[];
  readonly marks: readonly ContentMark[];
}

/**
 * A part that a newer version of the app wrote, that is damaged, or that lies too deep. It draws nothing and counts
 * nothing, and goes back to the site as it came, so that an edit here never deletes it.
 */
interface OpaqueNode {
  readonly type: 'opaque';
  readonly raw: unknown;
}

export type AnyNode = ContentNode | OpaqueNode;

export function node(
  type: ContentObjectType,
  parts: Partial<Omit<ContentNode, 'type'>> = {},
): ContentNode {
  return { type, attrs: {}, text: '', content: [], marks: [], ...parts };
}

export const isKnown = (item: AnyNode): item is ContentNode => item.type !== 'opaque';

/** Nobody writes deeper than this, and views inside views have an end. */
const DEEPEST = 30;

export function parseNode(raw: unknown, depth = 1): AnyNode {
  if (depth > DEEPEST || !isMap(raw) || !isOneOf(nodeTypes, raw.type)) {
    return { type: 'opaque', raw };
  }
  const attrs = raw.attrs ?? {};
  const marks = parseMarks(raw.marks);
  if (!isMap(attrs) || !marks) return { type: 'opaque', raw };
  return {
    type: raw.type,
    attrs,
    text: typeof raw.text === 'string' ? raw.text : '',
    content: Array.isArray(raw.content)
      ? raw.content.map((child) => parseNode(child, depth + 1))
      : [],
    marks,
  };
}

function parseMarks(raw: unknown): ContentMark[] | null {
  const marks: ContentMark[] = [];
  for (const mark of Array.isArray(raw) ? raw : []) {
    if (!isMap(mark) || typeof mark.type !== 'string') return null;
    const attrs = mark.attrs ?? {};
    if (!isMap(attrs)) return null;
    marks.push({ type: mark.type, attrs });
  }
  return marks;
}

const mapOrNull = (map: JsonMap) => (Object.keys(map).length > 0 ? map : null);

export function nodeToJson(item: AnyNode): unknown {
  if (!isKnown(item)) return item.raw;
  return {
    type: item.type,
    attrs: mapOrNull(item.attrs),
    text: item.text,
    content: item.content.map(nodeToJson),
    marks: item.marks.map(({ type, attrs }) => ({ type, attrs: mapOrNull(attrs) })),
  };
}

export function nodeHasContent(item: AnyNode): boolean {
  if (!isKnown(item)) return false;
  if (item.type === 'text') return item.text.trim() !== '';
  return kindOf(item.type).isContent === true || item.content.some(nodeHasContent);
}

export function nodeLength(item: AnyNode): number {
  if (!isKnown(item)) return 0;
  const { length = 0 } = kindOf(item.type);
  const own = typeof length === 'number' ? length : length(item);
  return item.content.reduce((sum, child) => sum + nodeLength(child), own);
}
