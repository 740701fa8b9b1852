// The moving pictures: the loading run, the charge orbs and the lightning around charged things.
import { at, box, circle, inside, line, lit, oval, rope, shape, tag } from './draw.mjs';
import { head } from './emojis.mjs';
import { fur, gold, ink, lime, night, pink, steel, teal, white } from './palette.mjs';
import { sparkle } from './props.mjs';
import { plug } from './vesk.mjs';

const turn = Math.PI * 2;
/**
 * A circle as a path, for calls that take path data; it needs two arcs, as one closed arc would
 * vanish.
 */
const disc = (r) => `M${-r} 0A${r} ${r} 0 1 1 ${r} 0A${r} ${r} 0 1 1 ${-r} 0Z`;
const range = (count) => Array.from({ length: count }, (_, index) => index);

/** The same "chance" every time, so that a picture drawn again is the same picture. */
function dice(seed) {
  // The seed must not be 0, or every roll is 0. Small seeds also give a first roll close to 0: 77
  // gives 1294139 / 2147483647, about 0.0006, and only then 0.128.
  let state = seed;
  return () => {
    // The product stays far below 2 to the 53rd, so it is exact. Each roll moves the state on, so
    // an added, dropped or reordered call changes all that is rolled after it.
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

const runFrames = 8;

/** The tail flies behind in a wave that travels with the steps. */
function wave(phase, from, to, y) {
  const points = range(25).map((index) => {
    // `way` is 0 at the runner's end (`to`) and 1 at the free end (`from`), so the swing grows
    // from 4 to 21 towards the tip. Subtracting the phase makes the wave move away from the
    // runner.
    const way = index / 24;
    const x = to + (from - to) * way;
    const swing = 4 + 17 * way;
    return `${x.toFixed(1)} ${(y + Math.sin(way * turn * 1.35 - phase) * swing).toFixed(1)}`;
  });
  // The end is read back from the rounded text, so the plug sits exactly on the last point drawn.
  return { d: `M${points.join('L')}`, end: points.at(-1).split(' ').map(Number) };
}

function runner(phase, x, hop) {
  const step = (shift) => {
    const angle = phase + shift;
    const lift = Math.max(0, Math.sin(angle)) * 13;
    return at(
      x + Math.cos(angle) * 21,
      100 - lift,
      lit('M-15 7C-17-9 16-11 17 7Z', fur, { width: 6, dx: -3, dy: -3 }),
    );
  };
  const y = 66 - hop;
  // The antenna tips further back the higher the hop: -8 on the ground, -20 at the full hop of 6.
  const lean = -8 - hop * 2;
  const antenna =
    rope('M0 4L-7-14', steel.base, 5, 4) +
    at(-9, -21, lit(disc(10), lime, { width: 6, dx: -3, dy: -3 }));
  // The order sets the depth: one foot behind everything, then the antenna, the head over the
  // antenna's root, and the other foot, half a cycle apart, in front.
  return (
    step(Math.PI) +
    at(x, y - 29, antenna, { turn: lean }) +
    at(
      x - 44,
      y - 39,
      head({ eye: { look: [0.8, 0] }, mouth: 'grin' }, { ears: [-50 - hop, 10 - hop] }),
      { scale: 0.7 },
    ) +
    step(0)
  );
}

function loadingFrame(index) {
  const phase = (index / runFrames) * turn;
  // The absolute value gives two hops in a cycle, one for each foot: 0 in frames 0 and 4, the full
  // 6 in frames 2 and 6. The phase makes one whole turn in `runFrames` frames, so the last frame
  // leads into the first.
  const hop = Math.abs(Math.sin(phase)) * 6;
  const { d, end } = wave(phase, 44, 246, 74);
  return (
    rope(d, night.light, 7, 5) +
    at(end[0], end[1], plug(), { turn: -90, scale: 1.05 }) +
    runner(phase, 286, hop)
  );
}

/** The same one at rest, its tail in loops beside it. */
const loadingStill = () =>
  rope(
    'M266 78C204 108 150 104 128 92C96 74 120 52 138 66C158 84 110 104 72 84',
    night.light,
    7,
    5,
  ) +
  at(66, 80, plug(), { turn: -64, scale: 1.05 }) +
  runner(0, 300, 0);

/** A bolt from one point to another; `rough` says how far it strays. */
function lightning([x0, y0], [x1, y1], rough, roll, thickness = 7) {
  // One bend for about every 22 units, and at least three pieces so that a short bolt still has
  // corners; a length of 196 gives 9.
  const steps = Math.max(3, Math.round(Math.hypot(x1 - x0, y1 - y0) / 22));
  const points = range(steps + 1).map((index) => {
    const way = index / steps;
    // The two ends never stray, so bolts that share a point really meet there. The ends take no
    // roll either: a bolt uses steps - 1 of them.
    const stray =
      index === 0 || index === steps ? 0 : (roll() - 0.5) * 2 * rough * (index % 2 ? 1 : -1);
    // The ends must be different points, since a length of 0 would put NaN into the path.
    const length = Math.hypot(x1 - x0, y1 - y0);
    // The stray is laid off at a right angle to the bolt, along (-dy, dx) divided by the length.
    const x = x0 + (x1 - x0) * way - ((y1 - y0) / length) * stray;
    const y = y0 + (y1 - y0) * way + ((x1 - x0) / length) * stray;
    return `${x.toFixed(1)} ${y.toFixed(1)}`;
  });
  const d = `M${points.join('L')}`;
  // Three strokes on one path: at thickness 7 the ink is 16 wide and leaves 4.5 on each side, and
  // the white core is 2.8.
  return (
    line(d, ink, thickness + 9) + line(d, lime.base, thickness) + line(d, white, thickness * 0.4)
  );
}

// How much of the bolt is there in each of the five frames.
const strength = [0.55, 1, 0.9, 0.65, 0.3];

function shockSquare(index) {
  // A seed of its own for each frame (77, 108, 139, 170, 201) makes the bolts jump between frames
  // yet come out alike in every run.
  const roll = dice(77 + index * 31);
  const arcs = range(4).map((corner) => {
    const from = corner * (turn / 4) + index * 0.5 + roll() * 0.4;
    // The arc shortens with the strength, from 0.95 radians at full power to 0.285 in the last
    // frame.
    const sweep = 0.95 * strength[index];
    const point = (angle) => [128 + Math.cos(angle) * 101, 128 + Math.sin(angle) * 101];
    // The middle lies at radius 112 and the ends at 101, so each pair of bolts bows outward.
    const middle = [128 + Math.cos(from + sweep / 2) * 112, 128 + Math.sin(from + sweep / 2) * 112];
    return (
      lightning(point(from), middle, 12, roll) + lightning(middle, point(from + sweep), 12, roll)
    );
  });
  return arcs.join('');
}

// Where the corner of the box lies that the wide lightning strikes.
const corner = [84, 60];

function shockRect(index, top) {
  // Top seeds start at 311 and bottom ones end at 309, so the two never share a bolt.
  const roll = dice((top ? 311 : 97) + index * 53);
  const [x, y] = corner;
  const power = strength[index];
  const reach = 196 * power;
  // `along`, `upward` and `forks` draw from the same dice in this order; swapping the lines
  // changes the picture even if the drawing order below stays.
  const along = lightning(corner, [x + reach, y - 4 + roll() * 8], 15, roll, 8);
  const upward = lightning(corner, [x - 4 - roll() * 8, y - 52 * power], 9, roll, 6);
  // Only the three strong frames (1, 0.9 and 0.65) get side branches.
  const forks =
    power > 0.6
      ? lightning([x + reach * 0.4, y], [x + reach * 0.55, y + 32], 7, roll, 5) +
        lightning([x + reach * 0.6, y - 4], [x + reach * 0.75, y - 34], 7, roll, 5) +
        lightning(corner, [x - 46, y + 22], 7, roll, 5)
      : '';
  const strike = forks + upward + along + at(x, y, sparkle(17 * (0.6 + power), white));
  // Half a turn about the middle of the 300 by 100 picture takes the struck corner from (84, 60)
  // to (216, 40).
  return top ? tag('g', { transform: 'rotate(180 150 50)' }, strike) : strike;
}

/**
 * Each season has the same three parts, which `orbFrames` calls by name. `ball` and `empty` draw
 * about (0, 0) and are moved to the middle by `orbPicture`; `top` already uses the coordinates of
 * the 100 by 100 picture.
 */
const orbs = {
  base: {
    ball: (glow) =>
      lit(disc(37), lime, { width: 8, dx: -6, dy: -6 }) +
      inside(disc(33), at(glow.x, glow.y, circle(0, 0, 16, lime.light), { scale: glow.size })) +
      oval(-14, -17, 9, 5.5, white, 0, -38),
    empty: () =>
      lit(disc(37), steel, { width: 8, dx: -6, dy: -6 }) + oval(-14, -17, 9, 5.5, white, 0, -38),
    top: (index) => {
      const roll = dice(11 + index * 17);
      const start = -2.4 + index * 1.1;
      const point = (angle, r) => [50 + Math.cos(angle) * r, 50 + Math.sin(angle) * r];
      return (
        lightning(point(start, 44), point(start + 0.95, 40), 5, roll, 5) +
        at(...point(start + 1.3, 36), sparkle(9, white))
      );
    },
  },
  october: {
    ball: (glow) => pumpkin(true) + pumpkinFace(glow.size),
    empty: () => pumpkin(false) + pumpkinFace(0),
    top: (index) =>
      [0, 1, 2]
        .map((wisp) => {
          // The wisps are 1.7 frames apart and wrap after 5, so the loop closes: in frame 0 they
          // stand at 0, 0.34 and 0.68 of their rise.
          const way = ((index + wisp * 1.7) % 5) / 5;
          const x = 24 + wisp * 26 + Math.sin(way * turn) * 5;
          return at(
            x,
            40 - way * 32,
            shape(
              'M0-10C6-3 8 1 6 6C4 10-4 10-6 6C-8 1-5-2 0-10Z',
              wisp % 2 ? gold.base : '#b08cff',
              4,
            ),
            {
              scale: 1.05 - way * 0.75,
            },
          );
        })
        .join(''),
  },
  december: {
    ball: (glow) => bauble(pink, glow),
    empty: () => bauble(steel, { x: 0, y: 0, size: 0 }),
    top: (index) =>
      range(6)
        .map((flake) => {
          // Every flake falls 20 units a frame and wraps at 100; flake 1 starts at 37, then comes
          // to 57.
          const way = ((index / 5 + flake * 0.37) % 1) * 100;
          return at(12 + ((flake * 31) % 78) + Math.sin(way / 16) * 4, way, snowflake(), {
            scale: flake % 2 ? 0.75 : 1.05,
          });
        })
        .join(''),
  },
};

const snowflake = () =>
  line('M-6 0H6M-3-5L3 5M3-5L-3 5', ink, 7) + line('M-6 0H6M-3-5L3 5M3-5L-3 5', white, 3);

function pumpkin(ripe) {
  const skin = ripe ? { base: '#ff8a2b', shade: '#d65f12' } : steel;
  const round = 'M0-27C10-36 40-32 40 4C40 34 16 38 0 34C-16 38-40 34-40 4C-40-32-10-36 0-27Z';
  return (
    rope('M-1-26Q0-36 9-39', ripe ? teal.shade : steel.shade, 6, 5) +
    lit(round, skin, { width: 8, dx: -6, dy: -6 }) +
    line('M-17-22Q-27 4-17 28M17-22Q27 4 17 28', skin.shade, 4)
  );
}

function pumpkinFace(glow) {
  // Glow sizes lie between 0.75 and 1.25. The factor is 5.9 and not 6 because 1.25 would then give
  // index 3, past the end of the list; now it gives 2. A glow of 0 means the unlit face.
  const light = glow
    ? ['#ffa21f', '#ffd84d', '#fff3a0'][Math.floor((glow - 0.75) * 5.9)]
    : night.light;
  return shape(
    'M-22-6L-13-15L-5-5ZM22-6L13-15L5-5ZM-24 8Q0 18 24 8Q20 26 8 26L4 20L-2 26Q-20 26-24 8Z',
    light,
    4,
  );
}

const bauble = (color, glow) =>
  box(-8, -44, 16, 12, 3, gold.base, 6) +
  at(
    0,
    4,
    lit(disc(35), color, { width: 8, dx: -6, dy: -6 }) +
      inside(
        disc(31),
        shape('M-40-4L-24 6L-8-4L8 6L24-4L40 6V18L24 8L8 18L-8 8L-24 18L-40 8Z', white) +
          at(glow.x, glow.y - 14, circle(0, 0, 9, color.light), { scale: glow.size }),
      ) +
      oval(-13, -16, 8, 5, white, 0, -38),
  );

function glowAt(index) {
  const angle = (index / 5) * turn;
  // Halving the angle inside the absolute sine still repeats after one full turn, so the glow
  // pulses once while its spot goes round once.
  return {
    x: Math.cos(angle) * 9,
    y: 4 + Math.sin(angle) * 9,
    size: 0.75 + 0.5 * Math.abs(Math.sin(angle / 2 + 0.4)),
  };
}

const orbPicture = (inner) => tag('g', { transform: 'translate(50 50)' }, inner);

function orbFrames() {
  const frames = {};
  // The entries hold functions, so nothing is drawn until a frame is asked for. Indexes count from
  // 0 but the frame names from 1.
  for (const [season, { ball, empty, top }] of Object.entries(orbs)) {
    frames[`charge_orb/${season}/empty`] = [100, 100, () => orbPicture(empty()), 5];
    for (const index of range(5)) {
      frames[`charge_orb/${season}/bottom/${index + 1}`] = [
        100,
        100,
        () => orbPicture(ball(glowAt(index))),
      ];
    }
    // The base season has four top frames where the others have five.
    for (const index of range(season === 'base' ? 4 : 5)) {
      frames[`charge_orb/${season}/top/${index + 1}`] = [100, 100, () => top(index)];
    }
  }
  return frames;
}

export const sprites = {
  ...orbFrames(),
  ...Object.fromEntries(
    range(5).flatMap((index) => [
      [`shock_sticker/${index + 1}`, [256, 256, () => shockSquare(index)]],
      [`shock_rect/bottom_${index + 1}`, [300, 100, () => shockRect(index, false)]],
      [`shock_rect/top_${index + 1}`, [300, 100, () => shockRect(index, true)]],
    ]),
  ),
};

export const loading = {
  loading: {
    width: 350,
    height: 112,
    frames: range(runFrames).map((index) => () => loadingFrame(index)),
  },
  'loading-stationary': { width: 368, height: 112, frames: [loadingStill] },
};
