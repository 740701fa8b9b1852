// The app's own face and name, and the marks of those it signs in with.
import fs from 'node:fs';
import { fileURLToPath } from 'node:url';
import { ownIcons } from '../own-icons.mjs';
import { at, box, circle, lit, shape, tag } from './draw.mjs';
import { head } from './emojis.mjs';
import { lettering } from './lettering.mjs';
import { fur, gold, ink, lime, paper, pink, teal, white } from './palette.mjs';
import { starPath } from './props.mjs';
import { arm, vesk } from './vesk.mjs';

const simpleIcons = fileURLToPath(
  new URL('../../../node_modules/simple-icons/icons/', import.meta.url),
);
const brandPath = (name) =>
  fs.readFileSync(`${simpleIcons}${name}.svg`, 'utf8').match(/ d="([^"]+)"/)[1];

/** Vesk as far down as its chin: all that fits where the app shows its face. */
const bust = (look = {}) =>
  vesk({ mouth: 'grin', ears: [-30, 26], lean: 16, cable: null, ...look });

const logo = () => at(34, 71, bust(), { scale: 0.335 });

const partnerBadge = () =>
  lit(`${sealPath(11)}`, lime, { width: 1.6, dx: -0.9, dy: -0.9 }) +
  shape(starPath(6.4, 5, 0.48), ink);

function sealPath(r) {
  const points = Array.from({ length: 73 }, (_, index) => {
    const angle = (index / 72) * Math.PI * 2;
    const reach = r * (0.92 + 0.08 * Math.cos(angle * 9));
    return `${(Math.cos(angle) * reach).toFixed(2)} ${(Math.sin(angle) * reach).toFixed(2)}`;
  });
  return `M${points.join('L')}Z`;
}

const googleColors = {
  '#ea4335':
    'M24 9.5c3.54 0 6.71 1.22 9.21 3.6l6.85-6.85C35.9 2.38 30.47 0 24 0 14.62 0 6.51 5.38 2.56 13.22l7.98 6.19C12.43 13.72 17.74 9.5 24 9.5z',
  '#4285f4':
    'M46.98 24.55c0-1.57-.15-3.09-.38-4.55H24v9.02h12.94c-.58 2.96-2.26 5.48-4.78 7.18l7.73 6c4.51-4.18 7.09-10.36 7.09-17.65z',
  '#fbbc05':
    'M10.53 28.59c-.48-1.45-.76-2.99-.76-4.59s.27-3.14.76-4.59l-7.98-6.19C.92 16.46 0 20.12 0 24c0 3.88.92 7.54 2.56 10.78l7.97-6.19z',
  '#34a853':
    'M24 48c6.48 0 11.93-2.13 15.89-5.81l-7.73-6c-2.15 1.45-4.92 2.3-8.16 2.3-6.26 0-11.57-4.22-13.47-9.91l-7.98 6.19C6.51 42.62 14.62 48 24 48z',
};

const googleIcon = () =>
  tag('rect', { width: 32, height: 32, rx: 5, fill: white }) +
  at(
    6,
    6,
    Object.entries(googleColors)
      .map(([color, d]) => shape(d, color))
      .join(''),
    { scale: 20 / 48 },
  );

const appleIcon = (color) => at(4, 3, shape(brandPath('apple'), color));

// Age ratings: a shape, a color and a letter each, for those who can't tell colors apart.
const ratings = {
  'all-ages': {
    letter: 'A',
    label: 'ALL AGES',
    color: teal,
    d: 'M40 4A36 36 0 1 1 40 76A36 36 0 1 1 40 4Z',
  },
  teen: {
    letter: 'T',
    label: 'TEEN',
    color: gold,
    d: 'M36 6Q40 2 44 6L74 36Q78 40 74 44L44 74Q40 78 36 74L6 44Q2 40 6 36Z',
  },
  mature: { letter: 'M', label: 'MATURE', color: pink, d: 'M27 5H53L75 27V53L53 75H27L5 53V27Z' },
};

const ratingPictures = Object.entries(ratings).flatMap(([name, { letter, label, color, d }]) => [
  [
    `ogrs/${name}`,
    [
      80,
      80,
      () =>
        lit(d, color, { width: 0, dx: -4, dy: -4 }) +
        shape(lettering(letter, 40, 40, 34, { font: 'Lato-Black' }), name === 'teen' ? ink : white),
    ],
  ],
  [
    `ogrs/${name}-tag`,
    [
      80,
      16,
      () => shape(lettering(label, 40, 8, 11, { font: 'Lato-Black', spacing: 0.04 }), white),
    ],
  ],
]);

const ratingLogo = () =>
  shape(lettering('OGRS', 38, 4, 7.4, { font: 'Lato-Black', spacing: 0.22 }), white) +
  box(0, 3.2, 15, 1.6, 0.8, white) +
  box(61, 3.2, 15, 1.6, 0.8, white);

/** The name, with the app's mark for its first letter. */
const wordmark = (color) => () =>
  at(2, 2, shape(ownIcons.quorvel, fur.base), { scale: 60 / 256 }) +
  shape(lettering('uorvel', 147, 30, 40), color);

/** On the first screen and in every list, where a browser has no time for drawings. */
export const marks = {
  vesk: [68, 72, logo],
  'partner-badge': [24, 24, () => at(12, 12, partnerBadge())],
  'google-icon': [32, 32, googleIcon],
  'apple-icon-black': [32, 32, () => appleIcon('#000000')],
  'apple-icon-white': [32, 32, () => appleIcon('#ffffff')],
};

export const vectors = {
  'brand/quorvel-on-dark': [232, 64, wordmark(white)],
  'brand/quorvel-on-light': [232, 64, wordmark(ink)],
  ...Object.fromEntries(ratingPictures),
  'ogrs/ogrs-logo': [76, 8, ratingLogo],
};

const iconGround = () =>
  tag('rect', { width: 1024, height: 1024, fill: lime.base }) +
  tag(
    'g',
    { fill: lime.shade, opacity: 0.35 },
    [0, 1, 2, 3, 4, 5, 6, 7]
      .map((ray) =>
        tag('path', { d: 'M512 620L420-400H604Z', transform: `rotate(${ray * 45} 512 620)` }),
      )
      .join(''),
  );

export const appIcons = {
  icon: [1024, 1024, () => iconGround() + at(512, 1124, bust(), { scale: 5.15 })],
  'adaptive-foreground': [1024, 1024, () => at(512, 828, bust(), { scale: 3.15 })],
  'adaptive-background': [1024, 1024, iconGround],
  'adaptive-monochrome': [
    1024,
    1024,
    () => at(232, 232, shape(ownIcons.quorvel, white), { scale: 560 / 256 }),
  ],
  splash: [400, 400, () => at(200, 352, bust({ cable: undefined }), { scale: 1.5 })],
  notification: [96, 96, () => at(6, 6, shape(ownIcons.quorvel, white), { scale: 84 / 256 })],
  favicon: [64, 64, () => at(1.5, 7, head({ mouth: 'grin' }), { scale: 0.49 })],
};

const die = () =>
  lit(
    'M-20-14Q-20-20-14-20H14Q20-20 20-14V14Q20 20 14 20H-14Q-20 20-20 14Z',
    { base: paper, shade: '#d8cdea' },
    { dx: -4, dy: -4 },
  ) +
  [
    [-9, -9],
    [9, 9],
    [0, 0],
    [9, -9],
    [-9, 9],
  ]
    .map(([x, y]) => circle(x, y, 3.8, pink.base))
    .join('');

export const mascotPoses = {
  puzzled: [
    150,
    160,
    () =>
      at(
        72,
        156,
        vesk({
          left: { look: [0.3, -0.6] },
          right: { look: [0.3, -0.6], lid: 0.36, slant: 8 },
          mouth: 'skew',
          ears: [-20, 74],
          lean: -34,
          brows: [
            [35, -12, -6],
            [24, 8, -2],
          ],
          cable: null,
          over: arm([-54, -44], [-78, -30], [-64, -14]) + arm([54, -46], [92, -40], [62, -62]),
        }),
        { scale: 0.74 },
      ) +
      at(128, 34, shape(lettering('?', 0, 0, 38, { font: 'Lato-Black' }), gold.base, 4.5), {
        turn: 14,
      }),
  ],
  randomize: [
    144,
    64,
    () =>
      at(6, 2, head({ eye: { look: [0.8, -0.3] }, mouth: 'grin' }), { scale: 0.6 }) +
      at(100, 22, die(), { turn: 18, scale: 0.62 }) +
      at(124, 46, die(), { turn: -24, scale: 0.62 }),
  ],
};
