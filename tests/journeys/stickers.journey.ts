import type { Locator, Page } from '@playwright/test';
import {
  type Box,
  expect,
  faults,
  loseAnswer,
  restingPlace,
  sentTwice,
  signIn,
  siteRequests,
  test,
} from './journey.ts';

interface Post {
  slug: string;
  media: { sticker_counts: string }[];
  videos: unknown[];
  sticker_counts: string;
  comment_count: number;
  can_receive_charged_stickers: boolean;
}

interface Point {
  x: number;
  y: number;
}

const isPicture = ({ media, videos, can_receive_charged_stickers }: Post) =>
  media.length === 1 &&
  media[0]?.sticker_counts === '' &&
  videos.length === 0 &&
  can_receive_charged_stickers;
const isAlbum = ({ media, videos }: Post) => media.length > 2 && videos.length === 0;
const isText = ({ media, videos, sticker_counts, comment_count }: Post) =>
  media.length + videos.length === 0 && sticker_counts === '' && comment_count > 0;

/** Opens a post of some kind that has no stickers yet, with the sheet that they come from. */
async function openSheetOn(page: Page, isWanted: (post: Post) => boolean) {
  await signIn(page, 'demo');
  let post: Post | undefined;
  for (let scrollId: string | undefined; !post; ) {
    const data = { perPage: 50, scrollId };
    const answer = await page.request.post('/site-api/web/posts/for-you', { data });
    const { items } = (await answer.json()).payload;
    post = items
      .map((item: { action_resource_model: Post }) => item.action_resource_model)
      .find(isWanted);
    scrollId = items.at(-1)?.scroll_id;
  }
  await page.goto(`/p/${post.slug}`);
  await page.getByRole('button', { name: /^Place a sticker/ }).click();
  await expect(tile(page)).toBeVisible();
}

const tile = (page: Page) => page.getByRole('button', { name: /^Crunch Fuel, \d+ left$/ });
const ghost = (page: Page) => page.getByRole('img', { name: 'Crunch Fuel, ready to be placed' });
const placed = (page: Page) => page.getByRole('img', { name: 'Crunch Fuel', exact: true }).last();
/** What stickers can be put on; pages below have some, too. */
const target = (page: Page) => page.getByTestId('sticker-target').filter({ visible: true }).first();
const placeButton = (page: Page) =>
  page.getByRole('button', { name: /^Place (charged )?sticker$/ });
const placings = async (page: Page) =>
  (await siteRequests(page)).filter(({ path }) => path.endsWith('/stickers/place')).length;

const middle = ({ x, y, width, height }: Box): Point => ({ x: x + width / 2, y: y + height / 2 });
const atRest = async (view: Locator) => middle(await restingPlace(view));

async function middleOf(view: Locator): Promise<Point> {
  const box = await view.boundingBox();
  if (!box) throw new Error('It is not to be seen.');
  return middle(box);
}

async function dragWithMouse(page: Page, from: Point, to: Point) {
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(from.x, from.y - 12);
  await page.mouse.move(to.x, to.y, { steps: 8 });
  await page.mouse.up();
}

/** `first`: where a finger is seen next after it was put down; a quick one has come far by then. */
async function dragWithFinger(page: Page, from: Point, to: Point, first = { x: 0, y: -12 }) {
  const client = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints });
  const start = { x: from.x + first.x, y: from.y + first.y };
  await touch('touchStart', from);
  await touch('touchMove', start);
  for (let i = 1; i <= 8; i++) {
    const share = i / 8;
    await touch('touchMove', {
      x: start.x + (to.x - start.x) * share,
      y: start.y + (to.y - start.y) * share,
    });
  }
  await touch('touchEnd');
}

async function expectAt(view: Locator, at: Point) {
  await expect
    .poll(async () => {
      const { x, y } = await middleOf(view);
      return Math.max(Math.abs(x - at.x), Math.abs(y - at.y));
    })
    .toBeLessThanOrEqual(2);
}

test('a sticker lies where a finger let it go, also after a reload, and a charged one takes charge', {
  tag: '@names',
}, async ({ page }) => {
  await openSheetOn(page, isPicture);
  const spot = { x: 150, y: 330 };
  await dragWithFinger(page, await atRest(tile(page)), { x: 220, y: 260 });
  await expectAt(ghost(page), { x: 220, y: 260 });
  await dragWithFinger(page, { x: 220, y: 260 }, spot);
  await expectAt(ghost(page), spot);

  await page.getByRole('button', { name: 'Charge the sticker' }).click();
  await page.getByRole('button', { name: 'Place charged sticker' }).dblclick();
  // The creator's reward pack comes in return.
  await expect(page.getByRole('button', { name: 'Open pack' })).toBeVisible();
  expect(await placings(page)).toBe(1);

  await page.reload();
  // Whoever looks and places nothing finds the post as it was.
  await page.getByRole('button', { name: /^Place a sticker/ }).click();
  await expect(tile(page)).toBeVisible();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Show the stickers' }).click();
  await expectAt(placed(page), spot);
  await page.goto('/');
  await page.getByRole('button', { name: 'Open menu' }).click();
  await expect(page.getByRole('button', { name: 'Charge: 5 of 7' })).toBeVisible();
});

test('a quick finger takes a sticker out slantwise, and turns the pages of the sheet sideways', async ({
  page,
}) => {
  await page.setViewportSize({ width: 320, height: 700 });
  await openSheetOn(page, isText);
  const card = await middleOf(target(page));
  const from = await atRest(tile(page));
  await dragWithFinger(page, from, { x: from.x - 180, y: from.y - 45 }, { x: -20, y: -6 });
  await expect(tile(page)).not.toBeInViewport();
  await dragWithFinger(page, { x: 60, y: from.y }, { x: 260, y: from.y }, { x: 20, y: 0 });
  await dragWithFinger(page, await atRest(tile(page)), card, { x: -16, y: -20 });
  await expectAt(ghost(page), card);
});

test('a charged sticker that the browser placed twice says so', async ({ page }) => {
  await openSheetOn(page, isPicture);
  await tile(page).click();
  await page.getByRole('button', { name: 'Charge the sticker' }).click();
  await sentTwice(page, '/stickers/place');
  await page.getByRole('button', { name: 'Place charged sticker' }).click();
  await expect(page.getByText(/^Your sticker may have been placed twice/)).toBeVisible();
  expect(await placings(page)).toBe(2);
});

test('a mouse moves a sticker about, drops it beside the post, and one that is refused goes', async ({
  page,
}) => {
  await openSheetOn(page, isText);
  const card = await middleOf(target(page));
  const beside = { x: card.x - 60, y: card.y };
  await dragWithMouse(page, await atRest(tile(page)), beside);
  await expectAt(ghost(page), beside);
  await dragWithMouse(page, beside, { x: card.x, y: 30 });
  await expect(ghost(page)).toHaveCount(0);

  await dragWithMouse(page, await atRest(tile(page)), card);
  await faults(page, { match: '/stickers/place', body: { payload: { success: false } }, times: 1 });
  await placeButton(page).click();
  await expect(page.getByRole('alert').first()).toBeVisible();
  await expect(ghost(page)).toHaveCount(0);
  await expect(tile(page)).toBeVisible();
});

test('without dragging a sticker goes to the middle, and a lost answer places none twice', async ({
  page,
}) => {
  await openSheetOn(page, isText);
  await tile(page).focus();
  await page.keyboard.press('Enter');
  await expectAt(ghost(page), await middleOf(target(page)));
  await page.route('**/stickers/place', loseAnswer);
  await placeButton(page).focus();
  await page.keyboard.press('Enter');
  await expect(placeButton(page)).toHaveCount(0);
  await expect(placed(page)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Place a sticker, 1' })).toBeVisible();
});

test('who takes another sticker, since the last one seemed lost, is told when that was placed', async ({
  page,
}) => {
  await openSheetOn(page, isText);
  const { x, y } = await middleOf(target(page));
  await tile(page).click();
  await faults(page, { match: '/stickers/fetch', status: 500, times: 1 });
  await page.route('**/stickers/place', loseAnswer, { times: 1 });
  await placeButton(page).click();
  await expect(page.getByText(/^Something went wrong/)).toBeVisible();
  await dragWithMouse(page, { x, y }, { x: x + 60, y });
  await expectAt(ghost(page), { x: x + 60, y });
  await placeButton(page).click();
  await expect(page.getByText(/^Your last sticker was placed after all/)).toBeVisible();
  expect(await placings(page)).toBe(1);
  await placeButton(page).click();
  await expect(placeButton(page)).toHaveCount(0);
  expect(await placings(page)).toBe(2);
});

test('a charged sticker that seemed lost is not placed again, nor missing later on', async ({
  page,
}) => {
  await openSheetOn(page, isPicture);
  const loseOne = async () => {
    await tile(page).click();
    await faults(page, { match: '/stickers/fetch', status: 500, times: 1 });
    await page.route('**/stickers/place', loseAnswer, { times: 1 });
  };
  await loseOne();
  await page.getByRole('button', { name: 'Charge the sticker' }).click();
  await placeButton(page).click();
  await expect(page.getByText(/^Something went wrong/)).toBeVisible();
  await placeButton(page).click();
  await expect(placeButton(page)).toHaveCount(0);
  expect(await placings(page)).toBe(1);

  await page.getByRole('button', { name: /^Place a sticker/ }).click();
  await loseOne();
  await placeButton(page).click();
  await expect(page.getByText(/^Something went wrong/)).toBeVisible();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Place a sticker/ }).click();
  const below = { name: 'Crunch Fuel', exact: true, includeHidden: true };
  await expect(page.getByRole('img', below)).toHaveCount(2);
});

test('of several pictures only the one in view takes stickers', async ({ page }) => {
  await page.setViewportSize({ width: 1000, height: 800 });
  await openSheetOn(page, isAlbum);
  await page.keyboard.press('Escape');
  const next = page.getByRole('button', { name: 'Next picture' });
  await next.click();
  await next.click();
  const picture = page.getByRole('img', { name: 'Picture 3' });
  await expect(picture).toBeInViewport({ ratio: 0.99 });
  const center = await atRest(picture);
  await page.getByRole('button', { name: /^Place a sticker/ }).click();
  await tile(page).click();
  await expectAt(ghost(page), center);
  await dragWithMouse(page, center, { x: 100, y: center.y });
  await expect(ghost(page)).toHaveCount(0);
});

test('a comment takes stickers too, but nobody charges those', async ({ page }) => {
  await openSheetOn(page, isText);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Comments, / }).click();
  const comment = page.getByTestId(/^comment-/).first();
  await comment.getByRole('button', { name: 'Place a sticker' }).click();
  await tile(page).click();
  await expectAt(ghost(page), await middleOf(comment.getByTestId('sticker-target')));
  await expect(
    page.getByRole('button', { name: "Charged stickers can't be placed here" }),
  ).toBeVisible();
  await placeButton(page).click();
  await expect(comment.getByRole('img', { name: 'Crunch Fuel', exact: true })).toBeVisible();
  await expect(comment.getByLabel('1 sticker')).toBeVisible();
});

test('the backpack waits for no balances', async ({ page }) => {
  await signIn(page, 'demo');
  await page.route('**/mobile/me', async (route) => {
    if (!route.request().postData()?.includes('coinBalance')) await route.fallback();
  });
  await page.goto('/backpack');
  await expect(page.getByRole('button', { name: 'Hero Stuff' })).toBeVisible();
});

test('the backpack opens without balances and gifts that could not be read', async ({ page }) => {
  await signIn(page, 'demo');
  await faults(
    page,
    { match: 'mobile/sticker', delayMs: 500 },
    { match: 'mobile/me', status: 500 },
    { match: 'gift/received', status: 500 },
  );
  await page.goto('/backpack');
  await expect(page.getByRole('button', { name: 'Hero Stuff' })).toBeVisible();
});

test('a sticker tells its name, also where one was asked before while offline', async ({
  page,
  context,
}) => {
  await signIn(page, 'demo');
  await page.goto('/backpack');
  const sticker = page.getByRole('button', { name: /^Hot Take/ });
  await expect(sticker).toBeVisible();
  await context.setOffline(true);
  const missed = page.waitForEvent('requestfailed', (request) => /\.js$/.test(request.url()));
  await sticker.click();
  await missed;
  await context.setOffline(false);
  await sticker.click();
  await expect(page.getByRole('tooltip')).toContainText('Hot Take');
});

test('a pack is opened once, and its stickers are in the backpack even when no answer told so', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/backpack');
  const pack = page.getByRole('button', { name: 'Hero Stuff' });
  await pack.click();
  await page.route('**/stickers/open-pack/*', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await page.getByRole('button', { name: 'Open pack' }).dblclick();
  await expect(page.getByLabel(/^You got You Win, /)).toBeVisible();
  // A tap in the middle of the show doesn't end it.
  await page.mouse.click(5, 400);
  await page.waitForTimeout(500);
  await expect(page.getByLabel(/^You got You Win, /)).toBeVisible();
  await expect(page.getByLabel(/^You got/)).toHaveCount(0);
  await expect(pack).toHaveCount(0);
  const opened = (await siteRequests(page)).filter(({ path }) => path.includes('open-pack'));
  expect(opened).toHaveLength(1);
});
