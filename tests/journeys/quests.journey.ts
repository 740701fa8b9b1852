/*
 * Follows quests and keys from the first press to what they bring. Results are checked twice where
 * it matters: on the screen, and at the site through coins and sent, which do not depend on what
 * the page shows. Double clicks, lost answers and slow answers stand for the ways in which one
 * press might pay twice or show nothing.
 */
import type { Page } from '@playwright/test';
import { expect, faults, seenPrice, signIn, siteRequests, test } from './journey.ts';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/**
 * Counts the requests that reached the site's log with this part in their path.
 */
const sent = async (page: Page, part: string) =>
  (await siteRequests(page)).filter(({ path }) => path.includes(part)).length;

/**
 * Asks the site directly. page.request shares the cookies of the page, so call this after signIn
 * to get that user's balance.
 */
async function coins(page: Page): Promise<number> {
  const data = { _fields: { coinBalance: true } };
  const answer = await page.request.post('/site-api/mobile/me', { data });
  return (await answer.json()).payload.coinBalance;
}

test('a quest brings what it promised, which buys a pack', { tag: '@names' }, async ({ page }) => {
  await signIn(page, 'demo');
  const before = await coins(page);
  await page.goto('/my-quests');
  await button(page, /^Sign the Guest Book, new/).click();
  // Two quick clicks must lead to one request, which the counts of accept and claim_all check
  // further down.
  await button(page, 'Accept quest').dblclick();
  await expect(page.getByText('Quest Started')).toBeVisible();
  // A click beside the message closes it, and the test waits for that before it goes on to the
  // rewards.
  await page.mouse.click(200, 500);
  await expect(page.getByText('Quest Started')).toBeHidden();
  await button(page, 'Collect rewards').dblclick();
  await expect(page.getByText('Your Rewards')).toBeVisible();
  await expect(page.getByText('120x')).toBeVisible();
  await page.mouse.click(200, 500);
  // The pack that it brought is opened after that.
  await expect(button(page, 'Open pack')).toBeVisible();
  await expect(page.getByText('Your Rewards')).toBeHidden();
  expect(await coins(page)).toBe(before + 120);
  expect([await sent(page, 'quests/accept'), await sent(page, 'claim_all')]).toEqual([1, 1]);

  await page.goto('/content-shop/purchase?kind=Sticker_Pack&id=653');
  await (await seenPrice(page, 'Buy for 100 Coins')).click();
  await button(page, 'Open pack').click();
  await expect(page.getByLabel(/^You got /)).toBeVisible();
  // 120 coins came in and 100 went for the pack, which leaves 20 more than at the start.
  expect(await coins(page)).toBe(before + 20);
});

test('rewards whose answer got lost are collected once', async ({ page }) => {
  await signIn(page, 'demo');
  const before = await coins(page);
  await page.goto('/quests/1007');
  // The first answer is lost once. If the claim were paid again on a repeat, the balance would
  // rise by 150 and not by 75.
  await faults(page, { match: 'claim_all', losesAnswer: true, times: 1 });
  await button(page, 'Collect rewards').click();
  await expect(page.getByText('Your rewards were collected!')).toBeVisible();
  await expect(button(page, 'Collect rewards')).toBeHidden();
  expect(await coins(page)).toBe(before + 75);
});

test('leaving a key while it is being claimed still shows what it gave', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/x/claim/LAMP-IS-ON');
  // The delay of 1.5 seconds leaves time to press Escape while the claim is under way, so the
  // message has to appear after its page has closed.
  await faults(page, { match: 'inventory/claim', delayMs: 1500 });
  await button(page, 'Claim').click();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Claim')).toHaveCount(0);
  await expect(page.getByText('This key was successfully claimed by you!')).toBeVisible();
});

test('a key that was opened signed out is claimed once after signing in', async ({ page }) => {
  await page.goto('/x/claim/LAMP-IS-ON');
  await button(page, 'Log in').first().click();
  await page.getByLabel('Username').fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('demo-pass');
  await button(page, 'Login').first().click();
  // Set after the login and for one answer only, so the claim itself is what loses its answer.
  await faults(page, { match: 'inventory/claim', losesAnswer: true, times: 1 });
  await button(page, 'Claim').click();
  await expect(page.getByText('This key was successfully claimed by you!')).toBeVisible();
  // Loading the address again asks afresh, and the key must now count as used.
  await page.goto('/x/claim/LAMP-IS-ON');
  await expect(page.getByText('This key was already claimed.')).toBeVisible();
});
