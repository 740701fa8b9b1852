import type { Page, Route } from '@playwright/test';
import {
  type Account,
  expect,
  faults,
  mainTab,
  restingPlace,
  signIn,
  signInElsewhere,
  siteRequests,
  test,
} from './journey.ts';

interface Told {
  id: number;
  type: string;
  viewed_on: number | null;
  action_resource_id: number;
}

/** The site's notifications of one type, the latest first. */
async function told(page: Page, type: string): Promise<Told[]> {
  const data = { notificationTypes: [type] };
  const answer = await page.request.post('/site-api/web/dash/activity/notifications', { data });
  return (await answer.json()).payload.items;
}

const tab = (page: Page) => mainTab(page, /^Notifications/);
const rows = (page: Page) => page.getByTestId(/^notification-/);
const dots = (page: Page) => page.getByRole('button', { name: 'Mark as read' });

async function openList(page: Page, account: Account = 'demo') {
  await signIn(page, account);
  await page.goto('/');
  await tab(page).click();
  await expect(rows(page).first()).toBeVisible();
}

async function scrollTo(page: Page, id: number) {
  const row = page.getByTestId(`notification-${id}`);
  await rows(page).first().hover();
  // That may have scrolled up, and a row further down leave the page a moment later.
  await expect(async () => {
    while (!(await row.isVisible())) {
      await page.mouse.wheel(0, 500);
      await page.waitForTimeout(200);
    }
    await row.scrollIntoViewIfNeeded({ timeout: 1000 });
  }).toPass();
  await restingPlace(row);
  return row;
}

/** Where the types lead: to an address, or to what lies over the list. */
const targets: Record<Account, Record<string, RegExp | string>> = {
  demo: {
    'friendship-accept': /\/@/,
    'user-follow': /\/@/,
    'collaborator-invite': /\/collaborator-requests/,
    'comment-add-object-owner': 'comment',
    mention: 'mentioned',
    'poll-ended': /\/post-feed/,
    'post-featured-in-community': /\/c\//,
    'community-user-notification': /\/post-feed/,
    'site-trophy-achieved': /\/trophy/,
    'shop-gift-received': 'Accept',
    'supporter-message': 'charged frog',
    'unlocked-avatar-frame': /\/avatar-frame/,
  },
  creator: {
    'charged-sticker': /\/@/,
    'game-follow': /\/@/,
    'game-rating-add': /\/@/,
    'creator-level-up': 'Level 4',
  },
  staff: {},
};

for (const account of ['demo', 'creator'] as const) {
  test(`what ${account} is told leads to the very thing, and is read afterwards`, async ({
    page,
  }) => {
    await openList(page, account);
    for (const [type, target] of Object.entries(targets[account])) {
      const [first] = await told(page, type);
      if (!first) throw new Error(`The demo site tells of no ${type}.`);
      const row = await scrollTo(page, first.id);
      await row.getByRole('button').filter({ hasText: /\w/ }).last().click();
      const over = page.getByRole('dialog').last();
      if (target instanceof RegExp) await expect(page, type).toHaveURL(target);
      else if (target === 'comment') {
        await expect(over.getByTestId(`comment-${first.action_resource_id}`), type).toBeVisible();
      } else if (target === 'mentioned') {
        await expect(over.getByTestId(/^comment-/).first(), type).toBeVisible();
      } else await expect(over.getByText(target).first(), type).toBeVisible();
      await page.goBack();
      await expect(over).toHaveCount(0);
      await expect(row, type).toBeVisible();
      await expect(row.getByRole('button', { name: 'Mark as read' }), type).toHaveCount(0);
    }
  });
}

test('people choose what they see, and mark all of it as read', async ({ page }) => {
  await openList(page);
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('button', { name: 'Clear all' }).click();
  await page.getByRole('checkbox', { name: 'Mentions' }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(rows(page)).toHaveCount((await told(page, 'mention')).length);
  await page.getByRole('button', { name: 'Filter, some are hidden' }).click();
  await page.getByRole('checkbox', { name: 'Mentions' }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByText("You don't have any notifications yet...")).toBeVisible();
  await page.getByRole('button', { name: 'Clear filters' }).click();
  await expect(rows(page).nth(4)).toBeVisible();

  const markAll = async () => {
    await page.getByRole('button', { name: 'More options' }).last().click();
    await page.getByRole('button', { name: 'Mark All as Read' }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
  };
  await expect(dots(page).first()).toBeVisible();
  await faults(page, { match: 'mark-all-read', status: 500 });
  await markAll();
  await expect(page.getByRole('alert').first()).toBeVisible();
  await expect(dots(page).first()).toBeVisible();
  await faults(page);
  await markAll();
  await expect(dots(page)).toHaveCount(0);
  await page.reload();
  await tab(page).click();
  await expect(rows(page).first()).toBeVisible();
  await expect(dots(page)).toHaveCount(0);
});

/** Goes to the requests that wait for an answer, which are not new any more then. */
async function visitRequests(page: Page) {
  await restingPlace(page.getByRole('button', { name: /incoming friend request/ }));
  for (const [banner, address] of [
    [/collaboration request/, /collaborator-requests/],
    [/incoming friend request/, /friend-requests/],
  ] as const) {
    await page.getByRole('button', { name: banner }).click();
    await expect(page).toHaveURL(address);
    await expect(page.getByRole('button', { name: /^Accept/ }).first()).toBeVisible();
    await page.goBack();
  }
  await expect(tab(page)).not.toHaveAccessibleName(/something new/);
}

/** Somebody who writes on the profile of demo. */
async function shouterAt(baseURL: string | undefined) {
  const staff = await signInElsewhere(baseURL, 'staff');
  return async (text: string) => {
    const paragraph = { type: 'paragraph', content: [{ type: 'text', text }] };
    const comment_content = JSON.stringify({
      ...{ version: '1.0.0', createdOn: Date.now(), context: 'user-comment' },
      ...{ content: [paragraph], hydration: [] },
    });
    const data = { resource: 'User', resource_id: 1, comment_content };
    const answer = await staff.post('/site-api/comments/save', { data });
    expect((await answer.json()).payload).toMatchObject({ success: true });
  };
}

test('news comes by itself: into the open list, or as a mark on its tab', async ({
  page,
  baseURL,
  gateway,
}) => {
  await openList(page);
  await visitRequests(page);
  const shout = await shouterAt(baseURL);
  await expect
    .poll(() => [...gateway.demoSite.connections].flatMap(({ topics }) => [...topics]))
    .toContainEqual(expect.stringMatching(/^notifications:/));
  await shout('Hello from next door');
  await expect(rows(page).first()).toContainText('Hello from next door');

  await mainTab(page, /^Home/).click();
  await shout('And good night');
  await expect(tab(page)).toHaveAccessibleName(/something new/);
  const asked = async () =>
    (await siteRequests(page)).filter(({ path }) => path.endsWith('activity/notifications')).length;
  const before = await asked();
  await tab(page).click();
  await expect(rows(page).first()).toContainText('And good night');
  expect(await asked()).toBe(before + 1);
  await expect(tab(page)).not.toHaveAccessibleName(/something new/);

  // The list is being read for the first one when the second one comes.
  const hearMeanwhile = async (route: Route) => {
    const response = await route.fetch();
    await shout('Did you hear that, too?');
    await expect(tab(page)).toHaveAccessibleName(/something new/);
    await route.fulfill({ response });
  };
  await page.route('**/activity/notifications', hearMeanwhile, { times: 1 });
  await shout('Did you hear that?');
  await expect(rows(page).first()).toContainText('Did you hear that, too?');
  await expect(tab(page)).not.toHaveAccessibleName(/something new/);
  expect(await asked()).toBe(before + 3);
});

test('the mark stays for who reads further down while the connection comes back', async ({
  page,
  baseURL,
  gateway,
}) => {
  const { connections } = gateway.demoSite;
  const topics = () => [...connections].flatMap(({ topics }) => [...topics]);
  await openList(page);
  await visitRequests(page);
  await expect.poll(topics).toContain('notifications:1');
  await rows(page).first().hover();
  // Far enough for the latest to come in out of sight.
  await page.mouse.wheel(0, 150);
  // Browsers tell the app late where a scroll has ended.
  await page.waitForTimeout(500);
  await (await shouterAt(baseURL))('Up here');
  await expect(tab(page)).toHaveAccessibleName(/something new/);

  const [lost] = connections;
  await faults(page, { match: 'socket', socket: 'cut', times: 1 });
  await expect.poll(() => lost && connections.has(lost)).toBe(false);
  await expect.poll(topics).toContain('notifications:1');
  await page.waitForTimeout(1000);
  await expect(tab(page)).toHaveAccessibleName(/something new/);
  await tab(page).click();
  await expect(rows(page).first()).toContainText('Up here');
  await expect(tab(page)).not.toHaveAccessibleName(/something new/);

  // From another tab, too, its mark leads to the latest.
  const readOn = async () => {
    await rows(page).first().hover();
    await expect(async () => {
      // The list may still be on its way to the top.
      await page.mouse.wheel(0, 800);
      await expect(rows(page).first()).not.toBeInViewport({ timeout: 1000 });
    }).toPass();
    await page.waitForTimeout(500);
  };
  await readOn();
  await mainTab(page, /^Home/).click();
  await (await shouterAt(baseURL))('Once more');
  await expect(tab(page)).toHaveAccessibleName(/something new/);
  await tab(page).click();
  await expect(rows(page).first()).toContainText('Once more');
  await expect(rows(page).first()).toBeInViewport();

  await readOn();
  await (await shouterAt(baseURL))('Back at the top');
  await expect(tab(page)).toHaveAccessibleName(/something new/);
  await page.mouse.wheel(0, -20_000);
  await expect(rows(page).first()).toContainText('Back at the top');
  await expect(tab(page)).not.toHaveAccessibleName(/something new/);
});

test('news that comes while another page lies over the list stays unread until one is back', async ({
  page,
  baseURL,
  gateway,
}) => {
  const { connections, site } = gateway.demoSite;
  const unread = () => site.world.standings.get(1)?.notificationUnreadCount;
  const topics = () => [...connections].flatMap(({ topics }) => [...topics]);
  await openList(page);
  await visitRequests(page);
  await expect.poll(topics).toContain('notifications:1');
  await page.getByRole('button', { name: /incoming friend request/ }).click();
  await expect(page).toHaveURL(/\/friend-requests/);
  await (await shouterAt(baseURL))('Below that page');
  const [lost] = connections;
  await faults(page, { match: 'socket', socket: 'cut', times: 1 });
  await expect.poll(() => lost && connections.has(lost)).toBe(false);
  await expect.poll(topics).toContain('notifications:1');
  await page.waitForTimeout(1000);
  expect(unread()).toBe(1);
  await page.goBack();
  await expect(rows(page).first()).toContainText('Below that page');
  expect(unread()).toBe(0);
  await expect(tab(page)).not.toHaveAccessibleName(/something new/);
});

test('what was looked at on another device is on this one too, read as it is there', async ({
  page,
  browser,
  baseURL,
  gateway,
}) => {
  await openList(page);
  await visitRequests(page);
  const [known] = await told(page, 'mention');
  if (!known) throw new Error('Nobody is mentioned.');
  const dotOf = (device: Page) =>
    device.getByTestId(`notification-${known.id}`).getByRole('button', { name: 'Mark as read' });
  await scrollTo(page, known.id);
  await expect(dotOf(page)).toBeVisible();
  await page.mouse.wheel(0, 600);
  await page.waitForTimeout(500);
  const place = () => page.getByTestId(`notification-${known.id}`).boundingBox();
  const before = await place();
  await mainTab(page, /^Home/).click();

  const other = await (await browser.newContext({ baseURL })).newPage();
  await openList(other);
  await scrollTo(other, known.id);
  await dotOf(other).click();
  await expect(dotOf(other)).toHaveCount(0);
  await mainTab(other, /^Home/).click();
  await (await shouterAt(baseURL))('Only seen over there');
  await tab(other).click();
  await expect(rows(other).filter({ hasText: 'Only seen over there' })).toBeAttached();

  // Both devices have heard of it by then, and that it was seen.
  const { world } = gateway.demoSite.site;
  await expect.poll(() => world.standings.get(1)?.notificationUnreadCount).toBe(0);
  await page.waitForTimeout(500);
  await expect(tab(page)).not.toHaveAccessibleName(/something new/);
  await tab(page).click();
  await expect(rows(page).filter({ hasText: 'Only seen over there' })).toBeAttached();
  await expect(dotOf(page)).toHaveCount(0);
  expect((await place())?.y).toBeCloseTo(before?.y ?? 0, 0);
});
