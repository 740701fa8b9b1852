/*
 * Drives assets/editor/editor.html in a browser, with the test in the place of the app around it.
 * Messages go in through qvEditor.run, and answers come back as JSON text through
 * ReactNativeWebView.postMessage. A test opens the page, hands it a document with 'initialize',
 * acts by key, touch, paste or message, then asks for 'content' and compares what comes back.
 * Functions given to page.evaluate run inside the page, so they can use their arguments and the
 * page's globals, but nothing else from this module.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import type { JsonMap } from '@/core/jsonTypes';
import { createWorld } from '../../demo-site/world/index.ts';
import { differences, handedOver, joined, textsIn } from '../../editor-page/testing.ts';
import { pick, random, someBlock, someNode } from '../../src/content/document/testing.ts';
import { capabilityNames } from '../../src/content/editor/messages.ts';
import { expect, test } from './journey.ts';

/**
 * Each of these adds one content of three entries to those of the demo world. The test at the end
 * wants more than 1000 texts that were really typed into, so a much smaller number here would fail
 * it.
 */
const RANDOM_TEXTS = 1500;

/** The page alone, for a test that plays a phone's app. */
async function openPage(page: Page) {
  // The page's scripts may look for this object as they start, so it has to be there first. An
  // init script runs on navigation, and setContent does not navigate: without the visit to
  // about:blank the object would be missing.
  await page.addInitScript(() =>
    Object.assign(window, { ReactNativeWebView: { postMessage() {} } }),
  );
  await page.goto('about:blank');
  await page.setContent(readFileSync('assets/editor/editor.html', 'utf8'));
}

/** Runs in the page, in place of a phone's app: has a letter typed into each text, and taken back. */
async function typeIntoAll(texts: string[]) {
  const { qvEditor } = window as unknown as { qvEditor: { run(message: object): void } };
  const heard: { action: string; data: JsonMap }[] = [];
  // Only postMessage is exchanged and the object itself stays, so a page that has kept a reference
  // to it is heard too.
  const app = { postMessage: (message: string) => heard.push(JSON.parse(message)) };
  Object.assign((window as unknown as { ReactNativeWebView: object }).ReactNativeWebView, app);
  const start = { context: 'user-bio', capabilities: [], placeholder: '', theme: {} };
  const send = (action: string, data: object) => qvEditor.run({ action, data });
  const words = document.querySelector<HTMLElement>('[role=textbox]');
  if (!words) throw new Error('There is nothing to write in.');
  // A 'content' message without a text asks for the current one. Older answers are dropped first,
  // so what is found belongs to this request. The page has to answer before run returns, as
  // nothing is awaited here.
  const read = () => {
    heard.length = 0;
    send('content', { revision: 2 });
    return heard.find(({ action }) => action === 'content')?.data.content as string;
  };
  const results: { changed: string; restored: string }[] = [];
  for (const [i, text] of texts.entries()) {
    const content = { initialContent: text, lightMode: false, revision: 1 };
    // The first text starts the editor, and the others replace its content, so one page serves for
    // thousands of texts.
    if (i === 0) send('initialize', { ...start, ...content });
    else send('content', { content: text, revision: 1 });
    words.focus();
    // Collected anew for each text, since the nodes of the one before are no longer those on the
    // page.
    const places: Text[] = [];
    const walker = document.createTreeWalker(words, NodeFilter.SHOW_TEXT);
    for (let node = walker.nextNode(); node; node = walker.nextNode()) {
      const { data, parentElement } = node as Text;
      // A browser breaks an element apart at a tab, and nobody is named with one.
      const isOddName = data.includes('\t') && parentElement?.closest('[data-tag], [data-mention]');
      const isWritten = parentElement?.isContentEditable === true && !isOddName;
      // Spreading counts whole characters, not UTF-16 units: a lone emoji of two units counts as
      // one and is passed over. With two or more, the letter can be typed between others instead
      // of at an edge.
      if (isWritten && [...data].length > 1) places.push(node as Text);
    }
    // The place changes from text to text: with three places, text 7 takes places[1]. With none,
    // the index is 0 and place stays undefined.
    const place = places[i % Math.max(places.length, 1)];
    if (!place) {
      // Equal strings tell the test that nothing was typed here.
      results.push({ changed: text, restored: text });
      continue;
    }
    // The caret goes behind the first whole character. In '😀a' that is offset 2, as offset 1 would
    // cut the emoji in half.
    getSelection()?.collapse(place, [...place.data][0]?.length ?? 0);
    // The browser itself tells of it only later.
    document.dispatchEvent(new Event('selectionchange'));
    // This goes the browser's own way of editing, with the input events that typing brings, which
    // changing the node's data would not do.
    document.execCommand('insertText', false, 'x');
    // The editor takes in the change before anything else happens.
    await null;
    const changed = read();
    // A browser does nothing by itself for a key event made by a script, so only the page's own
    // handling of Ctrl+Z can take the letter back.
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

/**
 * Only the content is compared, not the version or context around it. The reviver turns each list
 * of marks into distinct JSON strings in their first order, so [strong, strong] and [strong]
 * become equal.
 */
const read = (text: string) => joined(JSON.parse(text, marksOnce).content);

test('every text comes back from the page as it was, but for the letter that was typed', async ({
  page,
}) => {
  // All texts go through a single evaluate call, which has to finish within this time.
  test.setTimeout(240_000);
  const next = random(41);
  // The third entry of each random content is 5, null or {}, none of which is a node with a type,
  // so the page also meets content that is malformed.
  const contents = [
    ...textsIn(createWorld(Date.now())).map(({ content }) => content as unknown[]),
    ...Array.from({ length: RANDOM_TEXTS }, () => [
      someBlock(next, 3),
      someNode(next, 2),
      pick(next, [5, null, {}]),
    ]),
  ].map(handedOver);
  await openPage(page);
  const texts = contents.map((content) =>
    JSON.stringify({ version: '1.0.0', context: 'user-bio', content }),
  );
  const results = await page.evaluate(typeIntoAll, texts);

  // Counts the texts in which the letter left a trace.
  let typed = 0;
  for (const [i, { changed, restored }] of results.entries()) {
    const before = read(texts[i] ?? '');
    expect(read(restored)).toEqual(before);
    // Nothing was typed. An undo without effect would give equal strings as well, but then the
    // letter would still be in restored, and the check above would have failed.
    if (changed === restored) continue;
    typed++;
    // Exactly one difference, and in the text of a node: a letter that also split a node, or
    // changed a mark or an attribute, would add other paths.
    expect(differences(before, read(changed))).toEqual([expect.stringMatching(/\/text$/)]);
  }
  // Without this the test would also pass if no text offered a place to type in.
  expect(typed).toBeGreaterThan(1000);
});

/**
 * Lets the cases below mix bare strings with ready nodes: 'a' becomes a text node, and an object
 * such as emoji passes through unchanged.
 */
const inline = (words: string | object) =>
  typeof words === 'string' ? { type: 'text', text: words } : words;
const block = (type: string, ...words: (string | object)[]) => ({
  type,
  content: words.map(inline),
});
/**
 * Called without words it gives an empty paragraph, which written() shows as ''.
 */
const line = (...words: (string | object)[]) => block('paragraph', ...words);
const bold = (text: string) => ({ type: 'text', text, marks: [{ type: 'strong' }] });
const gif = { type: 'gif', attrs: { width: 160, height: 90, media: {} } };
const emoji = { type: 'qvEmoji', attrs: { type: 'smile' } };

/**
 * What written() needs of the page's answers: marks on a text and content on everything else, as
 * it reads both without a check.
 */
interface Written {
  type: string;
  text: string;
  content: Written[];
  marks: object[];
}

/** A text as one writes it down: *bold*, and things by their names. */
const written = ({ type, text, content, marks }: Written): string => {
  if (type === 'text') return marks.length > 0 ? `*${text}*` : text;
  // An empty paragraph is an empty line, '', while another node without content gives its type: a
  // GIF becomes '(gif)'. Blocks within blocks are run together into one string.
  return type === 'paragraph' || content.length > 0 ? content.map(written).join('') : `(${type})`;
};

/** Runs in the page: tells it something as the app does, and takes its answer. */
function tell(message: object) {
  const page = window as unknown as {
    qvEditor: { run(message: object): void };
    ReactNativeWebView: { postMessage(text: string): void };
  };
  let text: string | undefined;
  // Set before the message is sent, as the answer arrives while run is still at work. It replaces
  // whatever listened before, and stays in place after the call.
  page.ReactNativeWebView.postMessage = (answer) => {
    const { action, data } = JSON.parse(answer);
    if (action === 'content') text = data.content;
  };
  page.qvEditor.run(message);
  // Stays undefined when the message brought no 'content' answer, as may be with 'initialize'.
  return text;
}

/**
 * Starts the editor with the given blocks and every capability, and focuses it. It can be called
 * again on the same page, which is how the tests with many cases begin each one afresh. The page
 * must have been opened before.
 */
async function begin(page: Page, content: object[]) {
  const initialContent = JSON.stringify({ context: 'user-bio', content: handedOver(content) });
  const capabilities = Object.values(capabilityNames);
  const data = { capabilities, initialContent, placeholder: '', theme: {}, revision: 1 };
  await page.evaluate(tell, { action: 'initialize', data });
  await page.getByRole('textbox').focus();
}

async function linesOf(page: Page): Promise<string[]> {
  const text = await page.evaluate(tell, { action: 'content', data: { revision: 2 } });
  // One entry for each top-level block. If no answer came, the list is empty, and the comparison
  // fails with the expected lines in sight instead of an error from JSON.parse.
  return JSON.parse(text ?? '{"content":[]}').content.map(written);
}

test.describe('on a phone', () => {
  test.use({
    userAgent:
      'Mozilla/5.0 (Linux; Android 15) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Mobile Safari/537.36',
  });

  test('what its keyboard composes stands where one writes', async ({ page }) => {
    // The DevTools protocol can compose text as an input method does, which page.keyboard cannot.
    const keyboard = await page.context().newCDPSession(page);
    // Keyboards on Android report keys like this while composing, so the page cannot learn from
    // the key event which letter is coming.
    const composingKey = { windowsVirtualKeyCode: 229, key: 'Unidentified' };
    // The commands are editing commands that the browser carries out along with the key, such as
    // 'DeleteBackward'.
    const press = (type: 'rawKeyDown' | 'keyUp', commands: string[] = []) =>
      keyboard.send('Input.dispatchKeyEvent', { type, ...composingKey, commands });
    // For 'new' the composition grows from 'n' to 'ne' to 'new', each step between a key going
    // down and up. The insertText at the end commits it, so the word stands there once.
    const compose = async (text: string) => {
      for (let end = 1; end <= text.length; end++) {
        await press('rawKeyDown');
        // Both ends are equal, so nothing is selected and the caret stands behind the letters so
        // far.
        const [selectionStart, selectionEnd] = [end, end];
        const part = { text: text.slice(0, end), selectionStart, selectionEnd };
        await keyboard.send('Input.imeSetComposition', part);
        await press('keyUp');
      }
      await keyboard.send('Input.insertText', { text });
    };
    // The share says where across the width to tap: 0.1 is near the left edge and 0.9 near the
    // right, which decides on which side of an emoji one writes. Without a box the tap goes to the
    // page's corner.
    const tapThing = async (share = 0.5) => {
      const { x, y, width, height } = (await page.locator('.thing').first().boundingBox()) ?? {
        ...{ x: 0, y: 0, width: 0, height: 0 },
      };
      await page.touchscreen.tap(x + width * share, y + height / 2);
    };
    const key = (name: string) => page.keyboard.press(name);
    // Deletes as a phone does, with the same unidentified key and a command instead of a Backspace
    // that the page could recognize.
    const deleteLast = async () => {
      await press('rawKeyDown', ['DeleteBackward']);
      await press('keyUp');
    };

    // Each case has a name for the failure message, the blocks to begin with, the way to the
    // place, and the lines expected once 'new' is composed there. Composing on a selected GIF must
    // not replace it: with a, GIF and b, the word goes to the start of the line below, 'newb'.
    // Between two GIFs it gets a line of its own.
    const cases: [string, object[], () => Promise<unknown>, string[]][] = [
      ['a selected GIF', [line('a'), gif, line('b')], tapThing, ['a', '(gif)', 'newb']],
      ['one of two GIFs', [gif, gif], tapThing, ['(gif)', 'new', '(gif)']],
      ['a text that is only a GIF', [gif], () => key('Control+a'), ['(gif)', 'new']],
      ['a GIF that was taken away', [line('a'), gif, line()], deleteLast, ['a', 'new']],
      ['a text that ends in a GIF', [line('a'), gif], async () => {}, ['anew', '(gif)']],
      ['the left of an emoji', [line('a', emoji)], () => tapThing(0.1), ['anew(qvEmoji)']],
      ['the right of an emoji', [line('a', emoji)], () => tapThing(0.9), ['a(qvEmoji)new']],
      ['the next line of code', [block('codeBlock', 'a')], () => key('Enter'), ['a\nnew']],
      [
        'the line below a GIF',
        [line('a'), gif, line('b')],
        () => tapThing().then(() => key('Enter')),
        ['a', '(gif)', 'new', 'b'],
      ],
      ['a bold word', [line(bold('a'))], async () => {}, ['*a*new']],
      ['a corrected bold word', [line(bold('ab'))], deleteLast, ['*anew*']],
    ];
    await openPage(page);
    for (const [place, content, goThere, lines] of cases) {
      await begin(page, content);
      await goThere();
      await compose('new');
      expect(await linesOf(page), place).toEqual(lines);
    }
  });
});

test('a tap below the text goes to its end, and the app hears of no lost focus', async ({
  page,
}) => {
  await openPage(page);
  await begin(page, [line('a')]);
  // Puts the caret before the 'a'. Otherwise 'ab' would come out even if the tap had not moved it.
  await page.keyboard.press('Home');
  // Listening starts only here, after the focus that begin() brought, so what is heard comes from
  // the tap and the typing.
  await page.evaluate(() => {
    const heard: string[] = [];
    const app = { postMessage: (message: string) => heard.push(message) };
    Object.assign((window as unknown as { ReactNativeWebView: object }).ReactNativeWebView, app);
    Object.assign(window, { heard });
  });
  await page.touchscreen.tap(195, 600);
  await page.keyboard.type('b');
  const hear = () => page.evaluate(() => (window as unknown as { heard: string[] }).heard);
  // Waiting for this message first gives the page time to speak. Checked at once, the missing
  // 'false' below would prove nothing.
  await expect.poll(async () => (await hear()).join()).toContain('"isFocused":true');
  expect((await hear()).join()).not.toContain('"isFocused":false');
  // Comes last, because linesOf puts its own listener in the place of the one that fills heard.
  expect(await linesOf(page)).toEqual(['ab']);
});

test('pasted texts keep their lines, and what they are made of', async ({ page }) => {
  const plain = (text: string) => ({ 'text/plain': text });
  // The plain version says 'none', so a paste that took it instead of the HTML would show that
  // word.
  const html = (text: string) => ({ 'text/plain': 'none', 'text/html': text });
  // Plain text keeps tabs and double spaces, and '\r\n' counts as one break. In HTML, runs of
  // spaces shrink to one except within pre, and table cells of a row share a line: 'a b'. A br
  // within a line stays a hardBreak, but in code it becomes '\n'.
  const cases: [string, Record<string, string>, string[]][] = [
    ['code', plain('if a:\n\tb  = 1\r\n\r\nc'), ['if a:', '\tb  = 1', '', 'c']],
    [
      'a mail',
      html('<div>Hi</div>\n<div><br></div><div>all  of you</div>'),
      ['Hi', '', 'all of you'],
    ],
    ['a document', html('<p>One</p><br><p><b>two</b></p>'), ['One', '', '*two*']],
    [
      'a table',
      html('<table><tr><td>a</td> <td>b</td></tr>\n<tr><td>c</td></tr></table>'),
      ['a b', 'c'],
    ],
    [
      'a table around another',
      html('<table><tr><td><table><tr><td>a</td></tr></table></td></tr></table>'),
      ['a'],
    ],
    [
      'coloured code',
      html('<div><div>a:</div><br><br><div>b</div>c<br>d</div>'),
      ['a:', '', '', 'b', 'c(hardBreak)d'],
    ],
    ['marked code', html('<pre><code>a\n  b<br>c</code></pre><p>d</p>'), ['a\n  b\nc', 'd']],
  ];
  await openPage(page);
  for (const [what, data, lines] of cases) {
    await begin(page, [line()]);
    await page.getByRole('textbox').evaluate((element, data) => {
      // The event carries its own data, so the machine's clipboard is neither read nor changed.
      const clipboardData = new DataTransfer();
      for (const [type, text] of Object.entries(data)) clipboardData.setData(type, text);
      const how = { clipboardData, bubbles: true, cancelable: true };
      element.dispatchEvent(new ClipboardEvent('paste', how));
    }, data);
    expect(await linesOf(page), what).toEqual(lines);
  }
});

test('each selected line becomes an item of a list, also in a quote within a spoiler', async ({
  page,
}) => {
  await openPage(page);
  const lines = ['a', 'b', 'c'].map((text) => line(text));
  const list = {
    type: 'bulletList',
    content: lines.map((item) => ({ type: 'listItem', content: [item] })),
  };
  // The line 'before' stands in the spoiler but outside the quote, and must not be drawn into the
  // list.
  const inQuote = (content: object[]) => [
    { type: 'spoiler', content: [line('before'), { type: 'blockquote', content }] },
  ];
  // The same wrapper builds both the input and the expected result, first without any quote and
  // then with one.
  for (const quoted of [(content: object[]) => content, inQuote]) {
    await begin(page, quoted(lines));
    // From the last line, two steps up extend the selection over 'b' to 'a', so it touches all
    // three.
    for (let i = 0; i < 2; i++) await page.keyboard.press('Shift+ArrowUp');
    // The browser itself tells of it only later.
    await page.evaluate(() => void document.dispatchEvent(new Event('selectionchange')));
    await page.evaluate(tell, { action: 'bulletList', data: {} });
    const text = await page.evaluate(tell, { action: 'content', data: { revision: 2 } });
    // toMatchObject allows attributes that the editor adds to its nodes. Without an answer,
    // content is undefined and the check fails.
    expect(JSON.parse(text ?? '{}').content).toMatchObject(quoted([list]));
  }
});

test('undo leads through a picture that failed to upload', async ({ page }) => {
  await openPage(page);
  await begin(page, [line()]);
  // Start and cancel carry the same uploadId, so both are about one picture.
  const upload = (action: string) =>
    page.evaluate(tell, { action, data: { uploadId: 'a', width: 100, height: 100 } });
  // A pause begins another step to undo.
  const pause = () => page.waitForTimeout(600);
  await page.keyboard.type('above');
  await upload('mediaUploadStart');
  await page.keyboard.type('below');
  await pause();
  await page.keyboard.type(' more');
  await pause();
  // The picture goes with everything else, so the upload is cancelled while it exists only in the
  // undo history.
  await page.keyboard.press('Control+a');
  await page.keyboard.press('Backspace');
  await upload('mediaUploadCancel');
  // The four steps bring back what was deleted, then take away ' more', then 'below', then
  // 'above'. The picture must not return in any of them.
  const seen: string[][] = [];
  for (let i = 0; i < 4; i++) {
    await page.keyboard.press('Control+z');
    seen.push(await linesOf(page));
  }
  expect(seen).toEqual([['above', 'below more'], ['above', 'below'], ['above'], ['']]);
});

/** Runs in a page before its own scripts: takes away what came after Chromium 74. */
function age() {
  const newer: [object, string[]][] = [
    [Array.prototype, ['at', 'findLast', 'findLastIndex', 'toSorted', 'toReversed', 'with']],
    [String.prototype, ['at', 'replaceAll', 'isWellFormed']],
    [Object, ['hasOwn', 'groupBy']],
    [Promise, ['any', 'allSettled', 'withResolvers']],
    [Element.prototype, ['replaceChildren', 'checkVisibility', 'ariaLabel', 'ariaHidden']],
    [Intl, ['Segmenter']],
    [window, ['structuredClone', 'WeakRef']],
  ];
  // Reflect.deleteProperty returns false for what cannot be removed, where a delete in strict code
  // would throw and leave the rest in place.
  for (const [place, names] of newer) for (const name of names) Reflect.deleteProperty(place, name);
}

test('people also write where the browser never got an update', async ({ page }) => {
  // An exception that nobody catches in the page lands here. The lines alone could come out right
  // in spite of one.
  const errors: Error[] = [];
  page.on('pageerror', (error) => errors.push(error));
  // Has to be added before openPage, whose navigation is what runs it.
  await page.addInitScript(age);
  await openPage(page);
  await begin(page, [line('a', emoji), gif, line()]);
  await page.keyboard.type('see www.example.com ');
  await page.evaluate(tell, { action: 'emoji', data: { emoji: { id: 1, type: 'smile' } } });
  await page.getByRole('textbox').evaluate((element) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', '<ul><li>b</li></ul><table><tr><td>c</td></tr></table>');
    const how = { clipboardData, bubbles: true, cancelable: true };
    element.dispatchEvent(new ClipboardEvent('paste', how));
  });
  await page.keyboard.type('d');
  const lines = await linesOf(page);
  // The address comes back with a mark, hence its asterisks. The pasted list item joins the line
  // at the caret, the table cell gets its own line, and the 'd' typed afterwards follows it.
  expect(lines).toEqual(['a(qvEmoji)', '(gif)', 'see *www.example.com* (qvEmoji)b', 'cd']);
  expect(errors).toEqual([]);
});
