/*
 * Goes through the settings pages as a signed-in user: blocking, themes, the profile form, leaving
 * with unsaved changes, and logging out. Most tests start with openSettings, which builds a real
 * history from the home feed, so that Back has somewhere to lead. Failures are set up with faults
 * just before the press that should meet them, mostly for one request, so the same press can then
 * be shown to work.
 */
import type { Page } from '@playwright/test';
import { expect, faults, signIn, siteRequests, test } from './journey.ts';

/**
 * Takes the last match, because a page underneath can hold a button of the same name.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' }).last();
const radio = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
const question = (page: Page) =>
  page.getByText('Are you sure you want to discard your unsaved changes?');

/** From the home feed, so that there is something to go back to. */
async function openSettings(page: Page, ...entries: string[]) {
  await signIn(page, 'demo');
  await page.goto('/');
  await button(page, /^Open menu/).click();
  await button(page, 'Settings').click();
  // One after another, as an entry may be on the page that the one before it opened.
  for (const entry of entries) await button(page, entry).click();
}

/** The color that a solid button of the theme has. */
const colorOf = (page: Page, name: string) =>
  radio(page, name).evaluate(
    (row) => getComputedStyle(row.firstElementChild as Element).backgroundColor,
  );

test('an unblocked user can be seen again everywhere', async ({ page }) => {
  await openSettings(page, 'Blocked Users');
  // A locator is looked up anew at each use, so this one also serves for the second copy of the
  // list further on.
  const row = button(page, /^Callum, @/);
  await row.click();
  await button(page, 'View Profile').click();
  await expect(button(page, 'Manage Blocked Users')).toBeVisible();
  await page.goBack();

  // The refusal lies in the body as success: false, so the app has to read the answer and not just
  // its status.
  await faults(page, { match: 'blocks/remove', body: { payload: { success: false } }, times: 1 });
  const unblock = async () => {
    await row.click();
    await button(page, 'Unblock User').click();
    await button(page, 'Yes').click();
  };
  await unblock();
  await expect(page.getByText("Can't do that now. Try again later?")).toBeVisible();
  await expect(row).toBeVisible();

  // The profile leads to the same list again.
  await row.click();
  await button(page, 'View Profile').click();
  await button(page, 'Manage Blocked Users').click();
  await expect(page).toHaveURL(/settings\/blocks/);
  await unblock();
  await expect(page.getByText(/^You unblocked callum/)).toBeVisible();
  const nobody = page.getByText("You aren't blocking anyone.");
  await expect(nobody).toBeVisible();
  // The history now holds the list, the profile and the list again. The first step back shows the
  // profile, where the message is absent. The second shows the older list, which must have lost
  // the user too, though the change was made on the other one.
  await page.goBack();
  await expect(nobody).toHaveCount(0);
  await page.goBack();
  await expect(nobody).toBeVisible();
  // A full load, so the profile shows what the site stored.
  await page.goto('/@callum-cartridge');
  await expect(button(page, 'Follow Callum')).toBeVisible();
  await button(page, 'More Options').click();
  await expect(button(page, 'Block User')).toBeVisible();
});

test('a theme is worn while it is tried, and by the whole app once it is saved', {
  tag: '@names',
}, async ({ page }) => {
  await openSettings(page, 'Theme');
  await expect(radio(page, 'Dark')).toBeChecked();
  // Kept for comparison: a theme shows in the computed color, and the exact value does not matter
  // here.
  const before = await colorOf(page, 'Dark');

  // Picks the theme without saving it. Save becoming visible marks the end, so colors are read
  // only after the choice has arrived.
  const choose = async () => {
    await button(page, 'Theme').click();
    await radio(page, 'Bubblegum').click();
    await button(page, 'Select').click();
    await expect(button(page, 'Save')).toBeVisible();
  };
  await choose();
  const tried = await colorOf(page, 'Dark');
  expect(tried).not.toBe(before);
  await page.goBack();
  // Leaving must ask, and just once. After Yes the old color has to be back.
  await expect(question(page)).toHaveCount(1);
  await button(page, 'Yes').click();
  // This press opens the theme page from the settings list, while the one in choose opens the
  // picker on that page.
  await button(page, 'Theme').click();
  await expect(radio(page, 'Dark')).toBeVisible();
  expect(await colorOf(page, 'Dark')).toBe(before);

  await choose();
  await button(page, 'Save').click();
  await expect(page.getByText('Successfully updated your theme.')).toBeVisible();
  // Loaded by address, so the color can come only from the theme that was saved.
  await page.goto('/settings/privacy');
  await expect(radio(page, 'Everyone')).toBeChecked();
  expect(await colorOf(page, 'Everyone')).toBe(tried);
  await page.goto('/@demo');
  // evaluateAll does not wait for elements, so the tabs have to be there first.
  await expect(page.getByRole('tab', { name: 'Posts', exact: true })).toBeVisible();
  // Any part of the tab list may carry the color, so the backgrounds of them all are collected and
  // searched.
  const worn = await page
    .getByRole('tablist')
    .locator('*')
    .evaluateAll((parts) => parts.map((part) => getComputedStyle(part).backgroundColor));
  expect(worn).toContain(tried);
});

test('light stays light after a reload', async ({ page }) => {
  await openSettings(page, 'Theme');
  await radio(page, 'Light').click();
  // Reloads straight after the choice, without a Save, unlike the theme above.
  await page.reload();
  await expect(radio(page, 'Light')).toBeChecked();
});

test('a save that fails keeps what was typed, and the next one works', async ({ page }) => {
  await openSettings(page, 'Profile');
  const name = page.getByRole('textbox', { name: 'Display Name' });
  await name.fill('Robin of the Reeds');
  // Fails one save, so the second press sends the same text again without it being typed anew.
  await faults(page, { match: 'profile/save', status: 500, times: 1 });
  await button(page, 'Save').click();
  await expect(page.getByText(/Something went wrong/)).toBeVisible();
  await expect(name).toHaveValue('Robin of the Reeds');

  await button(page, 'Save').click();
  await expect(page.getByText('Successfully updated account details.')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Robin of the Reeds' })).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Share Profile')).toBeVisible();
});

test('a name that the site refuses comes into view, and a lost session is told of', async ({
  page,
}) => {
  const input = (name: string) => page.getByRole('textbox', { name, exact: true });
  await openSettings(page, 'Profile');
  // What a keyboard leaves of the page.
  await page.setViewportSize({ width: 390, height: 430 });
  await input('Username').fill('staff');
  // Filled after the name, so the focus has left Username and must be brought back there by the
  // refusal.
  await input('Website').fill('https://lamp.example');
  await button(page, 'Save').click();
  // The ratio of 1 asks for the whole message within the 430 pixels that are left.
  await expect(page.getByText('This username is already in use.')).toBeInViewport({ ratio: 1 });
  await expect(input('Username')).toBeFocused();

  // The taken name is put back to the user's own, so that the save now fails for the lost session
  // alone.
  await input('Username').fill('demo');
  await input('Display Name').fill('Robin of the Reeds');
  // Ends the session through the shared cookies without the page noticing, so the page learns of
  // it only from the next save.
  await page.request.post('/site-api/web/dash/account/logout', { data: {} });
  await button(page, 'Save').click();
  await expect(page.getByText("You've been logged out.")).toBeVisible();
});

test('whichever form was changed, leaving it asks once', async ({ page }) => {
  // flip and write return functions, because the changes are listed before their pages are open.
  // Nothing is pressed until change() runs.
  const flip = (name: string) => () => page.getByRole('switch', { name, exact: true }).click();
  const write = (name: string) => () =>
    page.getByRole('textbox', { name, exact: true }).fill('something else');
  const changes = {
    Profile: write('Website'),
    Password: write('New Password'),
    Privacy: flip('Allow shouts?'),
    'Push Notifications': flip('Likes'),
    Email: flip('News and product changes'),
  };
  await openSettings(page);
  for (const [entry, change] of Object.entries(changes)) {
    await button(page, entry).click();
    await change();
    await page.goBack();
    // Exactly one question, as two pages asking at once would give 2.
    await expect(question(page)).toHaveCount(1);
    await button(page, 'Yes').click();
    await expect(page.getByRole('heading', { name: 'Settings', exact: true })).toBeVisible();
    await expect(question(page)).toHaveCount(0);
  }
});

test('settings that could not be read are never saved', async ({ page }) => {
  await signIn(page, 'demo');
  // No save is pressed here: it is the first reading of the settings that gets this empty answer.
  await faults(page, { match: 'profile/save', body: { payload: {} }, times: 1 });
  await page.goto('/settings/privacy');
  // A page that is still loading has no switches either, so the Retry button below is what shows
  // that the reading failed.
  await expect(page.getByRole('switch')).toHaveCount(0);
  await button(page, 'Retry').click();
  await expect(page.getByRole('switch', { name: 'Allow shouts?' })).toBeChecked();
});

test('a logout ends the session for good; a refused one is reported and changes nothing', async ({
  page,
}) => {
  await openSettings(page);
  const logout = async () => {
    await button(page, 'Logout').click();
    await button(page, 'Yes').click();
  };
  await faults(page, { match: 'account/logout', status: 500, times: 1 });
  await logout();
  await expect(page.getByText(/Something went wrong/)).toBeVisible();
  // The refused logout must leave the signed-in view standing.
  await expect(button(page, 'Share Profile')).toBeVisible();

  await logout();
  await expect(button(page, 'Log in')).toBeVisible();
  // Going back after the logout must not bring the signed-in page up again.
  await page.goBack();
  await expect(button(page, 'Share Profile')).toBeHidden();
  const asked = await siteRequests(page);
  // One refused and one accepted. A third would mean that a request was repeated.
  expect(asked.filter(({ path }) => path.includes('account/logout'))).toHaveLength(2);
});
