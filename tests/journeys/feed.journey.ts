/*
 * Plays through the feeds as a signed-in visitor of the demo site, with touches, keys and clicks.
 * Tests that need prepared or failing answers set them with faults before the page asks. Then they
 * wait for a post in view, swipe, and compare either the text in view or the requests the page has
 * sent. Gestures are real touch events sent over the DevTools protocol, and the short pauses
 * between them let a page come to rest before the next one.
 */
import type { CDPSession, Page } from '@playwright/test';
import {
  expect,
  faults,
  mainTab,
  openFeedOf,
  signIn,
  siteRequests,
  test,
  textInView,
} from './journey.ts';

/** The post in view; its neighbors are there too, but out of reach. */
const postInView = (page: Page) => page.getByRole('toolbar', { name: 'Post' });

/**
 * Makes a finger for the page, with one session that all its swipes share. A negative distance
 * moves the finger up, to the next post, and a positive one pulls down. With sideways it moves
 * across as well.
 */
async function swiper(page: Page) {
  const session: CDPSession = await page.context().newCDPSession(page);
  return async (distance: number, { x = 150, sideways = 0 } = {}) => {
    // Either way the finger stays within the same stretch: -350 goes from 600 to 250, and 350 from
    // 250 to 600.
    const start = distance > 0 ? 250 : 600;
    // A touchEnd must list no points, so it is sent without a part. The check is for undefined
    // because part 0 is a real position, the start.
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', part?: number) =>
      session.send('Input.dispatchTouchEvent', {
        type,
        touchPoints:
          part === undefined ? [] : [{ x: x + sideways * part, y: start + distance * part }],
      });
    await touch('touchStart', 0);
    // Eight steps at 12 ms make a quick flick: a distance of -350 moves by 43.75 pixels at a time.
    for (let step = 1; step <= 8; step++) {
      await touch('touchMove', step / 8);
      await page.waitForTimeout(12);
    }
    await touch('touchEnd');
  };
}

/** Swipes on, and waits until another post is in view. */
async function swipeToNext(page: Page, swipe: Awaited<ReturnType<typeof swiper>>) {
  // Read before the swipe, to have something to compare with. Two neighbors with the same text
  // would look like no move at all, and the poll would time out.
  const before = await textInView(page);
  await swipe(-350);
  await expect.poll(() => textInView(page)).not.toBe(before);
  await page.waitForTimeout(350);
}

/**
 * The requests for either feed, as pairs of path and body. Tests count them to tell whether
 * something was fetched again, so a request for For You and one for Following both add to the same
 * number.
 */
const feedRequests = async (page: Page) =>
  (await siteRequests(page))
    .filter(({ path }) => /^.site-api.*(for-you|activity)/.test(path))
    .map(({ path, body }) => [path.replace('/site-api', ''), body]);

test('the next posts are there before they are reached', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await expect(postInView(page)).toBeVisible();
  const swipe = await swiper(page);
  const first = await textInView(page);
  // Seven swipes lead to the eighth post, beyond the six of the first request. The second request,
  // for twelve more, carries the scrollId, and there must be no third one yet.
  for (let i = 0; i < 7; i++) await swipeToNext(page, swipe);
  const path = '/web/posts/for-you?exp-fyp=default';
  expect(await feedRequests(page)).toEqual([
    [path, { perPage: 6 }],
    [path, { perPage: 12, scrollId: expect.any(String) }],
  ]);

  // One swipe and six keys make seven steps back, as many as led forward, so the first post has to
  // be in view again.
  await swipe(350);
  for (let i = 0; i < 6; i++) {
    await page.waitForTimeout(350);
    await page.keyboard.press('ArrowUp');
  }
  await expect.poll(() => textInView(page)).toBe(first);
});

test('both feeds stay as they were left', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await expect(postInView(page)).toBeVisible();
  const swipe = await swiper(page);
  await swipeToNext(page, swipe);
  const second = await textInView(page);

  // The finger only moves across, from x 320 to 70, which turns to the other tab.
  await swipe(0, { x: 320, sideways: -250 });
  const following = page.getByRole('tab', { name: 'Following' });
  await expect(following).toHaveAttribute('aria-selected', 'true');
  // One request for each feed. The count must still be 2 after the return to For You, or that feed
  // was loaded again instead of being kept.
  await expect.poll(() => feedRequests(page)).toHaveLength(2);
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect.poll(() => textInView(page)).toBe(second);
  expect(await feedRequests(page)).toHaveLength(2);
});

test('pulling down, or tapping Home again, shows what is new', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await expect(postInView(page)).toBeVisible();
  const swipe = await swiper(page);
  const first = await textInView(page);
  // On the first post nothing lies above, so pulling down refreshes. The request count goes from 1
  // to 2.
  await swipe(300);
  await expect.poll(() => feedRequests(page)).toHaveLength(2);
  // Swiping on waits until the refresh is over, as new posts arriving under the finger could
  // change what is in view.
  await expect(page.getByRole('progressbar', { name: 'Refreshing' })).toHaveCount(0);
  await swipeToNext(page, swipe);
  await swipeToNext(page, swipe);
  // Two posts further on, a tap on the tab that is already open goes back to the top and also asks
  // for the feed a third time.
  await mainTab(page, 'Home').click();
  await expect.poll(() => textInView(page)).toBe(first);
  await expect.poll(() => feedRequests(page)).toHaveLength(3);
});

test('a feed that does not load can be tried again', async ({ page }) => {
  await signIn(page, 'demo');
  // Only the first request fails, so the one that Retry sends gets a real answer.
  await faults(page, { match: 'for-you', status: 500, times: 1 });
  await page.goto('/');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(postInView(page)).toBeVisible();

  // Without times the failure lasts until faults is called again, so each further batch fails as
  // well.
  await faults(page, { match: 'for-you', status: 500 });
  const swipe = await swiper(page);
  // Plain swipes, as swipeToNext would wait in vain for another post once the loaded ones are used
  // up.
  for (let i = 0; i < 6; i++) await swipe(-350).then(() => page.waitForTimeout(500));
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(retry).toBeVisible();
  // Has to come before the click, or Retry would run into the same failure.
  await faults(page);
  await retry.click();
  await expect(postInView(page)).toBeVisible();
});

test('the posts after an opened one are fetched once the connection is back', async ({
  page,
  context,
}) => {
  await signIn(page, 'demo');
  // page.request shares its cookies with the page, so this is asked as the user who has just
  // signed in.
  const answer = await page.request.post('/site-api/web/posts/for-you', { data: { perPage: 1 } });
  const post = (await answer.json()).payload.items[0].action_resource_model;
  // Keeps the posts that follow from being loaded along with the opened one. Otherwise the swipe
  // below would find them there already.
  await faults(page, { match: 'recommendations', status: 500 });
  await page.goto(`/post-feed?post=${post.id}`);
  await expect(postInView(page)).toBeVisible();
  await context.setOffline(true);
  const swipe = await swiper(page);
  await swipe(-350);
  await expect(page.getByText("Couldn't load more posts.")).toBeInViewport();
  await expect(page.getByText('You appear to be offline.')).toBeInViewport();
  // Lifted while still offline. What the page sends on its own once the connection is back must
  // not meet the prepared error, as nobody taps Retry here.
  await faults(page);
  await context.setOffline(false);
  await expect(postInView(page)).toBeInViewport();
});

test('an empty feed says so, and a short one where it ends', async ({ page }) => {
  await signIn(page, 'demo');
  const posts = await page.request.post('/site-api/web/posts/for-you', { data: { perPage: 2 } });
  const { payload } = await posts.json();
  // For You answers with the same two posts whenever it is asked, and Following with an empty
  // list.
  await faults(
    page,
    { match: 'for-you', body: { payload } },
    { match: 'activity', body: { payload: { items: [] } } },
  );
  await page.goto('/');
  await expect(postInView(page)).toBeVisible();
  const swipe = await swiper(page);
  await swipeToNext(page, swipe);
  // Not swipeToNext, since what follows the second post is the end of the feed and not another
  // post.
  await swipe(-350);
  await expect(page.getByText('a clearing at the end of this feed')).toBeInViewport();
  await page.waitForTimeout(350);
  await swipe(350);
  await expect(postInView(page)).toBeInViewport();

  await page.getByRole('tab', { name: 'Following' }).click();
  await expect(page.getByText("Looks like there's no posts here...")).toBeVisible();
  // From here on Following gets its real answer, so pulling down on the empty page has to bring
  // posts.
  await faults(page);
  await page.waitForTimeout(350);
  await swipe(300);
  await expect(postInView(page)).toBeInViewport();
});

test('an opened post is followed by others like it, and Back leads to where one was', async ({
  page,
}) => {
  await signIn(page, 'demo');
  const answer = await page.request.post('/site-api/web/posts/for-you', { data: { perPage: 3 } });
  const post = (await answer.json()).payload.items[2].action_resource_model;
  await page.goto(`/post-feed?post=${post.id}`);
  await expect(postInView(page)).toBeVisible();
  // The beginning of the text is enough to tell that it is the post asked for and not just any.
  expect(await textInView(page)).toContain(post.leadStr.slice(0, 20));
  await swipeToNext(page, await swiper(page));
  // Although a swipe has led to another post since, one step back leaves this feed for the main
  // page.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('tab', { name: 'For You' })).toBeVisible();
});

test('a tap right after a flick counts', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await expect(postInView(page)).toBeVisible();
  const swipe = await swiper(page);
  for (const name of ['Following', 'For You', 'Following']) {
    const tab = page.getByRole('tab', { name });
    // Measured before the flick, so that nothing comes between the flick and the tap.
    const box = await tab.boundingBox();
    await swipe(-350);
    await page.touchscreen.tap((box?.x ?? 0) + 20, (box?.y ?? 0) + 10);
    await expect(tab).toHaveAttribute('aria-selected', 'true');
    await page.waitForTimeout(400);
  }
});

test('a long text scrolls on its page, and the page turns at its end', async ({ page }) => {
  await signIn(page, 'demo');
  const answer = await page.request.post('/site-api/web/posts/for-you', { data: { perPage: 50 } });
  const { items } = (await answer.json()).payload;
  // Posts without pictures and videos, so that the first one's page is filled by its text alone.
  const [first, ...others] = items.filter(
    ({ action_resource_model: post }: { action_resource_model: Record<string, unknown[]> }) =>
      post.media?.length === 0 && post.videos?.length === 0,
  );
  // The same object as in first, so the longer text written into it below is part of the prepared
  // answer.
  const post = first.action_resource_model;
  const text = JSON.parse(post.lead_content);
  // Twenty paragraphs of 160 characters each, to be taller than the screen. All twenty are one
  // shared object, which does no harm because it is turned into JSON right after.
  text.content = Array(20).fill({
    type: 'paragraph',
    content: [{ type: 'text', text: 'fog '.repeat(40) }],
  });
  text.content.push({ type: 'paragraph', content: [{ type: 'text', text: 'the very end' }] });
  post.lead_content = JSON.stringify(text);
  await faults(page, { match: 'for-you', body: { payload: { items: [first, ...others] } } });
  await page.goto('/');
  const end = page.getByText('the very end');
  await expect(postInView(page)).toBeVisible();
  // Chromium hides how a finger trembles as it lands. Others would scroll nothing after it was taken.
  const areLeft = await page
    .getByText('fog')
    .first()
    .evaluate((target) => {
      // dispatchEvent returns false once a listener has called preventDefault, so each result says
      // whether the move was left to the browser.
      const send = (type: string, clientX: number, clientY: number) => {
        const touches = [new Touch({ identifier: 1, target, clientX, clientY })];
        const options = { bubbles: true, cancelable: true, touches, changedTouches: touches };
        return target.dispatchEvent(new TouchEvent(type, options));
      };
      send('touchstart', 200, 300);
      return [
        send('touchmove', 201, 300),
        send('touchmove', 201, 280),
        send('touchmove', 240, 300),
      ];
    });
  // One pixel sideways and 20 upwards are left to the browser, which can scroll with them. Only
  // the 40 pixels sideways, from 200 to 240, are taken by the page.
  expect(areLeft).toEqual([true, true, false]);
  const swipe = await swiper(page);
  // How many swipes it takes depends on the height of the text, so they are repeated until the end
  // shows.
  await expect(async () => {
    await swipe(-350);
    await expect(end).toBeInViewport({ timeout: 500 });
  }).toPass();
  // What is left of a swipe over a trackpad, once it has come to the end, turns nothing.
  await end.evaluate((text) => {
    // Climbs to the nearest box around the text that has been scrolled, which is the one that
    // holds the long post.
    let scroller: Element | null = text;
    while (scroller && !scroller.scrollTop) scroller = scroller.parentElement;
    // The wheel turns once at the top and again right after the jump to the bottom, so the second
    // event counts as the rest of one movement. A top beyond the end is cut to the last possible
    // position.
    for (const place of [0, scroller?.scrollHeight ?? 0]) {
      scroller?.scrollTo({ top: place, behavior: 'instant' });
      text.dispatchEvent(new WheelEvent('wheel', { deltaY: 60, bubbles: true, cancelable: true }));
    }
  });
  // Leaves a wrong turn the time to show itself before the check.
  await page.waitForTimeout(1000);
  await expect(end).toBeInViewport();
  await swipe(-350);
  await expect(end).not.toBeInViewport();
});

test('the focus never moves a page out of its place', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await expect(postInView(page)).toBeVisible();
  // Browsers scroll even a box with hidden overflow when the focus goes to something outside its
  // visible part. This lists the boxes that are not meant to scroll and yet have moved, so it
  // should be empty.
  const scrolled = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('*')]
        .filter((box) => !/auto|scroll/.test(getComputedStyle(box).overflow))
        .filter((box) => box.scrollTop !== 0 || box.scrollLeft !== 0)
        .map((box) => [box.className, box.scrollTop, box.scrollLeft]),
    );
  // Six posts with three steps of the focus on each, checked after every step, so a failure points
  // to the one that moved something.
  for (let i = 0; i < 6; i++) {
    await page.keyboard.press('ArrowDown');
    for (let tab = 0; tab < 3; tab++) {
      await page.keyboard.press('Tab');
      expect(await scrolled()).toEqual([]);
    }
    await page.waitForTimeout(400);
  }
});

test('an older Safari shows pictures too', async ({ page }) => {
  // Added before the feed is opened, since an init script only affects pages loaded after it.
  await page.addInitScript(() => Reflect.deleteProperty(Element.prototype, 'checkVisibility'));
  await openFeedOf(page, ({ media }) => media.length === 1);
  await expect(page.getByRole('img', { name: /^Picture/ }).first()).toBeInViewport();
});
