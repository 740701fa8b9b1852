import type { Locator, Page } from '@playwright/test';
import { expect, mainTab, restingPlace, signIn, test } from './journey.ts';

async function drag(page: Page, [x, y]: [x: number, y: number], dx: number, dy: number) {
  await page.mouse.move(x, y);
  await page.mouse.down();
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
  await expect(like.and(page.locator('[aria-pressed=true]'))).toHaveCount(0);

  const { x } = await restingPlace(community);
  await dragFrom(community, -120, 0);
  await expect.poll(async () => (await community.boundingBox())?.x).toBeLessThan(x - 20);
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
