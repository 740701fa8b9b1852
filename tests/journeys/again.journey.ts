/*
 * Opens pages, dialogs and forms a second time, after a save, a double tap, a Back or a refusal,
 * and checks that nothing stale, doubled or locked is left over. The small helpers find controls
 * by their accessible names, and `openAs` signs in before it goes to a path. The tests drive the
 * page as a visitor does. Where a failure or a late answer is needed, they arrange it first
 * through `faults` or the demo site's own data, and where the screen can't prove the outcome they
 * read the recorded requests.
 */
import type { Page } from '@playwright/test';
import { Refusal } from '../../demo-site/socket/topic.ts';
import { writeDocument } from '../../demo-site/world/documents.ts';
import {
  type Account,
  expect,
  faults,
  mainTab,
  pickPicture,
  signIn,
  siteRequests,
  startWriting,
  test,
} from './journey.ts';

/**
 * A plain string must match the whole name, so 'Save' does not also find 'Save template'. A
 * pattern decides for itself how much it matches.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const input = (page: Page, name: string) => page.locator(`input[aria-label="${name}"]`);
/**
 * The last iframe is looked up anew at each use, so this is the editor that was opened last, even
 * while an earlier one is still on the page beneath it.
 */
const text = (page: Page) => page.frameLocator('iframe').last().getByRole('textbox');

async function openAs(page: Page, account: Account, path = '/') {
  await signIn(page, account);
  await page.goto(path);
}

test.describe('a page that is opened again', () => {
  test('has the article that was written on it', async ({ page }) => {
    await openAs(page, 'demo');
    await button(page, 'Post').click();
    // `known` is what the editor has to show on opening, and `part` is what is then added. The
    // second round expects the words that the first one saved.
    for (const [known, part] of [
      ['', 'There was a gull'],
      ['There was a gull', ' with a plan'],
    ] as const) {
      await button(page, /^Article/).click();
      await expect(heading(page, 'Post Article')).toBeVisible();
      await expect(text(page)).toHaveText(known);
      await startWriting(text(page));
      // The cursor goes to the very end first, so that the second part follows the known words and
      // does not land among them.
      await page.keyboard.press('Control+End');
      await page.keyboard.type(part);
      await button(page, 'Save').click();
      // Waits until the editor has closed; otherwise the next round could meet the old one and
      // prove nothing about opening it again.
      await expect(heading(page, 'Post Article')).toHaveCount(0);
    }
  });

  test('writes a template for thanks that was emptied', async ({ page }) => {
    await openAs(page, 'creator', '/creator/supporters');
    // The name of the opening button is part of the check: 'Edit template' needs a stored
    // template, and 'Create template' needs there to be none. The third call therefore finds its
    // button only if saving no words removed the template.
    const write = async (open: string, words: string) => {
      await button(page, open).click();
      await startWriting(text(page));
      await page.keyboard.press('Control+A');
      await page.keyboard.press('Backspace');
      await page.keyboard.type(words);
      await button(page, 'Save template').click();
      await expect(button(page, 'Save template')).toHaveCount(0);
    };
    await write('Create template', 'Thank you!');
    await write('Edit template', '');
    await write('Create template', 'Thanks a lot!');
    await expect(page.getByText('Thanks a lot!')).toBeVisible();
  });

  test('is there once, however often it was tapped, and closes with one Back', async ({ page }) => {
    await openAs(page, 'demo', '/@creator');
    // Counts what the page notes as open in its history entry. It gives undefined while there is
    // no state yet, which is why the first look at it is polled.
    const settled = () => page.evaluate(() => history.state?.open.length);
    await expect.poll(settled).toBeGreaterThan(1);
    const before = await settled();
    for (const name of ['More Options', /followers?$/i]) {
      const opener = button(page, name).first();
      await opener.waitFor();
      // Both clicks run in one go inside the page, with no timer or frame between them. Two clicks
      // by Playwright would leave the page time to react to the first.
      await opener.evaluate((it: HTMLElement) => {
        it.click();
        it.click();
      });
      // Two taps may add one entry only: from 2 the count must go to 3, not 4, and one Back must
      // bring it to 2 again.
      await expect.poll(settled).toBe(before + 1);
      await page.goBack();
      await expect.poll(settled).toBe(before);
      // A trial click does all the checks of a click without clicking, so it fails if something
      // still covers the button after Back.
      await opener.click({ trial: true });
    }
  });

  test('hands what is chosen there to one of two quick taps', async ({ page }) => {
    await openAs(page, 'demo');
    await button(page, 'Post').click();
    await startWriting(text(page));
    await page.keyboard.type('Once');
    // The double click is the action that opens the file chooser, so both taps ask for a picture
    // while a single one is handed over.
    await pickPicture(page, () => button(page, 'Add Image').dblclick());
    await startWriting(text(page));
    await button(page, 'Add an emoji').dblclick();
    await button(page, /^:/).first().click();
    await expect(text(page).getByRole('img')).toHaveCount(1);
    // The upload has to be over before publishing, so that the saved post can name the picture by
    // its number.
    await expect(page.getByRole('progressbar', { name: 'Upload' })).toHaveCount(0);
    await button(page, 'Publish').click();
    await expect(page.getByText('Your post was published.')).toBeVisible();
    const requests = await siteRequests(page);
    expect(requests.filter(({ path }) => path.includes('add-media'))).toHaveLength(1);
    // The latest save counts, as the post may have been saved before. The list must hold exactly
    // one number, because `toMatchObject` compares the length of arrays too.
    const save = requests.findLast(({ path }) => path.includes('/posts/manage/save/'));
    expect(save?.body).toMatchObject({ mediaItemIds: [expect.any(Number)] });
  });

  test('is left alone by the late answer to another one', async ({ page }) => {
    await openAs(page, 'creator', '/my-communities');
    await button(page, 'Create a Community').click();
    await input(page, 'Name').fill('Tiny Boats');
    await input(page, 'URL Path').fill('tiny-boats');
    await button(page, 'Save').click();
    await expect(heading(page, 'Community Details')).toBeVisible();
    await page.goBack();
    await button(page, 'Channels').click();
    await button(page, 'Add a channel').click();
    await input(page, 'Channel Title').fill('rowing');
    await button(page, 'Save').click();
    await button(page, 'rowing').click();

    // The answer is held back for 1.5 seconds, long enough to leave the channel's page while its
    // archiving is still under way.
    await faults(page, { match: '/channels/archive/', delayMs: 1500 });
    await button(page, 'Archive').click();
    await button(page, 'Yes').click();
    // Each heading is awaited before the next Back, so the steps are taken one page at a time and
    // not all at once.
    for (const left of ['Channel Details', 'Channels', 'Edit Community']) {
      await expect(heading(page, left)).toBeVisible();
      await page.goBack();
    }
    // Seeing the message proves that the late answer has come. Only after that does the address
    // tell whether the answer moved the visitor elsewhere.
    await expect(page.getByText('Channel is now archived')).toBeVisible();
    await expect(page).toHaveURL(/tiny-boats/);
  });
});

test.describe('failed and refused actions can be tried again', () => {
  test('a password that was typed wrongly', async ({ page }) => {
    await openAs(page, 'demo', '/settings/do-password');
    await input(page, 'Old Password').fill('demo-pass');
    await input(page, 'New Password').fill('a-fox-in-the-snw');
    await input(page, 'Confirm New Password').fill('a-fox-in-the-snow');
    await button(page, 'Save').click();
    const mismatch = page.getByText(/The passwords you entered don't match/);
    await expect(mismatch).toBeVisible();
    // Correcting the first field alone must clear the complaint, before anything is saved again.
    await input(page, 'New Password').fill('a-fox-in-the-snow');
    await expect(mismatch).toHaveCount(0);
    await button(page, 'Save').click();
    await expect(page.getByText('Your password was successfully updated')).toBeVisible();
  });

  test('a group of friends', async ({ page, gateway }) => {
    await openAs(page, 'demo');
    await mainTab(page, /^Friends/).click();
    await button(page, /@creator/).click();
    await button(page, 'Add people').click();
    await page.getByRole('checkbox').nth(1).click();
    const { chatRooms } = gateway.demoSite.site.world;
    // The demo site's data is within reach of the test, so an own `set` can hide the inherited one
    // and refuse the new room.
    chatRooms.set = () => {
      throw new Refusal('full');
    };
    await button(page, 'Create group').click();
    await expect(page.getByText(/went wrong/)).toBeVisible();
    // Deleting the own property uncovers the inherited `set` again. The second try is made from
    // the same dialog, with the chosen people still in it.
    Reflect.deleteProperty(chatRooms, 'set');
    await button(page, 'Create group').click();
    await expect(heading(page, 'Add users to group')).toHaveCount(0);
    await expect(button(page, 'Chat settings')).toBeVisible();
  });

  test('the first login of a new member', async ({ page }) => {
    await page.goto('/auth/join');
    await input(page, 'Email').fill('otto@pixel.photography');
    await input(page, 'Username').fill('otto_owl');
    await input(page, 'Password').fill('an-owl-in-the-snow');
    // Only one login fails, and joining goes to another path. The account is therefore made, and
    // the 'Login' button that is offered next needs no second sign-up.
    await faults(page, { match: '/auth/login', status: 500, times: 1 });
    await button(page, 'Sign up').last().click();
    await expect(page.getByText("Couldn't log you in for some reason.")).toBeVisible();
    await button(page, 'Login').click();
    await expect(page.getByText('What are you into?')).toBeVisible();
  });

  test('a profile whose username was changed just now', async ({ page }) => {
    await openAs(page, 'demo', '/settings/profile');
    // The 'Save' button goes away once a change is stored, so waiting for that keeps the two saves
    // apart.
    const save = async (field: string, value: string) => {
      await input(page, field).fill(value);
      await button(page, 'Save').click();
      await expect(button(page, 'Save')).toHaveCount(0);
    };
    await save('Username', 'demo_the_second');
    await expect(input(page, 'Username')).toBeDisabled();
    await expect(page.getByText('You can only change your username once a week.')).toBeVisible();
    // The username is locked by now, and the form must still save its other fields.
    await save('Display Name', 'Demo II');
    // Reloading drops what the page itself remembers, so the new name has to come from what was
    // stored.
    await page.reload();
    await expect(input(page, 'Display Name')).toHaveValue('Demo II');
  });

  test('a poll that ran already', async ({ page }) => {
    await signIn(page, 'demo');
    // `page.request` shares its cookies with the page, so these calls are made as the member who
    // has just signed in.
    const made = await page.request.post('/site-api/web/posts/manage/new-post', { data: {} });
    const { id } = (await made.json()).payload.post;
    const poll = { poll_item_count: 2, poll_item1: 'Tea', poll_item2: 'Soup' };
    const save = `/web/posts/manage/save/${id}`;
    const lead = writeDocument('emberlit-post-lead', 'What is for dinner?', Date.now());
    const data = {
      status: 'active',
      lead_content: JSON.stringify(lead),
      ...poll,
      poll_duration: 7200,
    };
    await page.request.post(`/site-api${save}`, { data });
    await page.goto(`/post-feed?post=${id}`);
    await button(page, 'More options').first().click();
    await button(page, 'Edit Post').click();

    await button(page, 'Poll, added').click();
    // The choices of a poll that is already out are locked. That lock must not carry over to the
    // poll that replaces it.
    await expect(input(page, 'Choice 1')).toBeDisabled();
    await button(page, 'More Options').click();
    await button(page, 'Remove Poll').click();
    await button(page, 'Yes').click();
    // Without a poll the button is called 'Poll', with one 'Poll, added'. The exact name thus also
    // proves that the removal worked.
    await button(page, 'Poll').click();
    await button(page, 'Save').click();
    await expect(page.getByText('Polls need at least 2 choices filled out.')).toBeVisible();
    await input(page, 'Choice 1').fill('Gulls');
    await input(page, 'Choice 2').fill('Frogs');
    await button(page, 'Save').click();
    await button(page, 'Poll, added').click();
    await expect(input(page, 'Choice 1')).toBeEnabled();
    await page.goBack();
    await button(page, 'Publish').or(button(page, 'Save')).first().click();
    // The requests are read again at each poll, since the save may still be on its way. An earlier
    // save with 'Tea' does not match, so the check waits for the new choices.
    const sent = async () => (await siteRequests(page)).findLast(({ path }) => path.includes(save));
    await expect.poll(async () => (await sent())?.body).toMatchObject({ poll_item1: 'Gulls' });
  });
});
