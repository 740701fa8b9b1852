import type { Page } from '@playwright/test';
import type { DemoSite } from '../../demo-site/server.ts';
import { expect, faults, holdAnswers, mainBar, signIn, signInElsewhere, test } from './journey.ts';

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' }).last();

interface Entry {
  action_resource_model: { user: { username: string } };
}

/** Opens the home feed of somebody to whom this site only offers posts of Mo Tarrant. */
async function openFeedOfMo(page: Page) {
  await signIn(page, 'demo');
  const answer = await page.request.post('/site-api/web/posts/for-you', { data: { perPage: 50 } });
  const items = ((await answer.json()).payload.items as Entry[]).filter(
    ({ action_resource_model: post }) => post.user.username === 'creator',
  );
  await faults(page, { match: 'for-you', body: { payload: { items } } });
  await page.goto('/');
  return page.getByRole('button', { name: "Mo Tarrant's profile" }).first();
}

async function openAuthor(page: Page) {
  await (await openFeedOfMo(page)).click();
  await expect(page.getByRole('heading', { name: 'Mo Tarrant' })).toBeVisible();
}

async function chooseFromMenu(page: Page, action: string) {
  await button(page, 'More Options').click();
  await button(page, action).click();
}

test('from a post to its author, who is followed, asked to be a friend, and accepts', async ({
  page,
}) => {
  await openAuthor(page);
  await button(page, 'Follow Mo Tarrant').click();
  await expect(button(page, 'Following, unfollow Mo Tarrant')).toBeVisible();
  await chooseFromMenu(page, 'Remove Friend');
  await expect(page.getByText('Friend', { exact: true })).toBeHidden();
  await chooseFromMenu(page, 'Send Friend Request');
  await expect(page.getByText('A friend request has been sent to creator.')).toBeVisible();

  await signIn(page, 'creator');
  await page.goto('/friend-requests');
  await button(page, 'Accept Robin Ashby').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('You are now friends with Robin Ashby')).toBeVisible();

  await signIn(page, 'demo');
  await page.goto('/@creator');
  await expect(page.getByText('Friend', { exact: true })).toBeVisible();
  await chooseFromMenu(page, 'Remove Friend');
  await expect(page.getByText('Friend', { exact: true })).toBeHidden();
});

/** Waits until the app is told what happens to demo. */
const hearsNews = ({ demoSite }: { demoSite: DemoSite }) =>
  expect
    .poll(() => [...demoSite.connections].flatMap(({ topics }) => [...topics]))
    .toContain('notifications:1');

test('a friend request comes while one looks, and goes with a block', async ({
  page,
  baseURL,
  gateway,
}) => {
  const { site } = gateway.demoSite;
  site.world.friendships.clear();
  await signIn(page, 'demo');
  await page.goto('/friend-requests');
  const none = page.getByText('You have no incoming friend requests.');
  await expect(none).toBeVisible();
  await hearsNews(gateway);
  await faults(page, { match: 'mobile/friend', status: 500 });
  const creator = await signInElsewhere(baseURL, 'creator');
  await creator.post('/site-api/web/dash/friends/requests/add/1', { data: {} });
  const retry = page.getByRole('button', { name: 'Retry' }).first();
  await expect(retry).toBeVisible();
  await expect(none).toBeVisible();
  expect(site.world.standings.get(1)?.hasNewFriendRequests).toBe(true);
  await faults(page);
  await retry.click();
  await button(page, /^Mo Tarrant, @/).click();
  await chooseFromMenu(page, 'Block User');
  await button(page, 'Block').click();
  await expect(page.getByText('You blocked creator!')).toBeVisible();
  await page.goBack();
  await expect(none).toBeVisible();
});

test('who blocks somebody from the notifications finds no request of theirs there', async ({
  page,
  baseURL,
  gateway,
}) => {
  const { world } = gateway.demoSite.site;
  world.friendships.clear();
  const creator = await signInElsewhere(baseURL, 'creator');
  await creator.post('/site-api/web/dash/friends/requests/add/1', { data: {} });
  await signIn(page, 'demo');
  await page.goto('/?tab=notifications');
  const request = page.getByRole('button', { name: 'You have 1 incoming friend request. New.' });
  await expect(request).toBeVisible();
  await page.getByRole('button', { name: "Mo Tarrant's profile" }).first().click();
  await chooseFromMenu(page, 'Block User');
  await button(page, 'Block').click();
  await expect(page.getByText('You blocked creator!')).toBeVisible();
  await page.goBack();
  await expect(mainBar(page)).toBeVisible();
  await expect(request).toBeHidden();
  expect(world.standings.get(1)?.hasNewFriendRequests).toBe(false);
});

test('an open profile knows who became a friend while there was no connection', async ({
  page,
  baseURL,
  gateway,
}) => {
  const { connections, site } = gateway.demoSite;
  site.world.friendships.clear();
  await signIn(page, 'demo');
  await page.goto('/@creator');
  await chooseFromMenu(page, 'Send Friend Request');
  await hearsNews(gateway);
  await faults(page, { match: 'socket', socket: 'cut' });
  await expect.poll(() => connections.size).toBe(0);
  const creator = await signInElsewhere(baseURL, 'creator');
  const [request] = site.world.friendships.values();
  await creator.post(`/site-api/web/dash/friends/requests/accept/${request?.id}`, { data: {} });
  await faults(page);
  await expect(page.getByText('Friend', { exact: true })).toBeVisible();
});

test('a blocked user is covered on their page and in the feed, and the menu knows it', async ({
  page,
}) => {
  await openAuthor(page);
  await chooseFromMenu(page, 'Block User');
  await button(page, 'Block').click();
  await expect(page.getByText('You blocked creator!')).toBeVisible();
  await button(page, 'Proceed to Profile').click();
  await button(page, 'More Options').click();
  await expect(button(page, 'Report User')).toBeVisible();
  await expect(button(page, 'Block User')).toBeHidden();
  await expect(button(page, 'Send Friend Request')).toBeHidden();
  await button(page, 'Cancel').click();
  await page.goBack();
  await expect(button(page, 'Show Post')).toBeVisible();
});

test('an invitation greets strangers, and offers members to follow back', async ({ page }) => {
  await page.goto('/invite/creator');
  await expect(page.getByText('@creator is inviting you to Quorvel!')).toBeVisible();

  await signIn(page, 'demo');
  await page.goto('/invite/creator');
  await expect(page.getByText('@creator invites you to follow them!')).toBeVisible();
  await button(page, 'Follow').click();
  await expect(page.getByText('@creator to your follows.')).toBeVisible();
  await expect(button(page, 'Following, unfollow Mo Tarrant')).toBeVisible();

  await page.goto('/invite/nobody_of_that_name');
  await expect(page.getByText("We couldn't find anyone with that username.")).toBeVisible();
  await expect(mainBar(page)).toBeVisible();

  await faults(page, { match: '/mobile/invite/', delayMs: 1500 });
  await page.goto('/invite/creator');
  await page.getByText('Looking for @creator').waitFor();
  const answered = page.waitForResponse(/mobile\/invite/);
  await page.goBack();
  await answered;
  // Long enough for a late page to open all the same.
  await page.waitForTimeout(500);
  await expect(mainBar(page)).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Mo Tarrant' })).toBeHidden();
});

test('known details of a user show at once, and stay when the site fails', async ({ page }) => {
  const author = await openFeedOfMo(page);
  await expect(author).toBeVisible();
  await faults(page, { match: '/mobile/user/', status: 500 });
  const letGo = await holdAnswers(page, '/mobile/user/');
  await author.click();
  const known = [
    page.getByRole('heading', { name: 'Mo Tarrant' }),
    page.getByRole('button', { name: /^[\d,]+ Followers$/ }),
  ];
  for (const view of known) await expect(view).toBeVisible();
  await expect(button(page, 'Follow Mo Tarrant')).toBeDisabled();
  await button(page, 'About').click();
  await expect(page.getByRole('heading', { name: 'About Mo Tarrant' })).toBeVisible();
  await expect(page.getByText('This user has no bio...')).toBeHidden();

  letGo();
  await expect(button(page, 'Retry')).toBeVisible();
  await expect(page.getByText('This user has no bio...')).toBeHidden();
  await page.goBack();
  for (const view of known) await expect(view).toBeVisible();
  await faults(page, { match: '/profile/follow/', status: 0 });
  await button(page, 'Retry').click();
  await expect(button(page, 'Retry')).toBeHidden();

  const follow = button(page, 'Follow Mo Tarrant');
  await follow.click();
  await expect(page.getByText('Something went wrong. Check your connection')).toBeVisible();
  await expect(follow).toBeVisible();
});

test('a username can be copied where the browser has no clipboard, as over http', async ({
  page,
}) => {
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'clipboard', { value: undefined }),
  );
  await signIn(page, 'demo');
  await page.goto('/@creator');
  await page.getByRole('button', { name: '@creator, copy username' }).click();
  await expect(page.getByText('Copied username to clipboard.')).toBeVisible();
  await page.goto('/search');
  const field = page.getByLabel('Search...');
  await field.click();
  await page.keyboard.press('ControlOrMeta+V');
  await expect(field).toHaveValue('creator');
});
