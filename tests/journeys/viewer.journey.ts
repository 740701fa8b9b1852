/*
 * Plays fingers on a touch screen to open, enlarge and shut the viewer of pictures and videos,
 * from posts as well as from an article. The touches go through a CDP session, which each test
 * opens for its own page, and the Close button tells whether the viewer is open. Places and widths
 * are measured only after the motion before them has ended, because they are read once and not
 * polled. The videos' test follows one and the same element through opening and closing, to see
 * that playback never starts over.
 */
import type { CDPSession, Locator, Page } from '@playwright/test';
import { pinch } from '../../scripts/pinch.ts';
import { expect, openFeedOf, restingPlace, signIn, test } from './journey.ts';

test.beforeEach(({ page }) => signIn(page, 'demo'));

const closeButton = (page: Page) => page.getByRole('button', { name: 'Close', exact: true });

/** Where all pictures of that kind stand, once they stand still. */
const places = (pictures: Locator) =>
  pictures.evaluateAll((all) =>
    all.map((one) => {
      // Places count from the window's corner, so a page that scrolled meanwhile shows up as a
      // difference too. Rounding keeps fractions of a pixel out of the comparison.
      const { x, y, width, height } = one.getBoundingClientRect();
      return [x, y, width, height].map(Math.round);
    }),
  );

/** One finger that goes up or down. */
async function drag(touch: CDPSession, { x, y }: { x: number; y: number }, way: number) {
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', at?: number) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints: at ? [{ x, y: at }] : [] });
  // The finger moves in eight equal steps: with `way` at -120 it goes up 15 pixels at a time. The
  // end is sent without touch points, since no finger is left on the screen.
  await send('touchStart', y);
  for (let step = 1; step <= 8; step++) await send('touchMove', y + (way * step) / 8);
  await send('touchEnd');
}

test('a picture of a post is pinched open, enlarged, and pinched shut in its place', async ({
  page,
}) => {
  // Posts with videos are left out, so that the first picture found is one that can be pinched.
  await openFeedOf(page, ({ media, videos }) => media.length > 0 && videos.length === 0);
  const pictures = page.getByRole('img', { name: /^Picture/ });
  await restingPlace(pictures.first());
  const touch = await page.context().newCDPSession(page);
  const before = await places(pictures);

  // The numbers are the distances between the fingers. From 200 to 220 is a growth of 1.1, too
  // little to open anything.
  await pinch(touch, [200, 220]);
  // A count of zero would hold at once, so a viewer that opens by mistake gets time to appear
  // first.
  await page.waitForTimeout(300);
  await expect(closeButton(page)).toHaveCount(0);

  await pinch(touch, [100, 320]);
  await expect(closeButton(page)).toBeVisible();
  const whole = page.getByRole('img', { name: 'Picture', exact: true });
  await page.waitForTimeout(500);
  const width = async () => (await whole.boundingBox())?.width ?? 0;
  const unzoomed = await width();
  // Waiting starts before the pinch, as the answer may arrive while the fingers still move.
  const closeUp = page.waitForResponse(/\/media\/900\//);
  await pinch(touch, [100, 250]);
  // Fingers that go from 100 to 250 enlarge by 2.5. A precision of -1 allows a difference of less
  // than 5 pixels.
  expect(await width()).toBeCloseTo(unzoomed * 2.5, -1);
  // The enlarged picture is fetched in a larger size.
  expect((await closeUp).ok()).toBe(true);
  // A gesture that ends enlarged leaves it open; the next one brings it back, and one more shuts it.
  await pinch(touch, [250, 60]);
  // Here 2.5 × 60 / 250 = 0.6 is already smaller than the whole picture, and still the viewer
  // stays, because the gesture began enlarged. The next one begins unenlarged, and 180 / 250 =
  // 0.72 is enough to shut it.
  await expect(closeButton(page)).toHaveCount(1);
  await pinch(touch, [250, 180]);
  await expect(closeButton(page)).toHaveCount(0);
  await page.waitForTimeout(600);
  expect(await places(pictures)).toEqual(before);
});

test('a video goes on while it is pinched open and closed, and the next swipe stops it', async ({
  page,
}) => {
  await openFeedOf(page, ({ videos }) => videos.length > 0);
  const touch = await page.context().newCDPSession(page);
  const video = page.locator('video').first();
  await expect
    .poll(() => video.evaluate((one: HTMLVideoElement) => one.currentTime))
    .toBeGreaterThan(0);
  // The handle stays with this very element wherever it is moved in the page, while the locator
  // would look for the first video again each time.
  const element = await video.elementHandle();
  // A restart would load it anew.
  await video.evaluate((one) =>
    one.addEventListener('loadstart', () => one.setAttribute('data-restarted', 'yes')),
  );
  await pinch(touch, [100, 320]);
  await expect(closeButton(page)).toBeVisible();
  const isPaused = () => element?.evaluate((one) => (one as HTMLVideoElement).paused);
  await expect.poll(isPaused).toBe(false);
  const slider = page.getByRole('slider', { name: 'Position' });
  // The controls hide by themselves, on a busy machine before the mouse has come there.
  await expect(async () => {
    // A failed attempt may have left the button pressed, so each new one lets go first.
    await page.mouse.up();
    await page.mouse.click(100, 300);
    await slider.hover({ timeout: 1000 });
    await page.mouse.down();
    // Holding the slider pauses the film, and letting go resumes it.
    await expect.poll(isPaused, { timeout: 1000 }).toBe(true);
  }).toPass();
  // Until the controls no longer hide by themselves.
  await page.waitForTimeout(2200);
  await page.mouse.up();
  await expect.poll(isPaused).toBe(false);
  // The opacity belongs to the button's parent, which holds the controls and fades with them.
  await expect(page.getByRole('button', { name: 'Pause' }).locator('..')).toHaveCSS('opacity', '0');
  await page.mouse.click(100, 300);
  await closeButton(page).click();
  await expect(closeButton(page)).toHaveCount(0);
  await expect.poll(isPaused).toBe(false);
  // The mark is set by any load since the listener was added, so its absence covers opening,
  // seeking and closing together.
  expect(await element?.getAttribute('data-restarted')).toBeNull();

  await page.keyboard.press('ArrowDown');
  await expect.poll(isPaused).toBe(true);
});

test('a picture of an article opens under two fingers and under a tap', async ({ page }) => {
  // This replaces the demo member whom the step before each test signed in.
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name: 'Texts', exact: true }).click();
  const picture = page.getByRole('button', { name: 'Picture', exact: true });
  await picture.scrollIntoViewIfNeeded();
  const before = await picture.boundingBox();
  if (!before) throw new Error('The picture is nowhere.');
  const touch = await page.context().newCDPSession(page);
  const middle = { x: before.x + before.width / 2, y: before.y + before.height / 2 };
  // A growth of 1.1 comes first, as little as what opened nothing in a post. The second, 100 / 60
  // = 1.67, has to work even after such a small attempt.
  await pinch(touch, [100, 110], middle);
  await pinch(touch, [60, 100], middle);
  await expect(closeButton(page)).toBeVisible();
  await page.waitForTimeout(500);
  // Enlarged and brought back by the same fingers, it closes.
  await pinch(touch, [80, 200, 60]);
  await expect(closeButton(page)).toHaveCount(0);
  await expect.poll(() => picture.boundingBox()).toEqual(before);
  // Going back has to shut the viewer and stay on the page, since the next round clicks the same
  // picture again.
  for (const leave of [() => page.goBack(), () => page.keyboard.press('Escape')]) {
    await picture.click();
    await expect(closeButton(page)).toBeVisible();
    await leave();
    await expect(closeButton(page)).toHaveCount(0);
  }
  await restingPlace(picture);
  // One finger that starts on the picture must still scroll the page. The picture has to rise by
  // more than 60 of the 120 pixels, which leaves room for what the browser uses up before it
  // begins to scroll.
  await drag(touch, middle, -120);
  await expect.poll(async () => (await picture.boundingBox())?.y).toBeLessThan(before.y - 60);
});
