import type { Page } from '@playwright/test';
import { expect, signIn, test } from './journey.ts';

async function openVideos(page: Page) {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name: 'Videos', exact: true }).click();
}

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
