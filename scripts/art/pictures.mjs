// Draws every picture of the app into assets/: node scripts/art/pictures.mjs
// Browsers and phones share one file for each, drawn large enough for the sharpest screen.
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import sharp from 'sharp';
import { appIcons, marks, mascotPoses, vectors } from './mascot/brand.mjs';
import { picture } from './mascot/draw.mjs';
import { builtInEmojis } from './mascot/emojis.mjs';
import { emptyStates } from './mascot/empty-states.mjs';
import { loading, sprites } from './mascot/motion.mjs';
import { communityThumbnail, treasures, trophies } from './mascot/treasures.mjs';

const assets = fileURLToPath(new URL('../../assets/', import.meta.url));

/**
 * Names may hold a folder, such as `loading/…`, so the folder is made before the file is written.
 */
function write(name, bytes) {
  const file = path.join(assets, name);
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, bytes);
}

/**
 * A drawing is an array of width, height and a function that returns its content, so nothing is
 * drawn until this calls it. `scale` goes to `picture`, and the PNG is stored with a palette and
 * without dithering.
 */
async function png(name, [width, height, draw], scale) {
  const drawing = sharp(Buffer.from(picture(width, height, draw(), scale)));
  const options = { palette: true, quality: 92, dither: 0, effort: 10, compressionLevel: 9 };
  write(`${name}.png`, await drawing.png(options).toBuffer());
}

/**
 * A fourth item in a drawing's array overrules the scale given for the whole folder.
 */
async function pngs(folder, pictures, scale) {
  for (const [name, drawing] of Object.entries(pictures)) {
    await png(`${folder}/${name}`, drawing, drawing[3] ?? scale);
  }
}

const svg = (name, [width, height, draw]) =>
  write(`${name}.svg`, `${picture(width, height, draw())}\n`);

/**
 * Each frame becomes a PNG first, and sharp then joins these as the pages of one animation. A
 * single frame is opened by itself, without a join. `delay` needs an entry per page, here 70 ms,
 * and `loop: 0` repeats without end.
 */
async function gif(name, { width, height, frames }) {
  const images = frames.map((draw) => Buffer.from(picture(width, height, draw(), 0.75)));
  const pages = await Promise.all(images.map((image) => sharp(image).png().toBuffer()));
  const animation = pages.length > 1 ? sharp(pages, { join: { animated: true } }) : sharp(pages[0]);
  const delay = pages.map(() => 70);
  write(
    `${name}.gif`,
    await animation.gif({ delay, loop: 0, colours: 16, dither: 0, effort: 10 }).toBuffer(),
  );
}

/**
 * These four need a scale or format of their own. Whatever else `treasures` holds falls into
 * `large`, so a new one is written to `ill` at scale 1 without a change here.
 */
const {
  'backpack-open': open,
  'backpack-closed': closed,
  vance,
  'coins-small': smallCoin,
  ...large
} = treasures;

await pngs('ill', emptyStates, 3);
await pngs('ill', large, 1);
await png('ill/coins-small', smallCoin, 2);
await png('ill/vance', vance, 1.5);
svg('ill/backpack-open', open);
svg('ill/backpack-closed', closed);
await pngs('mascot', mascotPoses, 3);
await pngs('trophy', trophies, 1);
await png('community/no-thumb', communityThumbnail, 2);
await pngs('emojis', builtInEmojis, 0.8);
await pngs('animation', sprites, 1.68);
await pngs('app', appIcons, 1);
await pngs('brand', marks, 4);
for (const [name, drawing] of Object.entries(vectors)) svg(name, drawing);
for (const [name, animation] of Object.entries(loading)) await gif(`loading/${name}`, animation);
