// Types in the middle of a long article, on a slowed processor, and tells how long each letter takes
// to be seen, beside a bare text input with the same words.
import type { Frame, Page } from 'playwright-core';
import { benchPostTyping } from './postTyping.ts';
import { openSlowBrowser, percentile, reportFigures, watchKeys } from './slowBrowser.ts';

const SLOWDOWN = 4;
const LETTERS = 300;
const PAUSE_MS = 100;
const PICTURES = 20;

/**
 * Presses go to whatever has the focus, so the caller must have put the caret in `frame` first.
 * `watchKeys` leaves its list as `waits` on the window of that frame, and it is read from there
 * once all letters are in.
 */
async function type(page: Page, frame: Frame): Promise<number[]> {
  await frame.evaluate(watchKeys);
  for (let i = 0; i < LETTERS; i++) {
    const pressed = Date.now();
    await page.keyboard.press(i % 6 === 5 ? 'Space' : 'e');
    // Takes off what the press itself took, to keep the pace: after a press of 30 ms it waits 70,
    // after one of 130 ms not at all.
    await page.waitForTimeout(Math.max(0, PAUSE_MS - (Date.now() - pressed)));
  }
  // On a busy machine the last letters are still on their way.
  const isSeen = (count: number) =>
    (window as unknown as { waits: number[] }).waits.length >= count;
  await frame.waitForFunction(isSeen, LETTERS);
  return frame.evaluate(() => (window as unknown as { waits: number[] }).waits);
}

const { page, close } = await openSlowBrowser({ slowdown: SLOWDOWN, account: 'staff' });
await page.goto('/dev/styleguide');
await page.getByRole('button', { name: 'Editors' }).click();
const opener = page.getByRole('button', { name: 'A whole page' });
await opener.waitFor();
await page.waitForTimeout(3000);

const opened = Date.now();
await opener.click();
const text = page.frameLocator('iframe[title="Text"]').last().getByRole('textbox');
const middle = text.getByText('Nobody had told them to.').nth(30);
await middle.waitFor();
await middle.click();
const frame = await (
  await page.locator('iframe[title="Text"]').last().elementHandle()
)?.contentFrame();
if (!frame) throw new Error('The editor has no frame.');
// Comes before `watchKeys` runs in the frame, so this letter counts for `opening` and not among
// the waits.
await page.keyboard.press('x');
const opening = Date.now() - opened;

// The frame is a process of its own, which nothing has slowed yet.
const frameTools = await page.context().newCDPSession(frame);
await frameTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
// `nth` counts from 0: this waits for the twentieth picture to be visible before the first
// measured letter.
await text
  .getByRole('img')
  .nth(PICTURES - 1)
  .waitFor();
const inEditor = await type(page, frame);

/**
 * Read after the typing, so the bare input gets the article with the letters just added to it.
 */
const words = (await text.textContent()) ?? '';
await page.evaluate((value) => {
  const input = document.createElement('textarea');
  document.body.replaceChildren(input);
  Object.assign(input, { value, style: 'width: 100%; height: 800px; font-size: 16px' });
  input.focus();
  // An odd length gives a fraction, which the browser cuts off: 7 characters put the caret at 3.
  input.setSelectionRange(value.length / 2, value.length / 2);
}, words);
const inInput = await type(page, page.mainFrame());
await close();

/**
 * Of 300 sorted waits these are the 150th and the 285th.
 */
const [median, most] = [0.5, 0.95].map((share) => ({
  editor: percentile(inEditor, share),
  input: percentile(inInput, share),
}));
if (!median || !most || inEditor.length < LETTERS) throw new Error('Some letters were never seen.');
console.log(`${words.length} characters; opened to the first letter in ${opening} ms`);
reportFigures([
  { name: 'median', value: median.editor, goal: 34 },
  { name: '95 of 100', value: most.editor },
  { name: 'median of a bare input', value: median.input },
  { name: '95 of 100 of a bare input', value: most.input },
  { name: 'median, beside it', value: median.editor / median.input, unit: 'times', goal: 2 },
  { name: '95 of 100, beside it', value: most.editor / most.input, unit: 'times', goal: 2 },
]);

await benchPostTyping();
