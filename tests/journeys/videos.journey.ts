/*
 * Follows video playback through a real browser: in the style guide's video section, where a
 * second view takes over a running film and a broken one offers a retry, and in the post feed,
 * where the film's size follows the turning of the phone. What is playing, and how far, is read
 * from the first video element itself and not from the buttons around it. Steps that take time are
 * polled, and single readings are compared only after the page has shown that it is ready.
 */
import type { Page } from '@playwright/test';
import { expect, signIn, test } from './journey.ts';

async function openVideos(page: Page) {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name: 'Videos', exact: true }).click();
}

/**
 * Both values come from one call into the page, so they belong to the same moment.
 */
const firstFilm = (page: Page) =>
  page
    .locator('video')
    .first()
    .evaluate((video: HTMLVideoElement) => ({
      isPlaying: !video.paused,
      seconds: video.currentTime,
    }));

test('a video goes on where it is when another view takes it over', async ({ page }) => {
  await openVideos(page);
  await page.getByRole('button', { name: 'Play', exact: true }).first().click();
  // Past half a second, a film that started anew after the takeover would show a smaller time than
  // before and fail the last comparison.
  await expect.poll(async () => (await firstFilm(page)).seconds).toBeGreaterThan(0.5);
  // The film is so short that it would start over while a busy page takes its time.
  await page
    .locator('video')
    .first()
    .evaluate((video: HTMLVideoElement) => {
      video.playbackRate = 0.1;
    });
  const before = await firstFilm(page);
  await page.getByRole('button', { name: 'Take over' }).first().click();
  await expect(page.getByRole('button', { name: 'Pause', exact: true }).first()).toBeVisible();
  const after = await firstFilm(page);
  expect(after.isPlaying).toBe(true);
  expect(after.seconds).toBeGreaterThanOrEqual(before.seconds);
});

test('a broken video says so', async ({ page }) => {
  await openVideos(page);
  await expect(page.getByRole('button', { name: 'Play the video again' })).toBeVisible();
});

test('a film fills the screen of a phone that is turned for it', async ({ page, gateway }) => {
  const posts = [...gateway.demoSite.site.world.posts.values()];
  const wide = posts.find(({ videos }) => videos[0]?.film === 'films/hay-drift');
  await signIn(page, 'demo');
  await page.goto(`/post-feed?post=${wide?.id}`);
  const size = () =>
    page
      .locator('video')
      .first()
      .evaluate((video) => [video.clientWidth, video.clientHeight].map(Math.round));
  // The film is 16:9: 390 wide gives 390 × 9 / 16 = 219.4, rounded to 219. On its side the height
  // is the limit, and 390 × 16 / 9 = 693.3 leaves part of the 844 empty.
  const upright = [390, 219];
  await expect.poll(size).toEqual(upright);
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(size).toEqual([693, 390]);
  await page.setViewportSize({ width: 390, height: 844 });
  await expect.poll(size).toEqual(upright);
  await expect(page.getByRole('toolbar', { name: 'Post' }).first()).toBeInViewport();
});
