/*
 * Checks how pictures behave when people change them and when the network fails. The first tests
 * upload, crop and remove an avatar or a header, and compare what is shown or sent before and
 * after, also when the site drops or refuses a request. The last two abort pictures and expect
 * them to come back, once after a lost connection and once when people return to a page. Each test
 * starts signed in, as the hook does this before any page is opened.
 */
import type { Page } from '@playwright/test';
import { expect, faults, mainTab, pickPicture, signIn, siteRequests, test } from './journey.ts';

test.beforeEach(({ page }) => signIn(page, 'demo'));

/**
 * Requests without a crop add nothing, since `flatMap` flattens the empty list away. The rest keep
 * the order in which the site lists them.
 */
const crops = async (page: Page) =>
  (await siteRequests(page)).flatMap(({ body }) => (body as { crop?: object }).crop ?? []);

/** Drags the picture behind the frame, and takes what the frame shows then. */
async function crop(page: Page, by: number) {
  const done = page.getByRole('button', { name: 'Crop', exact: true });
  await expect(done).toBeEnabled();
  await page.mouse.move(200, 400);
  await page.mouse.down();
  // With -150 the pointer goes from 200 to 50 in four moves. The button is checked before the
  // mouse is let go, because it is disabled just while the picture is being dragged.
  await page.mouse.move(200 + by, 400, { steps: 4 });
  await expect(done).toBeDisabled();
  await page.mouse.up();
  await expect(done).toBeEnabled();
  await done.click();
}

test('an avatar is replaced, cut, cut again and removed, wherever it is shown', async ({
  page,
}) => {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name: 'Media', exact: true }).click();
  const form = (name: string) => page.getByRole('button', { name }).first();
  // Gives back the expectation and not a result, so the caller adds the matcher and awaits that.
  const shown = (file: string) => expect(page.locator(`img[src*="${file}"]`));
  await pickPicture(page, () => form('Upload a picture').click());
  // In the form, on the banner below it, and on the main page behind.
  await shown('/uploads/').toHaveCount(3);

  await form('Crop the picture').click();
  await crop(page, -150);
  await shown('/cut-').toHaveCount(3);
  // It opens on what was cut out before, and is moved on from there.
  await form('Crop the picture').click();
  await crop(page, 60);
  // The second crop may still be on its way when the frame closes, hence the poll.
  await expect.poll(() => crops(page)).toHaveLength(2);
  const [first, second] = (await crops(page)) as { x: number; x2: number }[];
  // The first drag goes 150 to the left, which moves the cut to the right; the second goes 60
  // back, which leaves 90. So the second `x` lies between 0 and the first. Without a first `x` the
  // two checks contradict each other, and the test fails.
  expect(second?.x).toBeLessThan(first?.x ?? 0);
  expect(second?.x).toBeGreaterThan(0);

  await form('Remove the picture').click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await shown('/cut-').toHaveCount(0);
});

test('a header stays as it was when an upload breaks off or a crop is refused', async ({
  page,
}) => {
  await page.goto('/settings/profile/header');
  // Leaves out images whose alternative text speaks of a crop, so that `picture` stays the header
  // itself.
  const picture = page.locator('img[src*="-header"]:not([alt*=crop])');
  const before = await picture.getAttribute('src');
  await expect(page.getByRole('button', { name: 'Upload a picture' })).toBeVisible();
  await faults(page, { match: 'header/save', status: 0 });
  await pickPicture(page, () => page.getByRole('button', { name: 'Upload a picture' }).click());
  await expect(page.getByText('Something went wrong. Check your connection')).toBeVisible();

  // Here the request gets through with status 200, and the refusal stands in the payload: another
  // way to fail than the dropped connection above.
  const refused = { payload: { success: false, errors: { crop: true } } };
  await faults(page, { match: 'header/save', status: 200, body: refused });
  await page.getByRole('button', { name: 'Crop the picture' }).click();
  await crop(page, -20);
  await expect(page.getByText('There was an issue with your crop information.')).toBeVisible();
  expect(await picture.getAttribute('src')).toBe(before);

  await faults(page);
  await page.getByRole('button', { name: 'Remove the picture' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(picture).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Upload a picture' })).toBeVisible();
});

test('pictures that a lost connection kept back come with the next one', async ({
  page,
  context,
}) => {
  // Bound to the start of the address, so `data:` and `blob:` pictures are left alone.
  const isPicture = /^http.*\.(png|webp|jpg)/;
  const missing = page.getByRole('img', { name: 'Missing image' });
  // A browser draws a frame around nothing for a picture that can't be had.
  const unseen = (width: number) =>
    page
      .locator('img')
      .evaluateAll(
        (images, width) =>
          (images as HTMLImageElement[]).filter((i) => i.complete && i.naturalWidth === width)
            .length,
        width,
      );
  await page.route(isPicture, (route) => route.abort());
  await page.goto('/shop');
  await expect(missing.first()).toBeVisible();
  // A loaded image one pixel wide stands where a picture is missing. A width of 0 is one that the
  // browser itself gave up on, and would draw as broken.
  await expect.poll(() => unseen(1)).toBeGreaterThan(0);
  await expect.poll(() => unseen(0)).toBe(0);

  // Pictures are let through before the connection changes, so that the attempt set off by its
  // return can succeed.
  await page.unroute(isPicture);
  await context.setOffline(true);
  await page.waitForTimeout(500);
  await context.setOffline(false);
  await expect(missing).toHaveCount(0);
  await expect.poll(() => unseen(1)).toBe(0);
  await expect.poll(() => unseen(0)).toBe(0);
});

test('pictures that a weak connection lost are there when people come back to them', async ({
  page,
}) => {
  await page.route('**/media/**', (route) => route.abort());
  await page.goto('/');
  await mainTab(page, 'Discover').click();
  const missing = page.getByRole('img', { name: 'Missing image' });
  // Attached is enough, as the first missing picture may lie outside the view.
  await expect(missing.first()).toBeAttached();
  await page.unroute('**/media/**');
  // No change of the connection helps here: leaving the page and coming back has to be enough.
  await mainTab(page, 'Home').click();
  await mainTab(page, 'Discover').click();
  await expect(missing).toHaveCount(0);
});
