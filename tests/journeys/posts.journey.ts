/*
 * Drives a feed of posts through the browser and checks which videos run, when they get sound, and
 * what articles, blocked posts and polls show. Scripts added with addInitScript must be in place
 * before openFeedOf loads the page, because they replace browser functions that the app calls. One
 * of them fills window.videos, and players reads that list back as one boolean for each element
 * that still has a source. Most expectations are polled, since playback follows an input only
 * after a moment.
 */
import type { Page } from '@playwright/test';
import { expect, faults, holdAnswers, type Json, mainTab, openFeedOf, test } from './journey.ts';

/** Every player that the page has made and not given back, and whether it runs. */
const players = (page: Page) =>
  page.evaluate(() =>
    (window as unknown as { videos: HTMLVideoElement[] }).videos
      .filter((video) => video.networkState !== HTMLMediaElement.NETWORK_EMPTY)
      .map((video) => !video.paused),
  );

/**
 * Runs inside the page, so it can use nothing from this module. The replaced createElement calls
 * the real one and keeps video elements in order of creation, even after they leave the document,
 * which is why players has to filter by networkState. Without this script window.videos is
 * undefined and players throws.
 */
function rememberVideos(): void {
  const videos: HTMLVideoElement[] = [];
  Object.assign(window, { videos });
  // Bound because createElement throws when it is called without its document.
  const create = document.createElement.bind(document);
  document.createElement = ((name: string, options?: ElementCreationOptions) => {
    const element = create(name, options);
    if (element instanceof HTMLVideoElement) videos.push(element);
    return element;
  }) as typeof document.createElement;
}

test('only the video in focus plays, and players are given back', { tag: '@names' }, async ({
  page,
}) => {
  await page.addInitScript(rememberVideos);
  await openFeedOf(page, (post) => post.videos.length > 0);
  // The second entry is a player that is made but paused. Enter then stops the first, and the tap
  // starts it again.
  await expect.poll(() => players(page)).toEqual([true, false]);
  const video = page.getByRole('button', { name: 'Play or pause' }).first();
  await video.press('Enter');
  await expect.poll(() => players(page)).toEqual([false, false]);
  await page.touchscreen.tap(200, 300);
  await expect.poll(() => players(page)).toEqual([true, false]);
  // Every fifth turn goes back up, so 30 turns are 24 down and 6 up, a net way of 18 posts if each
  // press moves by one.
  for (let turn = 0; turn < 30; turn++) {
    await page.keyboard.press(turn % 5 === 4 ? 'ArrowUp' : 'ArrowDown');
    await page.waitForTimeout(300);
  }
  // Both values come from one reading: up to three players may remain, but exactly one of them
  // runs.
  await expect
    .poll(async () => {
      const kept = await players(page);
      return [kept.length <= 3, kept.filter(Boolean).length];
    })
    .toEqual([true, 1]);
  // The other feed begins with a picture.
  await page.getByRole('tab', { name: 'Following' }).click();
  // Counts running players instead of asking for an empty list, as paused ones may remain.
  await expect.poll(async () => (await players(page)).filter(Boolean).length).toBe(0);
});

/** Browsers refuse sound until somebody taps; one that is driven by a test counts as tapped. */
function refuseSound(): void {
  // Taken before the prototype changes, so that the replacement can still reach the real play.
  const { play } = HTMLMediaElement.prototype;
  let hasTapped = false;
  const allow = () => {
    hasTapped = true;
  };
  // Capturing on the window runs before handlers further down, so a play() called from the app's
  // own touchend handler already counts as allowed.
  addEventListener('touchend', allow, { capture: true });
  // A plain function, because this has to be the media element. A muted element is let through,
  // while one with sound is rejected with NotAllowedError, the name browsers use for this refusal.
  HTMLMediaElement.prototype.play = function () {
    const refusal = new DOMException('The user has not tapped yet.', 'NotAllowedError');
    return this.muted || hasTapped ? play.call(this) : Promise.reject(refusal);
  };
}

test('a video that may not be heard yet starts silently, and the first tap gives it its sound', async ({
  page,
}) => {
  await page.addInitScript(refuseSound);
  await openFeedOf(page, (post) => post.videos.length > 0);
  const video = page.locator('video').first();
  // The pair is paused and muted. The first tap changes only the second value, from [false, true]
  // to [false, false], and the next tap changes only the first.
  const state = () => video.evaluate((it: HTMLVideoElement) => [it.paused, it.muted]);
  await expect.poll(state).toEqual([false, true]);
  const notice = page.getByText('Tap for sound');
  await expect(notice).toBeInViewport();
  await page.touchscreen.tap(200, 300);
  await expect.poll(state).toEqual([false, false]);
  await expect(notice).toHaveCount(0);
  await page.touchscreen.tap(200, 300);
  await expect.poll(state).toEqual([true, false]);
});

test('a video stays with its post when the phone was turned back before the full screen came', async ({
  page,
}) => {
  await page.addInitScript(rememberVideos);
  const letGo = await holdAnswers(page, '/showMediaViewer');
  await openFeedOf(page, (post) => post.videos.length > 0);
  await expect.poll(() => players(page)).toEqual([true, false]);
  // Waiting starts before the phone is turned; begun afterwards, it could miss a request that had
  // already gone out.
  const asked = page.waitForRequest(/showMediaViewer/);
  await page.setViewportSize({ width: 844, height: 390 });
  await asked;
  await page.setViewportSize({ width: 390, height: 844 });
  await page.keyboard.press('ArrowDown');
  await expect.poll(() => players(page)).toEqual([false, true, false]);
  letGo();
  // A poll would pass on its first look, before the late answer could do harm. So the test waits
  // and then reads once.
  await page.waitForTimeout(500);
  expect(await players(page)).toEqual([false, true, false]);
});

test('a video waits for a tap where they start by hand, and for another where it broke', async ({
  page,
}) => {
  await page.addInitScript(rememberVideos);
  await page.addInitScript(() => localStorage.setItem('quorvel.autoplay-videos', 'false'));
  await page.route('**/films/*.m3u8', (route) => route.abort());
  await openFeedOf(page, (post) => post.videos.length > 0);
  const sign = page.getByText(String.fromCodePoint(59740)).first();
  await expect(sign).toBeInViewport();
  await page.touchscreen.tap(200, 300);
  const again = page.getByRole('button', { name: 'Play the video again' });
  await expect(again).toBeInViewport();
  await expect(sign).toHaveCount(0);
  // The block has to go before the next tap, or that attempt would be aborted as well.
  await page.unroute('**/films/*.m3u8');
  await again.tap();
  await page.waitForTimeout(500);
  await expect.poll(() => players(page)).toContain(true);
});

test('a finger along the foot of a long video looks for a place in it', async ({ page }) => {
  await openFeedOf(page, ({ videos }) => JSON.stringify(videos).includes('firefly-grove'));
  const video = page.locator('video').first();
  const state = () => video.evaluate((it: HTMLVideoElement) => [it.paused, it.currentTime > 8]);
  await expect.poll(state).toEqual([false, false]);
  // The finger moves 25 pixels above the top of the Home tab.
  const bar = await mainTab(page, 'Home').boundingBox();
  const y = (bar?.y ?? 0) - 25;
  // Playwright's touchscreen only taps, so the drag goes through the DevTools protocol, which ties
  // this test to Chromium.
  const finger = await page.context().newCDPSession(page);
  // A touchEnd must carry no points, which is what leaving out x gives.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: x ? [{ x, y }] : [] });
  await touch('touchStart', 60);
  // Thirteen moves, from 80 to 320. The video rests past 8 seconds while the finger is down, and
  // runs on from there once it lifts.
  for (let x = 80; x <= 320; x += 20) await touch('touchMove', x);
  await expect.poll(state).toEqual([true, true]);
  await touch('touchEnd');
  await expect.poll(state).toEqual([false, true]);
});

test('an article that is gone says so', async ({ page }) => {
  const [post] = await openFeedOf(page, (it) => (it as unknown as Json).has_article);
  const read = page.getByRole('button', { name: 'Read Article' }).first();
  await expect(read).toBeInViewport();
  // Set once the button is in view, so that the request behind it gets a post with nothing but its
  // id.
  await faults(page, { match: '/mobile/post/', body: { payload: { post: { id: post?.id } } } });
  await read.click();
  await expect(page.getByText(/another castle/)).toBeVisible();
});

test('nothing plays of somebody who is blocked, until it is asked for', async ({ page }) => {
  await page.addInitScript(rememberVideos);
  const user = { id: 4321, username: 'loud', display_name: 'Loud', is_blocked: true };
  await openFeedOf(page, (post) => post.videos.length > 0, { user });
  await expect(page.getByText('You blocked this user.').first()).toBeVisible();
  // An empty list is also what a page shows that has not got round to its videos, so it counts
  // only after a wait.
  await page.waitForTimeout(1000);
  expect(await players(page)).toEqual([]);
  await page.getByRole('button', { name: 'Show Post' }).first().click();
  await expect.poll(() => players(page)).toEqual([true]);
});

test('a vote shows how it stands, and the end of a poll its last counts', async ({ page }) => {
  const [post] = await openFeedOf(page, ({ leadStr }) => leadStr.startsWith('Important gull'));
  await page.getByRole('button', { name: 'View Poll' }).click();
  await page.getByRole('button', { name: 'One enormous gull' }).click();
  await expect(page.getByRole('listitem', { name: /^One enormous gull.*your vote/ })).toBeVisible();

  // Reckoned after the vote, so the 15 seconds are not spent on the first half of the test.
  const endsSoon = { ...post?.poll, end_time: Date.now() + 15_000 };
  await openFeedOf(page, ({ id }) => id === post?.id, { poll: endsSoon });
  await page.getByRole('button', { name: 'View Poll' }).click();
  // One vote could not bring this count, so seeing 9,999 proves that the refresh answer was shown.
  const last = { ...endsSoon, vote_count: 9999 };
  await faults(page, { match: '/web/polls/refresh/', body: { payload: { poll: last } } });
  // While the poll runs an answer is a button; after its end the same answer is a list item with
  // its share.
  await expect(page.getByRole('button', { name: 'More gulls' })).toBeVisible();
  await expect(page.getByText('Voting finished')).toBeVisible();
  await expect(page.getByText('9,999 votes')).toBeVisible();
  await expect(page.getByRole('listitem', { name: /^More gulls, \d+%/ })).toBeVisible();
});
