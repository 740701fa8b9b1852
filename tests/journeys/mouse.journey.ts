/*
 * Checks that the app works with a mouse where a finger is expected: dragging feeds, rows and
 * menus, holding a message, cropping a picture and selecting words. The helpers press, move in
 * small steps and release, starting from the place that `restingPlace` gives for a view. What
 * matters in many of the checks is what must not happen as well, such as a button pressed by a
 * drag, a second dialog, or text selected by accident.
 */
import type { Locator, Page } from '@playwright/test';
import {
  expect,
  mainTab,
  pickPicture,
  restingPlace,
  signIn,
  siteRequests,
  startWriting,
  test,
} from './journey.ts';

// Replaces the project's settings for this file, so that the pages find neither a mobile browser
// nor a touch screen.
test.use({ isMobile: false, hasTouch: false });

async function drag(page: Page, [x, y]: [x: number, y: number], dx: number, dy: number) {
  await page.mouse.move(x, y);
  await page.mouse.down();
  // Ten steps send ten move events, so the page sees a movement and not one jump.
  await page.mouse.move(x + dx, y + dy, { steps: 10 });
  await page.mouse.up();
}

async function dragFrom(view: Locator, dx: number, dy: number) {
  const { x, y, width, height } = await restingPlace(view);
  await drag(view.page(), [x + width / 2, y + height / 2], dx, dy);
}

test('a mouse drags the feed, a row and the own menu, and presses nothing there', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/');
  const like = page.getByRole('button', { name: /^Like/ });
  await dragFrom(like.first(), 0, -400);
  const community = page.getByRole('button', { name: /^Moss Cult/ });
  await expect(community).toBeInViewport();
  // The drag began on a Like button, and releasing the mouse must not have pressed it. The two
  // locators are joined with `and`, so just Like buttons that are pressed would count.
  await expect(like.and(page.locator('[aria-pressed=true]'))).toHaveCount(0);

  const { x } = await restingPlace(community);
  await dragFrom(community, -120, 0);
  await expect.poll(async () => (await community.boundingBox())?.x).toBeLessThan(x - 20);
  // The row took the sideways drag for itself; had the tabs around it taken it too, another tab
  // would be selected.
  await expect(page.getByRole('tab', { name: 'For You' })).toHaveAttribute('aria-selected', 'true');

  await mainTab(page, /^Friends/).click();
  await expect(page.getByRole('button', { name: /@toadmin/ })).toBeVisible();
  await drag(page, [4, 300], 260, 0);
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByRole('button', { name: 'Settings' })).toBeInViewport({ ratio: 1 });
  // Nor does it hold the row on which it began.
  await page.waitForTimeout(600);
  await expect(dialog).toHaveCount(1);
});

/** Presses as a hand does: for a while, and never quite still. */
async function holdWithHand(view: Locator, time: number) {
  const { x, y, width, height } = await restingPlace(view);
  const { mouse } = view.page();
  await mouse.move(x + width / 2, y + height / 2);
  await mouse.down();
  // The pointer shifts by 0, 1 and 2 pixels in turn. A hold of 900 milliseconds makes 18 such
  // rounds and stays within 2 pixels of the middle, so it has to pass as a hold and not as a drag.
  for (let held = 0; held < time; held += 50) {
    await view.page().waitForTimeout(50);
    await mouse.move(x + width / 2 + ((held / 50) % 3), y + height / 2);
  }
  await mouse.up();
}

test('a mouse that is held and moved as by a hand opens, selects, pulls and cuts', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await signIn(page, 'demo');
  await page.goto('/');
  await mainTab(page, /^Friends/).click();
  await page.getByRole('button', { name: /^Frog facts/ }).click();
  const text = page.frameLocator('iframe').getByRole('textbox');
  const tools = page.getByRole('toolbar', { name: 'Text tools' });
  await startWriting(text);
  await page.keyboard.type('Seven frogs');
  await page.getByRole('button', { name: 'Send message' }).click();
  await page.keyboard.type('and one toad');
  await expect(tools).toBeVisible();
  await holdWithHand(page.getByText('Seven frogs', { exact: true }), 900);
  await expect(page.getByRole('button', { name: 'Edit Message' })).toBeVisible();

  // Its grip is in the middle, just above what it begins with.
  const { y } = await restingPlace(page.getByRole('dialog').getByText('Robin Ashby'));
  await drag(page, [640, y - 20], 60, 200);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await page.evaluate(() => String(getSelection()))).toBe('');

  // The tools come with the focus, and would move the words from under the mouse.
  await expect(tools).toHaveCount(0);
  const words = await restingPlace(page.locator('iframe'));
  const start = [words.x + 18, words.y + words.height / 2] as const;
  await page.mouse.move(...start);
  await page.mouse.down();
  // Resting before the move makes this look like the start of a long press, yet it has to select
  // text. That all the words were selected shows when one Delete empties the field.
  await page.waitForTimeout(500);
  await page.mouse.move(start[0] + 150, start[1], { steps: 10 });
  await page.mouse.up();
  await expect(tools).toBeVisible();
  await page.keyboard.press('Delete');
  await expect(text).toHaveText('');

  // As low as an enlarged one; a phone that is held so takes no text.
  await page.setViewportSize({ width: 731, height: 371 });
  await text.click();
  await page.keyboard.type('Low');
  await page.getByRole('button', { name: 'Send message' }).click();
  await expect(page.getByText('Low', { exact: true })).toBeVisible();
  await page.setViewportSize({ width: 1280, height: 800 });

  await page.goto('/settings/profile');
  await pickPicture(page, () => page.getByRole('button', { name: 'Upload a picture' }).click());
  await page.getByRole('button', { name: 'Crop the picture' }).click();
  const done = page.getByRole('button', { name: 'Crop', exact: true });
  await expect(done).toBeEnabled();
  await page.mouse.move(640, 400);
  await page.mouse.wheel(0, -200);
  // Seeing the button disabled proves that the wheel has reached the picture before the drag
  // begins. The drag must leave it enabled again.
  await expect(done).toBeDisabled();
  await drag(page, [640, 400], 0, -60);
  await expect(done).toBeEnabled();
  await done.click();
  // As high as its frame, it could not be moved up before it was enlarged.
  const crops = async () =>
    (await siteRequests(page)).flatMap(({ body }) => (body as { crop?: { y: number } }).crop ?? []);
  // Bodies without a `crop` add nothing to the list, so this waits for the one request that
  // carries the crop.
  await expect.poll(crops).toHaveLength(1);
  expect((await crops())[0]?.y).toBeGreaterThan(0);
});

test('a double click selects the word that it is on, and none of a page that it opens', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/settings');
  const click = async (view: Locator, clickCount: 1 | 2) => {
    const { x, y, height } = await restingPlace(view);
    await page.mouse.move(x + 20, y + height / 2);
    // `clickCount` becomes the `detail` of the events, by which the browser tells a double click.
    // It can therefore send the second click of a pair to another view than the first.
    await page.mouse.down({ clickCount });
    await page.mouse.up({ clickCount });
  };
  const selected = () => page.evaluate(() => String(getSelection()).trim());
  const words = page.getByText('Allow shouts?');
  // The first click opens the page, and the second of the pair lands on words that were not there
  // before. No word may be selected, while a full double click on the same words selects the first
  // one.
  await click(page.getByRole('button', { name: 'Privacy', exact: true }), 1);
  await click(words, 2);
  expect(await selected()).toBe('');
  await click(words, 1);
  await click(words, 2);
  expect(await selected()).toBe('Allow');

  await page.goto('/search');
  const field = page.getByRole('textbox');
  await field.fill('seven frogs');
  await click(field, 1);
  await click(field, 2);
  expect(await selected()).toBe('seven');

  // The first click may also take away what lies over an input.
  await page.goto('/settings/profile');
  await page.getByRole('textbox', { name: 'Username' }).fill('frog');
  const name = page.getByRole('textbox', { name: 'Display Name' });
  // Measured while nothing covers the field yet. The first click then lands at that spot but
  // closes the question, and the second, sent as part of a double click, has to reach the field
  // beneath and give it the focus.
  const { x, y } = await restingPlace(name);
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  const question = page.getByText('Are you sure you want to discard your unsaved changes?');
  await restingPlace(question);
  await page.mouse.click(x + 20, y + 20);
  await expect(question).toHaveCount(0);
  await page.mouse.move(x + 20, y + 20);
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  await expect(name).toBeFocused();
});
