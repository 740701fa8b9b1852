import type { Page } from '@playwright/test';
import {
  expect,
  faults,
  mainTab,
  seenPrice,
  sentTwice,
  signIn,
  siteRequests,
  test,
} from './journey.ts';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();
const purchases = async (page: Page) =>
  (await siteRequests(page)).filter(({ path }) => path.includes('/shop/purchase/')).length;
const coins = async (page: Page) => {
  const data = { _fields: { coinBalance: true } };
  const answer = await page.request.post('/site-api/mobile/me', { data });
  return (await answer.json()).payload.coinBalance;
};

test('two quick taps buy one pack, which opens', { tag: '@names' }, async ({ page }) => {
  await signIn(page, 'demo');
  const before = await coins(page);
  await page.goto('/backpack');
  await button(page, 'Open Shop').click();
  await button(page, 'Sticker pack, Things That Haunt').click();
  await (await seenPrice(page, 'Buy for 80 Coins')).dblclick();
  await button(page, 'Open pack').click();
  await expect(page.getByLabel(/^You got /)).toBeVisible();
  expect(await purchases(page)).toBe(1);
  expect(await coins(page)).toBe(before - 80);
});

test('a frame whose purchase got no answer is there all the same, and is worn', async ({
  page,
}) => {
  await signIn(page, 'demo');
  const before = await coins(page);
  await page.goto('/content-shop/purchase?kind=Avatar_Frame&id=802');
  const price = await seenPrice(page, 'Buy for 550 Coins');
  await faults(page, { match: '/shop/purchase/', losesAnswer: true, times: 1 });
  await price.click();
  await expect(page.getByText('New avatar frame!')).toBeVisible();
  await button(page, 'Equip item').click();
  await expect(button(page, 'Equip item')).toBeHidden();
  await button(page, 'Close').click();
  expect(await coins(page)).toBe(before - 550);
  await page.goto('/content-shop/purchase?kind=Avatar_Frame&id=802');
  await expect(page.getByText('You already own this')).toBeVisible();
});

test('a pack that the browser ordered twice: both are told of, and opened', async ({ page }) => {
  await signIn(page, 'demo');
  const before = await coins(page);
  await page.goto('/backpack');
  await button(page, 'Open Shop').click();
  await button(page, 'Sticker pack, Things That Haunt').click();
  const price = await seenPrice(page, 'Buy for 80 Coins');
  await sentTwice(page, '/shop/purchase/');
  await price.click();
  await expect(page.getByText(/^You bought 2 of these/)).toBeVisible();
  await sentTwice(page, '/open-pack/');
  for (const _ of [1, 2]) {
    await button(page, 'Open pack').click();
    await expect(page.getByLabel(/^You got /)).toBeVisible();
    await expect(page.getByLabel(/^You got /)).toHaveCount(0);
  }
  await expect(button(page, 'Open pack')).toHaveCount(0);
  expect(await purchases(page)).toBe(2);
  expect(await coins(page)).toBe(before - 160);
});

test('a gift that the browser sent twice says so', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/content-shop/purchase?kind=Sticker_Pack&id=651');
  await button(page, 'Gift this to a friend').click();
  await button(page, /@toadmin$/).click();
  await (await seenPrice(page, /^Gift for /)).click();
  await sentTwice(page, '/shop/purchase/');
  await button(page, 'Purchase').click();
  await expect(page.getByText(/^Your gift to @toadmin may have been sent twice/)).toBeVisible();
  expect(await purchases(page)).toBe(2);
});

test('a product that is gone says so, and offers nothing', async ({ page }) => {
  await signIn(page, 'demo');
  await page.route('**/mobile/shop-product/**', (route) =>
    route.fulfill({ json: { resource: null } }),
  );
  await page.goto('/content-shop/purchase?kind=Avatar_Frame&id=802');
  await expect(page.getByText("We couldn't find what you were looking for.")).toBeVisible();
  await expect(page.getByText('This is currently unobtainable')).toHaveCount(0);
});

test('a gift is sent, and taken in the account of the friend', { tag: '@names' }, async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/content-shop/purchase?kind=Avatar_Frame&id=802');
  await button(page, 'Gift this to a friend').click();
  await button(page, /@staff$/).click();
  await (await seenPrice(page, 'Gift for 550 Coins')).click();
  await button(page, 'Purchase').click();
  await expect(page.getByText('Your gift was sent to @staff')).toBeVisible();

  await signIn(page, 'staff');
  await page.goto('/backpack');
  await button(page, 'Golden Hour, a gift from @demo').click();
  await button(page, 'Accept').click();
  await expect(page.getByText('New avatar frame!')).toBeVisible();
  await button(page, 'Close').click();
  await expect(button(page, 'Golden Hour, a gift from @demo')).toBeHidden();

  await page.goto('/');
  await mainTab(page, /^Notifications/).click();
  await page.getByText('sent you a gift!').first().click();
  await expect(page.getByRole('dialog').getByText('Gift from')).toBeVisible();
  await expect(button(page, 'Close').last()).toBeVisible();
  await expect(button(page, 'Accept')).toHaveCount(0);
});
