// The pictures of places where there is nothing, or where something went wrong.
import { at, box, circle, line, lit, rope, shape, tag } from './draw.mjs';
import { coats, gold, lime, night, outline, paper, pink, steel, teal, white } from './palette.mjs';
import {
  bolt,
  bubble,
  burst,
  campfire,
  hardHat,
  heart,
  hourglass,
  phone,
  pine,
  pointer,
  shadow,
  socket,
  sparkle,
  starPath,
  stool,
  tear,
  wrench,
} from './props.mjs';
import { arm, arms, vesk } from './vesk.mjs';

const dots = (gap, r, color = '#b3a6cc') =>
  [-gap, 0, gap].map((x) => circle(x, 0, r, color)).join('');

const noComments = () =>
  at(75, 177, shadow(100)) +
  at(
    72,
    176,
    vesk({
      eye: { look: [0.35, -0.75] },
      mouth: 'small',
      ears: [-34, 12],
      lean: 36,
      brows: [
        [34, -8, -4],
        [36, 12, -6],
      ],
      cable: { d: 'M-44-14C-84 4-98-22-86-48', end: [-86, -48, 10] },
      over: arms([76, -26], [60, -12]),
    }),
    { scale: 0.6 },
  ) +
  at(66, 32, bubble(170, 76, dots(34, 9), { tip: -34, lean: 14 }), { scale: 0.62 });

const noCommentsSmall = () =>
  at(
    64,
    150,
    vesk({ eye: { look: [0.7, -0.45] }, mouth: 'small', ears: [-34, 14], lean: -26, cable: null }),
    {
      scale: 0.74,
    },
  ) + at(140, 38, bubble(104, 66, dots(24, 7.5), { tip: -24, lean: -30 }), { scale: 0.74 });

const endOfFeed = () =>
  [
    [28, 98, 62],
    [56, 90, 82],
    [242, 90, 84],
    [270, 98, 58],
  ]
    .map(([x, y, height]) => at(x, y, pine(height * 1.8), { scale: 0.55 }))
    .join('') +
  lit(
    'M4 116C20 84 90 82 150 82C212 82 278 84 293 116Z',
    { base: '#4fb07f', shade: teal.shade },
    { width: 3, dx: 0, dy: -9 },
  ) +
  at(200, 104, campfire(), { scale: 0.62 }) +
  at(
    128,
    106,
    vesk({
      eye: { kind: 'happy' },
      mouth: 'smile',
      ears: [-20, 34],
      lean: 14,
      cable: null,
      over:
        rope('M70-44L118-70', '#d8a877', 4, 3.5) +
        at(122, -72, box(-11, -9, 22, 18, 6, paper, 4.5), { turn: -28 }) +
        arms([76, -26], [72, -44]),
    }),
    { scale: 0.5 },
  ) +
  at(84, 22, sparkle(6)) +
  at(216, 14, sparkle(5, paper)) +
  at(176, 24, sparkle(4, paper));

const extremeSadness = () =>
  at(83, 168, shape('M-74 0C-78-12-40-14-20-12C20-16 78-14 74 0C70 11-66 11-74 0Z', '#7fdcff', 4)) +
  at(83, 164, line('M-50-2Q-38-6-24-5M34 3Q46 3 54 0', white, 3)) +
  at(
    83,
    164,
    vesk({
      eye: { look: [0, -0.2], lid: 0.24, pupil: 0.72 },
      left: { slant: -16 },
      right: { slant: 16 },
      mouth: 'wail',
      ears: [-104, 104],
      lean: 64,
      cheeks: false,
      brows: [
        [33, -20, -4],
        [31, 20, -4],
      ],
      cable: null,
      over:
        shape('M-42-66C-52-50-50-20-44-6L-32-6C-34-24-32-50-30-64Z', '#7fdcff', 4) +
        shape('M42-66C52-50 50-20 44-6L32-6C34-24 32-50 30-64Z', '#7fdcff', 4) +
        line('M-42-48V-28M40-48V-28', white, 3),
    }),
    { scale: 0.775 },
  ) +
  at(20, 96, tear(0.9), { turn: 20 }) +
  at(146, 92, tear(0.8), { turn: -20 });

const error = () =>
  at(104, 172, shadow(140)) +
  at(204, 78, socket(), { scale: 0.8 }) +
  at(176, 48, bolt(), { scale: 0.7, turn: 24 }) +
  at(188, 122, bolt(), { scale: 0.55, turn: -30 }) +
  at(
    98,
    170,
    vesk({
      eye: { kind: 'swirl' },
      mouth: 'wobble',
      ears: [-60, 40],
      lean: -40,
      cable: { d: 'M40-12C96 10 112-30 92-60', end: [92, -60, 18] },
      over:
        rope('M-68-40C-30-20 40-24 68-50', night.light, 6, 4) +
        rope('M-67-24C-20-2 30-8 68-30', night.light, 6, 4),
    }),
    { scale: 0.8 },
  );

const timeOut = () =>
  at(65, 177, shadow(96)) +
  at(65, 175, stool(), { scale: 0.95 }) +
  at(
    65,
    137,
    vesk({
      eye: { look: [0.9, 0], lid: 0.36 },
      left: { slant: 10 },
      right: { slant: -4 },
      mouth: 'frown',
      ears: [-62, 58],
      lean: -30,
      brows: [
        [25, 14, -2],
        [24, -10, -2],
      ],
      cable: { d: 'M-44-14C-80-6-86 16-74 34', end: [-74, 34, 170] },
      over: arm([-58, -36], [-62, -8], [14, -16]) + arm([58, -36], [62, -4], [-14, -12]),
    }),
    { scale: 0.66 },
  ) +
  at(129, 148, hourglass(), { scale: 0.72 });

const highFive = () =>
  at(144, 48, burst(66), { scale: 0.6 }) +
  at(144, 48, burst(42, paper), { scale: 0.6 }) +
  at(
    74,
    122,
    vesk({
      eye: { kind: 'happy' },
      mouth: 'laugh',
      ears: [-34, 10],
      lean: -16,
      cable: { d: 'M-44-14C-84 4-98-22-90-46', end: [-90, -46, 8] },
      over:
        arm([-54, -44], [-78, -34], [-72, -16]) +
        arm([54, -50], [90, -58], [103, -120], { hand: 17 }),
    }),
    { scale: 0.58 },
  ) +
  at(
    214,
    122,
    vesk({
      coat: coats.mint,
      eye: { look: [-0.7, -0.3] },
      mouth: 'grin',
      ears: [-10, 34],
      lean: 18,
      over:
        arm([54, -44], [78, -34], [72, -16], { coat: coats.mint }) +
        arm([-54, -50], [-90, -58], [-103, -120], { coat: coats.mint, hand: 17 }),
    }),
    { scale: 0.58 },
  ) +
  at(106, 14, sparkle(7)) +
  at(184, 12, sparkle(7, pink.light));

const pointyThing = () =>
  at(86, 136, shadow(120)) +
  at(
    76,
    135,
    vesk({
      eye: { look: [0.6, -0.7] },
      mouth: 'grin',
      ears: [-30, 10],
      lean: 26,
      cable: { d: 'M-44-14C-84 4-98-22-90-46', end: [-90, -46, 8] },
      under: '',
      over:
        at(104, -92, pointer(), { turn: 18, scale: 1.35 }) +
        arm([-54, -44], [-78, -34], [-66, -14]) +
        arm([54, -44], [84, -30], [106, -62]),
    }),
    { scale: 0.64 },
  ) +
  at(176, 22, sparkle(8, lime.base)) +
  at(24, 24, sparkle(5));

const maintenance = () =>
  at(92, 176, shadow(130)) +
  at(
    90,
    175,
    vesk({
      eye: { look: [0.3, 0.1] },
      right: { kind: 'closed' },
      mouth: 'tongue',
      ears: [-46, 46],
      hat: hardHat(),
      cable: { d: 'M-44-14C-84 4-98-22-90-46', end: [-90, -46, 8] },
      over:
        at(94, -78, wrench(), { turn: 20, scale: 1.1 }) +
        arm([-54, -44], [-78, -28], [-62, -14]) +
        arm([54, -44], [82, -26], [86, -56]),
    }),
    { scale: 0.8 },
  ) +
  at(24, 28, gear(16, 8), { turn: 10 }) +
  at(152, 24, gear(13, 7));

function gear(r, teeth) {
  const cogs = Array.from({ length: teeth }, (_, index) =>
    tag(
      'g',
      { transform: `rotate(${(index * 360) / teeth})` },
      box(-r * 0.2, -r * 1.32, r * 0.4, r * 0.6, 2, steel.base, 4),
    ),
  );
  return (
    cogs.join('') +
    circle(0, 0, r, steel.base, 4) +
    circle(0, 0, r * 0.9, steel.base) +
    circle(0, 0, r * 0.38, night.base, 4)
  );
}

/** The friend who is not there yet: its outline waits, and a bar fills. */
const ghost = () =>
  tag(
    'g',
    {
      fill: 'none',
      stroke: '#a795d8',
      'stroke-width': 5,
      'stroke-linecap': 'round',
      'stroke-dasharray': '3 11',
    },
    tag('path', {
      d: 'M-66-30C-70-78-55-138 0-138C55-138 70-78 66-30C63-5 40 0 0 0C-40 0-63-5-66-30Z',
    }) +
      tag('path', { d: 'M-56-104C-66-130-60-150-44-166C-30-154-28-140-28-130' }) +
      tag('path', { d: 'M56-104C66-130 60-150 44-166C30-154 28-140 28-130' }) +
      tag('path', { d: 'M0-140V-164' }) +
      tag('circle', { cx: 0, cy: -182, r: 16 }),
  ) +
  box(-46, -80, 92, 26, 13, night.base, outline) +
  box(-39, -73, 46, 12, 6, lime.base);

const noChat = () =>
  at(88, 174, shadow(120)) +
  at(228, 174, shadow(96)) +
  at(228, 172, ghost(), { scale: 0.76 }) +
  at(
    84,
    172,
    vesk({
      eye: { look: [0.85, 0] },
      mouth: 'grin',
      ears: [-30, 12],
      lean: 20,
      cable: { d: 'M-44-14C-84 4-98-22-90-46', end: [-90, -46, 8] },
      over:
        arm([-54, -44], [-78, -34], [-66, -14]) +
        arm([54, -46], [88, -50], [96, -92], { hand: 16 }),
    }),
    { scale: 0.8 },
  ) +
  at(152, 30, bubble(72, 56, at(0, 1, heart(), { scale: 0.85 }), { tip: -12, lean: -20 }), {
    scale: 0.8,
  });

const mobileSurvey = () =>
  at(78, 177, shadow(110)) +
  at(
    76,
    176,
    vesk({
      eye: { kind: 'star' },
      mouth: 'laugh',
      ears: [-14, 14],
      lean: 10,
      cable: { d: 'M-44-14C-84 4-98-22-90-46', end: [-90, -46, 8] },
      over:
        at(86, -66, phone(at(0, -2, heart(), { scale: 0.62 })), { turn: 12, scale: 1.1 }) +
        arm([-54, -44], [-86, -44], [-80, -86]) +
        arm([54, -44], [78, -16], [80, -42]),
    }),
    { scale: 0.7 },
  ) +
  at(142, 26, shape(starPath(15), gold.base, 4.5), { turn: 12 }) +
  at(150, 62, sparkle(7, lime.base)) +
  at(18, 30, shape(starPath(10), gold.base, 4), { turn: -14 });

const cardColors = [pink, teal, gold, lime];

/** An open album with four of its pockets; the last one is still empty. */
function album() {
  const page = (side) => `M0-4Q${side * 30}-14 ${side * 74}-8V58Q${side * 30} 52 0 62Z`;
  const pockets = [
    [-56, 2],
    [-29, 2],
    [9, 2],
    [36, 2],
  ].map(([x, y], index) =>
    index < 3
      ? box(x, y, 21, 30, 4, cardColors[index].base, 3.5) + at(x + 10.5, y + 14, sparkle(7, white))
      : tag('rect', {
          x,
          y,
          width: 21,
          height: 30,
          rx: 4,
          fill: 'none',
          stroke: '#b9a9d6',
          'stroke-width': 3,
          'stroke-dasharray': '5 5',
        }),
  );
  return (
    shape('M-80-4H80V66Q30 60 0 70Q-30 60-80 66Z', pink.base, outline) +
    shape(page(-1), paper, 4) +
    shape(page(1), paper, 4) +
    pockets.join('')
  );
}

const veskydexBrowse = () =>
  at(98, 150, shadow(150)) +
  at(
    98,
    146,
    vesk({
      eye: { look: [0.2, 0.8], lid: 0.1 },
      mouth: 'small',
      ears: [-24, 20],
      lean: 18,
      cable: null,
    }),
    { scale: 0.72 },
  ) +
  at(98, 104, album(), { scale: 0.72 }) +
  at(42, 130, circle(0, 0, 14, coats.vesk.fur.base, outline), { scale: 0.72 }) +
  at(154, 130, circle(0, 0, 14, coats.vesk.fur.base, outline), { scale: 0.72 }) +
  at(166, 34, sparkle(9)) +
  at(26, 40, sparkle(6, lime.base));

export const emptyStates = {
  'no-comments': [150, 183, noComments],
  'no-comments-small': [185, 111, noCommentsSmall],
  'end-of-feed': [297, 120, endOfFeed],
  'extreme-sadness': [166, 179, extremeSadness],
  error: [229, 179, error],
  'time-out': [155, 184, timeOut],
  'high-five': [289, 127, highFive],
  'pointy-thing': [193, 141, pointyThing],
  maintenance: [194, 182, maintenance],
  'no-chat': [293, 182, noChat],
  'mobile-survey': [168, 183, mobileSurvey],
  'veskydex-browse': [196, 156, veskydexBrowse],
};
