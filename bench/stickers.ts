// Drags stickers over a post that is full of them, and opens packs, in a browser slowed down to a
// modest phone. Tells how long the frames take, and how far the sticker is behind the finger.
import type { CDPSession, Page } from 'playwright-core';
import { openSlowBrowser, percentile, recordFrames, reportFigures } from './slowBrowser.ts';

const DRAGS = 50;
const PACKS = 10;
const STICKERS = 40;

const goals = [
  ['median', 0.5, 17],
  ['95 of 100', 0.95, 34],
  ['99 of 100', 0.99, 50],
] as const;

const figures = (what: string, frames: number[]) =>
  goals.map(([name, share, goal]) => ({
    name: `${what}, ${name} frames`,
    value: percentile(frames, share),
    goal,
  }));

interface Lag {
  /** For each frame, for how long the finger had been further. */
  behind: number[];
}

/** Runs in the page: notes with every frame how old the place is where the sticker is drawn. */
function followSticker(): Lag {
  const lag: Lag = { behind: [] };
  let moves: { at: number; x: number; y: number }[] = [];
  const note = ({ timeStamp, touches: [touch] }: TouchEvent) => {
    if (touch) moves.push({ at: timeStamp, x: touch.clientX, y: touch.clientY });
  };
  const options = { capture: true, passive: true };
  window.addEventListener('touchstart', () => (moves = []), options);
  window.addEventListener('touchmove', note, options);
  const afterFrame = new MessageChannel();
  let frameAt = 0;
  afterFrame.port1.onmessage = () => {
    const sticker = document.querySelector('[data-testid="dragged-sticker"]');
    if (!sticker?.firstChild) return;
    const { left, top, width, height } = sticker.getBoundingClientRect();
    const isThere = ({ x, y }: { x: number; y: number }) =>
      Math.abs(x - left - width / 2) < 1 && Math.abs(y - top - height / 2) < 1;
    const known = moves.filter(({ at }) => at <= frameAt);
    const place = known.findLastIndex(isThere);
    const next = known[place + 1];
    if (place >= 0) lag.behind.push(next ? frameAt - next.at : 0);
  };
  requestAnimationFrame(function look(now) {
    frameAt = now;
    afterFrame.port2.postMessage(null);
    requestAnimationFrame(look);
  });
  return lag;
}

interface Point {
  x: number;
  y: number;
}

/** Drags the sticker up out of the sheet, once around the post, and away over its upper edge. */
async function drag(page: Page, devTools: CDPSession, from: Point) {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', from);
  // Sideways it would turn the pages of the sheet.
  await touch('touchMove', { x: from.x, y: from.y - 12 });
  for (let step = 1; step <= 30; step++) {
    const turn = (step / 30) * 2 * Math.PI;
    const up = Math.min(step / 6, 1);
    await touch('touchMove', {
      x: from.x + (195 + 120 * Math.sin(turn) - from.x) * up,
      y: from.y + (360 + 160 * Math.cos(turn) - from.y) * up,
    });
    await page.waitForTimeout(14);
  }
  await touch('touchMove', { x: 195, y: 8 });
  await touch('touchEnd');
  await page.waitForTimeout(300);
}

async function findFullPost(page: Page): Promise<string> {
  const data = { perPage: 200 };
  const answer = await page.request.post('/site-api/web/posts/for-you', { data });
  for (const { action_resource_model: post } of (await answer.json()).payload.items) {
    const [picture] = post.media;
    const counts: { num: number }[] = Object.values(JSON.parse(picture?.sticker_counts || '{}'));
    if (counts.reduce((sum, { num }) => sum + num, 0) === STICKERS) return post.slug;
  }
  throw new Error(`No post has ${STICKERS} stickers.`);
}

const { page, devTools, gateway, close } = await openSlowBrowser({ account: 'demo' });
try {
  await page.goto(`/p/${await findFullPost(page)}`);
  await page.getByRole('button', { name: /^Place a sticker/ }).click();
  const tile = page.getByRole('button', { name: /, \d+ left$/ }).first();
  await tile.waitFor();
  // Until the sheet has come to rest, and the stickers of the post lie there.
  await page.waitForTimeout(3000);
  const box = await tile.boundingBox();
  if (!box) throw new Error('There is no sticker to drag.');
  const from = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  const lag = await page.evaluateHandle(followSticker);
  const dragging = await recordFrames(page, async () => {
    for (let i = 0; i < DRAGS; i++) await drag(page, devTools, from);
  });
  const { behind } = await lag.evaluate((held) => held);
  if (behind.length < DRAGS * 10) throw new Error('The sticker was hardly ever seen.');

  const opening: number[] = [];
  const { ownedPacks } = gateway.demoSite.site.world;
  const closedPacks = [...ownedPacks];
  await page.goto('/backpack');
  for (let i = 0; i < PACKS; i++) {
    await page.getByRole('button', { name: 'Hero Stuff' }).click();
    const open = page.getByRole('button', { name: 'Open pack' });
    await open.waitFor();
    await page.waitForTimeout(500);
    opening.push(
      ...(await recordFrames(page, async () => {
        await open.click();
        await page.getByLabel(/^You got /).waitFor();
        await page.getByLabel(/^You got /).waitFor({ state: 'detached' });
      })),
    );
    // Nobody sells the pack of eight.
    for (const [id, pack] of closedPacks) ownedPacks.set(id, pack);
    await page.reload();
  }

  reportFigures([
    ...figures(`${DRAGS} drags over ${STICKERS} stickers`, dragging),
    { name: 'behind the finger, 95 of 100 frames', value: percentile(behind, 0.95), goal: 34 },
    ...figures(`${PACKS} packs of eight`, opening),
  ]);
} finally {
  await close();
}
