/*
 * Types 200 letters into a new post while five pictures upload, and reports how long the frames
 * take. The editor is opened and the uplink slowed before the pictures are chosen, so that the
 * uploads last into the typing. Only the frames of the typing are recorded. Afterwards the typed
 * length and the uploads seen halfway decide whether the run counts, and figures are reported only
 * if it does.
 */
import { readFileSync } from 'node:fs';
import { openSlowBrowser, percentile, recordFrames, reportFigures } from './slowBrowser.ts';

const LETTERS = 200;
const PAUSE_MS = 100;
/**
 * Five of these over 20 seconds of typing, 200 times 100 ms, make an uplink of 262,144 bytes a
 * second.
 */
const PICTURE_BYTES = 1024 ** 2;
/** In bytes a second: five pictures take as long as the typing. */
const UPLINK = (5 * PICTURE_BYTES) / ((LETTERS * PAUSE_MS) / 1000);

/** Types into a new post while its five pictures are on their way. */
export async function benchPostTyping(): Promise<void> {
  const { page, devTools, close } = await openSlowBrowser({ account: 'demo' });
  await page.goto('/');
  await page.getByRole('button', { name: 'Post', exact: true }).click();
  const text = page.frameLocator('iframe[title="Text"]').getByRole('textbox');
  await text.waitFor();

  await devTools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput: UPLINK,
  });
  // A large file with a small picture: the zeros after the picture are sent too, but never drawn.
  const picture = Buffer.alloc(PICTURE_BYTES);
  readFileSync('demo-site/media/files/desk/boss-plan.webp').copy(picture);
  // The wait begins before the click, as the chooser's event could otherwise be missed.
  const choice = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Add Image' }).click();
  await (await choice).setFiles(
    Array.from({ length: 5 }, (_, i) => ({
      name: `${i}.webp`,
      mimeType: 'image/webp',
      buffer: picture,
    })),
  );
  await page.getByRole('button', { name: '5 Confirm' }).click();
  const running = page.getByRole('progressbar', { name: 'Upload' });
  await running.nth(4).waitFor();
  await text.click();
  await page.waitForTimeout(1000);

  let uploading = 0;
  const frames = await recordFrames(page, async () => {
    for (let i = 0; i < LETTERS; i++) {
      const pressed = Date.now();
      await page.keyboard.press(i % 6 === 5 ? 'Space' : 'e');
      if (i === LETTERS / 2) uploading = await running.count();
      // The time that the key press took is taken off the pause: after 30 ms, 70 remain.
      await page.waitForTimeout(Math.max(0, PAUSE_MS - (Date.now() - pressed)));
    }
  });
  const typed = (await text.textContent())?.length;
  await close();
  if (typed !== LETTERS || uploading === 0) throw new Error('It was not measured what was meant.');
  reportFigures([
    {
      name: 'typing while pictures upload, 95 of 100 frames',
      value: percentile(frames, 0.95),
      goal: 34,
    },
    { name: 'longest frame', value: percentile(frames, 1), goal: 100 },
  ]);
}
