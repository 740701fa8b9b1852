// Swipes through the mixed home feed on a browser slowed down to a modest phone, and tells how long
// the frames of the swipes take, how soon the first post is there, and whether memory is given back.
// `npm run bench:feed -- stickers` shows the stickers of each post before it goes.
import type { CDPSession, Page } from 'playwright-core';
import { openSlowBrowser, percentile, reportFigures } from './slowBrowser.ts';
import { startRecording, takeTouchedFrames } from './touchedFrames.ts';
import { usedHeap } from './usedHeap.ts';

const SWIPES = 100;
const HEAP_AFTER = [30, 300] as const;
const HEAP_GROWTH = 15;
/** The demo site's feed has an end: turn around before it. */
const TURN_AFTER = 100;

const showsStickers = process.argv.includes('stickers');

/** Runs in the page. */
function showStickers(): boolean {
  const rows = document.querySelectorAll<HTMLElement>('[aria-label="Show the stickers"]');
  const shown = [...rows].find((row) => {
    const { top, bottom } = row.getBoundingClientRect();
    return top > 0 && bottom < innerHeight;
  });
  shown?.click();
  return shown !== undefined;
}

async function swipe(page: Page, devTools: CDPSession, distance: number): Promise<void> {
  const start = distance < 0 ? 600 : 250;
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devTools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: y === undefined ? [] : [{ x: 190, y }],
    });
  await touch('touchStart', start);
  for (let step = 1; step <= 8; step++) {
    await touch('touchMove', start + (distance * step) / 8);
    await page.waitForTimeout(12);
  }
  await touch('touchEnd');
}

const browser = await openSlowBrowser({ account: 'demo' });
const { page, devTools } = browser;

const asked = Date.now();
await page.goto('/', { waitUntil: 'commit' });
await page.getByRole('toolbar', { name: 'Post' }).first().waitFor();
const firstPost = Date.now() - asked;
await page.waitForTimeout(2000);

const recording = await page.evaluateHandle(startRecording);
const heap: number[] = [];
const frames: number[] = [];
let shown = 0;
for (let count = 1; count <= HEAP_AFTER[1]; count++) {
  const isUpwards = Math.floor((count - 1) / TURN_AFTER) % 2 === 0;
  await swipe(page, devTools, isUpwards ? -350 : 350);
  if (showsStickers && (await page.evaluate(showStickers))) shown++;
  await page.waitForTimeout(count <= SWIPES ? 800 : 450);
  const taken = await takeTouchedFrames(recording);
  if (count <= SWIPES) frames.push(...taken);
  if (HEAP_AFTER.some((swipes) => swipes === count)) heap.push(await usedHeap(browser));
}
await browser.close();

const [early = Number.NaN, late = Number.NaN] = heap;
console.log(`${SWIPES} swipes, ${frames.length} frames`);
if (showsStickers) console.log(`stickers shown on ${shown} posts`);
reportFigures([
  { name: 'first post', value: firstPost },
  { name: 'median frame', value: percentile(frames, 0.5), goal: 17 },
  { name: '95 of 100 frames', value: percentile(frames, 0.95), goal: 34 },
  { name: '99 of 100 frames', value: percentile(frames, 0.99), goal: 50 },
  { name: 'longest frame', value: Math.max(...frames) },
  { name: `heap after ${HEAP_AFTER[0]} swipes`, value: early, unit: 'MB' },
  { name: `heap after ${HEAP_AFTER[1]} swipes`, value: late, unit: 'MB' },
  { name: 'growth', value: (late / early - 1) * 100, unit: '%', goal: HEAP_GROWTH },
]);
