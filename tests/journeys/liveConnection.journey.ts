/*
 * Checks who gets a live connection, that it is made again after a loss, and that what the site
 * tells shows up on the open page. The connection is watched from two sides: through the sockets
 * that the browser opens, and through the demo site's own set of connections. `followSockets` has
 * to be called before the page is opened, as it sees nothing of sockets from before.
 */
import type { Page, WebSocket } from '@playwright/test';
import { postJson } from '../../demo-site/world/posts.ts';
import { expect, faults, signIn, test } from './journey.ts';

type Frame = [string | null, string | null, string, string, unknown];

/** The live connections that the page opens, with the topics that it joins on them. */
function followSockets(page: Page) {
  const sockets: { socket: WebSocket; joined: string[] }[] = [];
  page.on('websocket', (socket) => {
    const entry = { socket, joined: [] as string[] };
    sockets.push(entry);
    socket.on('framesent', ({ payload }) => {
      // Just topic and event matter here. `phx_join` is how a Phoenix client asks to join a
      // channel, so a topic is noted when it is asked for, not when the server agrees.
      const [, , topic, event] = JSON.parse(String(payload)) as Frame;
      if (event === 'phx_join') entry.joined.push(topic);
    });
  });
  return sockets;
}

/**
 * Kept in sorted order, since it is compared with the result of `sorted`. The order in which the
 * page joins is thereby left open.
 */
const standing = ['comment', 'notifications:1', 'user:1'];
const sorted = (topics: string[]) => [...topics].sort();

test('signed-in users are connected, also after the connection was lost', async ({ page }) => {
  const sockets = followSockets(page);
  await signIn(page, 'demo');
  await page.goto('/');
  await expect.poll(() => sockets.map(({ joined }) => sorted(joined))).toEqual([standing]);
  await faults(page, { match: 'socket', socket: 'cut', times: 1 });
  await expect
    .poll(() => sockets.map(({ joined }) => sorted(joined)))
    .toEqual([standing, standing]);
  // Sockets are listed in the order in which they opened: the one that was cut is closed, its
  // successor still open.
  expect(sockets.map(({ socket }) => socket.isClosed())).toEqual([true, false]);
});

test('balances and finished posts are told as they happen', async ({ page, gateway }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  const { connections, site } = gateway.demoSite;
  // Waits until the site itself knows of the joined topics, so that the events below find a
  // listener.
  await expect.poll(() => [...connections].map(({ topics }) => sorted(topics))).toEqual([standing]);
  const tell = (event: string, payload: object) =>
    page.request.post('/demo/events', { data: { topic: 'notifications:1', event, payload } });

  await tell('wallet-updated', { identifier: 'coins', available_balance: 98_765 });
  await expect(page.getByText('98,765')).toBeVisible();

  const [post] = site.world.posts.values();
  if (!post) throw new Error('The site has no posts.');
  await tell('post-updated', { post_data: postJson(site.world, post), was_published: true });
  await expect(page.getByText('Your post was published!')).toBeVisible();
});

test('a scheduled post that comes out moves from the drafts to the posts of the open profile', async ({
  page,
  gateway,
}) => {
  const posts = [...gateway.demoSite.site.world.posts.values()];
  const post = posts.find(({ user_id, scheduled_for }) => user_id === 1 && scheduled_for);
  if (!post) throw new Error('Nothing is scheduled.');
  await signIn(page, 'demo');
  await page.goto('/@demo');
  const tile = page.getByText(/^Good morning! This was written last night/).first();
  const tab = (name: string) => page.getByRole('tab', { name, exact: true });
  await tab('Draft Posts').click();
  await expect(tile).toBeVisible();
  // Still truthy, so the post counts as scheduled, but as a time it is long past. The request that
  // follows comes from the test, and the open page has to learn of the change without a reload.
  post.scheduled_for = 1;
  await page.request.post('/site-api/mobile/me', { data: {} });
  await expect(page.getByText('Your scheduled post was published!')).toBeVisible();
  await expect(tile).toBeHidden();
  await tab('Posts').click();
  await expect(tile).toBeVisible();
});

test('nobody is connected who is not signed in', async ({ page }) => {
  const sockets = followSockets(page);
  await page.goto('/');
  // Gives the page time to open a socket; right after loading, an empty list would prove little.
  await page.waitForLoadState('networkidle');
  expect(sockets).toEqual([]);
});
