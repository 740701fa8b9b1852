/*
 * Uses the app with the keyboard and checks where the focus goes. `goTo` presses Tab until a
 * control is reached and `press` then sends a key to whatever has the focus, so a control that Tab
 * can't reach fails the test. Pointer clicks are used where the way to a page isn't what is being
 * tested. The tests also check that keys don't reach pages lying behind, and that the focus
 * survives sending, closing a menu and waiting for an answer.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, holdAnswers, mainTab, signIn, startWriting, test, textInView } from './journey.ts';

// Holds for the whole file: the pages open as on a device without touch.
test.use({ isMobile: false, hasTouch: false });

/**
 * Takes no first or last match by itself. Playwright refuses to act on several matches, so callers
 * add `first()` where more than one is expected.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });

/**
 * True if any of the matches has the focus. For text inside a frame, the document's active element
 * is the frame itself, so callers pass the `iframe` and not the text box.
 */
const hasFocus = (target: Locator) =>
  target.evaluateAll((all) => all.includes(document.activeElement as HTMLElement));

/** Presses Tab until the focus is where it is wanted. */
async function goTo(page: Page, target: Locator, { back = false } = {}) {
  // `hasFocus` looks once and doesn't wait, so the target has to be there before the first Tab.
  await expect(target.first()).toBeVisible();
  for (let steps = 0; steps < 140; steps++) {
    // Checked before each key, so a target that already has the focus costs no Tab.
    if (await hasFocus(target)) return;
    await page.keyboard.press(back ? 'Shift+Tab' : 'Tab');
  }
  throw new Error(`Tab does not lead to ${target}.`);
}

async function press(page: Page, target: Locator, key = 'Enter') {
  await goTo(page, target);
  // Sent to the page and not to the target, so it lands where a person's key would.
  await page.keyboard.press(key);
}

test('who has only a keyboard signs in, comments with an emoji and a picture, and changes a setting', async ({
  page,
}) => {
  await page.goto('/');
  await press(page, button(page, 'Log in'));
  await goTo(page, page.getByLabel('Username'));
  // A phone's keyboard adds the blank.
  await page.keyboard.type('demo ');
  await page.keyboard.press('Tab');
  await page.keyboard.type('demo-pass');
  await page.keyboard.press('Enter');

  await press(page, button(page, /^Comments/).first());
  await press(page, button(page, 'Leave a comment'));
  const text = page.locator('iframe');
  const words = page.frameLocator('iframe').getByRole('textbox');
  await expect(words).toBeVisible();
  await goTo(page, text);
  // Tab reaches the frame, and the text box inside has to take the focus from there, or the typing
  // below would be lost.
  await expect(words).toBeFocused();
  await page.keyboard.type('By hand');
  await press(page, button(page, 'Add an emoji'));
  await press(page, button(page, /^:/).first());
  await expect(words.getByRole('img')).toHaveCount(1);
  await expect.poll(() => hasFocus(text)).toBe(true);
  // The wait starts before the key is pressed; afterwards the event could already have passed.
  const choice = page.waitForEvent('filechooser');
  await press(page, button(page, 'Add an image'), 'Space');
  await (await choice).setFiles('demo-site/media/files/desk/gull-trouble.webp');
  await press(page, button(page, '1 Confirm'));
  // The emoji is an image too, so the picture makes two.
  await expect(words.getByRole('img')).toHaveCount(2);
  // The button comes before the editor in the order of Tab, so the way leads backwards.
  await goTo(page, button(page, 'Post'), { back: true });
  await page.keyboard.press('Enter');
  const comment = page.getByRole('dialog').getByText('By hand');
  await expect(comment).toBeVisible();

  await page.keyboard.press('Escape');
  await press(page, button(page, /^Open menu/));
  await press(page, button(page, 'Settings'));
  await press(page, button(page, 'System Preferences'));
  const autoplay = page.getByRole('switch', { name: 'Autoplay videos' });
  await expect(autoplay).toBeChecked();
  await press(page, autoplay, 'Space');
  await expect(autoplay).not.toBeChecked();
  await page.reload();
  await expect(autoplay).not.toBeChecked();
});

test('keys reach what one sees, and nothing behind it', async ({ page }) => {
  await signIn(page, 'staff');
  await page.goto('/');
  await button(page, /^Comments/)
    .first()
    .waitFor();
  // Kept to compare with later: neither Alt with an arrow nor PageDown on another tab may move the
  // feed.
  const first = await textInView(page);
  await page.keyboard.press('Alt+ArrowDown');
  await mainTab(page, 'Discover').click();
  await expect(page.getByRole('heading', { name: 'Creators' })).toBeVisible();
  await page.keyboard.press('PageDown');
  await mainTab(page, 'Home').click();
  await expect(button(page, /^Comments/).first()).toBeVisible();
  expect(await textInView(page)).toBe(first);
  // On the feed itself the same key does turn to another post, which shows that the check above
  // could have failed.
  await page.keyboard.press('PageDown');
  await expect.poll(() => textInView(page)).not.toBe(first);

  await page.goto('/dev/styleguide');
  await button(page, 'Gestures').click();
  const region = button(page, 'Tap here');
  for (const key of ['Enter', 'Space']) {
    // A click near the corner gives a place of a single digit, such as 3 %, while a key counts as
    // a tap in the middle. Clicking again in each round changes the text, so the second key can't
    // pass on what the first one left.
    await region.click({ position: { x: 5, y: 5 } });
    await expect(region).toHaveText(/One tap at [0-9] %/);
    await region.press(key);
    await expect(region).toHaveText('One tap at 50 %, 50 %');
  }
});

test('who sends a message by key goes on writing', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await mainTab(page, 'Friends').click();
  await button(page, /^Frog facts/).click();
  const text = page.frameLocator('iframe').getByRole('textbox');
  await startWriting(text);
  await page.keyboard.type('One');
  await press(page, button(page, 'Send message'));
  await expect(page.getByRole('article', { name: /: One$/ })).toBeVisible();
  // Enter was pressed on the send button, yet the focus has to return to the editor, so that 'Two'
  // can be typed without another click.
  await expect(text).toBeFocused();
  await page.keyboard.type('Two');
  await expect(text).toHaveText('Two');
  await page.keyboard.type(' for @maxim');
  await press(page, button(page, 'Mention maximilienne'));
  await expect(text).toBeFocused();
  await expect(text).toHaveText('Two for @maximilienne ');

  // Every message has its menu, also one that shows no face.
  const first = page.getByRole('article', { name: /: One$/ });
  // Shift+F10 is the usual key for a context menu. The button named "actions" leads to the same
  // menu further down.
  await press(page, first, 'Shift+F10');
  await expect(button(page, 'Edit Message')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(first).toBeFocused();
  await press(page, first.getByRole('button', { name: /, actions$/ }));
  await expect(button(page, 'Edit Message')).toBeVisible();
  await page.keyboard.press('Escape');

  await press(page, button(page, 'Chat settings'));
  // The page with the messages lies below, where roles find nothing.
  const messages = page.locator('[role=article]');
  // Makes sure that the messages are still in the document; without them, the count of 0 below
  // would prove nothing.
  await expect(messages.first()).toBeAttached();
  for (let steps = 0; steps < 20; steps++) {
    await page.keyboard.press('Tab');
    await expect(messages.and(page.locator(':focus-within'))).toHaveCount(0);
  }
});

test('keys scroll a page at once, Escape stays on it, and a busy button keeps the focus', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await mainTab(page, 'Friends').click();
  const filter = page.getByRole('textbox', { name: 'Filter...' });
  await filter.fill('frog');
  await filter.press('Escape');
  // Another key after Escape, so that a late effect of either would show in the filter or the
  // current tab.
  await page.keyboard.press('Tab');
  await expect(filter).toHaveValue('frog');
  await expect(mainTab(page, 'Friends')).toHaveAttribute('aria-current', 'page');

  await page.goto('/@sable');
  const follow = button(page, /^Follow(ing, unfollow)? Sable/);
  await expect(follow).toBeInViewport();
  await page.keyboard.press('Tab');
  await expect(button(page, 'Back')).toBeFocused();
  // End has to scroll the page though no click has gone into it before.
  await page.keyboard.press('End');
  await expect(follow).not.toBeInViewport();
  await expect(async () => {
    // In the last frame of a scroll, Chromium ignores it.
    await page.keyboard.press('Home');
    await expect(follow).toBeInViewport({ timeout: 1000 });
  }).toPass();

  // With the answer held, the button stays busy long enough to be looked at.
  let answer = await holdAnswers(page, 'follow');
  await goTo(page, follow);
  await page.keyboard.down('Enter');
  await expect(follow).toBeDisabled();
  answer();
  await expect(follow).toBeEnabled();
  // Browsers may drop the focus from a button that gets disabled, so it is checked again after the
  // wait.
  await expect(follow).toBeFocused();
  await page.unrouteAll();
  // A hold that was let go lets all later answers through, so the next press needs a new one.
  answer = await holdAnswers(page, 'follow');
  // Still held, the key doesn't press it again.
  await page.keyboard.down('Enter');
  // A second `down` without an `up` counts as a repeat of the key. The button stays enabled, and
  // just a fresh press after the release sends another request.
  await expect(follow).toBeEnabled();
  await page.keyboard.up('Enter');
  await page.keyboard.press('Enter');
  await expect(follow).toBeDisabled();
  await page.keyboard.press('Tab');
  await expect(button(page, 'About')).toBeFocused();
  answer();
  await expect(follow).toBeEnabled();
  // Whoever has moved on while the button was busy isn't pulled back to it when the answer comes.
  await expect(button(page, 'About')).toBeFocused();
});
