import type { Page } from '@playwright/test';
import { type Account, expect, faults, signIn, siteRequests, test } from './journey.ts';

async function openAs(page: Page, account: Account, path: string) {
  await signIn(page, account);
  await page.goto(path);
}

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
const channel = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('a link to a channel opens it, and a channel that was open before is still there', async ({
  page,
}) => {
  await openAs(page, 'demo', '/c/show-your-work/devlogs');
  await expect(channel(page, 'devlogs')).toHaveAttribute('aria-selected', 'true');
  await expect(heading(page, 'devlogs')).toBeVisible();
  const tile = page.getByRole('tabpanel', { name: 'devlogs' }).getByRole('button').first();
  await expect(tile).toBeVisible();

  await channel(page, 'Frontpage').click();
  await expect(heading(page, 'Frontpage')).toBeVisible();
  await expect(tile).toBeHidden();
  await page.waitForLoadState('networkidle');
  const before = (await siteRequests(page)).length;
  await channel(page, 'devlogs').click();
  await expect(tile).toBeVisible({ timeout: 300 });
  expect(await siteRequests(page)).toHaveLength(before);

  await tile.click();
  await expect(page.getByRole('toolbar', { name: 'Post' }).first()).toBeInViewport();
  await page.goBack();
  await expect(channel(page, 'devlogs')).toHaveAttribute('aria-selected', 'true');
});

test('members join and leave; a refused join leaves everything as it was', async ({ page }) => {
  await openAs(page, 'demo', '/c/frogs');
  const members = page.getByRole('button', { name: /member/ });
  const join = button(page, 'Join FROGS');
  const leave = button(page, 'Leave FROGS');
  await expect(join.or(leave)).toBeEnabled();
  if (await leave.isVisible()) await leave.click();
  await expect(join).toBeEnabled();
  const count = async () => Number((await members.textContent())?.replace(/\D/g, ''));
  const before = await count();

  await faults(page, {
    match: '/communities/join/',
    body: { payload: { success: false, errors: { 'limit-reached': true } } },
  });
  await join.click();
  await expect(page.getByText('You already joined too many communities!')).toBeVisible();
  await expect(join).toBeEnabled();
  expect(await count()).toBe(before);

  await faults(page);
  await join.click();
  await expect(leave).toBeEnabled();
  expect(await count()).toBe(before + 1);
  await leave.click();
  await expect(join).toBeEnabled();
  expect(await count()).toBe(before);
});
