// Pinches pictures and videos of the mixed home feed open and shut on a browser slowed down to a modest
// phone, and tells how long the frames of that take and whether memory is given back.
import { pinch } from '../scripts/pinch.ts';
import { openSlowBrowser, percentile, reportFigures } from './slowBrowser.ts';
import { startRecording, takeTouchedFrames } from './touchedFrames.ts';
import { usedHeap } from './usedHeap.ts';

const TIMES = 50;
const HEAP_AFTER = [5, TIMES];
const HEAP_GROWTH = 15;
/** Each post is opened twice, then the next one comes. */
const TIMES_EACH = 2;
/** More than are opened, since a post of texts has nothing to open. */
const POSTS = 35;

const browser = await openSlowBrowser({ account: 'demo' });
const { page, devTools } = browser;
await page.goto('/', { waitUntil: 'commit' });
await page.getByRole('toolbar', { name: 'Post' }).first().waitFor();
await page.waitForTimeout(2000);

/**
 * Whether something is open, and if asked for, closes it. Runs in the page: looking for roles would
 * leave more code there than all that is measured.
 */
const lookForClose = (isTapped: boolean): boolean => {
  const close = document.querySelector<HTMLElement>('[role=button][aria-label=Close]');
  if (isTapped) close?.click();
  return close !== null;
};
// Shows every post once before: `bench:feed` measures the feed's own work.
for (const key of ['ArrowDown', 'ArrowUp']) {
  for (let post = 0; post < POSTS; post++) {
    await page.keyboard.press(key);
    await page.waitForTimeout(500);
  }
}

const recording = await page.evaluateHandle(startRecording);
const heap: number[] = [];
const frames: number[] = [];
let opened = 0;
for (let tries = 0; opened < TIMES && tries < 4 * TIMES; tries++) {
  if (tries % TIMES_EACH === 0 && tries > 0) {
    // The feed has an end: turn around before it.
    const isDownwards = Math.floor(tries / TIMES) % 2 === 0;
    await page.keyboard.press(isDownwards ? 'ArrowDown' : 'ArrowUp');
    await page.waitForTimeout(1200);
  }
  await pinch(devTools, [100, 320]);
  await page.waitForTimeout(700);
  // A post of texts has nothing to open.
  if (!(await page.evaluate(lookForClose, false))) continue;
  opened++;
  await pinch(devTools, [250, 180]);
  await page.waitForTimeout(700);
  // Videos aren't pinched shut.
  await page.evaluate(lookForClose, true);
  await page.waitForTimeout(500);
  frames.push(...(await takeTouchedFrames(recording)));
  if (HEAP_AFTER.includes(opened)) heap.push(await usedHeap(browser));
}
await browser.close();

const [early = Number.NaN, late = Number.NaN] = heap;
console.log(`${opened} times open and shut, ${frames.length} frames`);
reportFigures([
  { name: 'median frame', value: percentile(frames, 0.5), goal: 17 },
  { name: '95 of 100 frames', value: percentile(frames, 0.95), goal: 34 },
  { name: '99 of 100 frames', value: percentile(frames, 0.99), goal: 50 },
  { name: 'longest frame', value: Math.max(...frames) },
  { name: `heap after ${HEAP_AFTER[0]} times`, value: early, unit: 'MB' },
  { name: `heap after ${TIMES} times`, value: late, unit: 'MB' },
  { name: 'growth', value: (late / early - 1) * 100, unit: '%', goal: HEAP_GROWTH },
]);
