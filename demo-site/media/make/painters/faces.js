/*
 * Draws square portraits, and marks with a sprite in the middle, from a seed. The seeded generator
 * is handed from the background to the figure and on to its features, so each choice depends on
 * how many numbers were drawn before it: adding, dropping or moving a single rnd call changes the
 * pictures that existing seeds give. Portrait positions are fractions of the side s, with 0.5 as
 * the axis that paired features are mirrored about. Shapes are painted from back to front.
 */
import { alpha, glow, mix, pick, polygon, random, verticalGradient } from '../kit.js';
import { sprite } from '../sprites.js';

// Profile pictures: people and creatures of a few simple shapes, all by the same hand.

const turn = Math.PI * 2;
const skins = [
  '#ffdcbf',
  '#f4c094',
  '#d99c6c',
  '#b3764a',
  '#8a5535',
  '#5f3a28',
  '#ffe6d2',
  '#c98a5c',
];
const hairs = [
  '#2a1a2e',
  '#4a2a22',
  '#8a4a2a',
  '#d98a3a',
  '#f0cf7a',
  '#e8e6f0',
  '#ff6f9a',
  '#5cc8d9',
  '#7c5fe0',
  '#3a4a5a',
];
const walls = [
  ['#ff9a8a', '#ffc98a'],
  ['#7c5fe0', '#c78bff'],
  ['#2f8f9a', '#7fe0c0'],
  ['#2a3f8f', '#5cc8ff'],
  ['#d9549a', '#ffb0c8'],
  ['#f0a83a', '#ffe08a'],
  ['#3f8a5a', '#b0e07a'],
  ['#453a6a', '#8a7ab8'],
];

/**
 * Without ry this is a circle, as ry falls back to r.
 */
const dot = (ctx, x, y, r, colour, ry = r) => {
  ctx.fillStyle = colour;
  ctx.beginPath();
  ctx.ellipse(x, y, r, ry, 0, 0, turn);
  ctx.fill();
};

function wallBehind(ctx, s, rnd) {
  const [from, to] = pick(rnd, walls);
  ctx.fillStyle = verticalGradient(ctx, 0, s, [to, from]);
  ctx.fillRect(0, 0, s, s);
  // One of four backgrounds. Their use of the generator differs: the spots draw three numbers
  // each, 21 in all, and the others none, so this choice also shifts everything picked afterwards.
  const pattern = Math.floor(rnd() * 4);
  ctx.fillStyle = alpha('#ffffff', 0.16);
  for (let i = 0; i < 7; i++) {
    if (pattern === 0)
      dot(ctx, s * rnd(), s * rnd(), s * (0.02 + rnd() * 0.07), alpha('#ffffff', 0.16));
    if (pattern === 1) ctx.fillRect(0, s * (i / 6), s, s * 0.045);
    // Slanted stripes 0.08 wide, 0.2 apart, that move 0.3 to the left on their way down. The first
    // starts outside the left edge and the last at the right edge, so that both corners are
    // covered.
    if (pattern === 2)
      polygon(
        ctx,
        [
          [s * (i / 5 - 0.2), 0],
          [s * (i / 5 - 0.12), 0],
          [s * (i / 5 - 0.42), s],
          [s * (i / 5 - 0.5), s],
        ],
        alpha('#ffffff', 0.14),
      );
  }
  if (pattern === 3) dot(ctx, s * 0.5, s * 0.5, s * 0.42, alpha('#ffffff', 0.2));
}

function eyes(ctx, s, y, gap, rnd, { size = 0.032, colour = '#241530' } = {}) {
  // One number decides for both eyes: below 0.2 both are closed, from 0.2 to 0.3 only the one on
  // the picture's right winks, and above that both are open.
  const mood = rnd();
  for (const side of [-1, 1]) {
    const x = s * (0.5 + side * gap);
    if (mood < 0.2 || (mood < 0.3 && side > 0)) {
      ctx.strokeStyle = colour;
      ctx.lineWidth = s * 0.018;
      ctx.lineCap = 'round';
      ctx.beginPath();
      // With y running down, these angles pass over the top, which makes the closed eye a small
      // arch.
      ctx.arc(x, s * (y + 0.015), s * 0.035, Math.PI * 1.1, Math.PI * 1.9);
      ctx.stroke();
      continue;
    }
    dot(ctx, x, s * y, s * size, colour, s * size * 1.25);
    dot(ctx, x + s * size * 0.3, s * (y - size * 0.45), s * size * 0.34, '#ffffff');
  }
}

function mouth(ctx, s, y, rnd) {
  ctx.strokeStyle = '#5a2430';
  ctx.lineWidth = s * 0.016;
  ctx.lineCap = 'round';
  // Below 0.35 an open mouth, up to 0.8 a wide smile, above that a shorter one.
  const kind = rnd();
  ctx.beginPath();
  if (kind < 0.35) {
    ctx.arc(s * 0.5, s * (y - 0.02), s * 0.055, 0, Math.PI);
    ctx.fillStyle = '#8a2a40';
    // Filling a half circle closes it along its straight side, so the mouth is flat on top.
    ctx.fill();
    return;
  }
  ctx.arc(s * 0.5, s * (y - 0.03), s * 0.05, kind < 0.8 ? 0.4 : 0.9, kind < 0.8 ? 2.74 : 2.3);
  ctx.stroke();
}

function person(ctx, s, rnd) {
  const skin = pick(rnd, skins);
  const hair = pick(rnd, hairs);
  const shirt = pick(rnd, [
    '#e8455a',
    '#3a7bd9',
    '#ffdf5c',
    '#2b6b4a',
    '#f4f0ff',
    '#453a6a',
    '#ff9a3d',
    '#d9549a',
  ]);
  // The style is used in three places: hair behind the head, hair on top of it, and extras. 1 and
  // 4 hang down behind, 2 is curls, 3 spikes, 5 a knot on top, 6 two buns and 7 bare. All but 2, 3
  // and 7 share the same fringe.
  const style = Math.floor(rnd() * 8);
  const dark = mix(skin, '#5a1a30', 0.2);
  if (style === 1 || style === 4) {
    ctx.fillStyle = mix(hair, '#100820', 0.18);
    ctx.beginPath();
    // Style 1 ends at 0.92, well below the chin at 0.74; style 4 stops at 0.72.
    ctx.roundRect(s * 0.22, s * 0.3, s * 0.56, s * (style === 1 ? 0.62 : 0.42), s * 0.2);
    ctx.fill();
  }
  if (style === 6)
    for (const side of [-1, 1]) dot(ctx, s * (0.5 + side * 0.25), s * 0.24, s * 0.12, hair);
  ctx.fillStyle = shirt;
  ctx.beginPath();
  // The shirt runs on to 1.2, so its lower round corners fall outside the picture.
  ctx.roundRect(s * 0.16, s * 0.8, s * 0.68, s * 0.4, s * 0.17);
  ctx.fill();
  ctx.fillStyle = dark;
  ctx.beginPath();
  ctx.roundRect(s * 0.42, s * 0.64, s * 0.16, s * 0.22, s * 0.07);
  ctx.fill();
  // Ears come before the head, which covers their inner part and leaves about 0.05 showing on each
  // side.
  for (const side of [-1, 1]) dot(ctx, s * (0.5 + side * 0.235), s * 0.5, s * 0.045, dark);
  ctx.fillStyle = skin;
  ctx.beginPath();
  ctx.roundRect(s * 0.27, s * 0.24, s * 0.46, s * 0.5, s * 0.22);
  ctx.fill();
  for (const side of [-1, 1])
    dot(ctx, s * (0.5 + side * 0.15), s * 0.585, s * 0.04, alpha('#ff5f6f', 0.28));
  // A beard for one in five. It has to precede the mouth, and the patch of skin keeps the mouth
  // from being lost in the hair.
  if (rnd() < 0.2) {
    ctx.fillStyle = mix(hair, '#100820', 0.1);
    ctx.beginPath();
    ctx.roundRect(s * 0.28, s * 0.56, s * 0.44, s * 0.22, [s * 0.02, s * 0.02, s * 0.2, s * 0.2]);
    ctx.fill();
    dot(ctx, s * 0.5, s * 0.61, s * 0.075, skin, s * 0.04);
  }
  eyes(ctx, s, 0.5, 0.1, rnd);
  mouth(ctx, s, 0.64, rnd);
  ctx.fillStyle = hair;
  ctx.beginPath();
  if (style === 2) {
    for (let i = 0; i < 9; i++) {
      // Nine curls over the upper half of an oval, from the left at i = 0 through the crown at i =
      // 4 to the right at i = 8.
      const a = Math.PI * (1 + i / 8);
      dot(ctx, s * (0.5 + Math.cos(a) * 0.23), s * (0.4 + Math.sin(a) * 0.19), s * 0.095, hair);
    }
  } else if (style === 3) {
    polygon(
      ctx,
      [
        [s * 0.25, s * 0.42],
        [s * 0.22, s * 0.2],
        [s * 0.33, s * 0.25],
        [s * 0.36, s * 0.1],
        [s * 0.48, s * 0.2],
        [s * 0.58, s * 0.07],
        [s * 0.64, s * 0.2],
        [s * 0.78, s * 0.15],
        [s * 0.75, s * 0.42],
        [s * 0.62, s * 0.34],
        [s * 0.4, s * 0.36],
      ],
      hair,
    );
  } else if (style !== 7) {
    ctx.moveTo(s * 0.25, s * 0.47);
    ctx.bezierCurveTo(s * 0.2, s * 0.1, s * 0.8, s * 0.1, s * 0.75, s * 0.47);
    // The random control point lies between 0.35 and 0.65 and moves the parting. It draws a number
    // that the curls, spikes and bare head don't.
    ctx.bezierCurveTo(
      s * 0.7,
      s * 0.33,
      s * (0.5 + (rnd() - 0.5) * 0.3),
      s * 0.28,
      s * 0.44,
      s * 0.37,
    );
    ctx.bezierCurveTo(s * 0.36, s * 0.38, s * 0.3, s * 0.38, s * 0.25, s * 0.47);
    ctx.fill();
  }
  if (style === 5) dot(ctx, s * 0.5, s * 0.14, s * 0.1, hair);
  extras(ctx, s, rnd, style === 7 ? 0.3 : 1);
}

function extras(ctx, s, rnd, hatless) {
  if (rnd() < 0.34) {
    ctx.strokeStyle = pick(rnd, ['#241530', '#d9a03a', '#e8455a']);
    ctx.lineWidth = s * 0.017;
    for (const side of [-1, 1]) {
      ctx.fillStyle = 'rgba(255,255,255,0.24)';
      ctx.beginPath();
      ctx.roundRect(
        s * (0.5 + side * 0.105) - s * 0.077,
        s * 0.432,
        s * 0.154,
        s * 0.135,
        s * 0.05,
      );
      ctx.fill();
      ctx.stroke();
    }
    ctx.beginPath();
    ctx.moveTo(s * 0.472, s * 0.49);
    ctx.lineTo(s * 0.528, s * 0.49);
    ctx.stroke();
  }
  // For a head with hair, 16 in 100 get headphones and 14 a hat. A bare head scales the number by
  // 0.3, which keeps it below 0.3, so it gets one or the other: headphones up to a draw of about
  // 0.53, a hat beyond.
  const luck = rnd() * hatless;
  if (luck < 0.16) {
    const colour = pick(rnd, ['#2a2340', '#ffffff', '#ff6f9a', '#5cc8ff']);
    ctx.strokeStyle = colour;
    ctx.lineWidth = s * 0.045;
    ctx.beginPath();
    // From the left over the crown to the right, since arcs run clockwise by default.
    ctx.arc(s * 0.5, s * 0.42, s * 0.275, Math.PI, 0);
    ctx.stroke();
    for (const side of [-1, 1]) {
      ctx.fillStyle = mix(colour, '#7c5fe0', 0.25);
      ctx.beginPath();
      ctx.roundRect(s * (0.5 + side * 0.27) - s * 0.055, s * 0.4, s * 0.11, s * 0.2, s * 0.05);
      ctx.fill();
    }
  } else if (luck < 0.3) {
    const colour = pick(rnd, ['#e8455a', '#2b6b4a', '#ff9a3d', '#3a7bd9', '#453a6a']);
    ctx.fillStyle = colour;
    ctx.beginPath();
    ctx.roundRect(s * 0.24, s * 0.12, s * 0.52, s * 0.24, [s * 0.22, s * 0.22, 0, 0]);
    ctx.fill();
    ctx.fillStyle = mix(colour, '#ffffff', 0.22);
    ctx.beginPath();
    ctx.roundRect(s * 0.22, s * 0.31, s * 0.56, s * 0.085, s * 0.04);
    ctx.fill();
    dot(ctx, s * 0.5, s * 0.11, s * 0.055, '#ffffff');
  }
}

/**
 * The ear names pick branches in animal, and 'eyes' stands for bumps that carry the eyes and
 * replaces the usual face. fur and ear are required, the rest is optional. A key here takes
 * precedence over a sprite of the same name in face.
 */
const animals = {
  cat: { fur: ['#f0a04a', '#5a5068', '#f4ead8', '#2f2838'], ear: 'point' },
  fox: { fur: ['#f07a3a', '#c9502f'], ear: 'point', mask: '#fff4e8' },
  bear: { fur: ['#a8704a', '#6b4a3a', '#f4f0ea'], ear: 'round', muzzle: true },
  rabbit: { fur: ['#f4ead8', '#c9b0a0', '#b8b0d0'], ear: 'long' },
  owl: { fur: ['#8a6a50', '#6a78a0'], ear: 'tuft', big: true },
  frog: { fur: ['#7cc44e', '#4fa88a'], ear: 'eyes' },
};

function animal(ctx, s, rnd, kind) {
  const { fur, ear, mask, muzzle, big } = animals[kind];
  const colour = pick(rnd, fur);
  const shade = mix(colour, '#2a1030', 0.22);
  // Ears are drawn first so that the head, painted later, hides their roots.
  for (const side of [-1, 1]) {
    const x = 0.5 + side * 0.19;
    if (ear === 'point' || ear === 'tuft') {
      // A smaller number is higher up, so pointed ears rise above tufts.
      const up = ear === 'tuft' ? 0.17 : 0.1;
      polygon(
        ctx,
        [
          [s * (x - 0.12), s * 0.36],
          [s * (x + side * 0.08), s * up],
          [s * (x + 0.12), s * 0.36],
        ],
        colour,
      );
      polygon(
        ctx,
        [
          [s * (x - 0.06), s * 0.35],
          [s * (x + side * 0.065), s * (up + 0.07)],
          [s * (x + 0.07), s * 0.35],
        ],
        ear === 'tuft' ? shade : '#ffb0b8',
      );
    }
    if (ear === 'round') {
      dot(ctx, s * (x + side * 0.03), s * 0.27, s * 0.105, colour);
      dot(ctx, s * (x + side * 0.03), s * 0.27, s * 0.06, shade);
    }
    if (ear === 'long') {
      dot(ctx, s * (0.5 + side * 0.13), s * 0.2, s * 0.075, colour, s * 0.2);
      dot(ctx, s * (0.5 + side * 0.13), s * 0.2, s * 0.038, '#ffb0b8', s * 0.14);
    }
    if (ear === 'eyes') dot(ctx, s * (0.5 + side * 0.17), s * 0.3, s * 0.12, colour);
  }
  ctx.fillStyle = shade;
  ctx.beginPath();
  ctx.roundRect(s * 0.24, s * 0.74, s * 0.52, s * 0.4, s * 0.2);
  ctx.fill();
  dot(ctx, s * 0.5, s * 0.52, s * 0.3, colour, s * 0.265);
  if (mask) {
    for (const side of [-1, 1])
      dot(ctx, s * (0.5 + side * 0.155), s * 0.6, s * 0.14, mask, s * 0.12);
    dot(ctx, s * 0.5, s * 0.655, s * 0.1, mask);
  }
  if (muzzle) dot(ctx, s * 0.5, s * 0.6, s * 0.12, mix(colour, '#ffffff', 0.5), s * 0.095);
  if (ear === 'eyes') {
    for (const side of [-1, 1]) {
      dot(ctx, s * (0.5 + side * 0.17), s * 0.29, s * 0.085, '#ffffff');
      // The pupils sit 0.01 closer to the middle than the whites, which turns the gaze slightly
      // inwards.
      dot(ctx, s * (0.5 + side * 0.16), s * 0.3, s * 0.046, '#241530');
    }
    ctx.strokeStyle = shade;
    ctx.lineWidth = s * 0.022;
    ctx.lineCap = 'round';
    ctx.beginPath();
    ctx.arc(s * 0.5, s * 0.44, s * 0.17, 0.35, 2.8);
    ctx.stroke();
  } else {
    if (big)
      for (const side of [-1, 1]) dot(ctx, s * (0.5 + side * 0.115), s * 0.49, s * 0.11, '#fff8e8');
    // The wider eyes use a gap of 0.115 to land in the middle of the pale discs drawn just before.
    eyes(ctx, s, 0.49, big ? 0.115 : 0.13, rnd, { size: big ? 0.05 : 0.036 });
    if (big)
      polygon(
        ctx,
        [
          [s * 0.46, s * 0.555],
          [s * 0.54, s * 0.555],
          [s * 0.5, s * 0.64],
        ],
        '#ffb83d',
      );
    else {
      dot(ctx, s * 0.5, s * 0.565, s * 0.032, '#3a1a30', s * 0.023);
      // A fixed 0.6 always gives the wide smile and takes nothing from the generator.
      mouth(ctx, s, 0.635, () => 0.6);
    }
  }
  for (const side of [-1, 1])
    dot(ctx, s * (0.5 + side * 0.21), s * 0.6, s * 0.035, alpha('#ff5f6f', 0.32));
  if (rnd() < 0.4) {
    const scarf = pick(rnd, ['#e8455a', '#3a7bd9', '#ffdf5c', '#7c5fe0']);
    ctx.fillStyle = scarf;
    ctx.beginPath();
    ctx.roundRect(s * 0.25, s * 0.75, s * 0.5, s * 0.095, s * 0.047);
    ctx.fill();
    ctx.fillRect(s * 0.6, s * 0.8, s * 0.09, s * 0.16);
  }
}

export function face(ctx, s, _h, { seed, kind }) {
  const rnd = random(seed);
  // Five numbers are thrown away. Changing the count would give every seed a different portrait.
  for (let i = 0; i < 5; i++) rnd();
  wallBehind(ctx, s, rnd);
  if (kind === 'person') person(ctx, s, rnd);
  else if (animals[kind]) animal(ctx, s, rnd, kind);
  else {
    ctx.imageSmoothingEnabled = false;
    ctx.drawImage(
      sprite(kind, { hue: Math.floor(rnd() * 5) * 60 }),
      s * 0.14,
      s * 0.14,
      s * 0.72,
      s * 0.72,
    );
  }
}

/** A round or square mark with a figure on it: communities, trophies, quests. */
export function emblem(ctx, w, h, o) {
  // Without a seed the figure's name serves as one, so a figure keeps the same specks each time.
  const rnd = random(o.seed ?? o.figure);
  ctx.fillStyle = verticalGradient(ctx, 0, h, [mix(o.colours[0], '#ffffff', 0.12), o.colours[0]]);
  ctx.fillRect(0, 0, w, h);
  ctx.save();
  ctx.translate(w / 2, h / 2);
  for (let i = 0; i < 12; i++) {
    // The turns add up, and only odd steps paint, which leaves six rays with gaps between them.
    // Each is as long as the picture is wide and so passes the corners of a square one.
    ctx.rotate(turn / 12);
    if (i % 2)
      polygon(
        ctx,
        [
          [0, 0],
          [w, -w * 0.27],
          [w, 0],
        ],
        alpha(o.colours[1], 0.32),
      );
  }
  ctx.restore();
  glow(ctx, w / 2, h / 2, w * 0.55, o.colours[1], 0.6);
  for (let i = 0; i < 14; i++) {
    ctx.fillStyle = alpha('#ffffff', 0.4 + rnd() * 0.5);
    const size = w * (0.008 + rnd() * 0.016);
    ctx.fillRect(w * rnd(), h * rnd(), size, size);
  }
  ctx.imageSmoothingEnabled = false;
  const size = Math.min(w, h) * (o.size ?? 0.66);
  ctx.globalAlpha = 0.25;
  // Brightness 0 turns the sprite into its own black outline, drawn faint and a little lower as a
  // shadow. Filter and alpha must be reset before the real figure follows.
  ctx.filter = 'brightness(0)';
  ctx.drawImage(sprite(o.figure, o), (w - size) / 2, (h - size) / 2 + h * 0.045, size, size);
  ctx.globalAlpha = 1;
  ctx.filter = 'none';
  ctx.drawImage(sprite(o.figure, o), (w - size) / 2, (h - size) / 2, size, size);
}
