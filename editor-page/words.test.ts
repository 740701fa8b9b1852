/*
 * Checks how markNewWords brings links, tags and mentions up to date after an edit. The table runs
 * single replacements through targetsAfter, which builds a one-paragraph document, edits it and
 * lists each marked text with its target. The last test writes a whole sentence into an empty
 * document and looks only at which words were marked.
 */
import type { Node } from 'prosemirror-model';
import { EditorState } from 'prosemirror-state';
import type { CapabilityName } from '@/content/editor/messages';
import { readContent } from './document.ts';
import { schema } from './schema.ts';
import { markNewWords, readLinks } from './words.ts';

const capabilities = new Set<CapabilityName>(['TextLink', 'Tag', 'Mention']);

const link = (words: string, href: string) =>
  schema.text(words, [schema.mark('link', { attrs: { href } })]);
const tag = (name: string) =>
  schema.text(`#${name}`, [schema.mark('tag', { attrs: { tag: name } })]);
const mention = (words: string, username = words.slice(1)) =>
  schema.text(words, [schema.mark('mention', { attrs: { username } })]);

/** The targets of the links in a text after `old` became `now` in it. */
function targetsAfter(words: Node[], old: string, now: string) {
  const before = schema.node('doc', null, schema.node('paragraph', null, words));
  // Without this the corrected address would keep its old target, because only links and mentions
  // known to spell out their target follow their text.
  readLinks(before);
  // The paragraph's opening takes position 0, so its text starts at 1: 've' at index 6 of
  // '#gamedve' is replaced from 7 to 9.
  const from = before.textContent.indexOf(old) + 1;
  const { tr } = EditorState.create({ doc: before });
  const targets: [string | undefined, unknown][] = [];
  markNewWords(before, tr.insertText(now, from, from + old.length), capabilities).descendants(
    ({ text, marks }) => {
      // Each of these marks holds a single attribute (href, tag or username), so the first value
      // is the target whatever the kind.
      for (const { attrs } of marks) targets.push([text, Object.values(attrs.attrs)[0]]);
    },
  );
  return targets;
}

test.each([
  ['a corrected tag', [tag('gamedve')], 've', 'ev', '#gamedev', 'gamedev'],
  ['a tag that goes on', [tag('gull'), schema.text(' ')], ' ', 's ', '#gulls', 'gulls'],
  [
    'a corrected address',
    [link('www.exmaple.com', 'https://www.exmaple.com')],
    'ma',
    'am',
    'www.example.com',
    'https://www.example.com',
  ],
  [
    'words with a link behind them',
    [link('here', 'https://a.example')],
    'h',
    'H',
    'Here',
    'https://a.example',
  ],
  [
    'a shortened address',
    [link('https://a.exam…', 'https://a.example/long'), schema.text(' ')],
    ' ',
    ' or',
    'https://a.exam…',
    'https://a.example/long',
  ],
  ['a corrected name', [mention('@mossy-pete')], 'pete', 'ada', '@mossy-ada', 'mossy-ada'],
  ['a name in other words', [mention('Mossy', 'moss')], 'M', 'm', 'mossy', 'moss'],
  ['what follows a name', [mention('@ada'), schema.text("'s")], "'s", '! ', '@ada', 'ada'],
])('%s', (_, words, old, now, text, target) => {
  expect(targetsAfter(words, old, now)).toEqual([[text, target]]);
});

test('all that was written leads somewhere, also the last word', () => {
  const before = readContent([]);
  const { tr } = EditorState.create({ doc: before });
  const doc = markNewWords(
    before,
    tr.insertText('See www.a.example/?b=1,2, #frogs (www.b.example/c_(d))', 1),
    capabilities,
  );
  const found: (string | undefined)[] = [];
  doc.descendants(({ text, marks }) => void (marks.length > 0 && found.push(text)));
  // A comma inside an address stays and one after it doesn't; '(d)' belongs to the address, the
  // bracket around it all doesn't.
  expect(found).toEqual(['www.a.example/?b=1,2', '#frogs', 'www.b.example/c_(d)']);
});
