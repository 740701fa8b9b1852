import type { Locator, Page } from '@playwright/test';
import {
  type Account,
  expect,
  faults,
  holdAnswers,
  loseAnswer,
  mainTab,
  restingPlace,
  signIn,
  siteRequests,
  test,
} from './journey.ts';

async function openAs(page: Page, account: Account, path: string) {
  await signIn(page, account);
  await page.goto(path);
}

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
const channel = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('a link to a channel opens it, and a channel that was open before is still there', async ({
  page,
}) => {
  await openAs(page, 'demo', '/c/show-your-work/devlogs');
  await expect(channel(page, 'devlogs')).toHaveAttribute('aria-selected', 'true');
  await expect(heading(page, 'devlogs')).toBeVisible();
  const tile = page.getByRole('tabpanel', { name: 'devlogs' }).getByRole('button').first();
  await expect(tile).toBeVisible();

  await channel(page, 'Frontpage').click();
  await expect(heading(page, 'Frontpage')).toBeVisible();
  await expect(tile).toBeHidden();
  await page.waitForLoadState('networkidle');
  const before = (await siteRequests(page)).length;
  await channel(page, 'devlogs').click();
  await expect(tile).toBeVisible();
  expect(await siteRequests(page)).toHaveLength(before);

  await tile.click();
  await expect(page.getByRole('toolbar', { name: 'Post' }).first()).toBeInViewport();
  await page.goBack();
  await expect(channel(page, 'devlogs')).toHaveAttribute('aria-selected', 'true');
});

/** As the main menu lists them; the page comes back where it was. */
async function ownCommunities(page: Page): Promise<string[]> {
  const other = await page.context().newPage();
  await other.goto('/my-communities');
  await expect(button(other, 'Shader Wizards')).toBeVisible();
  const names = await other.getByRole('button').allTextContents();
  await other.close();
  return names;
}

test('members join and leave; a refused join leaves everything as it was', async ({ page }) => {
  await openAs(page, 'demo', '/c/frogs');
  const members = page.getByRole('button', { name: /member/ });
  const join = button(page, 'Join FROGS');
  const leave = button(page, 'Joined, leave FROGS');
  await expect(join.or(leave)).toBeEnabled();
  if (await leave.isVisible()) await leave.click();
  await expect(join).toBeEnabled();
  const count = async () => Number((await members.textContent())?.replace(/\D/g, ''));
  const before = await count();

  await faults(page, {
    match: '/communities/join/',
    body: { payload: { success: false, errors: { 'limit-reached': true } } },
  });
  await join.click();
  await expect(page.getByText('You already joined too many communities!')).toBeVisible();
  await expect(join).toBeEnabled();
  expect(await count()).toBe(before);
  expect(await ownCommunities(page)).not.toContain('FROGS');

  await faults(page);
  await join.click();
  await expect(leave).toBeEnabled();
  expect(await count()).toBe(before + 1);
  expect(await ownCommunities(page)).toContain('FROGS');
  await leave.click();
  await expect(join).toBeEnabled();
  expect(await count()).toBe(before);
});

test('the own communities show while a join has no answer yet, and with the new one after it', async ({
  page,
}) => {
  await openAs(page, 'demo', '/c/frogs');
  const join = button(page, 'Join FROGS');
  const leave = button(page, 'Joined, leave FROGS');
  await expect(join.or(leave)).toBeEnabled();
  if (await leave.isVisible()) await leave.click();
  await expect(join).toBeEnabled();
  await page.waitForLoadState('networkidle');
  const letGo = await holdAnswers(page, '/communities/join/');
  await join.click();
  await page.goBack();
  await mainTab(page, 'Discover').click();
  await page
    .getByRole('button', { name: /^Show all/ })
    .first()
    .click();
  await expect(heading(page, 'My Communities').last()).toBeInViewport();
  await expect(button(page, 'Shader Wizards').last()).toBeInViewport();
  await expect(button(page, 'FROGS')).toHaveCount(0);
  letGo();
  await expect(button(page, 'FROGS')).toBeVisible();
});

test('a new community gets its channels in order, and loses one with its posts moved', async ({
  page,
}) => {
  await openAs(page, 'demo', '/my-communities');
  await button(page, 'Create a Community').click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Tiny Boats');
  await page.getByRole('textbox', { name: 'URL Path' }).fill('frogs');
  await button(page, 'Save').click();
  await expect(page.getByText('This path is already in use.')).toBeVisible();
  await page.getByRole('textbox', { name: 'URL Path' }).fill('tiny-boats');
  await button(page, 'Save').click();
  await expect(heading(page, 'Community Details')).toBeVisible();
  await page.goBack();

  await button(page, 'Channels').click();
  for (const name of ['rowing', 'sailing']) {
    await button(page, 'Add a channel').click();
    await page.getByRole('textbox', { name: 'Channel Title' }).fill(name);
    await button(page, 'Save').click();
    await expect(button(page, name)).toBeVisible();
  }
  const order = () =>
    page
      .getByRole('button', { name: /^Move / })
      .evaluateAll((handles) => handles.map((it) => it.getAttribute('aria-label')));
  const handle = (name: string) => button(page, `Move ${name}`);
  await handle('sailing').press('ArrowUp');
  await expect.poll(order).toEqual(['Move general', 'Move sailing', 'Move rowing']);
  await expect(handle('sailing')).toBeEnabled();

  await faults(page, { match: '/save-sort/', status: 500, times: 1 });
  await handle('sailing').press('ArrowUp');
  await expect(page.getByText('Could not save channel arrangement.')).toBeVisible();
  expect(await order()).toEqual(['Move general', 'Move sailing', 'Move rowing']);
  await expect(handle('sailing')).toBeEnabled();
  // For the next key.
  await expect(handle('sailing')).toBeFocused();

  await dragTo(page, handle('rowing'), handle('general'));
  await expect.poll(order).toEqual(['Move rowing', 'Move general', 'Move sailing']);
  await expect(handle('rowing')).toBeEnabled();

  await dragByFinger(page, handle('sailing'), handle('rowing'));
  await expect.poll(order).toEqual(['Move sailing', 'Move rowing', 'Move general']);
  await expect(handle('sailing')).toBeEnabled();

  await button(page, 'sailing').click();
  await button(page, 'Archive').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('Channel is now archived')).toBeVisible();
  await button(page, 'Channels').click();
  await page.getByRole('tab', { name: 'Archived' }).click();
  await button(page, 'sailing').click();
  await button(page, 'Restore').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('Channel was restored from the archive.')).toBeVisible();

  await button(page, 'Channels').click();
  await button(page, 'general').click();
  await button(page, 'More Options').click();
  await button(page, 'Remove Channel').click();
  await button(page, 'Move Posts').click();
  await page.getByRole('dialog').getByRole('button', { name: 'sailing', exact: true }).click();
  await expect(page.getByText('moved posts to channel "sailing"')).toBeVisible();
  await expect.poll(order).toEqual(['Move sailing', 'Move rowing']);
  await page.goBack();
  await page.goBack();
  await expect(channel(page, 'sailing')).toBeVisible();
  await expect(channel(page, 'general')).toHaveCount(0);
});

/** From the middle of one row to the upper half of another. */
async function wayBetween(from: Locator, to: Locator) {
  const [start, end] = [await restingPlace(from), await restingPlace(to)];
  return { x: start.x + start.width / 2, y: start.y + start.height / 2, end: end.y - 4 };
}

async function dragTo(page: Page, from: Locator, to: Locator) {
  const { x, y, end } = await wayBetween(from, to);
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x, end, { steps: 12 });
  await page.mouse.up();
}

async function dragByFinger(page: Page, from: Locator, to: Locator) {
  const { x, y, end } = await wayBetween(from, to);
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', at?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: at ? [{ x, y: at }] : [] });
  await touch('touchStart', y);
  for (let step = 1; step <= 12; step++) await touch('touchMove', y + ((end - y) * step) / 12);
  await touch('touchEnd');
}

test('a community and a channel whose answers got lost are made once', async ({ page }) => {
  await openAs(page, 'demo', '/my-communities');
  await button(page, 'Create a Community').click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Paper Planes');
  await page.getByRole('textbox', { name: 'URL Path' }).fill('paper-planes');
  await faults(page, { match: '/communities/save', losesAnswer: true, times: 1 });
  await button(page, 'Save').click();
  await expect(heading(page, 'Community Details')).toBeVisible();
  await page.goBack();

  await button(page, 'Channels').click();
  await button(page, 'Add a channel').click();
  await page.getByRole('textbox', { name: 'Channel Title' }).fill('folding');
  await faults(page, { match: '/channels/save', losesAnswer: true, times: 1 });
  await button(page, 'Save').click();
  await expect(button(page, 'folding')).toBeVisible();

  await faults(page, { match: '/save-sort/', losesAnswer: true, times: 1 });
  await button(page, 'Move folding').press('ArrowUp');
  await expect(button(page, 'Move folding')).toBeEnabled();
  await expect(page.getByText('Could not save channel arrangement.')).toHaveCount(0);
  await page.goBack();
  await button(page, 'Channels').click();
  await expect(page.getByRole('button', { name: /^Move / }).first()).toHaveAccessibleName(
    'Move folding',
  );

  await button(page, 'folding').click();
  await button(page, 'More Options').click();
  await button(page, 'Remove Channel').click();
  await faults(page, { match: '/channels/remove/', losesAnswer: true, times: 1 });
  await button(page, 'Eject Posts').click();
  await expect(page.getByText('Successfully removed channel "folding".')).toBeVisible();
  await expect(button(page, 'folding')).toHaveCount(0);
});

test('what was done is done, though its answer got lost or a colleague was quicker', async ({
  page,
}) => {
  await openAs(page, 'creator', '/c/lampwick-keepers');
  const tiles = page.getByRole('tabpanel', { name: 'Frontpage' }).getByRole('button');
  const moderate = async (what: string, path: string) => {
    await tiles.first().click({ delay: 700 });
    await button(page, 'Moderate for Lampwick Keepers').or(button(page, 'Moderate')).click();
    await button(page, what).click();
    await page.route(path, loseAnswer, { times: 1 });
  };
  await moderate('Move', '**/manage/move-post/**');
  const channels = page.getByRole('radiogroup', { name: 'Channel' });
  await channels.getByRole('radio', { disabled: false }).last().click();
  await button(page, 'Submit').click();
  await expect(page.getByText(/^Successfully moved post/)).toBeVisible();
  await moderate('Eject', '**/manage/reject/**');
  await button(page, 'Submit').click();
  await expect(page.getByText(/^Successfully removed post from community/)).toBeVisible();
  await moderate('Block Author from Community', '**/blocks/add/**');
  await button(page, 'Save').click();
  const told = await page.getByText(/was blocked from this Community/).textContent();

  await button(page, 'Edit Community').click();
  await button(page, 'Blocked Users').click();
  const blocked = page.getByRole('button', { name: told?.split(' ')[0] });
  await expect(blocked).toHaveCount(1);
  await blocked.click();
  await button(page, 'Unblock').click();
  await page.route(
    '**/blocks/remove/**',
    async (route) => {
      await route.fetch();
      await route.continue();
    },
    { times: 1 },
  );
  await button(page, 'Yes').click();
  await expect(blocked).toHaveCount(0);
});

test('an invited moderator looks after the posts, and the log tells of it', async ({ page }) => {
  await openAs(page, 'creator', '/c/lampwick-keepers');
  await button(page, 'Edit Community').click();
  await button(page, 'Moderators').click();
  await button(page, 'Invite a moderator').click();
  await page.getByRole('textbox', { name: 'Username' }).fill('demo');
  await page.getByRole('radio', { name: 'Moderator', exact: true }).click();
  await button(page, 'Save').click();
  await expect(page.getByText('Invited')).toHaveCount(2);

  await openAs(page, 'demo', '/');
  await mainTab(page, /^Notifications/).click();
  const waiting = page.getByRole('button', { name: /collaboration request/ });
  await expect(waiting).toHaveAccessibleName(/You have 2 /);
  await waiting.click();
  await button(page, 'Accept the invite to Lampwick Keepers').click();
  await button(page, 'Yes').click();
  await expect(page.getByText(/^You are now a collaborator/)).toBeVisible();
  await page.goBack();
  await expect(waiting).toHaveAccessibleName(/You have 1 /);
  await page.goto('/c/lampwick-keepers');
  const tilesOf = (tab: string) => page.getByRole('tabpanel', { name: tab }).getByRole('button');
  const tiles = tilesOf('Frontpage');
  const moderate = async (what: string, tile = tiles.first()) => {
    await tile.click({ delay: 700 });
    await button(page, 'Moderate for Lampwick Keepers').or(button(page, 'Moderate')).click();
    await button(page, what).click();
  };
  const best = (await tiles.first().getAttribute('aria-label')) ?? '';
  await moderate('Unfeature');
  await expect(page.getByText('Successfully unfeatured post')).toBeVisible();
  await expect(button(page, best)).toHaveCount(0);
  for (const name of ['logbook', 'Gull sightings', 'bugs', 'Fan art']) {
    await channel(page, name).click();
    await expect(tilesOf(name).first()).toBeVisible();
    if (await button(page, best).isVisible()) break;
  }
  await moderate('Feature', button(page, best));
  await expect(page.getByText('Successfully featured post')).toBeVisible();
  await channel(page, 'Frontpage').click();
  await expect(tiles.first()).toHaveAccessibleName(best);
  await moderate('Move');
  const channels = page.getByRole('radiogroup', { name: 'Channel' });
  await channels.getByRole('radio', { disabled: false }).last().click();
  await button(page, 'Submit').click();
  await expect(page.getByText(/^Successfully moved post/)).toBeVisible();
  const [name] = await tiles.evaluateAll((all) => all.map((it) => it.getAttribute('aria-label')));
  const withdrawReason = async (input: string) => {
    await page.getByRole('radio', { name: 'Other' }).click();
    await page.getByRole('textbox', { name: input }).fill('A pest, as always');
    await page.getByRole('radio', { name: 'Spam' }).click();
  };
  const sentTo = async (part: string) =>
    (await siteRequests(page)).findLast(({ path }) => path.includes(part))?.body;
  await moderate('Eject');
  await page.getByRole('radio', { name: /show them the following reason/ }).click();
  await withdrawReason('Enter other eject reason.');
  await button(page, 'Submit').click();
  await expect(page.getByText(/^Successfully removed post from community/)).toBeVisible();
  await expect(button(page, name ?? '')).toHaveCount(0);
  await moderate('Block Author from Community');
  await withdrawReason('Reason');
  await button(page, 'Save').click();
  await expect(page.getByText(/was blocked from this Community/)).toBeVisible();
  for (const sent of [await sentTo('/manage/reject/'), await sentTo('/blocks/add/')]) {
    expect(sent).toMatchObject({ reasonType: 'spam', reason: null });
  }

  await openAs(page, 'creator', '/c/lampwick-keepers');
  await button(page, 'Edit Community').click();
  await button(page, 'Audit Log').click();
  const deeds = ['Blocked', 'Ejected', 'Moved', 'Unfeatured', 'Featured', 'Joined', 'Invited'];
  for (const deed of deeds) {
    await expect(page.getByText(deed, { exact: true }).first()).toBeVisible();
  }
});

/** The creator has the other one as a moderator of Lampwick Keepers. */
async function addModerator(page: Page) {
  const collaborators = '/site-api/web/dash/communities/collaborators';
  await signIn(page, 'creator');
  const data = { username: 'demo', role: 'moderator' };
  const answer = await page.request.post('/site-api/mobile/community/@lampwick-keepers', {
    data: { _fields: { community: true } },
  });
  const { id } = (await answer.json()).payload.community;
  await page.request.post(`${collaborators}/invite/${id}`, { data });
  await signIn(page, 'demo');
  await page.request.post(`${collaborators}/accept/${id}`, { data: {} });
}

test('a moved post is in its new channel at once, and a removed moderator no longer listed', async ({
  page,
}) => {
  await addModerator(page);
  await openAs(page, 'creator', '/c/lampwick-keepers');
  const tiles = (name: string) => page.getByRole('tabpanel', { name }).getByRole('button');
  for (const name of ['bugs', 'logbook']) {
    await channel(page, name).click();
    await expect(tiles(name).first()).toBeVisible();
  }
  const moved = (await tiles('logbook').first().getAttribute('aria-label')) ?? '';
  await tiles('logbook').first().click({ delay: 700 });
  await button(page, 'Moderate for Lampwick Keepers').or(button(page, 'Moderate')).click();
  await button(page, 'Move').click();
  await page.getByRole('radio', { name: /^bugs/ }).click();
  await button(page, 'Submit').click();
  await expect(page.getByText(/^Successfully moved post/)).toBeVisible();
  await expect(button(page, moved)).toHaveCount(0);
  await channel(page, 'bugs').click();
  await expect(tiles('bugs').first()).toHaveAccessibleName(moved);

  const moderator = page.getByRole('button', { name: /@demo/ });
  await button(page, 'About').click();
  await expect(moderator).toBeVisible();
  await page.goBack();
  await button(page, 'Edit Community').click();
  await button(page, 'Moderators').click();
  await moderator.click();
  await button(page, 'More Options').last().click();
  await button(page, 'Remove Moderator').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('Successfully removed community moderator.')).toBeVisible();
  await expect(moderator).toHaveCount(0);
  await page.goBack();
  await page.goBack();
  await button(page, 'About').click();
  await expect(page.getByRole('heading', { name: 'Moderators' })).toBeVisible();
  await expect(moderator).toHaveCount(0);
});

test('who changes one thing about a community keeps what others have changed meanwhile', async ({
  page,
  gateway,
}) => {
  const { communities } = gateway.demoSite.site.world;
  const community = [...communities.values()].find(({ path }) => path === 'lampwick-keepers');
  if (!community) throw new Error('The community is missing.');
  await openAs(page, 'creator', '/c/lampwick-keepers');
  await button(page, 'Edit Community').click();
  await expect(button(page, 'Details')).toBeVisible();
  community.name = 'Keepers of the Wick';
  await button(page, 'Details').click();
  await expect(page.getByRole('textbox', { name: 'Name' })).toHaveValue('Keepers of the Wick');
  await page.getByRole('textbox', { name: 'Post Placeholder' }).fill('What burns?');
  await button(page, 'Save').click();
  await expect(page.getByText('Successfully saved your Community.')).toBeVisible();
  expect(community).toMatchObject({
    name: 'Keepers of the Wick',
    post_placeholder_text: 'What burns?',
  });
});

test('a moderator leaves by the menu, and an owner removes the community', async ({ page }) => {
  const path = '/c/lampwick-keepers';
  await addModerator(page);

  const choose = async (way: string, yes: boolean) => {
    await button(page, 'More Options').last().click();
    await button(page, way).click();
    await button(page, yes ? 'Yes' : 'No').click();
  };
  await page.goto(path);
  await button(page, 'Edit Community').click();
  await choose('Leave Community', false);
  await expect(heading(page, 'Edit Community')).toBeVisible();
  await choose('Leave Community', true);
  await expect(page.getByText('You have left the community Lampwick Keepers')).toBeVisible();
  await expect(button(page, 'Join Lampwick Keepers')).toBeVisible();
  await expect(button(page, 'Edit Community')).toHaveCount(0);

  await openAs(page, 'creator', path);
  await button(page, 'Edit Community').click();
  await choose('Remove Community', true);
  await expect(page.getByText('Your community has been removed.')).toBeVisible();
  await expect(mainTab(page, 'Home')).toHaveAttribute('aria-current', 'page');
  await page.goto(path);
  await expect(page.getByText("Couldn't find what you were looking for.")).toBeVisible();
});
