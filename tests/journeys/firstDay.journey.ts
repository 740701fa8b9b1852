/*
 * Plays one long journey in two browser contexts at once: a newcomer signs up from an invitation
 * while the account that invited her stays open beside her, so that what one does can be seen
 * reaching the other. The steps share both pages and what the site has stored, and each goes on
 * from where the one before left off, so they can't be reordered or run alone. Small helpers find
 * the controls by role and name, and type into the editor, which lives in a frame of its own.
 */
import type { Page } from '@playwright/test';
import { expect, seenPrice, signIn, startWriting, mainTab as tab, test } from './journey.ts';

/**
 * A string has to be the whole name, while a pattern may match a part of it. Where several buttons
 * fit, the one furthest down the document is taken.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' }).last();

/**
 * The keys go to whatever has the focus, so `startWriting` has to put it into the editor's frame
 * before anything is typed.
 */
async function write(page: Page, text: string) {
  await startWriting(page.frameLocator('iframe').last().getByRole('textbox'));
  await page.keyboard.type(text);
}

async function join(page: Page) {
  await page.goto('/invite/creator');
  await expect(page.getByText('@creator is inviting you to Quorvel!')).toBeVisible();
  await button(page, 'Sign up with email').click();
  await page.getByLabel('Email', { exact: true }).fill('mila@pixel.photography');
  await page.getByLabel('Username', { exact: true }).fill('mila_fox');
  await page.getByLabel('Password', { exact: true }).fill('a-fox-in-the-snow');
  await button(page, 'Sign up').click();
  await button(page, /^Follow /).click();
  await button(page, 'Proceed').click();
  await expect(page.getByText('@creator to your follows.')).toBeVisible();
}

test('a first day, from an invitation to signing out, beside somebody who sees it all', async ({
  page: mila,
  browser,
  baseURL,
}) => {
  // Five minutes for all the steps together; Playwright's default of 30 seconds is meant for much
  // shorter tests.
  test.setTimeout(300_000);
  // A context has its own cookies, so both people stay signed in side by side.
  const next = await browser.newContext({ baseURL });
  const creator = await next.newPage();
  await signIn(creator, 'creator');
  await creator.goto('/');
  // Opened before she joins, so the news of her follow has to arrive on a page that is already
  // there.
  await tab(creator, /^Notifications/).click();
  await join(mila);
  await expect(creator.getByRole('button', { name: /mila_fox.*follow/ })).toBeVisible();

  await test.step('nothing has happened to her yet, and nothing says so', async () => {
    // The `$` matters: a tab with news is called "Notifications, something new", which this
    // pattern doesn't match.
    await expect(tab(mila, /^Notifications$/)).toBeVisible();
    await tab(mila, /^Notifications/).click();
    await expect(mila.getByText("You don't have any notifications yet...")).toBeVisible();
  });

  await test.step('who has invited her asks to be friends, and both find each other', async () => {
    await creator.goto('/@mila_fox');
    await button(creator, 'More Options').click();
    await button(creator, 'Send Friend Request').click();
    await expect(tab(mila, /^Notifications, something new/)).toBeVisible();
    // The list of friends is open before she accepts, so she has to turn up in it without a
    // reload.
    await creator.goto('/');
    await tab(creator, /^Friends/).click();
    await button(mila, /friend request/).click();
    await button(mila, 'Accept Mo Tarrant').click();
    await button(mila, 'Yes').click();
    await expect(mila.getByText('You are now friends with Mo Tarrant')).toBeVisible();
    await expect(button(creator, /mila_fox/)).toBeVisible();
    await mila.goBack();
    await expect(tab(mila, /^Notifications$/)).toBeVisible();
  });

  await test.step('they chat', async () => {
    await tab(mila, /^Friends/).click();
    await button(mila, /Mo Tarrant/).click();
    await write(mila, 'Hello from the new one');
    await button(mila, 'Send message').click();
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

    // The quest is opened after all three deeds are done, since its rewards are collected right
    // away.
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
    // Looked for inside the dialog, so that a button of the same name outside it isn't taken.
    await mila.getByRole('dialog').getByRole('button', { name: 'Leave a comment' }).click();
    await write(mila, 'Its name is Gerald');
    await button(mila, 'Post').click();
    await expect(mila.getByText('Its name is Gerald')).toBeVisible();
    await button(creator, /^Comments/).click();
    await expect(creator.getByText('Its name is Gerald')).toBeVisible();

    await mila.keyboard.press('Escape');
    await button(mila, /^Place a sticker/).click();
    // `press` puts the focus on the sticker and sends the key there, so this choice is made
    // without a pointer.
    await button(mila, /Frog/).press('Enter');
    await button(mila, 'Place sticker').click();
    // The count is part of the button's name, so the exact name proves that there is one sticker.
    await expect(button(mila, 'Place a sticker, 1')).toBeVisible();
    await creator.goto('/@mila_fox');
    await creator.getByText('My first day, and I already have a frog').click();
    await expect(button(creator, 'Place a sticker, 1')).toBeVisible();
  });

  await test.step('she buys a pack, chooses her colors, and signs out', async () => {
    await mila.goto('/backpack');
    await button(mila, 'Open Shop').click();
    await button(mila, /^Sticker pack, /).click();
    // The price may be any number, but it has to have been on the screen for a moment, or the
    // press is ignored. The inner `await` gives the button, the outer one waits for the click.
    await (await seenPrice(mila, /^Buy for \d+ Coins$/)).click();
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
  // The test opened this context itself, so it closes it too.
  await next.close();
});
