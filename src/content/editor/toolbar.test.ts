/*
 * Checks which tools the toolbar offers for given marks, and which typed texts become links. Each
 * row of the first table names only the marks that differ from noEditorMarks.
 */
import { toolsFor } from './ContentEditorToolbar';
import { type ContentEditorMarks, noEditorMarks, noEditorState } from './messages';
import { completeLink, linkValidator } from './showLinkDialog';

test.each<[string, Partial<ContentEditorMarks>, boolean, string[] | null]>([
  ['nothing is allowed', {}, true, null],
  ['only a link is', { link: true }, true, null],
  ['looks are, but no words are selected', { bold: true }, false, null],
  ['looks are', { bold: true, link: true }, true, ['Bold', 'Link']],
  ['only an emoji is', { emoji: true }, false, []],
  ['only an embed is', { embed: true }, false, []],
  ['things and looks are', { gif: true, bold: true }, true, ['Add a GIF']],
  ['a name is being typed', { mention: 'mi' }, false, []],
])('when %s', (_what, marks, hasSelection, labels) => {
  const state = { ...noEditorState, isFocused: true, hasSelection };
  const offer = toolsFor(state, { ...noEditorMarks, ...marks });
  // An empty list and null mean different things here: the fallback turns only a missing offer
  // into null, so [] still demands an offer without tools.
  expect(offer?.tools.map(({ label }) => label) ?? null).toEqual(labels);
  // The same marks without the focus must give no offer, even in rows that had tools.
  expect(toolsFor({ ...state, isFocused: false }, { ...noEditorMarks, ...marks })).toBeNull();
});

test.each([
  ['abc.de', '//abc.de'],
  ['FTP://Abc.de', 'FTP://Abc.de'],
  ['x.y/page?q=1', '//x.y/page?q=1'],
  ['a1+b.c-d://x.y', 'a1+b.c-d://x.y'],
  ['mailto:me@site.com', 'mailto:me@site.com'],
  ['abcde', null],
  ['', null],
  ['javascript:alert(document.domain)', null],
  [' java\tscript:a.b()', null],
  ['data:text/html,a.b', null],
  ['file:///etc/a.b', null],
])('%j becomes the link %j', (text, link) => {
  // Null stands for a refused text: 'abcde' has no dot between words, while 'abc.de' passes and
  // gets its '//'.
  expect(linkValidator(text) === null ? completeLink(text) : null).toBe(link);
});
