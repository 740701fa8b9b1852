import type { Page } from '@playwright/test';
import { expect as expectSoon, signIn, mainTab as tab, test } from './journey.ts';

// So much happens here that a busy machine may take its time.
const expect = expectSoon.configure({ timeout: 30_000 });
test.use({ actionTimeout: 30_000 });

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' }).last();
async function write(page: Page, text: string) {
  await page.frameLocator('iframe').last().getByRole('textbox').click();
  await page.keyboard.type(text);
}

async function join(page: Page) {
  await page.goto('/');
  await button(page, 'Sign up with email').click();
  await page.getByLabel('Email', { exact: true }).fill('mila@pixel.photography');
  await page.getByLabel('Username', { exact: true }).fill('mila_fox');
  await page.getByLabel('Password', { exact: true }).fill('a-fox-in-the-snow');
  await button(page, 'Sign up').click();
  await button(page, /^Follow /).click();
  await button(page, 'Proceed').click();
  await expect(tab(page, /^Home/)).toBeVisible();
}

test('a first day, from joining to signing out, beside somebody who sees it all', async ({
  page: mila,
  browser,
  baseURL,
}) => {
  test.setTimeout(300_000);
  const creator = await (await browser.newContext({ baseURL })).newPage();
  await signIn(creator, 'creator');
  await creator.goto('/');
  await tab(creator, /^Notifications/).click();
  await join(mila);

  await test.step('she follows somebody and asks to be friends', async () => {
    await mila.goto('/@creator');
    await button(mila, 'Follow Mo Tarrant').click();
    await expect(creator.getByRole('button', { name: /mila_fox.*follow/ })).toBeVisible();
    await button(mila, 'More Options').click();
    await button(mila, 'Send Friend Request').click();
    await creator.goto('/friend-requests');
    await button(creator, 'Accept mila_fox').click();
    await button(creator, 'Yes').click();
    await expect(creator.getByText('You are now friends with mila_fox')).toBeVisible();
  });

  await test.step('they chat', async () => {
    await mila.goto('/');
    await tab(mila, /^Friends/).click();
    await button(mila, /Mo Tarrant/).click();
    await write(mila, 'Hello from the new one');
    await button(mila, 'Send message').click();
    await creator.goto('/');
    await tab(creator, /^Friends/).click();
    await button(creator, /mila_fox/).click();
    await expect(creator.getByText('Hello from the new one', { exact: true })).toBeVisible();
  });

  await test.step('she does her first quest: joins, likes, posts', async () => {
    await mila.goto('/c/frogs');
    await button(mila, /^Join /).click();
    await expect(button(mila, /^Joined, leave /)).toBeVisible();
    await mila.goto('/');
    await button(mila, /^Like/).click();
    await button(mila, 'Post').click();
    await write(mila, 'My first day, and I already have a frog');
    await button(mila, 'Publish').click();
    await expect(mila.getByText('Your post was published.')).toBeVisible();
    await creator.goto('/@mila_fox');
    await expect(creator.getByText('My first day, and I already have a frog')).toBeVisible();

    await mila.goto('/my-quests');
    await button(mila, /^Your First Steps/).click();
    await button(mila, 'Collect rewards').click();
    await button(mila, 'Open pack').click();
    await expect(mila.getByLabel(/^You got /)).toBeVisible();
  });

  await test.step('she comments, and puts one of her new stickers on a post', async () => {
    await creator.getByText('My first day, and I already have a frog').click();
    await mila.goto('/@mila_fox');
    await mila.getByText('My first day, and I already have a frog').click();
    await button(mila, 'Comments').click();
    await mila.getByRole('dialog').getByRole('button', { name: 'Leave a comment' }).click();
    await write(mila, 'Its name is Gerald');
    await button(mila, 'Post').click();
    await expect(mila.getByText('Its name is Gerald')).toBeVisible();
    await button(creator, /^Comments/).click();
    await expect(creator.getByText('Its name is Gerald')).toBeVisible();

    await mila.keyboard.press('Escape');
    await button(mila, /^Place a sticker/).click();
    await button(mila, /Frog/).press('Enter');
    await button(mila, 'Place sticker').click();
    await expect(button(mila, 'Place a sticker, 1')).toBeVisible();
    await creator.goto('/@mila_fox');
    await creator.getByText('My first day, and I already have a frog').click();
    await expect(button(creator, 'Place a sticker, 1')).toBeVisible();
  });

  await test.step('she buys a pack, chooses her colours, and signs out', async () => {
    await mila.goto('/backpack');
    await button(mila, 'Open Shop').click();
    await button(mila, /^Sticker pack, /).click();
    await button(mila, /^Buy for \d+ Coins$/).click();
    await expect(button(mila, 'Open pack')).toBeVisible();

    await mila.goto('/settings/theme');
    await button(mila, 'Theme').click();
    await mila.getByRole('radio', { name: 'Bubblegum' }).click();
    await button(mila, 'Select').click();
    await button(mila, 'Save').click();
    await expect(mila.getByText('Successfully updated your theme.')).toBeVisible();

    await mila.goto('/');
    await button(mila, /^Open menu/).click();
    await button(mila, 'Settings').click();
    await button(mila, 'Logout').click();
    await button(mila, 'Yes').click();
    await expect(button(mila, 'Log in')).toBeVisible();
  });
});
