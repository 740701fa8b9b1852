/*
 * Opens settings pages by address and checks that a choice outlasts a failed save, a reload, a
 * second tab or a restart. The staff test reads the site's request log as well as the screen,
 * since the chosen option travels as a parameter of the feed's requests. The last test checks that
 * an ordinary member is kept out of the developer pages.
 */
import type { Page } from '@playwright/test';
import { expect, faults, signIn, siteRequests, test } from './journey.ts';

/**
 * A string must match the whole name, as Playwright otherwise accepts any part of it in either
 * case.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });
const toggle = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });

test('a kind of notification that was turned off stays off, after a save that failed', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/settings/notification-preferences');
  await toggle(page, 'Game jams').click();
  // Only the first save fails. The switch must keep its new state then, so that pressing Save
  // again is enough.
  await faults(page, { match: 'push_settings/save', status: 500, times: 1 });
  await button(page, 'Save').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(toggle(page, 'Game jams')).not.toBeChecked();

  await button(page, 'Save').click();
  await expect(
    page.getByText('Your notification preferences were successfully updated'),
  ).toBeVisible();
  // The reload drops what the page remembered, so the switches now show what was stored. Likes was
  // not touched and must still be on.
  await page.reload();
  await expect(toggle(page, 'Likes')).toBeChecked();
  await expect(toggle(page, 'Game jams')).not.toBeChecked();
});

test('videos that may not play by themselves still may not after a reload, nor in another tab', async ({
  page,
  context,
}) => {
  await signIn(page, 'demo');
  await page.goto('/settings/system-preferences');
  // Opened before the change and never reloaded, so it has to hear of the change by itself. Both
  // pages share one context and with it their storage.
  const other = await context.newPage();
  await other.goto('/settings/system-preferences');
  await expect(toggle(other, 'Autoplay videos')).toBeChecked();
  await toggle(page, 'Autoplay videos').click();
  await expect(toggle(other, 'Autoplay videos')).not.toBeChecked();
  await page.reload();
  await expect(toggle(page, 'Autoplay videos')).not.toBeChecked();
});

test('an option that staff set acts at once and after a restart, until all are cleared', async ({
  page,
}) => {
  // Takes the value out of each logged path, so '?exp-fyp=dogs&n=1' gives 'dogs'; paths without it
  // give an empty list, which flatMap drops. Callers look at the last one for the newest request.
  const variants = async () =>
    (await siteRequests(page)).flatMap(({ path }) => path.match(/exp-fyp=([^&]*)/)?.[1] ?? []);
  const variant = page.getByRole('textbox', { name: /^Allows custom selection/ });
  await signIn(page, 'staff');
  await page.goto('/');
  await expect.poll(async () => (await variants()).at(-1)).toBe('default');
  await button(page, /^Open menu/).click();
  await button(page, 'Settings').click();
  await button(page, 'Config Options (6)').click();
  await variant.fill('dogs');
  // The open feed below begins anew.
  await expect.poll(async () => (await variants()).at(-1)).toBe('dogs');
  // The page is loaded anew right after this, so the value has to be stored without any press on a
  // save button.
  await variant.fill('cats');
  await page.goto('/');
  await expect.poll(async () => (await variants()).at(-1)).toBe('cats');

  await page.goto('/dev/config-options');
  await expect(variant).toHaveValue('cats');
  await toggle(page, 'Enable gifting.').click();
  await expect(toggle(page, 'Enable gifting.')).not.toBeChecked();
  // Turning this off puts the option back to its default and locks the field; turning it on again
  // opens the way to the two clearing buttons.
  await toggle(page, 'Manually assign mod values').click();
  await expect(variant).toHaveValue('default');
  await expect(variant).toBeDisabled();
  await toggle(page, 'Manually assign mod values').click();

  await button(page, 'Unset mod values').click();
  await button(page, 'Clear all').click();
  await expect(page.getByText("You're all set! You have no custom values.")).toBeVisible();
  await page.goto('/');
  await expect.poll(async () => (await variants()).at(-1)).toBe('default');
});

test("members find nothing at the addresses of the developers' pages", async ({ page }) => {
  await signIn(page, 'demo');
  for (const address of ['config-options', 'styleguide', 'styleguide/image-tester']) {
    await page.goto(`/dev/${address}`);
    await expect(page.getByText("We couldn't find what you were looking for.")).toBeVisible();
  }
  await page.goto('/settings');
  // Awaited first, because a page that is not drawn yet has no Styleguide button either.
  await expect(button(page, 'Delete account')).toBeVisible();
  await expect(button(page, 'Styleguide')).toHaveCount(0);
});
