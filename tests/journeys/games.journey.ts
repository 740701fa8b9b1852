/*
 * Follows readers to the page of a game and checks what they find there: following, posts and
 * followers, questions about mature content, the refusal of adult games, and what is shown while
 * answers are still out. Several tests come through `openPostAbout`, which signs in and opens a
 * post, so that the app already knows something of the game before its page opens. The others go
 * straight to an address. Connections are cut, routes aborted or answers held at chosen moments,
 * and the order of those lines is what makes the tests meaningful.
 */
import type { Page } from '@playwright/test';
import { expect, holdAnswers, signIn, test } from './journey.ts';

/**
 * The exact match tells two states apart: 'Posts' fits a button without a count, while `/\d
 * Posts$/` needs one, as in "12 Posts".
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' }).last();

const heading = (page: Page, name: string) => page.getByRole('heading', { name }).last();

/**
 * Shown to those who don't follow the game, so the tests read from it whether a follow has taken
 * hold.
 */
const nudge = (page: Page) => page.getByText('Follow this game to get notified');

/** Opens a post about a game that the reader doesn't follow, which takes its game with it. */
async function openPostAbout(page: Page, gameId: number) {
  // Comes first, because `page.request` shares its cookies with the page, and the posts are asked
  // for as this reader.
  await signIn(page, 'demo');
  const data = { perPage: 1 };
  const answer = await page.request.post(`/site-api/web/posts/fetch/game/${gameId}`, { data });
  const [entry] = (await answer.json()).payload.items;
  await page.goto(`/post-feed?post=${entry.action_resource_model.id}`);
}

test('from a post to its game: its makers, followers, posts, and all about it', {
  tag: '@names',
}, async ({ page }) => {
  await openPostAbout(page, 501);
  await button(page, 'Lampwick Point').click();
  await expect(heading(page, 'Lampwick Point')).toBeVisible();
  await expect(nudge(page)).toBeVisible();
  await button(page, 'Follow Lampwick Point').click();
  await expect(nudge(page)).toBeHidden();

  await button(page, /Followers$/).click();
  await expect(button(page, /^Robin Ashby, @demo/)).toBeVisible();
  await page.goBack();

  await page.getByRole('link', { name: 'Watch Trailer' }).click();
  await expect(page.getByText('youtube.com/watch?v=lamp-at-nig')).toBeVisible();
  await button(page, 'No').click();

  const tile = page.getByRole('tabpanel').last().getByRole('button').nth(2);
  // Scrolled before it is measured: the click would otherwise scroll by itself, and the place
  // noted would be out of date.
  await tile.scrollIntoViewIfNeeded();
  const place = await tile.boundingBox();
  await tile.click();
  await expect(page.getByRole('toolbar', { name: 'Post' }).last()).toBeVisible();
  await page.goBack();
  // Going back has to restore the scroll position too. It is polled, since the page may still be
  // moving when it is first measured.
  await expect.poll(() => tile.boundingBox()).toEqual(place);

  await button(page, 'About').click();
  await expect(page.getByText('You keep the lamp lit.')).toBeVisible();
  await expect(button(page, /^Lampwick Keepers/)).toBeVisible();
  await button(page, 'Comments').click();
  await expect(page.getByText('You keep the lamp lit.')).toBeHidden();
  await expect(button(page, 'Leave a comment')).toBeVisible();
});

test('a follow without a connection is taken back', async ({ page, context }) => {
  await openPostAbout(page, 501);
  await button(page, 'Lampwick Point').click();
  const followers = await button(page, /Followers$/).textContent();
  // The count of posts shows that the game's answer has arrived, so what fails after this is the
  // follow and not the loading of the page.
  await expect(button(page, /\d Posts$/)).toBeVisible();
  await context.setOffline(true);
  await button(page, 'Follow Lampwick Point').click();
  await expect(page.getByText('Check your connection')).toBeVisible();
  await expect(nudge(page)).toBeVisible();
  // The text has to be the one from before the press, so a follower who was counted too early is
  // taken off again.
  await expect(button(page, /Followers$/)).toHaveText(followers ?? '');
  await context.setOffline(false);
});

test('the posts of a game are counted once the connection is back', async ({ page, context }) => {
  await openPostAbout(page, 501);
  // Aborts just the request that asks for `postCount`; others to the same address pass, so the
  // page opens without its count.
  await page.route('**/mobile/game/501', (route) =>
    route.request().postData()?.includes('postCount') ? route.abort() : route.fallback(),
  );
  await button(page, 'Lampwick Point').click();
  await expect(page.getByText('Check your connection')).toBeVisible();
  await context.setOffline(true);
  // The route has to go before the connection returns, or the next attempt would be aborted as
  // well. Going offline and online again is what makes the browser tell the page that it is
  // connected.
  await page.unrouteAll();
  await context.setOffline(false);
  await expect(button(page, /\d Posts$/)).toBeVisible();
});

test('a mature game asks once for each visit, until it is told not to', { tag: '@names' }, async ({
  page,
}) => {
  await signIn(page, 'demo');
  const title = 'Boo & Borrow';
  await page.goto('/games/boo-and-borrow/513');
  await button(page, 'Proceed to Game').click();
  await expect(heading(page, title)).toBeVisible();

  await page.reload();
  await expect(page.getByRole('img', { name: /Mature, Fantasy Violence/ })).toBeVisible();
  // Checked once the question is visible; on a page that is still loading, a count of 0 would
  // prove nothing.
  await expect(heading(page, title)).toHaveCount(0);
  await button(page, "Don't ask me again, geez...").click();
  await expect(heading(page, title)).toBeVisible();
  await page.reload();
  await expect(heading(page, title)).toBeVisible();
});

test('followers and makers of a mature game are never asked', async ({ page }) => {
  await signIn(page, 'demo');
  // Followed through the API before the page is opened, so already the first visit is a
  // follower's, and no question is answered on the way.
  await page.request.post('/site-api/web/library/games/add/followed', { data: { game_id: 513 } });
  await page.goto('/games/boo-and-borrow/513');
  // Somebody who stops following the game stays on its page.
  await button(page, 'Following, unfollow Boo & Borrow').click();
  await expect(button(page, 'Follow Boo & Borrow')).toBeVisible();
});

test('nothing leads into a game for adults only', async ({ page }) => {
  await openPostAbout(page, 510);
  const refusal = page.getByText('This content is not available to view within the app');
  await button(page, 'Neon Rinse').click();
  await expect(refusal).toBeVisible();
  await expect(heading(page, 'Neon Rinse')).toHaveCount(0);
  // The refusal has to hold for a page loaded afresh too, not just on the way from a post.
  await page.reload();
  await expect(refusal).toBeVisible();
  await expect(button(page, 'About')).toHaveCount(0);
});

test('a game that a post named is there at once and stays in place', async ({ page }) => {
  await openPostAbout(page, 501);
  // The post has to be there before answers are held, so that what the page shows next comes from
  // the post.
  await button(page, 'Lampwick Point').waitFor();
  const letGo = await holdAnswers(page, 'game/501');
  await button(page, 'Lampwick Point').click();
  const known = [
    heading(page, 'Lampwick Point'),
    button(page, /^By Mo Tarrant/),
    button(page, /Followers$/),
    button(page, 'Follow Lampwick Point'),
    nudge(page),
  ];
  const places = () => Promise.all(known.map((view) => view.boundingBox()));
  for (const view of known) await expect(view).toBeVisible();
  // In the color of the game.
  await expect(nudge(page).locator('..')).toHaveCSS('background-color', 'rgb(255, 184, 77)');
  // The page has come to rest.
  await page.waitForTimeout(600);
  const before = await places();
  // While the answer is held, the button has no number. Once it is let go the number comes in, as
  // does the line "Followed by", and neither may push the known parts from their places.
  await expect(button(page, 'Posts')).toBeVisible();
  letGo();
  await expect(button(page, /\d Posts$/)).toBeVisible();
  await expect(page.getByText(/^Followed by/)).toBeVisible();
  expect(await places()).toEqual(before);
});

test('a trophy is shown from its address, and who else has it', async ({ page }) => {
  await signIn(page, 'demo');
  const data = { _fields: { siteTrophies: { perPage: 1 } } };
  const answer = await page.request.post('/site-api/mobile/user/@creator', { data });
  const [earned] = (await answer.json()).payload.siteTrophies;
  // The address takes the id of the earned entry, while the title lies in the `site_trophy` within
  // it.
  await page.goto(`/trophy?id=${earned.id}`);
  await expect(heading(page, earned.site_trophy.title)).toBeVisible();
  await expect(page.getByText("Friends who've achieved this trophy:")).toBeVisible();
});
