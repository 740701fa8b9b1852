import type { Page } from '@playwright/test';
import { expect, signIn, test } from './journey.ts';

async function dragDown(page: Page, from: number, distance: number) {
  const touches = await page.context().newCDPSession(page);
  const move = (type: 'touchStart' | 'touchMove', y: number) =>
    touches.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: 195, y }] });
  await move('touchStart', from);
  for (let moved = 20; moved <= distance; moved += 20) await move('touchMove', from + moved);
  return () => touches.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('a list is pulled down to read it anew, and loads more on the way down', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/dev/styleguide/list');
  const first = page.getByText('Player 1', { exact: true });
  await expect(first).toBeVisible();

  const letGo = await dragDown(page, 200, 200);
  const indicator = page.getByLabel('Refreshing');
  await expect(indicator).toHaveCSS('opacity', '1');
  await letGo();
  await expect(indicator).toHaveCount(0);
  await expect(first).toBeVisible();

  await page.mouse.move(195, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 20_000);
    await expect(page.getByText('Player 1999', { exact: true })).toBeVisible({ timeout: 200 });
  }).toPass({ timeout: 30_000 });
  await expect(first).toHaveCount(0);
});
