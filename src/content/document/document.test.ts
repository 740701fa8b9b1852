/*
 * Tests how documents are parsed, written back, measured, read aloud and supplied with answers.
 * The helpers at the top build stored texts, and the generated cases use fixed seeds, so a failure
 * can be repeated. Requests end at a mocked transport, whose calls are counted.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { attachLogPrinter, type LogRecord } from '@/core/logger';
import { transport } from '@/platform/transport';
import { ContentDocument, parseContent } from './ContentDocument';
import { ContentHydrationStore } from './HydrationStore';
import { plainText, spokenText } from './plainText';
import { random, someNode } from './testing';

/**
 * This only gives the import its mock type; it replaces nothing by itself.
 */
const send = jest.mocked(transport);

/**
 * The extra fields are spread last, so a test can replace the context or the hydration. Hydration
 * is empty by default because that is how a document writes it back.
 */
const documentOf = (content: unknown, more: JsonMap = {}) =>
  JSON.stringify({
    version: '1.0.0',
    createdOn: 5,
    context: 'user-comment',
    content,
    hydration: [],
    ...more,
  });
/**
 * Each mark gets an address, whatever its type; parsing keeps attributes without judging them.
 */
const text = (value: string, ...marks: string[]) => ({
  type: 'text',
  text: value,
  marks: marks.map((type) => ({ type, attrs: { href: 'https://a.example' } })),
});
const paragraph = (...content: unknown[]) => ({ type: 'paragraph', content });

test('a few hundred documents come back as they were, nodes from newer versions too', () => {
  const next = random(7);
  for (let i = 0; i < 300; i++) {
    const json = documentOf(Array.from({ length: 4 }, () => someNode(next, 3)));
    const written = ContentDocument.fromJson(json).toJsonText();
    // Parsed values are compared, not texts, so the order of keys plays no part.
    expect(JSON.parse(written)).toEqual(JSON.parse(json));
  }
});

test('damage never throws where a text is shown, and stays with the node that has it', () => {
  const next = random(11);
  const whole = documentOf(Array.from({ length: 3 }, () => someNode(next, 2)));
  for (let i = 0; i < 500; i++) {
    const at = Math.floor(next() * whole.length);
    // One character is swapped for one of seven, in turn, so the length stays the same. A text
    // that no longer parses gives null, which the optional call passes over.
    parseContent(whole.slice(0, at) + '"}{,]x0'[i % 7] + whole.slice(at + 1))?.toJsonText();
  }
  // In turn: a type that isn't a known name, a node that isn't a map, attributes that are a list,
  // and a mark without a type. Each becomes opaque, and the sound paragraph after them survives.
  const broken = [
    { type: 5 },
    'text',
    { type: 'paragraph', attrs: [] },
    { type: 'paragraph', marks: [{}] },
  ];
  const document = parseContent(documentOf([...broken, paragraph(text('fine'))]));
  expect(document?.content.map(({ type }) => type)).toEqual([
    ...Array(4).fill('opaque'),
    'paragraph',
  ]);
});

test('nodes too deep to be drawn are kept as they are', () => {
  let node: JsonMap = paragraph(text('deep'));
  // Empty text, null attributes and an empty mark list are what the writer produces for a bare
  // node, so the outer levels compare equal too.
  for (let i = 0; i < 600; i++)
    node = { ...paragraph(node), type: 'blockquote', text: '', attrs: null, marks: [] };
  const document = ContentDocument.fromJson(documentOf([node]));
  let levels = 0;
  for (let at = document.content[0]; at && 'content' in at; at = at.content[0]) levels++;
  // Depth starts at 1, so levels 1 to 30 are parsed. The node at 31 is opaque, has no content
  // field and ends the count.
  expect(levels).toBe(30);
  expect(JSON.parse(document.toJsonText()).content).toEqual([node]);
});

test('a text that is no document is logged once, however often it is drawn', () => {
  const records: LogRecord[] = [];
  attachLogPrinter((record) => records.push(record));
  const json = documentOf([], { context: 'moon-base' });
  // The first call logs and remembers null, the second finds that null, and the empty text returns
  // before either step.
  expect([parseContent(json), parseContent(json), parseContent('')]).toEqual([null, null, null]);
  attachLogPrinter(null);
  expect(records).toHaveLength(1);
});

// Lengths add up through the tree. "héy 🦊" is 5 code points plus 1 for its paragraph, 6; a link
// counts 23 plus 1, whatever its text; the list is 1 for the item, 1 for the paragraph and 1 for
// the letter, 3.
test.each<[string, unknown[], boolean, number]>([
  ['nothing', [], false, 0],
  ['an empty paragraph', [paragraph(text(''))], false, 1],
  ['a text', [paragraph(text('héy 🦊'))], true, 6],
  ['a link', [paragraph(text('hello', 'link', 'strong'))], true, 24],
  ['only blanks', [paragraph(text(' \u00a0'))], false, 3],
  ['only a line', [{ type: 'hr' }], false, 1],
  ['only an invite', [{ type: 'chatInvite', attrs: { id: 3 } }], false, 1],
  ['an emoji', [paragraph({ type: 'qvEmoji' })], true, 2],
  ['a picture with a caption', [{ type: 'mediaItem', attrs: { caption: 'abc' } }], true, 4],
  ['an embed', [{ type: 'embed', attrs: { source: 'abcdef' } }], true, 6],
  ['a node from a newer version', [{ type: 'hologram', content: [text('hidden')] }], false, 0],
  [
    'a list',
    [{ type: 'bulletList', content: [{ type: 'listItem', content: [paragraph(text('a'))] }] }],
    true,
    3,
  ],
])('a document with %s', (_what, content, hasContent, length) => {
  const document = ContentDocument.fromJson(documentOf(content));
  expect([document.hasContent, document.contentLength]).toEqual([hasContent, length]);
});

test('each thing that a document refers to is asked for once, and again only after a failure', async () => {
  const answer = (status: number, data: unknown) =>
    send.mockResolvedValueOnce({
      status,
      headers: { 'content-type': ['application/json'] },
      text: JSON.stringify({ payload: { data } }),
    });
  // This answer comes with the document and needs no request. The null one for "rex" is skipped by
  // the store, so that name has to be asked for.
  const known = { type: 'username', source: 'mila', data: { id: 1 } };
  const store = ContentHydrationStore.for(
    ContentDocument.fromJson(
      documentOf([], { hydration: [known, { type: 'username', source: 'rex', data: null }] }),
    ),
  );
  expect(await store.hydrate('username', 'mila')).toEqual({ id: 1 });
  answer(500, null);
  // The second call finds the pending promise of the first, so one failed response rejects both.
  const asked = [store.hydrate('username', 'rex'), store.hydrate('username', 'rex')];
  expect((await Promise.allSettled(asked)).map(({ status }) => status)).toEqual([
    'rejected',
    'rejected',
  ]);
  answer(200, { id: 2 });
  // The failure removed the stored promise, which is why this call sends a new request.
  expect(await store.hydrate('username', 'rex')).toEqual({ id: 2 });
  expect([store.peek('username', 'rex'), store.peek('username', 'zoe')]).toEqual([
    { id: 2 },
    undefined,
  ]);
  // One request failed and one succeeded; "mila" and both peeks sent nothing.
  expect(send).toHaveBeenCalledTimes(2);
});

test('a screen reader gets the words of a text, with a space between its blocks', () => {
  const block = (type: string, ...content: unknown[]) => ({ type, content });
  const list = block('bulletList', block('listItem', block('paragraph', text('one'))));
  const json = documentOf([block('paragraph', text('Hel'), text('lo', 'strong')), list]);
  // Text pieces within a paragraph join without a gap, and a text that doesn't parse gives an
  // empty string.
  expect([plainText(json), plainText('{')]).toEqual(['Hello one', '']);
  const secret = documentOf([block('spoiler', block('paragraph', text('He did it')))]);
  // The spoken form names the spoiler without giving its words away.
  expect([plainText(secret), spokenText(secret)]).toEqual(['He did it', 'Spoiler']);
  const emoji = { type: 'qvEmoji', attrs: { id: 0, type: 'grin' } };
  const line = block('paragraph', text('So'), emoji, emoji, { type: 'hardBreak' }, text('far'));
  const mixed = documentOf([{ type: 'gif' }, line, { type: 'mediaItem', attrs: { caption: '' } }]);
  // Emoji, GIF and picture are named only in the spoken form; the line break becomes a space in
  // both.
  expect([plainText(mixed), spokenText(mixed)]).toEqual(['So far', 'GIF So grin grin far Picture']);
});
