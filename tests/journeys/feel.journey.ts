import type { Page } from '@playwright/test';
import { expect, mainBar, mainTab, restingPlace, signIn, test } from './journey.ts';

type Point = [x: number, y: number];

async function push(page: Page, from: Point, to: Point) {
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: Point[]) =>
    finger.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: points.map(([x, y]) => ({ x, y })),
    });
  await touch('touchStart', from);
  for (let part = 1; part <= 6; part++) {
    const at = (axis: 0 | 1) => from[axis] + ((to[axis] - from[axis]) * part) / 6;
    await touch('touchMove', [at(0), at(1)]);
  }
  await touch('touchEnd');
}

test('a finger pushes away what lies over a page', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await page.getByRole('button', { name: 'Open menu' }).click();
  const menu = page.getByRole('dialog', { name: 'Your menu' });
  await menu.getByRole('button', { name: /copy username/ }).click();
  const growl = page.getByText('Copied username to clipboard.');
  await expect(growl).toBeInViewport({ ratio: 1 });
  const box = await growl.boundingBox();
  if (!box) throw new Error('The growl is not in view.');
  await push(page, [box.x + 20, box.y + 5], [box.x + 20, box.y + 90]);
  await expect(growl).toHaveCount(0, { timeout: 1500 });
  await push(page, [250, 700], [240, 700]);
  await expect(menu).toBeVisible();
  await push(page, [250, 700], [60, 700]);
  await expect(menu).toHaveCount(0);
  await push(page, [4, 400], [280, 400]);
  await expect(menu.getByRole('button', { name: /copy username/ })).toBeInViewport({
    ratio: 1,
  });
});

test('the own menu is pulled in over every tab, also in a window that became wider', async ({
  page,
}) => {
  await signIn(page, 'demo');
  const settings = page.getByRole('dialog').getByRole('button', { name: 'Settings' });
  const seenFirst = {
    home: /^Like/,
    discover: /^Search/,
    chat: /@toadmin/,
    notifications: /incoming friend requests/,
  };
  for (const [tab, name] of Object.entries(seenFirst)) {
    await page.goto(`/?tab=${tab}`);
    await expect(page.getByRole('button', { name }).first()).toBeVisible();
    await push(page, [4, 400], [280, 400]);
    await expect(settings).toBeInViewport({ ratio: 1 });
  }
  await page.setViewportSize({ width: 900, height: 844 });
  await page.goto('/');
  await expect(page.getByRole('button', { name: /^Like/ }).first()).toBeVisible();
  await page.setViewportSize({ width: 1300, height: 844 });
  const frame = await restingPlace(mainBar(page));
  await push(page, [frame.x + 4, 400], [frame.x + 280, 400]);
  await expect(settings).toBeInViewport({ ratio: 1 });
});

test('main tabs scroll from their left edge too', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await page.getByRole('button', { name: 'Like' }).first().waitFor();
  await push(page, [4, 600], [4, 150]);
  await expect(page.getByText(/^Post by .+: ./)).toHaveCount(1);
  await mainTab(page, 'Discover').click();
  const creators = page.getByRole('heading', { name: 'Creators' });
  await expect(creators).toBeInViewport();
  await push(page, [4, 700], [4, 80]);
  await expect(creators).not.toBeInViewport();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('pages say their names, and posts who made them', async ({ page }) => {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide/list');
  await expect(page).toHaveTitle('Long list · Quorvel');
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Open menu' })).toBeVisible();
  await expect(page).toHaveTitle('Quorvel');
  await page.getByRole('button', { name: 'Like' }).first().waitFor();
  await page.keyboard.press('ArrowDown');
  await expect(page.getByText(/^Post by .+: ./)).toHaveCount(1);
});
