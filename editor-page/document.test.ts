import { EditorState } from 'prosemirror-state';
import { ContentDocument } from '@/content/document/ContentDocument';
import { pick, random, someBlock, someNode } from '@/content/document/testing';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { createWorld } from '../demo-site/world/index.ts';
import { readContent, writeContent } from './document.ts';

/** As the app hands a text to the page. */
const handedOver = (content: unknown[]): unknown[] => {
  const json = JSON.stringify({ version: '1.0.0', context: 'user-bio', content });
  return JSON.parse(ContentDocument.fromJson(json).toJsonText()).content;
};

const isText = (value: unknown): value is JsonMap => isMap(value) && value.type === 'text';

/** Neighbouring texts with the same marks may become one, and empty ones may go. */
function joined(value: unknown): unknown {
  if (isMap(value)) {
    return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, joined(part)]));
  }
  if (!Array.isArray(value)) return value;
  const parts: unknown[] = [];
  for (const part of value.map(joined)) {
    const last = parts.at(-1);
    if (isText(part) && part.text === '') continue;
    if (isText(part) && isText(last) && sameBesidesText(part, last)) {
      parts[parts.length - 1] = { ...last, text: `${last.text}${part.text}` };
    } else parts.push(part);
  }
  return parts;
}

const sameBesidesText = (a: JsonMap, b: JsonMap) =>
  JSON.stringify({ ...a, text: '' }) === JSON.stringify({ ...b, text: '' });

/** The places where two texts differ. */
function differences(a: unknown, b: unknown, path = ''): string[] {
  if (Object.is(a, b)) return [];
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return [path];
  const keys = new Set([...Object.keys(a), ...Object.keys(b)]);
  return [...keys].flatMap((key) =>
    differences(a[key as keyof typeof a], b[key as keyof typeof b], `${path}/${key}`),
  );
}

test('thousands of texts come back as they were, and a typed letter changes one text', () => {
  const next = random(23);
  let typed = 0;
  for (let i = 0; i < 3000; i++) {
    const raw = [
      someBlock(next, 3),
      someNode(next, 2),
      someBlock(next, 1),
      pick(next, [5, null, {}]),
    ];
    const content = handedOver(raw);
    const doc = readContent(content);
    expect(joined(JSON.parse(writeContent(doc)))).toEqual(joined(content));

    const places: number[] = [];
    doc.descendants((node, pos) => void (node.isText && node.nodeSize > 1 && places.push(pos + 1)));
    if (places.length === 0) continue;
    typed++;
    const { tr } = EditorState.create({ doc });
    const changed = tr.insertText('x', pick(next, places)).doc;
    const changes = differences(JSON.parse(writeContent(doc)), JSON.parse(writeContent(changed)));
    expect(changes).toEqual([expect.stringMatching(/\/text$/)]);
  }
  expect(typed).toBeGreaterThan(1000);
});

/** Every text that the demo site holds, wherever it lies. */
function textsIn(value: unknown, seen = new Set<unknown>()): JsonMap[] {
  if (typeof value !== 'object' || value === null || seen.has(value)) return [];
  seen.add(value);
  const isText = isMap(value) && 'context' in value && Array.isArray(value.content);
  if (isText) return [value as JsonMap];
  const parts = value instanceof Map ? value.values() : Object.values(value);
  return [...parts].flatMap((part) => textsIn(part, seen));
}

test("every text of the demo site comes back as it was, with nothing in it that can't be edited", () => {
  const texts = textsIn(createWorld(Date.now()));
  expect(texts.length).toBeGreaterThan(500);
  for (const text of texts) {
    const content = handedOver(text.content as unknown[]);
    const doc = readContent(content);
    doc.descendants(({ type }) => void expect(type.name).not.toMatch(/^opaque/));
    if (content.length > 0) {
      expect(joined(JSON.parse(writeContent(doc)))).toEqual(joined(content));
    }
  }
});
