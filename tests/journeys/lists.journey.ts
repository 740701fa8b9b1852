/*
 * Drives long lists in a browser and checks how they refresh when pulled, how they load and drop
 * rows, and whether they keep their place. Touches are sent as raw events, through the DevTools
 * protocol or built inside the page, while plain scrolling uses the mouse wheel, which acts on
 * what lies under the pointer. Tests of failing lists switch faults on and off around the pulls.
 * Tests of what a list asks for compare counts of recorded requests, with the first count taken
 * before the step in question.
 */
import type { Locator, Page } from '@playwright/test';
import type { World } from '../../demo-site/world/index.ts';
import {
  expect,
  faults,
  type Json,
  mainTab,
  restingPlace,
  signIn,
  siteRequests,
  test,
} from './journey.ts';

/** A finger that goes down, after it has gone `aside`. */
async function dragDown(page: Page, from: number, distance: number, aside = 0) {
  // Playwright's own touchscreen can tap but not drag, so the events go through a DevTools
  // session. The caller gets back the function that lifts the finger, and can thus look at the
  // page while the pull is still held.
  const touches = await page.context().newCDPSession(page);
  const move = (type: 'touchStart' | 'touchMove', y: number, x = 195 + aside) =>
    touches.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y }] });
  // The start names its column, as the default already includes the shift. With `from` 200,
  // `distance` 200 and `aside` 60 the finger lands at (195, 200), goes across to (255, 200), then
  // down that column in ten steps, from y 220 to 400.
  await move('touchStart', from, 195);
  if (aside > 0) await move('touchMove', from);
  for (let moved = 20; moved <= distance; moved += 20) await move('touchMove', from + moved);
  return () => touches.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('a list is pulled down to read it anew, and loads more on the way down', async ({ page }) => {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide/list');
  const first = page.getByText('Player 1', { exact: true });
  await expect(first).toBeVisible();

  const indicator = page.getByLabel('Refreshing');
  // Having set off sideways, this drag must not count as a pull, although it then goes down by
  // 200. The check comes before the finger lifts, when a pull would show the indicator.
  const swiped = await dragDown(page, 200, 200, 60);
  await expect(indicator).toHaveCount(0);
  await swiped();
  const letGo = await dragDown(page, 200, 200);
  await expect(indicator).toHaveCSS('opacity', '1');
  await letGo();
  await expect(indicator).toHaveCount(0);
  await expect(first).toBeVisible();

  await page.mouse.move(195, 500);
  // One turn of the wheel gets no further than the rows loaded so far, so scrolling and looking
  // are repeated together. The short timeout keeps an early round from using up the time.
  await expect(async () => {
    await page.mouse.wheel(0, 20_000);
    await expect(page.getByText('Player 1999', { exact: true })).toBeVisible({ timeout: 200 });
  }).toPass();
  await expect(first).toHaveCount(0);
});

test('a pull goes by a touch that changes in place, and leaves nothing behind after a second finger, or on a row that is gone', async ({
  page,
}) => {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide/list');
  const wasOut = await page.getByText('Player 3', { exact: true }).evaluate(async (row) => {
    // Safari hands out one object for each finger.
    const finger = { clientX: 200, clientY: 200 };
    const second = { clientX: 100, clientY: 500 };
    // A plain event with the two lists attached, because the coordinates of a real `Touch` cannot
    // be changed once it is made. `changedTouches` falls back to `touches` for events in which the
    // same fingers are both down and changed.
    const send = (type: string, touches: object[], changedTouches = touches) => {
      const event = new Event(type, { bubbles: true, cancelable: true });
      row.dispatchEvent(Object.assign(event, { touches, changedTouches }));
    };
    send('touchstart', [finger]);
    // The one object is changed ten times, from y 200 to 350. Code that kept the object from the
    // start, instead of copying its numbers, would find start and present equal, and no pull.
    for (let i = 0; i < 10; i++) {
      finger.clientY += 15;
      send('touchmove', [finger]);
    }
    send('touchstart', [finger, second], [second]);
    finger.clientY -= 140;
    send('touchmove', [finger, second]);
    await new Promise((done) => setTimeout(done, 100));
    // Looked up before the row goes, to prove that a pull was really shown. Without that, finding
    // no indicator at the end would say nothing.
    const disc = document.querySelector('[aria-label="Refreshing"]');
    // A comment node marks the place while the row is out of the document. Events sent to a
    // detached row no longer bubble to the list, so the end of this touch does not reach it.
    // Afterwards the page gets its own node back.
    const place = document.createComment('');
    row.replaceWith(place);
    send('touchend', [second], [finger]);
    send('touchend', [], [second]);
    place.replaceWith(row);
    return disc !== null;
  });
  expect(wasOut).toBe(true);
  await expect(page.getByLabel('Refreshing')).toHaveCount(0);
});

test('two fingers zoom a page whose list is at its top', async ({ page }) => {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide/list');
  await expect(page.getByText('Player 3', { exact: true })).toBeVisible();
  const fingers = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    fingers.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map((y, id) => ({ x: 200, y, id })),
    });
  // One finger goes down alone first, as it would to begin a pull. Then the two move from 100
  // apart to 300 apart, which the browser must still be free to take as a zoom.
  await touch('touchStart', 400);
  await touch('touchStart', 400, 300);
  for (let by = 10; by <= 100; by += 10) await touch('touchMove', 400 + by, 300 - by);
  await touch('touchEnd');
  await expect.poll(() => page.evaluate(() => visualViewport?.scale)).toBeGreaterThan(1);
});

test('a collection stands where it was when one comes back to it', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/veskydex/collection?user=2');
  const item = page.getByRole('button', { name: /^Sunny Slime/ });
  await item.scrollIntoViewIfNeeded();
  await page.mouse.move(195, 600);
  await page.mouse.wheel(0, 100);
  await expect.poll(async () => (await item.boundingBox())?.y).toBeLessThan(600);
  const place = await restingPlace(item);
  await item.click();
  await expect(page.getByRole('heading', { name: 'Mastery' })).toBeInViewport();
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect.poll(() => item.boundingBox()).toEqual(place);
});

test('a grid shows the same items when a tablet is turned, also under another page', async ({
  page,
}) => {
  const upright = { width: 820, height: 1180 };
  const sideways = { width: 1180, height: 820 };
  const turn = async (size: typeof upright) => {
    await page.setViewportSize(size);
    await page.waitForTimeout(500);
  };
  await page.setViewportSize(upright);
  await signIn(page, 'demo');
  await page.goto('/search?query=a');
  await page.getByRole('tab', { name: 'Communities' }).click();
  const item = page.getByRole('button', { name: /^Tampere Game Jammers/ });
  await page.mouse.move(400, 600);
  await expect(async () => {
    await page.mouse.wheel(0, 200);
    await expect(item).toBeInViewport({ timeout: 200 });
  }).toPass();
  await page.mouse.wheel(0, 400);
  await page.waitForTimeout(500);
  // Sideways comes first, since the page is upright by now, and the second round checks the way
  // back. Each turn must keep the item in view without any scrolling in between.
  for (const size of [sideways, upright]) {
    await turn(size);
    await expect(item).toBeInViewport();
  }

  await item.click();
  await expect(item).not.toBeInViewport();
  await turn(sideways);
  await turn(upright);
  await page.goBack();
  await page.waitForTimeout(500);
  await expect(item).toBeInViewport();
});

test('a header folds away under its tabs, and each tab keeps its place', async ({ page }) => {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide/folding');
  const liked = (number: number) => page.getByText(`Liked ${number}`, { exact: true });
  const tab = (name: string) => page.getByRole('tab', { name, exact: true });
  const title = page.getByRole('heading', { name: 'Pixel Pia' });
  const tile = page
    .getByRole('tabpanel', { name: 'Posts', exact: true })
    .getByRole('button')
    .nth(12);
  await expect(tile).toBeAttached();
  // The title is absent while the header is unfolded, so its presence serves below as the sign
  // that the header has folded away.
  await expect(title).toHaveCount(0);

  await page.mouse.move(195, 600);
  await page.mouse.wheel(0, 1200);
  await expect(tile).toBeInViewport();
  await expect(title).toBeVisible();
  const place = await restingPlace(tile);

  await tab('Liked Posts').click();
  await expect(liked(0)).toBeInViewport();
  await page.mouse.wheel(0, 600);
  await expect(liked(0)).not.toBeInViewport();
  // A tab without posts still has to show its text under the folded header. Passing through it
  // also checks that it does not reset the place of its neighbors.
  await tab('Draft Posts').click();
  await expect(page.getByText('You have no draft posts.')).toBeInViewport();
  await expect(title).toBeVisible();
  await tab('Liked Posts').click();
  await expect(liked(15)).toBeInViewport();
  await tab('Posts').click();
  await expect.poll(() => tile.boundingBox()).toEqual(place);
});

test('a list that failed is pulled down to try again, and refreshes by itself only at its top', async ({
  page,
  context,
}) => {
  await signIn(page, 'demo');
  await faults(page, { match: '/posts/fetch/user', status: 500 });
  await page.goto('/@a_tile_a_day');
  const panel = page.getByRole('tabpanel').first();
  const error = panel.getByText('Something went wrong');
  const disc = page.getByLabel('Refreshing');
  await expect(error).toBeVisible();
  await (await dragDown(page, 200, 200))();
  await expect(error).toBeVisible();
  await expect(disc).toHaveCount(0);
  await faults(page);
  await (await dragDown(page, 200, 200))();
  const tiles = panel.getByRole('button');
  await expect(tiles.first()).toBeVisible();

  const failed = page.getByText("Couldn't refresh this list.");
  await faults(page, { match: '/posts/fetch/user', status: 500 });
  await (await dragDown(page, 200, 200))();
  await expect(failed).toBeVisible();
  await expect(disc).toHaveCount(0);
  await faults(page);

  const comeBackOnline = async () => {
    await context.setOffline(true);
    await page.waitForTimeout(300);
    await context.setOffline(false);
  };
  await page.mouse.move(195, 600);
  const scroll = (distance: number) =>
    // What loads meanwhile can end the way of a wheel.
    expect(async () => {
      await page.mouse.wheel(0, distance);
      const line = distance < 0 ? expect(failed) : expect(failed).not;
      await line.toBeInViewport({ timeout: 500 });
    }).toPass();
  await scroll(1500);
  // Scrolling asks for further pages.
  const asked = async () =>
    (await siteRequests(page)).filter(
      ({ path, body }) => path.includes('/posts/fetch/user') && !(body as Json).scrollId,
    ).length;
  // Requests with a `scrollId` are left out, so this counts those that begin the list anew. Half a
  // second after the connection is back, the count must be the same.
  const before = await asked();
  await comeBackOnline();
  await page.waitForTimeout(500);
  expect(await asked()).toBe(before);
  // At the top the same loss of connection does refresh the list. The fault was lifted above, so
  // the line goes away without a pull.
  await scroll(-1500);
  await comeBackOnline();
  await expect(failed).toHaveCount(0);
});

test('a tapped tile opens its feed there, and Back leads to the grid where it was', async ({
  page,
}) => {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide/folding');
  const grid = page.getByRole('tabpanel', { name: 'Posts', exact: true });
  const tile = grid.getByRole('button', { name: 'Pixel Pia: Yes' }).first();
  await tile.scrollIntoViewIfNeeded();
  const place = await restingPlace(tile);

  await tile.click();
  const post = page.getByRole('toolbar', { name: 'Post' });
  await expect(post.first()).toBeInViewport();
  await expect(page.getByText('Yes').last()).toBeInViewport();
  await page.goBack();
  await expect(post).toHaveCount(0);
  await expect.poll(() => tile.boundingBox()).toEqual(place);
});

const CREATOR = 3;

/** Gives a creator more posts and followers than anybody scrolls through. */
function makeFamous({ posts, follows, users }: World) {
  // The first post and the user are patterns for 200 copies, with ids from 2000000 to 2000199. The
  // copies are shallow: nested objects are shared with the pattern, and changing one in place
  // changes it for all.
  const [post] = [...posts.values()].filter(({ user_id }) => user_id === CREATOR);
  const fan = users.get(CREATOR);
  if (!post || !fan) throw new Error('The demo site has no creator.');
  for (let id = 2_000_000; id < 2_000_200; id++) {
    posts.set(id, { ...post, id, hash: `copy${id}` });
    users.set(id, { ...fan, id, username: `fan${id}` });
    follows.add(id, CREATOR, id);
  }
}

/** Scrolls the list around a row to its end. */
const goToEnd = (row: Locator) =>
  row.evaluate((view) => {
    // Climbs to the nearest ancestor whose `overflowY` is `auto`. Without one nothing happens and
    // nothing fails, so the caller has to check the effect.
    let box = view.parentElement;
    while (box && getComputedStyle(box).overflowY !== 'auto') box = box.parentElement;
    // Its `scrollTo` is React Native's, which takes the height first.
    if (box) box.scrollTop = box.scrollHeight;
  });

test('lists that one has left ask for nothing, and go on when one comes back', async ({
  page,
  gateway,
}) => {
  makeFamous(gateway.demoSite.site.world);
  await page.clock.install();
  await signIn(page, 'staff');
  const asked = async (part = '') =>
    (await siteRequests(page)).filter(({ path }) => path.includes(part)).length;
  const seeQuietMinute = async () => {
    let before = Number.NaN;
    // Each round jumps one second ahead and then waits 400 real milliseconds, because requests
    // travel in real time even when the page's clock is moved. `before` keeps the latest count for
    // the comparison after the minute.
    const settle = async () => {
      before = await asked();
      // What was due as one left is asked for up to a second later.
      await page.clock.fastForward(1000);
      await page.waitForTimeout(400);
      return (await asked()) - before;
    };
    await expect.poll(settle).toBe(0);
    // Four jumps of 15 seconds make the minute. `fastForward` fires a due timer at most once in a
    // jump, so several jumps give repeating timers more chances to ask for something.
    for (let quarter = 0; quarter < 4; quarter++) {
      await page.clock.fastForward(15_000);
      await page.waitForTimeout(50);
    }
    expect(await asked()).toBe(before);
  };
  const posts = page.getByRole('tabpanel', { name: 'Posts', exact: true }).getByRole('button');
  const fans = page.getByRole('button', { name: /, @fan/ });
  const news = page.getByTestId(/^notification-/);
  // Whoever leaves at the end leaves while more is on its way.
  await page.goto('/@creator');
  await goToEnd(posts.last());
  await page.getByRole('button', { name: /^[\d,]+ Followers$/ }).click();
  await goToEnd(fans.last());
  await fans.first().click();
  await seeQuietMinute();

  const before = await asked('/profile/followers');
  await page.goBack();
  await expect(async () => {
    await goToEnd(fans.last());
    expect(await asked('/profile/followers')).toBeGreaterThan(before);
  }).toPass();

  await page.goBack();
  await page.goBack();
  await mainTab(page, /^Notifications/).click();
  await goToEnd(news.last());
  await mainTab(page, 'Discover').click();
  await seeQuietMinute();
});
