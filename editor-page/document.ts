import { Fragment, Mark, type Node, type NodeType } from 'prosemirror-model';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { schema } from './schema.ts';

interface MarkJson {
  type: string;
  attrs: JsonMap | null;
}

interface NodeJson {
  type: string;
  attrs: JsonMap | null;
  text: string;
  content: unknown[];
  marks: MarkJson[];
}

const isMapOrNull = (value: unknown) => value === null || isMap(value);

const isMarkJson = (value: unknown): value is MarkJson =>
  isMap(value) && typeof value.type === 'string' && isMapOrNull(value.attrs);

/** The app writes every node that it knows with all its parts, and passes on the others as they are. */
const isNodeJson = (value: unknown): value is NodeJson =>
  isMap(value) &&
  Object.keys(value).length === 5 &&
  typeof value.type === 'string' &&
  isMapOrNull(value.attrs) &&
  typeof value.text === 'string' &&
  Array.isArray(value.content) &&
  Array.isArray(value.marks) &&
  value.marks.every(isMarkJson);

const { doc, text, paragraph, heading, upload, opaque, opaqueInline } = schema.nodes;

/** Types that only the editor knows. */
const neverRead: readonly NodeType[] = [doc, upload, opaque, opaqueInline];

/** Reads a document to edit: it always has a paragraph to write in. */
export function readContent(content: readonly unknown[]): Node {
  const blocks = content.map((raw) => readChild(raw, doc));
  return doc.create(null, blocks.length > 0 ? blocks : paragraph.create());
}

/** Reads one node. A node that doesn't fit in its place stays there untouched, as one piece. */
function readChild(raw: unknown, parent: NodeType): Node {
  const node = isNodeJson(raw) ? readNode(raw) : null;
  if (node && parent.contentMatch.matchType(node.type)) return node;
  return (parent.inlineContent ? opaqueInline : opaque).create({ raw });
}

function readNode(raw: NodeJson): Node | null {
  const type = schema.nodes[raw.type as keyof typeof schema.nodes] as NodeType | undefined;
  if (!type || neverRead.includes(type)) return null;
  if (type === text) return readText(raw);
  if (type.isAtom) return readThing(raw, type);
  const { content, ...own } = raw;
  return type === heading ? readHeading(own, content) : createContainer(type, own, content);
}

function readText({ text: words, attrs, content, marks }: NodeJson): Node | null {
  const read = readMarks(marks);
  return read && words !== '' && !attrs && content.length === 0 ? schema.text(words, read) : null;
}

function readThing(raw: NodeJson, type: NodeType): Node | null {
  if (type.isBlock) return type.create({ raw });
  const marks = readMarks(raw.marks);
  return marks && type.create({ raw: { ...raw, marks: [] } }, null, marks);
}

type Own = Omit<NodeJson, 'content'>;

function createContainer(type: NodeType, own: Own, content: unknown[], inner?: Own): Node | null {
  const children = Fragment.from(
    content.filter((raw) => !isEmptyText(raw)).map((raw) => readChild(raw, type)),
  );
  return type.validContent(children)
    ? type.create({ own: plainOrOwn(own, inner) }, children)
    : null;
}

/** The text of a heading stands in it directly, or in a paragraph of its own. */
function readHeading(own: Own, content: unknown[]): Node | null {
  const [only] = content;
  if (content.length !== 1 || !isNodeJson(only) || only.type !== 'paragraph') {
    return createContainer(heading, own, content);
  }
  const { content: words, ...inner } = only;
  return createContainer(heading, own, words, inner);
}

const isEmptyText = (raw: unknown) =>
  isNodeJson(raw) &&
  raw.type === 'text' &&
  raw.text === '' &&
  raw.attrs === null &&
  raw.content.length === 0;

/** Nothing for a node that says nothing of its own, so that it equals one that is made here. */
function plainOrOwn({ attrs, text: words, marks }: Own, inner?: Own) {
  if (!attrs && words === '' && marks.length === 0 && !inner) return null;
  return { attrs, text: words, marks, ...(inner && { inner }) };
}

/** Null for marks that could not be written again as they are. */
function readMarks(raw: readonly MarkJson[]): readonly Mark[] | null {
  const marks = raw.map(({ type, attrs }, at) => {
    const known = type !== 'unknown' && schema.marks[type as keyof typeof schema.marks];
    return known ? known.create({ attrs, at }) : schema.mark('unknown', { type, attrs, at });
  });
  const set = marks.reduce((all, mark) => mark.addToSet(all), Mark.none);
  if (set.length < marks.length) return null;
  // The usual order needs no numbers, and without them neighbors with the same marks are one text.
  const isUsualOrder = marks.every((mark, i) => mark === set[i]);
  if (!isUsualOrder) return set;
  return marks.map((mark) => mark.type.create({ ...mark.attrs, at: null }));
}

function writeMarks(marks: readonly Mark[]): MarkJson[] {
  const placeOf = ({ attrs }: Mark) => attrs.at ?? marks.length;
  return [...marks]
    .sort((a, b) => placeOf(a) - placeOf(b))
    .map(({ type, attrs }) => ({ type: attrs.type ?? type.name, attrs: attrs.attrs }));
}

const written = new WeakMap<Node, string>();

/** A node never changes, so only the blocks that were typed in are written anew. */
function writeNode(node: Node): string {
  let json = written.get(node);
  if (json === undefined) {
    json = node.isText || node.isAtom ? JSON.stringify(writeLeaf(node)) : writeContainer(node);
    written.set(node, json);
  }
  return json;
}

function writeLeaf(node: Node): unknown {
  const { type, attrs, marks } = node;
  if (type === opaque || type === opaqueInline || type.isBlock) return attrs.raw;
  if (!node.isText) return { ...attrs.raw, marks: writeMarks(marks) };
  return { type: 'text', attrs: null, text: node.text, content: [], marks: writeMarks(marks) };
}

function writeContainer({ type, attrs, content }: Node): string {
  const { inner, ...own } = attrs.own ?? {};
  const children = writeChildren(content);
  const within = inner ? assemble('paragraph', inner, children) : children;
  return assemble(type.name, own, within);
}

const writeChildren = ({ content }: Fragment) =>
  content
    .filter(({ type }) => type !== upload)
    .map(writeNode)
    .join();

const assemble = (type: string, own: Partial<Own>, children: string) =>
  `{"type":"${type}","attrs":${JSON.stringify(own.attrs ?? null)},"text":${JSON.stringify(
    own.text ?? '',
  )},"content":[${children}],"marks":${JSON.stringify(own.marks ?? [])}}`;

/** The JSON texts of the blocks, as a document holds them. */
export const writeContent = (root: Node): string => `[${writeChildren(root.content)}]`;
