// Money, bags, trophies and the other things of the app's world.
import { ownIcons } from '../own-icons.mjs';
import { at, box, circle, inside, line, lit, oval, rope, shape, tag } from './draw.mjs';
import { coats, gold, lime, night, paper, pink, teal, white, wood } from './palette.mjs';
import { heart, hourglass, sparkle, starPath } from './props.mjs';
import { arm, cross, vesk } from './vesk.mjs';

/**
 * Closed outlines need two arcs here, since one arc back to its own start is not drawn.
 */
const disc = (r) => `M${-r} 0A${r} ${r} 0 1 1 ${r} 0A${r} ${r} 0 1 1 ${-r} 0Z`;

/** The mark of the app, `size` wide, about its middle. */
const mark = (size, color, width = 0) =>
  at(0, 0, at(-128, -128, shape(ownIcons.quorvel, color, width)), { scale: size / 256 });

/** A coin in a box of 100. */
const coin = () =>
  lit(disc(40), gold, { width: 6, dx: -5, dy: -5 }) +
  circle(-1, -1, 28, 'none') +
  tag('circle', { cx: -1, cy: -1, r: 29, fill: gold.shade, opacity: 0.45 }) +
  mark(48, gold.light) +
  line('M-31-13Q-26-26-14-32', white, 5);

/**
 * Later coins lie over earlier ones, so the big one at scale 3.4 covers parts of the two below it.
 */
const coins = () =>
  at(168, 330, coin(), { scale: 2.5 }) +
  at(345, 352, coin(), { scale: 2.3, turn: 14 }) +
  at(262, 188, coin(), { scale: 3.4, turn: -8 }) +
  at(420, 110, sparkle(38, lime.base)) +
  at(86, 100, sparkle(26, gold.light));

/**
 * The coin reaches 40 plus half its outline of 6; at 0.71 that is 30.5, which fits the 32 from the
 * middle to the edge.
 */
const coinsSmall = () => at(32, 32, coin(), { scale: 0.71 });

function bill() {
  // The figure is set 58 below the middle so that its upper part fills the window; `inside` takes
  // away the rest.
  const face = at(0, 58, vesk({ eye: { kind: 'open' }, mouth: 'grin', lean: 8, cable: null }), {
    scale: 0.7,
  });
  const window = oval(0, 0, 62, 66, '#eafff2');
  // The same oval as `window`, as a path that can cut and outline. Change the radii 62 and 66 in
  // both.
  const round = 'M-62 0A62 66 0 1 1 62 0A62 66 0 1 1-62 0Z';
  return (
    lit(
      'M-190-92H190Q200-92 200-82V82Q200 92 190 92H-190Q-200 92-200 82V-82Q-200-92-190-92Z',
      teal,
      {
        width: 9,
        dx: -10,
        dy: -10,
      },
    ) +
    tag('rect', {
      x: -180,
      y: -73,
      width: 360,
      height: 146,
      rx: 8,
      fill: 'none',
      stroke: teal.light,
      'stroke-width': 5,
    }) +
    window +
    inside(round, face) +
    shape(round, 'none', 7) +
    at(-126, 0, mark(62, teal.light)) +
    at(126, 0, mark(62, teal.light)) +
    [-1, 1]
      .map((x) =>
        [-1, 1].map((y) => at(x * 152, y * 48, shape(cross, teal.light), { scale: 1.3 })).join(''),
      )
      .join('')
  );
}

/**
 * The bills are stacked from back to front, and the last one lies on top.
 */
const veskbux = () =>
  at(236, 118, bill(), { turn: 13, scale: 0.86 }) +
  at(206, 150, bill(), { turn: 2, scale: 0.9 }) +
  at(212, 214, bill(), { turn: -9, scale: 0.98 });

/**
 * Two mirrored ears shared by both backpacks. They must be drawn before the body, which hides
 * their lower ends.
 */
const packEars = () =>
  at(
    146,
    158,
    lit('M-46 26C-66-36-52-104 6-132C44-98 48-34 34 20Z', pink, { width: 14, dx: -12, dy: 0 }),
    { turn: -16 },
  ) +
  at(
    366,
    158,
    lit('M-34 20C-48-34-44-98-6-132C52-104 66-36 46 26Z', pink, { width: 14, dx: -12, dy: 0 }),
    { turn: 16 },
  );

const packBody =
  'M92 250C92 150 150 110 256 110C362 110 420 150 420 250V420Q420 476 364 476H148Q92 476 92 420Z';

/**
 * The side pockets go under the body: their inner edges at 96 and 416 lie just within its sides at
 * 92 and 420, so no gap shows.
 */
function packFront() {
  return (
    lit('M96 300H72Q44 300 44 330V410Q44 436 72 436H96Z', pink, { width: 14, dx: -8, dy: -4 }) +
    lit('M416 300H440Q468 300 468 330V410Q468 436 440 436H416Z', pink, {
      width: 14,
      dx: -8,
      dy: -4,
    })
  );
}

/**
 * Both backpacks use this pocket in the same place, so a move has to suit the closed and the open
 * one.
 */
const pocket = () =>
  lit(
    'M150 330H362V410Q362 446 326 446H186Q150 446 150 410Z',
    { base: '#ff4d80', shade: pink.shade },
    { width: 12, dx: -9, dy: -9 },
  ) +
  at(256, 392, shape(cross, paper, 4), { scale: 3 }) +
  line('M170 350H300', '#ffa3bd', 8);

/**
 * The flap comes after the body and pocket and ends at 290, above the pocket's edge at 330. The
 * clasp goes last, over the flap, and bridges most of that gap.
 */
const backpackClosed = () =>
  rope('M206 120C200 44 312 44 306 120', night.light, 22, 13) +
  packEars() +
  packFront() +
  lit(packBody, pink, { width: 14, dx: -16, dy: -14 }) +
  pocket() +
  lit(
    'M84 256C84 150 146 98 256 98C366 98 428 150 428 256Q428 290 396 290H116Q84 290 84 256Z',
    { base: '#ff4d80', shade: pink.base },
    { width: 14, dx: -12, dy: -12 },
  ) +
  line('M116 214C124 166 160 140 206 132', '#ffa3bd', 14) +
  box(226, 262, 60, 62, 14, gold.base, 12) +
  line('M244 280V296', gold.light, 9);

/**
 * The back wall comes first and the front of the bag over it, then the opening. The oval's radius
 * of 172 is half the way from 84 to 428, so it meets both upper corners of the front. The cutting
 * path repeats that oval and must change with it.
 */
const backpackOpen = () =>
  rope('M206 84C200 10 312 10 306 84', night.light, 22, 13) +
  packEars() +
  lit(
    'M84 226C70 90 140 40 256 40C372 40 442 90 428 226Z',
    { base: pink.shade, shade: '#8d0a36' },
    { width: 14, dx: -10, dy: -10 },
  ) +
  packFront() +
  lit('M84 230H428L420 420Q420 476 364 476H148Q92 476 92 420Z', pink, {
    width: 14,
    dx: -16,
    dy: -14,
  }) +
  oval(256, 228, 172, 48, '#3a0a26', 14) +
  inside('M84 228A172 48 0 1 1 428 228A172 48 0 1 1 84 228Z', oval(256, 258, 150, 40, '#5b1036')) +
  at(190, 214, sparkle(20, lime.base)) +
  at(262, 204, sparkle(30, gold.light)) +
  at(330, 216, sparkle(18, paper)) +
  pocket();

/**
 * The keys name the finished trophies too. A new metal also needs an emblem in `trophy`, where
 * they are looked up by the same name.
 */
const metals = {
  bronze: { light: '#f3b98a', base: '#cf7f45', shade: '#925f2c' },
  silver: { light: '#ffffff', base: '#c3c9d2', shade: '#7e8386' },
  gold: { light: '#fff0ad', base: '#f3c33c', shade: '#bd8a1e' },
  platinum: { light: '#ffffff', base: '#cfeef2', shade: '#7fb4c4' },
};

/** A cup with Vesk's ears for handles and its stick's ball on the lid; a secret one keeps its face. */
function trophy(name, secret) {
  // A secret trophy has a dark cup but keeps its metal in the trim, so its rank can still be told.
  const metal = secret ? { ...night, light: night.light } : metals[name];
  const trim = metals[name];
  // The secret emblem is a hook and a dot in the form of a question mark. Otherwise all four
  // emblems are built and one is picked by name.
  const emblem = secret
    ? line('M-15-14Q-13-32 3-31Q20-29 18-13Q16-2 2 4V12', trim.base, 12) +
      circle(2, 30, 7, trim.base)
    : at(
        0,
        0,
        {
          bronze: mark(62, trim.light),
          silver: shape(cross, trim.light),
          gold: shape(starPath(33), trim.light),
          platinum: heartless(),
        }[name],
        {
          scale: name === 'silver' ? 2.6 : 1,
        },
      );
  const ears = [
    'M-52-58C-104-78-112-16-74 10C-62 18-50 22-40 24',
    'M52-58C104-78 112-16 74 10C62 18 50 22 40 24',
  ];
  // Ears, stem and foot come before the cup, and the lid after it, so that each joint is covered
  // by the next part. All is drawn about (0, 0) and moved to the middle of the 256 square.
  return at(
    128,
    128,
    ears.map((d) => rope(d, trim.base, 13, 7)).join('') +
      box(-12, 42, 24, 36, 3, trim.shade, 7) +
      lit('M-44 100Q-44 72-22 72H22Q44 72 44 100Z', trim, { width: 7, dx: -8, dy: -4 }) +
      box(-54, 94, 108, 18, 8, night.base, 7) +
      lit('M-60-74H60C62-4 44 52 0 54C-44 52-62-4-60-74Z', metal, { width: 7, dx: -12, dy: -8 }) +
      at(0, -16, emblem) +
      lit('M-68-88H68Q74-88 74-80Q74-70 66-70H-66Q-74-70-74-80Q-74-88-68-88Z', trim, {
        width: 7,
        dx: 0,
        dy: -5,
      }) +
      line('M-42-50C-42-22-36 2-24 18', metal.light, 8) +
      (name === 'platinum' || name === 'gold' ? at(74, -92, sparkle(20, white)) : ''),
  );
}

const heartless = () =>
  shape('M-22-22H22L36-4L0 34L-36-4Z', '#ffffff') +
  line('M-36-4H36M-12-4L0 32L12-4L0-22Z', '#8fc3d2', 4);

/**
 * The two side figures look inward, as side -1 gives a look of 0.4 to the right. The larger one is
 * drawn last and stands in front of them.
 */
const noThumb = () =>
  tag('rect', { width: 128, height: 128, fill: night.base }) +
  [-1, 1]
    .map((side) =>
      at(
        64 + side * 36,
        130,
        vesk({ coat: coats.mint, eye: { look: [-side * 0.4, -0.2] }, hat: ' ', cable: null }),
        { scale: 0.42 },
      ),
    )
    .join('') +
  at(64, 138, vesk({ eye: { kind: 'happy' }, mouth: 'grin', cable: null }), { scale: 0.56 });

/** The shop's banner, drawn for the 400 by 100 that a phone gives it: few things, and big. */
function shopBanner() {
  // Eleven stripes of 40 run from -20 to 420, so the picture cuts the first and last in half, and
  // both ends are pink.
  const awning = Array.from({ length: 11 }, (_, index) => {
    const x = index * 40 - 20;
    const color = index % 2 ? paper : pink.base;
    return shape(`M${x}-3H${x + 40}V13A20 11 0 0 1 ${x} 13Z`, color, 3);
  }).join('');
  const shelf = (x, width) =>
    box(x, 66, width, 6, 2, wood.base, 3) + line(`M${x + 6} 68H${x + width - 18}`, wood.light, 1.6);
  // `size` is the wanted height. A thing comes with its own width and height, is moved so that its
  // bottom middle is the origin, and is then scaled: 41 / 214 makes a trophy about 0.19 as big.
  // The `at` in each call below first brings the thing's upper left corner to the origin.
  const onShelf = (x, size, [width, height, draw]) =>
    at(x, 65.5, at(-width / 2, -height, draw()), { scale: size / height });
  const keeper = vesk({
    eye: { look: [-0.3, 0.1] },
    right: { kind: 'closed' },
    mouth: 'grin',
    chin: 31,
    ears: [-44, 42],
    lean: 50,
    cable: null,
    over: arm([-56, -50], [-96, -50], [-102, -92], { hand: 16 }),
  });
  // Painted from back to front: wall, shelves, goods, awning, keeper, counter. The counter starts
  // at 83 and hides the keeper's lower part, and it runs from -5 to 405 so that its side edges
  // fall outside the picture.
  const scene =
    tag('rect', { width: 400, height: 100, fill: night.base }) +
    [50, 130, 270, 350].map((x) => line(`M${x} 0V100`, night.shade, 2.4)).join('') +
    shelf(14, 116) +
    shelf(270, 116) +
    onShelf(38, 41, [170, 214, () => at(-43, -21, trophy('gold'))]) +
    onShelf(75, 36, [420, 480, () => at(-46, 0, backpackClosed())]) +
    onShelf(111, 25, [92, 88, () => at(46, 44, coin())]) +
    onShelf(292, 33, [62, 94, () => at(31, 48, hourglass())]) +
    onShelf(326, 28, [56, 48, () => at(28, 26, heart())]) +
    onShelf(362, 41, [170, 214, () => at(-43, -21, trophy('platinum'))]) +
    awning +
    at(200, 102, keeper, { scale: 0.52 }) +
    box(-5, 83, 410, 24, 2, wood.base, 3) +
    line('M6 88H376', wood.light, 2.2) +
    at(250, 80, coin(), { scale: 0.17 }) +
    at(262, 78, coin(), { scale: 0.2 });
  // The scene is laid out in 400 by 100, and 2.5 brings it to the 1000 by 250 listed in
  // `treasures`. Change one only with the other.
  return at(0, 0, scene, { scale: 2.5 });
}

/**
 * Each entry is width, height and a function that draws; the functions are passed on uncalled.
 */
export const treasures = {
  coins: [500, 500, coins],
  'coins-small': [64, 64, coinsSmall],
  veskbux: [435, 345, veskbux],
  vance: [1000, 250, shopBanner],
  'backpack-closed': [512, 512, backpackClosed],
  'backpack-open': [512, 512, backpackOpen],
};

/**
 * Two pictures for each metal, the plain one and the one ending in `-secret`, so four metals give
 * eight.
 */
export const trophies = Object.fromEntries(
  Object.keys(metals).flatMap((name) => [
    [name, [256, 256, () => trophy(name, false)]],
    [`${name}-secret`, [256, 256, () => trophy(name, true)]],
  ]),
);

/**
 * A single entry of the same form as those above, not a table of names.
 */
export const communityThumbnail = [128, 128, noThumb];
