import type { Page } from '@playwright/test';
import {
  expect,
  faults,
  mainTab,
  type SiteRequest,
  signIn,
  siteRequests,
  test,
} from './journey.ts';

const resultTab = (page: Page, name: string) =>
  page.getByRole('tab', { name: new RegExp(`^${name}`) });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

async function searchFor(page: Page, text: string) {
  await page.getByLabel('Search...').fill(text);
  await page.keyboard.press('Enter');
}

const searches = async (page: Page): Promise<SiteRequest[]> =>
  (await siteRequests(page)).filter(({ path }) => path.includes('/mobile/search'));

test('a new search takes the place of one that is still on its way', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/search');
  await expect(page.getByText('Search for your favorite')).toBeVisible();

  await faults(page, { match: 'search', delayMs: 2500 });
  await searchFor(page, 'pixel');
  await resultTab(page, 'Communities').click();
  await faults(page);
  await searchFor(page, '  moss ');
  await expect(resultTab(page, 'Communities')).toHaveAccessibleName('Communities, 1');
  await resultTab(page, 'Communities').click();
  await expect(button(page, /^Moss Cult/)).toBeVisible();
  // Long enough for everything that the first search still waited for.
  await page.waitForTimeout(3000);
  await expect(button(page, /^Pixel Art/)).toHaveCount(0);
  await resultTab(page, 'Realms').click();
  await expect(page.getByText("We couldn't find any realms")).toBeVisible();
  await resultTab(page, 'Top').click();
  await expect(button(page, /moss/i).first()).toBeVisible();
  await expect(button(page, 'Pixel Art')).toHaveCount(0);
});

test('tabs that are opened in a hurry are read once, and go on where they were', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/search?query=jam');
  const tabs = ['Realms', 'Users', 'Communities', 'Games', 'Top', 'Communities', 'Users', 'Games'];
  for (const name of tabs) await resultTab(page, name).click();
  await expect(button(page, /^Soup Opera/)).toBeVisible();
  await page.waitForLoadState('networkidle');
  const asked = (await searches(page)).map(({ body }) =>
    JSON.stringify((body as { _fields: object })._fields),
  );
  expect(new Set(asked).size).toBe(asked.length);

  // The next page of the games comes as one scrolls.
  await page.mouse.move(200, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 2000);
    await expect(button(page, /^Haunted Kazoo/)).toBeInViewport({ timeout: 200 });
  }).toPass();
  await resultTab(page, 'Top').click();
  await resultTab(page, 'Games').click();
  await expect(button(page, /^Haunted Kazoo/)).toBeInViewport();
});

test('a kind that can not be read offers to try again while the others stay', async ({ page }) => {
  await signIn(page, 'demo');
  await faults(page, { match: '/mobile/search', status: 500 });
  await page.goto('/search?query=moss');
  await expect(button(page, /moss/i).first()).toBeVisible();
  await expect(page.getByText("Couldn't load realms.")).toBeVisible();
  await resultTab(page, 'Communities').click();
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(retry).toBeVisible();
  await faults(page);
  await retry.click();
  await expect(button(page, /^Moss Cult/)).toBeVisible();

  await faults(page, { match: 'fetch/search', status: 500 });
  await searchFor(page, 'space');
  await expect(button(page, 'Space')).toBeVisible();
  await expect(retry).toBeVisible();
  await faults(page);
  await retry.click();
  await expect(heading(page, 'Posts')).toBeVisible();
  await expect(button(page, 'Space')).toBeVisible();
});

test('a result opens its feed, and Back leads to the grid where it was', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/search?query=a');
  const tiles = page.getByRole('button', { name: /^[^,]+: / });
  await expect(tiles.nth(9)).toBeAttached();
  await tiles.nth(9).scrollIntoViewIfNeeded();
  const tile = tiles.nth(9);
  const name = await tile.getAttribute('aria-label');
  await tile.click();
  const post = page.getByRole('toolbar', { name: 'Post' });
  await expect(post.first()).toBeInViewport();
  await expect(page.getByRole('heading', { name: 'Search results Posts' })).toBeVisible();
  for (let i = 0; i < 2; i++) {
    await page.keyboard.press('ArrowDown');
    await page.waitForTimeout(400);
  }
  await page.goBack();
  await expect(page.getByRole('button', { name: name ?? '', exact: true })).toBeInViewport();
});

test('a hashtag leads to its search', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/search?query=%23pixelart');
  await button(page, /#pixelart/)
    .first()
    .click();
  const tag = page.getByRole('link', { name: '#pixelart' }).first();
  await expect(tag).toBeVisible();
  await tag.click();
  await expect(page.getByLabel('Search...').last()).toHaveValue('#pixelart');
});

test('a realm that is followed comes first on Discover, and offline all stays as it was', async ({
  page,
  context,
}) => {
  await signIn(page, 'demo');
  const data = { _fields: { realms: { perPage: 24 } } };
  const answer = await page.request.post('/site-api/mobile/galaxy', { data });
  const realms: { name: string; is_following: boolean }[] = (await answer.json()).payload.realms;
  const names = realms.map(({ name }) => name);
  const unknown = realms.slice(3).filter((realm) => !realm.is_following);
  const [one = '', other = ''] = unknown.map(({ name }) => name);
  const cards = button(page, new RegExp(`^(${names.join('|')})$`));
  const expectRealms = (expected: string[]) =>
    expect(async () => {
      const labels = cards.evaluateAll((list) => list.map((card) => card.ariaLabel));
      expect(await labels).toEqual(expected);
    }).toPass();

  await page.goto('/');
  await mainTab(page, 'Discover').click();
  await expectRealms(names);
  await button(page, one).click();
  await button(page, `Follow ${one}`).click();
  await expect(button(page, `Following, unfollow ${one}`)).toBeEnabled();
  await page.goBack();
  const after = [one, ...names.filter((name) => name !== one)];
  await expectRealms(after);

  await button(page, other).click();
  const follow = button(page, `Follow ${other}`);
  await expect(follow).toBeVisible();
  await page.waitForLoadState('networkidle');
  await context.setOffline(true);
  await follow.click();
  await expect(page.getByRole('alert').last()).toBeVisible();
  await expect(follow).toBeEnabled();
  await page.goBack();
  await expectRealms(after);
});

test('Discover stays as it was left, and a second tap on its tab refreshes it', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/');
  const tab = mainTab(page, 'Discover');
  await tab.click();
  const realms = heading(page, 'Realms');
  await realms.scrollIntoViewIfNeeded();
  await page.waitForLoadState('networkidle');
  const asked = async () =>
    (await siteRequests(page)).filter(({ path }) => path.includes('galaxy')).length;
  await mainTab(page, 'Home').click();
  await expect(realms).toBeHidden();
  await tab.click();
  await expect(realms).toBeInViewport();
  expect(await asked()).toBe(1);
  await tab.click();
  await expect(heading(page, 'Creators')).toBeInViewport();
  await expect.poll(asked).toBe(2);
});

test('a link to a realm that is unknown says so', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/realm/no-such-realm');
  await expect(page.getByText("Couldn't find what you were looking for.")).toBeVisible();
});

test('a realm leads back to its top, and to a post that belongs there', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/realm/space');
  const follow = button(page, /^(Follow|Following, unfollow) Space$/);
  await expect(follow).toBeVisible();
  await page.mouse.move(200, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 600);
    await expect(heading(page, 'Space')).toBeVisible({ timeout: 200 });
  }).toPass();
  await expect(follow).not.toBeInViewport();
  await heading(page, 'Space').click();
  await expect(follow).toBeInViewport();

  await button(page, 'New post').click();
  await expect(button(page, 'Remove Space')).toBeVisible();
});
