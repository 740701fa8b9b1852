import { EditorState } from 'prosemirror-state';
import { pick, random, someBlock, someNode } from '@/content/document/testing';
import { createWorld } from '../demo-site/world/index.ts';
import { readContent, writeContent } from './document.ts';
import { differences, handedOver, joined, textsIn } from './testing.ts';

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
