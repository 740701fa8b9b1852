import type { JsonMap } from '@/core/jsonTypes';
import { randomUuid } from '@/core/randomText';
import { registerService } from '@/core/services';
import { siteAnswer } from '@/core/testing';
import { transport } from '@/platform/transport';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { ContentDocument } from '../document/ContentDocument';
import { ContentEditorController } from './ContentEditorController';
import type { ContentEditorMessage } from './messages';

const send = jest.mocked(transport);

const settled = () => new Promise((done) => setTimeout(done));

const texts = (words: string) =>
  new ContentDocument('user-bio', {
    createdOn: 5,
    content: [{ type: 'text', attrs: {}, text: words, content: [], marks: [] }],
  });

/** An editor with a page that does nothing by itself. */
function openEditor() {
  const editor = new ContentEditorController();
  const sent: ContentEditorMessage[] = [];
  const changes: (ContentDocument | null)[] = [];
  editor.document.set(texts('old'));
  editor.onContentChanged = (document) => changes.push(document);
  editor.page = { run: (message) => sent.push(message), focus() {}, blur() {} };
  const say = (action: string, data: JsonMap | null = null) =>
    editor.receive(JSON.stringify({ action, data }));
  const lastRevision = () => sent.at(-1)?.data?.revision;
  const write = (words: string, revision = lastRevision()) =>
    say('content', { content: texts(words).toJsonText(), revision });
  say('initialized');
  sent.length = 0;
  return { editor, sent, changes, say, write, lastRevision };
}

const wordsOf = (document: ContentDocument | null) =>
  document?.content.map((node) => ('text' in node ? node.text : null)).join();

test('late typing does not bring back a text that code has replaced', () => {
  const { editor, write, lastRevision } = openEditor();
  editor.load(texts('first'));
  const before = lastRevision();
  editor.load(texts('second'));
  write('first and more', before);
  expect(wordsOf(editor.document.peek())).toBe('second');
  write('second and more');
  expect(wordsOf(editor.document.peek())).toBe('second and more');
});

test('a text that code sets while the page starts takes the place of the first one', () => {
  const { editor, sent, say } = openEditor();
  editor.setShown(false);
  const next = texts('next');
  editor.load(next);
  say('initialized');
  expect(sent.at(-1)?.data?.content).toBe(next.toJsonText());
});

test('a text that was changed back is the one that was loaded, and nothing is unsaved', () => {
  const { editor, changes, write } = openEditor();
  const loaded = texts('mine');
  editor.load(loaded);
  write('mine!');
  write('mine');
  expect([changes.length, changes.at(-1) === loaded]).toEqual([2, true]);
});

/** A picture on its way into the text of an editor. */
function startUpload(editor: ContentEditorController, id = randomUuid()) {
  let arrive = (_: boolean) => {};
  const done = new Promise<boolean>((resolve) => (arrive = resolve));
  const upload = { id, done, giveUp: () => arrive(false) };
  editor.uploads.add(upload);
  void done.then(() => editor.uploads.delete(upload));
  return arrive;
}

const turn = () => new Promise((next) => setTimeout(next));

test('before a form is sent the last letters and the pictures have to be there', async () => {
  const { editor, write, sent } = openEditor();
  const arrive = startUpload(editor);
  const settled = editor.settle();
  await Promise.resolve();
  expect(sent).toEqual([]);
  arrive(false);
  await turn();
  expect(sent.map(({ action }) => action)).toEqual(['content']);
  write('with the last letter');
  expect([await settled, wordsOf(editor.document.peek())]).toEqual([false, 'with the last letter']);
});

test('a picture that is added while another one is awaited has to be there as well', async () => {
  const { editor, write, sent } = openEditor();
  const arrive = startUpload(editor);
  const settled = editor.settle();
  const arriveToo = startUpload(editor);
  arrive(true);
  await turn();
  expect(sent).toEqual([]);
  arriveToo(true);
  await turn();
  write('with both of them');
  expect(await settled).toBe(true);
});

test('a picture that fails while another one is awaited is missed', async () => {
  const { editor, write } = openEditor();
  const arrive = startUpload(editor);
  const fail = startUpload(editor);
  const settled = editor.settle();
  fail(false);
  await turn();
  arrive(true);
  await turn();
  write('with one of two');
  expect(await settled).toBe(false);
});

test('a picture that was taken out again is not awaited, and comes into no later text', async () => {
  const { editor, say, lastRevision } = openEditor();
  editor.load(texts('look'));
  startUpload(editor, 'a');
  const tell = (...takenOutUploads: string[]) =>
    say('content', { revision: lastRevision(), takenOutUploads });
  tell('a');
  expect(editor.isUnderWay).toBe(false);
  tell();
  expect(editor.isUnderWay).toBe(true);
  tell('a');
  editor.load(texts('next'));
  tell();
  expect([editor.isUnderWay, editor.uploads.size]).toEqual([false, 0]);
});

test('uploads that start together are filed under one temporary id', async () => {
  const { editor } = openEditor();
  await expect(editor.getTempResourceId()).rejects.toThrow('Data was not set');
  editor.modelData = { id: null, data: { kind: 'supporterMessage' } };
  const answer = (status: number, payload: JsonMap) =>
    send.mockResolvedValueOnce({
      status,
      headers: { 'content-type': ['application/json'] },
      text: JSON.stringify({ payload }),
    });
  answer(200, {});
  await expect(editor.getTempResourceId()).rejects.toThrow('Failed to fetch temp model ID.');
  answer(200, { id: '71' });
  const ids = [editor.getTempResourceId(), editor.getTempResourceId()];
  expect(await Promise.all([...ids, editor.getTempResourceId()])).toEqual([71, 71, 71]);
  expect(send).toHaveBeenCalledTimes(2);
  editor.modelData = { id: 4, data: { kind: 'supporterMessage' } };
  expect(await editor.getTempResourceId()).toBe(4);
});

test('what a lost connection kept back is asked for once, however often the page was opened', async () => {
  registerService(new ConnectivityService());
  const { online } = ConnectivityService.instance;
  const { editor, say } = openEditor();
  const ask = async () => {
    say('hydrationRequest', { type: 'media-item-id', source: '5' });
    await settled();
  };
  send.mockReset().mockRejectedValue(new Error('offline'));
  await ask();
  const { page } = editor;
  editor.forgetPage();
  editor.page = page && { ...page };
  await ask();
  send.mockReset().mockResolvedValue(siteAnswer({}));
  online.set(false);
  online.set(true);
  await settled();
  expect(send).toHaveBeenCalledTimes(1);
});

test('messages that make no sense change nothing', () => {
  const { editor, say } = openEditor();
  const s = { isFocused: true, cursorStartPos: 3, bold: 1 };
  say('scope', { s, c: { mention: 'mi' } });
  say('window', { width: 320, height: 180.5 });
  for (const wrong of ['{', '[]', '{"action":"dance"}', '{"action":"scope","data":[]}']) {
    editor.receive(wrong);
  }
  say('scope', { s });
  say('content', { content: '{}', revision: 9 });
  say('capabilities', { bold: false });
  say('bold');
  expect(editor.state.peek()).toMatchObject({ isFocused: true, cursorStartPos: 3, bold: false });
  expect(editor.marks.peek()).toMatchObject({ mention: 'mi', bold: false });
  expect([editor.window.peek().height, wordsOf(editor.document.peek())]).toEqual([180.5, 'old']);
  say('window', { height: '12' });
  expect(editor.window.peek().height).toBe(0);
});
