/*
 * Checks the frame around the pages: the main tabs, the menu, the history behind Back, notices,
 * and what is said without a connection. Most tests sign in, open the home page and wait for
 * something on it before they act, since several then cut or alter the network and depend on what
 * has already loaded. Where a late change could undo a result, the test looks a second time after
 * a wait.
 */
import { type Account, expect, faults, signIn, mainTab as tab, test } from './journey.ts';

type Page = import('@playwright/test').Page;

/**
 * Waits for the Home tab, so that callers start with the frame already drawn.
 */
async function openAs(page: Page, account: Account = 'demo') {
  await signIn(page, account);
  await page.goto('/');
  await expect(tab(page, 'Home')).toBeVisible();
}

/**
 * Returns the promise of the expectation; a caller that does not await it checks nothing.
 */
const isSelected = (page: Page, name: string) =>
  expect(tab(page, name)).toHaveAttribute('aria-current', 'page');

test('Back leads to the home tab, to the first feed, and only after a warning out', async ({
  page,
}) => {
  await openAs(page);
  await page.getByRole('tab', { name: 'Following' }).click();
  await tab(page, 'Friends').click();
  await isSelected(page, 'Friends');
  const back = () => page.goBack();
  // Each Back undoes one layer: first the Friends tab, with the chosen feed kept, then the feed,
  // and the third shows the warning instead of leaving.
  await back();
  await isSelected(page, 'Home');
  await expect(page.getByRole('tab', { name: 'Following' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await back();
  await expect(page.getByRole('tab', { name: 'For You' })).toHaveAttribute('aria-selected', 'true');
  await back();
  await expect(page.getByText('Press back again to close app')).toBeVisible();
  // Waits until the warning has gone by itself, without another press.
  await expect(page.getByText('Press back again to close app')).toBeHidden();
});

test('the own menu opens from the left, leads on, and Back closes it first', async ({ page }) => {
  await openAs(page, 'staff');
  await page.getByRole('button', { name: 'Open menu' }).click();
  const menu = page.getByRole('dialog', { name: 'Your menu' });
  await expect(menu.getByRole('button', { name: 'Dev config' })).toBeVisible();
  // One Tab from the opened menu must reach an entry inside it and not the page behind.
  await page.keyboard.press('Tab');
  await expect(menu.getByRole('button', { name: 'Light mode' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(menu).toHaveCount(0);
  // The focus has to return to the button that opened the menu, or a keyboard user would lose
  // their place.
  await expect(page.getByRole('button', { name: 'Open menu' })).toBeFocused();

  await page.getByRole('button', { name: 'Open menu' }).click();
  await menu.getByRole('button', { name: 'Settings' }).click();
  await expect(page).toHaveURL(/\/settings$/);
  await page.reload();
  await expect(page.getByRole('button', { name: /back/i })).toBeVisible();
  // The address is checked again once the network is quiet, as a late redirect after the reload
  // would otherwise go unseen.
  await page.waitForLoadState('networkidle');
  await expect(page).toHaveURL(/\/settings$/);
  await page.goBack();
  await expect(tab(page, 'Home')).toBeVisible();
  await expect(page).toHaveURL(/\/$/);
  await page.goForward();
  await expect(page).toHaveURL(/\/settings$/);
});

test('a tab that was left is the same when one comes back', async ({ page }) => {
  await openAs(page);
  const like = page.getByRole('button', { name: /^Like/ }).first();
  await expect(like).toBeVisible();
  // A handle stays with this one element, while the locator would also find a newly drawn button.
  // If the tab were built again, the old element would no longer be visible and the last check
  // would fail.
  const drawn = await like.elementHandle();
  await tab(page, 'Friends').click();
  await expect(like).toBeHidden();
  await tab(page, 'Home').click();
  await expect(like).toBeVisible();
  expect(await drawn?.isVisible()).toBe(true);
});

test('a page first opened offline says so, and comes with the connection or another tap', async ({
  page,
  context,
}) => {
  await signIn(page, 'demo');
  await page.goto('/');
  // The feed must be drawn before the connection is cut, or the failure would be that of the first
  // load.
  await expect(page.getByRole('button', { name: /^Like/ }).first()).toBeVisible();
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Place a sticker' }).first().click();
  await expect(page.getByText('Something went wrong. Check your connection')).toBeVisible();
  await tab(page, /^Friends/).click();
  await expect(page.getByText('You appear to be offline.')).toBeVisible();
  // Nothing is pressed between this and the next check, so the page has to load by itself when the
  // connection returns.
  await context.setOffline(false);
  await expect(page.getByText('Chats', { exact: true })).toBeVisible();

  await tab(page, 'Home').click();
  await context.setOffline(true);
  await page.getByRole('button', { name: /^Open menu/ }).click();
  const trophies = page.getByRole('button', { name: /^Trophies/ });
  // The menu itself opens offline; only the trophies are missing until the connection is back.
  await expect(page.getByRole('button', { name: 'Quests' })).toBeVisible();
  await expect(trophies).toHaveCount(0);
  await context.setOffline(false);
  await expect(trophies).toBeVisible();
  await page.keyboard.press('Escape');

  // This time the connection holds and the site fails once, so nothing would start a new attempt
  // except the second tap on the tab.
  await faults(page, { match: 'activity/activity', status: 500, times: 1 });
  const following = page.getByRole('tab', { name: /^Following/ });
  await following.click();
  const error = page.getByText('Something went wrong.').last();
  await expect(error).toBeInViewport();
  await following.click();
  await expect(error).not.toBeInViewport();
});

test('a tap says so where a network answers code with a page of its own', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  const comments = page.getByRole('button', { name: 'Comments' }).first();
  await expect(comments).toBeVisible();
  const body = '<!-- Welcome to the hotel. Please sign in. -->';
  // The answer has status 200 and arrives in full. Only its content is not code, so a check for a
  // failed request would not notice it.
  await page.route('**/*.js', (route) => route.fulfill({ contentType: 'text/html', body }));
  await comments.click();
  await expect(page.getByText('Something went wrong. Check your connection')).toBeVisible();
  await page.unroute('**/*.js');
  // The same press has to work now, so the failed load must not be remembered.
  await comments.click();
  await expect(page.getByRole('dialog')).toBeVisible();
});

test('a link in the address bar opens its page over the main one', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/@sable');
  await expect(page.getByRole('heading', { name: 'Sable Nakamura' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Sable Nakamura' })).toBeVisible();
  await expect(page).toHaveURL(/\/@sable$/);
  // The profile was opened by address with no step through the home page, yet Back must find the
  // main page beneath it.
  await page.goBack();
  await expect(tab(page, 'Home')).toBeVisible();
});

test('notices look in from the edge, let touches pass beside them, and go', async ({ page }) => {
  const sticker = { id: 1, img_url: '/media/none.webp' };
  const mastery = (progress: number) => ({
    type: 'sticker-mastery-progress',
    data: { sticker, progress, max: 4 },
  });
  // The notices travel as actions beside an empty payload in the shell's answer, so this has to be
  // set before the page loads.
  const answerWith = (...actions: object[]) =>
    faults(page, { match: '/web/dash/shell', status: 200, body: { payload: {}, actions } });
  await signIn(page, 'demo');
  await answerWith(mastery(1), mastery(2), mastery(4));
  await page.goto('/');
  const notices = page.getByRole('status').filter({ hasText: /master/ });
  await expect(notices).toHaveCount(3);

  // Pressed while three notices are up, which shows that the page beneath can still be reached.
  await page.getByRole('tab', { name: 'Following' }).click();
  await expect(page.getByRole('tab', { name: 'Following' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  // The left edge of the first notice. Past 250 pixels it only looks in from the right, and below
  // 80 it has come out. Without a box it gives 0, which keeps the first poll waiting.
  const left = async () => (await notices.first().boundingBox())?.x ?? 0;
  await expect.poll(left).toBeGreaterThan(250);
  // Looks 50 pixels left of the card and 20 below its top. What lies there must not belong to the
  // card's parent, which would otherwise catch touches meant for the page.
  const liesBeside = notices.first().evaluate((card) => {
    const { left, top } = card.getBoundingClientRect();
    return card.parentElement?.contains(document.elementFromPoint(left - 50, top + 20));
  });
  expect(await liesBeside).toBe(false);
  // Pressed near its left corner, because the middle of the button, where a click goes otherwise,
  // may lie beyond the edge.
  await notices
    .first()
    .getByRole('button')
    .click({ position: { x: 20, y: 20 } });
  await expect.poll(left).toBeLessThan(80);
  await page.getByRole('button', { name: 'Dismiss all' }).click();
  await expect(notices).toHaveCount(0);

  await answerWith(mastery(3));
  await page.reload();
  await expect(notices).toHaveCount(1);
  // After six seconds the notice must still stand, and then go without a press.
  await page.waitForTimeout(6000);
  await expect(notices).toHaveCount(1);
  await expect(notices).toHaveCount(0);
});
