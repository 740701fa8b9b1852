/*
 * Checks how the pages of the style guide look and answer to the hand: themes, tooltips, sprites
 * at rest, pinching and reordering. The tests start signed in as staff and reach their page
 * through a button of the guide's index. Most of them measure something inside the browser, such
 * as a computed color, a count of changes in the document or the order of labels, and compare it
 * before and after a gesture. Gestures are built from single mouse or touch events, because their
 * distance and duration are what is being tested.
 */
import type { Page } from '@playwright/test';
import { expect, restingPlace, signIn, test } from './journey.ts';

test.beforeEach(({ page }) => signIn(page, 'staff'));

async function openGuide(page: Page, name: string) {
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name, exact: true }).click();
}

const backgroundOf = (page: Page) =>
  page.getByRole('button', { name: 'Next' }).evaluate((button) => {
    // The button's ancestors may be transparent, which computes to `rgba(0, 0, 0, 0)`, so this
    // climbs to the first one that paints something. If none does, the result is `undefined`.
    for (let view = button.parentElement; view; view = view.parentElement) {
      const { backgroundColor } = getComputedStyle(view);
      if (backgroundColor !== 'rgba(0, 0, 0, 0)') return backgroundColor;
    }
  });

test('another theme colors the open page at once and leaves it as it was', async ({ page }) => {
  await openGuide(page, 'Motion');
  // Moves the page away from the state in which it opens. If a change of theme built the page
  // anew, this step would be lost and the check for page 3 would fail.
  await page.getByRole('button', { name: 'Next' }).click();
  const before = await backgroundOf(page);

  for (const change of ['Plum', 'Light']) {
    await page.getByRole('button', { name: change, exact: true }).click();
    expect(await backgroundOf(page)).not.toBe(before);
    await expect(page.getByRole('img', { name: 'Page 3 of 5' })).toBeVisible();
  }
});

test('an emoji held still tells its name, a drag and a tap do not', async ({ page }) => {
  await openGuide(page, 'Pictures');
  const emoji = page.getByRole('button', { name: ':adawave:', exact: true });
  const name = page.getByRole('tooltip');
  await emoji.scrollIntoViewIfNeeded();
  const box = await emoji.boundingBox();
  if (!box) throw new Error('The emoji is nowhere.');

  const press = async (drift: number, time: number) => {
    await page.mouse.move(box.x + 10, box.y + 10);
    await page.mouse.down();
    await page.mouse.move(box.x + 10 + drift, box.y + 10);
    await page.waitForTimeout(time);
    await page.mouse.up();
  };
  // The first press is still but too short, the second long enough but 19 pixels off, so neither
  // may bring up the name. The third drifts by 5 pixels in 600 milliseconds and still counts as
  // held.
  await press(0, 100);
  await press(19, 700);
  await expect(name).toHaveCount(0);
  await press(5, 600);
  await expect(name).toHaveText(':adawave:');
});

/** How often something on the page is drawn differently within a second. */
const changesInASecond = (page: Page) =>
  page.evaluate(async () => {
    let changes = 0;
    // Counts single records, not drawn frames: one step of a sprite may add several. Changes to
    // the data of a text node are not observed.
    const observer = new MutationObserver((records) => {
      changes += records.length;
    });
    observer.observe(document.body, { subtree: true, attributes: true, childList: true });
    await new Promise((resolve) => setTimeout(resolve, 1000));
    observer.disconnect();
    return changes;
  });

test('sprites rest while nobody sees them, and for who wants less motion', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 500 });
  await openGuide(page, 'Motion');
  await expect(page.getByRole('heading', { name: 'Charge' })).toBeInViewport();
  // Shows that the observer does notice the sprites moving; otherwise the zeros below could also
  // come from a measurement that sees nothing.
  await expect.poll(() => changesInASecond(page)).toBeGreaterThan(5);

  await page.getByText('Not at the moment').scrollIntoViewIfNeeded();
  await expect(page.getByRole('heading', { name: 'Charge' })).not.toBeInViewport();
  await expect.poll(() => changesInASecond(page)).toBe(0);

  // The heading is brought back into view, so this time being out of sight cannot be the reason
  // for the rest.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.getByRole('heading', { name: 'Charge' }).scrollIntoViewIfNeeded();
  await expect.poll(() => changesInASecond(page)).toBe(0);
});

test('two fingers that spread over a picture in a text open it, small moves do not', async ({
  page,
}) => {
  await openGuide(page, 'Texts');
  const picture = page.getByRole('button', { name: 'Picture', exact: true });
  await picture.scrollIntoViewIfNeeded();
  const box = await picture.boundingBox();
  if (!box) throw new Error('The picture is nowhere.');

  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) => {
    const touchPoints = places.map((x, id) => ({ x: box.x + x, y: box.y + 50, id }));
    return session.send('Input.dispatchTouchEvent', { type, touchPoints });
  };
  // The fingers start 100 pixels apart, and the second moves away in steps of 5. `spread(15)` ends
  // at 115 apart and must do nothing, `spread(40)` ends at 140 and must open the picture.
  const spread = async (apart: number) => {
    await touch('touchStart', 50);
    await touch('touchStart', 50, 150);
    for (let more = 0; more <= apart; more += 5) await touch('touchMove', 50, 150 + more);
    await touch('touchEnd');
  };
  const close = page.getByRole('button', { name: 'Close', exact: true });
  await spread(15);
  await expect(close).toHaveCount(0);
  await spread(40);
  await close.click();
  await expect(close).toHaveCount(0);
});

test('every page of the style guide draws all of its views, under any theme', async ({ page }) => {
  const errors: string[] = [];
  page.on('pageerror', ({ message }) => errors.push(message));
  await page.goto('/dev/styleguide');
  // The guide's index is opened once; from then on each page is reached from the one before it.
  // Errors are gathered over the whole round and compared at the end, while the name given to
  // `expect` tells which page had too few headings.
  for (const name of ['Sections', 'People', 'Places', 'Games', 'Stickers']) {
    await page.getByRole('button', { name, exact: true }).click();
    for (const look of ['Sun', 'Light', 'App', 'Dark']) {
      await page.getByRole('button', { name: look, exact: true }).click();
    }
    expect(await page.getByRole('heading').count(), name).toBeGreaterThan(3);
    await expect(page.getByText('Something went wrong')).toHaveCount(0);
  }
  expect(errors).toEqual([]);
});

test('rows are put in another order by their handles, and with the arrow keys', async ({
  page,
}) => {
  await openGuide(page, 'Gestures');
  const handles = page.getByRole('button', { name: /^Move [A-Z]/ });
  // Reads the order from the labels in the document: `slice(5)` cuts off "Move " and leaves, for
  // example, "General".
  const order = () =>
    handles.evaluateAll((all) => all.map((handle) => handle.getAttribute('aria-label')?.slice(5)));
  expect(await order()).toEqual(['General', 'Fan art', 'Devlogs', 'Screenshots']);

  const drag = async (name: string, distance: number) => {
    const { x, y } = await restingPlace(page.getByRole('button', { name: `Move ${name}` }));
    await page.mouse.move(x + 16, y + 16);
    await page.mouse.down();
    await page.mouse.move(x + 16, y + 16 + distance / 2, { steps: 5 });
    await page.mouse.move(x + 16, y + 16 + distance, { steps: 5 });
    await page.mouse.up();
  };
  // Dragging 109 pixels down takes a row past two others, and 50 pixels up takes it back past one.
  // The order is polled, as it may change a moment after the mouse is released.
  await drag('General', 109);
  await expect.poll(order).toEqual(['Fan art', 'Devlogs', 'General', 'Screenshots']);
  // From the places that they have by now.
  await drag('General', -50);
  await expect.poll(order).toEqual(['Fan art', 'General', 'Devlogs', 'Screenshots']);
  await drag('Fan art', 109);
  await expect.poll(order).toEqual(['General', 'Devlogs', 'Fan art', 'Screenshots']);

  await page.getByRole('button', { name: 'Move Screenshots' }).press('ArrowUp');
  await expect.poll(order).toEqual(['General', 'Devlogs', 'Screenshots', 'Fan art']);
});
