// Makes the picture at the top of README from the running app: `npm run readme-picture`.
import sharp from 'sharp';
import { openSlowBrowser } from '../bench/slowBrowser.ts';

const FILE = 'docs/screens.webp';
const GAP = 24;
const CORNER = 28;

const { page, close } = await openSlowBrowser({ slowdown: 1, account: 'demo' });

async function takeScreen(path: string) {
  await page.goto(path);
  await page.waitForLoadState('networkidle');
  await page.waitForFunction(() => [...document.images].every((image) => image.complete));
  // Pictures fade in.
  await page.waitForTimeout(3000);
  return page.screenshot();
}

const screens: Buffer[] = [];
for (const path of ['/post-feed?post=9097', '/@creator', '/c/roguelikes', '/backpack']) {
  screens.push(await takeScreen(path));
}
await close();

const { width, height } = await sharp(screens[0]).metadata();
const mask = Buffer.from(
  `<svg width="${width}" height="${height}"><rect width="100%" height="100%" rx="${CORNER}"/></svg>`,
);
const phones = await Promise.all(
  screens.map(async (screen, index) => ({
    input: await sharp(screen)
      .composite([{ input: mask, blend: 'dest-in' }])
      .png()
      .toBuffer(),
    left: index * (width + GAP),
    top: 0,
  })),
);
const { size } = await sharp({
  create: {
    width: screens.length * (width + GAP) - GAP,
    height,
    channels: 4,
    background: 'transparent',
  },
})
  .composite(phones)
  .webp({ quality: 82 })
  .toFile(FILE);
console.log(`${FILE}: ${Math.round(size / 1000)} KB`);
