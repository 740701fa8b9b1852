import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';

async function openVideos(page: Page) {
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name: 'Videos', exact: true }).click();
}

/** Browsers refuse sound until somebody taps; one that is driven by a test counts as tapped. */
const refuseSound = (page: Page) =>
  page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype;
    let mayPlay = false;
    window.addEventListener('allow-sound', () => {
      mayPlay = true;
    });
    HTMLMediaElement.prototype.play = function () {
      const refusal = new DOMException('The user has not tapped yet.', 'NotAllowedError');
      return mayPlay || this.muted ? play.call(this) : Promise.reject(refusal);
    };
  });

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
  const before = await firstFilm(page);
  await page.getByRole('button', { name: 'Take over' }).first().click();
  await expect(page.getByRole('button', { name: 'Pause', exact: true }).first()).toBeVisible();
  const after = await firstFilm(page);
  expect(after.isPlaying).toBe(true);
  expect(after.seconds).toBeGreaterThanOrEqual(before.seconds);
});

test('a video that may not start by itself waits as paused, and a broken one says so', async ({
  page,
}) => {
  await refuseSound(page);
  await openVideos(page);
  await expect(page.getByRole('button', { name: 'Play the video again' })).toBeVisible();
  // Two videos have sound, and one of them has tried to start.
  const play = page.getByRole('button', { name: 'Play', exact: true });
  await expect(play).toHaveCount(2);
  await page.evaluate(() => window.dispatchEvent(new Event('allow-sound')));
  await play.last().click();
  await expect(play).toHaveCount(1);
});
