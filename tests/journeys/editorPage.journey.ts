import { readFileSync } from 'node:fs';
import type { JsonMap } from '@/core/jsonTypes';
import { createWorld } from '../../demo-site/world/index.ts';
import { differences, handedOver, joined, textsIn } from '../../editor-page/testing.ts';
import { pick, random, someBlock, someNode } from '../../src/content/document/testing.ts';
import { expect, test } from './journey.ts';

const RANDOM_TEXTS = 1500;

/** Runs in the page, in place of a phone's app: has a letter typed into each text, and taken back. */
async function typeIntoAll(texts: string[]) {
  const { qvEditor } = window as unknown as { qvEditor: { run(message: object): void } };
  const heard: { action: string; data: JsonMap }[] = [];
  const app = { postMessage: (message: string) => heard.push(JSON.parse(message)) };
  Object.assign((window as unknown as { ReactNativeWebView: object }).ReactNativeWebView, app);
  const start = { context: 'user-bio', capabilities: [], placeholder: '', theme: {} };
  const send = (action: string, data: object) => qvEditor.run({ action, data });
  const words = document.querySelector<HTMLElement>('[role=textbox]');
  if (!words) throw new Error('There is nothing to write in.');
  const read = () => {
    heard.length = 0;
    send('content', { revision: 2 });
    return heard.find(({ action }) => action === 'content')?.data.content as string;
  };
  const results: { changed: string; restored: string }[] = [];
  for (const [i, text] of texts.entries()) {
    const content = { initialContent: text, lightMode: false, revision: 1 };
    if (i === 0) send('initialize', { ...start, ...content });
    else send('content', { content: text, revision: 1 });
    words.focus();
    const places: Text[] = [];
    const walker = document.createTreeWalker(words, NodeFilter.SHOW_TEXT);
    for (let node = walker.nextNode(); node; node = walker.nextNode()) {
      const { data, parentElement } = node as Text;
      // A browser breaks an element apart at a tab, and nobody is named with one.
      const isOddName = data.includes('\t') && parentElement?.closest('[data-tag], [data-mention]');
      const isWritten = parentElement?.isContentEditable === true && !isOddName;
      if (isWritten && [...data].length > 1) places.push(node as Text);
    }
    const place = places[i % Math.max(places.length, 1)];
    if (!place) {
      results.push({ changed: text, restored: text });
      continue;
    }
    getSelection()?.collapse(place, [...place.data][0]?.length ?? 0);
    document.execCommand('insertText', false, 'x');
    // The editor takes in the change before anything else happens.
    await null;
    const changed = read();
    const undo = { key: 'z', ctrlKey: true, bubbles: true, cancelable: true };
    words.dispatchEvent(new KeyboardEvent('keydown', undo));
    results.push({ changed, restored: read() });
  }
  return results;
}

/** The same mark twice says no more than once. */
const marksOnce = (key: string, value: unknown) =>
  key === 'marks' && Array.isArray(value)
    ? [...new Set(value.map((mark) => JSON.stringify(mark)))]
    : value;

const read = (text: string) => joined(JSON.parse(text, marksOnce).content);

test('every text comes back from the page as it was, but for the letter that was typed', async ({
  page,
}) => {
  test.setTimeout(240_000);
  const next = random(41);
  const contents = [
    ...textsIn(createWorld(Date.now())).map(({ content }) => content as unknown[]),
    ...Array.from({ length: RANDOM_TEXTS }, () => [
      someBlock(next, 3),
      someNode(next, 2),
      pick(next, [5, null, {}]),
    ]),
  ].map(handedOver);
  await page.addInitScript(() =>
    Object.assign(window, { ReactNativeWebView: { postMessage() {} } }),
  );
  await page.goto('about:blank');
  await page.setContent(readFileSync('assets/editor/editor.html', 'utf8'));
  const texts = contents.map((content) =>
    JSON.stringify({ version: '1.0.0', context: 'user-bio', content }),
  );
  const results = await page.evaluate(typeIntoAll, texts);

  let typed = 0;
  for (const [i, { changed, restored }] of results.entries()) {
    const before = read(texts[i] ?? '');
    expect(read(restored)).toEqual(before);
    if (changed === restored) continue;
    typed++;
    expect(differences(before, read(changed))).toEqual([expect.stringMatching(/\/text$/)]);
  }
  expect(typed).toBeGreaterThan(1000);
});
