import type { Page } from '@playwright/test';
import { expect, signIn, test } from './journey.ts';

/** The editor for one kind of text, on the page of the style guide that has them all. */
async function openEditor(page: Page, context: string) {
  await signIn(page, 'demo');
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name: 'Editors' }).click();
  const section = page.getByRole('region', { name: context });
  return {
    section,
    text: section.frameLocator('iframe').getByRole('textbox'),
    save: section.getByRole('button', { name: 'Save' }),
    saved: section.getByRole('article'),
  };
}

test('the letter typed right before "Save" is saved', async ({ page }) => {
  const { text, save, saved } = await openEditor(page, 'user-comment');
  await text.click();
  await page.keyboard.type('Hello worl');
  await expect(save).toBeEnabled();
  await page.keyboard.type('d');
  await save.click();
  await expect(saved).toHaveText('Hello world');
});
