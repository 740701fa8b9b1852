import { node } from '../../document/ContentNode';
import { flattenToOneParagraph, joinParagraphs } from '../transformers';
import { embedCardOf } from './embeds';

test.each([
  ['youtube-video', 'a&b=1/../x', 'https://www.youtube.com/watch?v=a%26b%3D1%2F..%2Fx'],
  [
    'soundcloud-song',
    '293&x',
    'https://w.soundcloud.com/player/?url=https%3A//api.soundcloud.com/tracks/293%2526x&color=2f7f6f',
  ],
  ['sketchfab-model', 'ab/cd', 'https://sketchfab.com/models/ab%2Fcd'],
  ['sketchfab-model', 'a\ud83d', 'https://sketchfab.com/models/a%EF%BF%BD'],
])('a %s keeps its source in its place', (type, source, address) => {
  expect(embedCardOf(node('embed', { attrs: { type, source } }))).toMatchObject({ address });
});

test.each([
  [{ type: 'youtube-video' }, null],
  [{ type: 'sketchfab-model', source: '..' }, null],
  [{ type: 'YouTube-Video', source: 'x' }, 'unknown'],
  [{ type: 'constructor', source: 'x' }, 'unknown'],
])('an embed of %p is %p', (attrs, card) => {
  expect(embedCardOf(node('embed', { attrs }))).toBe(card);
});

test('a document is made one line with spaces, or one paragraph with a line for each', () => {
  const words = (text: string) => node('text', { text });
  const texts = (nodes: Parameters<typeof flattenToOneParagraph>[0]) =>
    flattenToOneParagraph(nodes).map(({ type, ...rest }) => [
      type,
      'content' in rest && rest.content.map((item) => 'text' in item && item.text),
    ]);
  const a = node('paragraph', { content: [words('a'), node('qvEmoji'), node('hardBreak')] });
  const b = node('paragraph', { content: [words('b'), words('c')] });
  expect(texts([a, node('heading', { content: [words('no')] }), node('paragraph'), b])).toEqual([
    ['paragraph', ['a', ' ', 'b', 'c', ' ']],
  ]);
  expect(texts([node('bulletList')])).toEqual([['paragraph', []]]);
  const lines = [a, node('hardBreak'), b];
  expect(joinParagraphs([a, node('paragraph'), b])).toEqual([
    node('paragraph', { content: lines }),
  ]);
});
