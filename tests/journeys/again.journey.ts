import type { Page } from '@playwright/test';
import { expect, faults, signIn, test } from './journey.ts';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('an article that was saved is there when its page is opened again', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await button(page, 'Post').click();
  const article = page.frameLocator('iframe:visible').getByRole('textbox');
  for (const text of ['Once upon a time', ' there was a gull', ' with a plan']) {
    await button(page, 'Article').click();
    await expect(page.getByRole('heading', { name: 'Article' })).toBeVisible();
    await article.last().click();
    await page.keyboard.press('Control+End');
    await page.keyboard.type(text);
    await button(page, 'Save').click();
    await expect(page.getByRole('heading', { name: 'Article' })).toHaveCount(0);
  }
  await button(page, 'Article').click();
  await expect(article.last()).toHaveText('Once upon a time there was a gull with a plan');
});
