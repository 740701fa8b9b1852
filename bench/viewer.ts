// Pinches pictures and videos of the mixed home feed open and shut on a browser slowed down to a modest
// phone, and tells how long the frames of that take and whether memory is given back.
import { pinch } from '../scripts/pinch.ts';
import { heldMemory } from './heldMemory.ts';
import { openSlowBrowser, percentile, reportFigures } from './slowBrowser.ts';
import { startRecording, touchedFrames } from './touchedFrames.ts';

const TIMES = 50;
const HEAP_AFTER = [5, TIMES];
const HEAP_GROWTH = 15;
/** Each post is opened twice, then the next one comes. */
const TIMES_EACH = 2;

const browser = await openSlowBrowser({ account: 'demo' });
const { page, devTools } = browser;
await page.goto('/', { waitUntil: 'commit' });
await page.getByRole('toolbar', { name: 'Post' }).first().waitFor();
await page.waitForTimeout(2000);

const close = page.getByRole('button', { name: 'Close', exact: true });
const recording = await page.evaluateHandle(startRecording);
const heap: number[] = [];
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
  if ((await close.count()) === 0) continue;
  opened++;
  await pinch(devTools, [250, 180]);
  await page.waitForTimeout(700);
  // Videos aren't pinched shut.
  if ((await close.count()) > 0) await close.dispatchEvent('click');
  await page.waitForTimeout(500);
  if (HEAP_AFTER.includes(opened)) heap.push(await heldMemory(browser));
}
const frames = touchedFrames(await recording.jsonValue());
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
