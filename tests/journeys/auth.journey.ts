/*
 * Walks through joining, logging in, resetting a password and coming back to the address that was
 * asked for. The tests start as a stranger and fill in the forms themselves, and most take the
 * main bar as the sign of being signed in. Faults are set up before the click or visit they are
 * meant for, and the recorded requests show what was asked and what was not. `logIn` serves the
 * later tests, which begin at a page with a 'Log in' button.
 */
import type { Page } from '@playwright/test';
import { expect, faults, mainBar, siteRequests, test } from './journey.ts';

const home = (page: Page) => mainBar(page);

test('a stranger becomes a member: form, e-mail, interests, home', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Sign up with email' }).click();
  // The name is matched loosely here, so other buttons can fit too; the last one is the one that
  // submits the form.
  const submit = page.getByRole('button', { name: 'Sign up' }).last();
  await page.getByLabel('Email', { exact: true }).fill('mila@pixel.photography');
  await page.getByLabel('Username', { exact: true }).fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('a-fox-in-the-snow');
  // Counts the checks of single fields so far. It is read once without waiting, so it has to come
  // after something visible has shown that the answers are there.
  const asked = async () =>
    (await siteRequests(page)).filter(({ path }) => path.includes('check-field')).length;
  // Filling in the fields must not ask the site anything; only the submit does, with two checks.
  expect(await asked()).toBe(0);
  await submit.click();
  await expect(page.getByText('This username is already in use.')).toBeVisible();
  expect(await asked()).toBe(2);

  // Only the refused name is replaced. The e-mail address and the password must still be in the
  // form for the second submit to pass.
  await page.getByLabel('Username', { exact: true }).fill('mila_fox');
  await submit.click();
  await expect(page.getByText('Almost there, human!')).toBeVisible();
  await expect(page.getByText('What are you into?')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Skip' })).toBeVisible();
  await page
    .getByRole('button', { name: /^Follow / })
    .first()
    .click();
  await page.getByRole('button', { name: 'Proceed' }).click();
  await expect(home(page)).toBeVisible();
  // The reload shows that the member stays signed in without help from the page's memory.
  await page.reload();
  await expect(home(page)).toBeVisible();
});

test('a sign-up whose answer got lost is not told that its name is taken', async ({ page }) => {
  await page.goto('/auth/join');
  await page.getByLabel('Email', { exact: true }).fill('otto@pixel.photography');
  await page.getByLabel('Username', { exact: true }).fill('otto_owl');
  await page.getByLabel('Password', { exact: true }).fill('an-owl-in-the-snow');
  // Only the first answer is lost. A further try can find the name taken by the very sign-up that
  // is being repeated, and must still lead to the welcome.
  await faults(page, { match: '/auth/join-mobile', losesAnswer: true, times: 1 });
  await page.getByRole('button', { name: 'Sign up' }).last().click();
  await expect(page.getByText('Almost there, human!')).toBeVisible();
});

test('a wrong password is told, the right one leads home for good', async ({ page }) => {
  await page.goto('/auth/login');
  const login = page.getByRole('button', { name: 'Login', exact: true });
  const password = page.getByLabel('Password', { exact: true });
  await expect(login).toBeDisabled();
  await expect(page.getByLabel('Username')).toHaveAttribute('autocomplete', 'username');
  await expect(password).toHaveAttribute('autocomplete', 'current-password');

  await page.getByLabel('Username').fill('demo');
  await password.fill('not-it');
  await login.click();
  // The `s` flag lets the dot match line breaks, so the two parts of the message may stand on
  // different lines.
  await expect(page.getByText(/Incorrect username or password.*after 5 incorrect/s)).toBeVisible();
  // The cursor is back in the password field, so the right one can be typed and sent with Enter at
  // once.
  await expect(password).toBeFocused();
  await password.fill('demo-pass');
  await password.press('Enter');
  await expect(home(page)).toBeVisible();
  // Going back from home must not bring up the login form again.
  await page.goBack();
  await expect(login).toHaveCount(0);
});

test('the login form waits for nothing, and an answer that names nobody can be tried again', async ({
  page,
}) => {
  // Set before the page is opened, so a request to this path during loading would hang for a
  // minute. The form has to be usable all the same.
  await faults(page, { match: '/auth/login', delayMs: 60_000, times: 1 });
  await page.goto('/auth/login');
  await page.getByLabel('Username').fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('demo-pass');
  const login = page.getByRole('button', { name: 'Login', exact: true });
  // The status says success but the answer holds no member, so the page must show an alert and not
  // go on. The fault works once, and the second click gets a real answer.
  await faults(page, { match: '/auth/login', status: 200, body: { payload: {} }, times: 1 });
  await login.click();
  await expect(page.getByRole('alert').first()).toBeVisible();
  await login.click();
  await expect(home(page)).toBeVisible();
});

test('leaving a half-filled form asks once, whichever way it is left', async ({ page }) => {
  await page.goto('/auth/login');
  await page.getByLabel('Username').fill('de');
  const question = page.getByText('Are you sure you want to discard your unsaved changes?');
  // Kept as functions, so that each way of leaving is taken only when its turn comes.
  const ways = {
    arrow: () => page.getByRole('button', { name: 'Back' }).click(),
    escape: () => page.keyboard.press('Escape'),
    browser: () => page.goBack(),
  };
  for (const leave of Object.values(ways)) {
    await leave();
    // Exactly one question must be there: a second one would mean that the same leaving was
    // noticed twice.
    await expect(question).toHaveCount(1);
    await page.getByRole('button', { name: 'No', exact: true }).click();
    await expect(question).toHaveCount(0);
    // Answering 'No' keeps the text, so the next round again starts from a half-filled form.
    await expect(page.getByLabel('Username')).toHaveValue('de');
  }
  await ways.arrow();
  await page.getByRole('button', { name: 'Yes', exact: true }).click();
  await expect(page.getByText('Already have an account?')).toBeVisible();
});

test('another account opens the door, or is thought better of', async ({ page }) => {
  await page.goto('/');
  const google = page.getByRole('button', { name: 'Continue with Google' });
  // The wait for the popup starts together with the click, so a window that opens at once is not
  // missed.
  let [chooser] = await Promise.all([page.waitForEvent('popup'), google.click()]);
  await chooser.getByRole('button', { name: 'Cancel' }).click();
  await expect(google).toBeEnabled();
  // Cancelling must leave no trace at the site: no account was linked, and the button can be used
  // again.
  expect((await siteRequests(page)).some(({ path }) => path.includes('link-callback'))).toBe(false);

  [chooser] = await Promise.all([page.waitForEvent('popup'), google.click()]);
  await chooser.getByRole('button', { name: /@/ }).first().click();
  await expect(page.getByText('What are you into?')).toBeVisible();
});

test('a forgotten password is sent for and set anew', async ({ page }) => {
  await page.goto('/auth/forgot');
  const who = page.getByLabel('Email or Username');
  const send = page.getByRole('button', { name: 'Send login link' });
  // After an unknown name the same form takes another one, without a reload.
  await who.fill('nobody-here');
  await send.click();
  await expect(page.getByText("we couldn't find you in our system")).toBeVisible();
  await who.fill('demo');
  await send.click();
  await expect(page.getByText('Credentials Sent')).toBeVisible();

  // A key that no longer works leads to a message and the start page, not to a form that could
  // only fail.
  await page.goto('/reset-password/1/expired');
  await expect(page.getByText('Something was wrong with your password reset link.')).toBeVisible();
  await expect(page.getByText('Already have an account?')).toBeVisible();

  await page.goto('/reset-password/1/fresh-key');
  await page.getByLabel('New Password').fill('another-fox');
  await page.getByRole('button', { name: 'Reset password' }).click();
  await expect(page.getByText('Your password was successfully updated.')).toBeVisible();
  // The reset does not sign anyone in, so the new password is proven by logging in with it.
  await page.getByLabel('Username').fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('another-fox');
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await expect(home(page)).toBeVisible();
});

test('a keyboard never hides the input that is typed in', async ({ page }) => {
  await page.goto('/auth/login');
  const password = page.getByLabel('Password', { exact: true });
  await password.click();
  // The lower height stands in for the room that a keyboard on the screen takes away. The ratio of
  // 1 demands that the whole field stays in view.
  await page.setViewportSize({ width: 390, height: 300 });
  await expect(password).toBeInViewport({ ratio: 1 });
});

test('a submit that gets no answer keeps what was typed', async ({ page }) => {
  await page.goto('/auth/login');
  await page.getByLabel('Username').fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('demo-pass');
  // There is no limit on how often this fault works, so trying again could not hide it.
  await faults(page, { match: '/auth/login', status: 0 });
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await expect(
    page.getByText('Something went wrong. Check your connection and try again.'),
  ).toBeVisible();
  await expect(page.getByLabel('Username')).toHaveValue('demo');
});

test('a link that needs a member waits until one has signed in, and goes on once', async ({
  page,
}) => {
  await page.goto('/x/claim/G1FT');
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByLabel('Username').fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('demo-pass');
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  // One message means that the link was followed once. A second attempt after the login would show
  // it twice.
  await expect(page.getByText('This key is invalid.')).toHaveCount(1);
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(home(page)).toBeVisible();
});

/**
 * Expects a page that shows 'Log in', and relies on each demo account's password being built from
 * its name. It returns right after the click, so the caller has to wait for whatever should come
 * next.
 */
const logIn = async (page: Page, account = 'demo') => {
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByLabel('Username').fill(account);
  await page.getByLabel('Password', { exact: true }).fill(`${account}-pass`);
  await page.getByRole('button', { name: 'Login', exact: true }).click();
};

test('who signs in during a time-out reads about it first, and then gets what they came for', async ({
  page,
  gateway,
}) => {
  // Takes the first of the demo site's users and changes the record directly, before the page is
  // opened, so that the login already finds the time-out.
  const [demo] = gateway.demoSite.site.world.users.values();
  const reasons = { reason: 'Please be kind.', reason_template: '', resource_content: 'Boo.' };
  // The time-out ended a second ago. Even so, its notice has to be read before anything else is
  // shown.
  if (demo) demo.timeout = { id: 4, expires_on: Date.now() - 1000, ...reasons };
  await page.goto('/x/claim/G1FT');
  await logIn(page);
  await expect(page.getByText("You've been put in time-out.")).toBeVisible();
  const asked = await siteRequests(page);
  // While the notice is up, the feed must not have been asked for.
  expect(asked.filter(({ path }) => path.includes('/posts/for-you'))).toEqual([]);
  await page.getByRole('button', { name: 'Remove Content' }).click();
  await page.getByRole('button', { name: 'Go to Quorvel' }).click();
  // The link from the beginning is followed only now, after the notice has been dealt with.
  await expect(page.getByText('This key is invalid.')).toBeVisible();
});

test('the address that a stranger opened is followed once they have signed in', async ({
  page,
}) => {
  for (const address of ['/dev/styleguide/pages?number=7', '/quests']) {
    // Without this the second address would be opened by the member of the first round and not by
    // a stranger.
    await page.context().clearCookies();
    await page.goto(address);
    await logIn(page, 'staff');
    // For the first address the query must survive the login. For the other, any address with
    // 'quest' in it will do, so a redirect to a page below it passes too.
    await expect(page).toHaveURL(address === '/quests' ? /quest/ : /number=7/);
    // Home lies beneath the opened address, so one Back leads there and not to the login form or
    // out of the site.
    await page.goBack();
    await expect(home(page)).toBeVisible();
  }
});

test('signing in in one tab signs in all', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText('Join Quorvel')).toBeVisible();
  // A page of the same context shares cookies and storage with the first, as a second tab does.
  const other = await page.context().newPage();
  await other.goto('/');
  await logIn(other);
  await expect(home(other)).toBeVisible();
  // The first tab is neither reloaded nor clicked, so it has to notice the login by itself.
  await expect(home(page)).toBeVisible();
});
