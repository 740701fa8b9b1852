/*
 * Builds small scenes out of blocks by projecting three coordinates onto the canvas. Each scene
 * makes one projection function, at, and hands it to the helpers, so position and scale live in
 * that closure alone. There is no depth test: what is painted later covers what is there, so
 * things must be drawn from the far corner towards the viewer and from the bottom up. Random
 * choices come from one seeded generator, and their order decides how a seed looks.
 */
import {
  alpha,
  clamp,
  finish,
  glow,
  mix,
  noise2,
  pick,
  polygon,
  random,
  verticalGradient,
} from '../kit.js';

// A little world of cubes seen from above a corner. x runs to the lower right, y to the lower left,
// z upwards; one unit is a cube's edge.

function view(cx, cy, s) {
  // A step in x goes s right and half of s down, a step in y the same to the left, and z lifts by
  // 1.08 s. With a centre of 100, 50 and s of 20, the point 2, 1, 1 lands at 120, 58.4.
  return (x, y, z = 0) => [cx + (x - y) * s, cy + (x + y) * s * 0.5 - z * s * 1.08];
}

/**
 * Paints the three sides that face the viewer: the top, the one at y + dy on the left and the one
 * at x + dx on the right. The first triple is the far lower corner, the second the size. The
 * shades derive from the colour unless they are given.
 */
export function box(ctx, at, [x, y, z], [dx, dy, dz], colour, { top, left, right } = {}) {
  polygon(
    ctx,
    [at(x, y, z + dz), at(x + dx, y, z + dz), at(x + dx, y + dy, z + dz), at(x, y + dy, z + dz)],
    top ?? mix(colour, '#ffffff', 0.2),
  );
  polygon(
    ctx,
    [at(x, y + dy, z), at(x + dx, y + dy, z), at(x + dx, y + dy, z + dz), at(x, y + dy, z + dz)],
    left ?? colour,
  );
  polygon(
    ctx,
    [at(x + dx, y, z), at(x + dx, y + dy, z), at(x + dx, y + dy, z + dz), at(x + dx, y, z + dz)],
    right ?? mix(colour, '#1a0f3a', 0.34),
  );
}

export function island(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const n = o.cells ?? 13;
  // A field of n cells is 2 * n * s wide on screen, so 13 cells in a square of 1000 get s of about
  // 38.5 and just fill it.
  const s = (Math.min(w, h * 1.25) / n) * 0.5;
  const at = view(w / 2, h * (o.centre ?? 0.36), s);
  ctx.fillStyle = verticalGradient(ctx, 0, h, o.sky);
  ctx.fillRect(0, 0, w, h);
  for (let i = 0; i < (o.stars ?? 0); i++) {
    ctx.fillStyle = `rgba(255,255,255,${rnd()})`;
    ctx.fillRect(rnd() * w, rnd() * h, s / 14, s / 14);
  }
  glow(ctx, w / 2, h * 0.45, Math.min(w, h) * 0.7, o.glow, 0.45);
  // The shadow lies seven units below the middle of the field, which makes the island float.
  const shadow = at(n / 2, n / 2, -7);
  ctx.fillStyle = 'rgba(20,10,50,0.28)';
  ctx.beginPath();
  ctx.ellipse(shadow[0], shadow[1], s * n * 0.72, s * n * 0.2, 0, 0, 7);
  ctx.fill();

  const field = noise2(o.seed);
  // Height in steps of a half. The distance from the middle, squared, pulls the land down towards
  // the rim. With noise of 0.5 and the default of 6, the middle gets 0.828 * 12, rounded to 10 and
  // halved to 5; at the rim 0.078 * 12 leaves 0.5, which is under the sea.
  const height = (x, y) => {
    const away = Math.hypot(x - n / 2 + 0.5, y - n / 2 + 0.5) / (n / 2);
    return (
      Math.round(
        clamp((field(x * 0.24, y * 0.24, 3) - 0.14) * 2.3 - away ** 2 * 0.75) * (o.tall ?? 6) * 2,
      ) / 2
    );
  };
  // Both counters run towards the viewer, so nearer columns cover the ones behind.
  for (let x = 0; x < n; x++) {
    for (let y = 0; y < n; y++) {
      // Drops the corners of the square, which leaves a round island.
      if (Math.hypot(x - n / 2 + 0.5, y - n / 2 + 0.5) > n * 0.53) continue;
      const z = height(x, y);
      const sea = o.sea ?? 1;
      const wet = z <= sea;
      // The underside hangs at least 1.2 deep. The noise counts in full near the middle and about
      // half at the rim, so the rock tapers outwards.
      const root =
        -1.2 - field(x * 0.5 + 30, y * 0.5, 2) * 4 * (1 - Math.hypot(x - n / 2, y - n / 2) / n);
      // Rock reaches up to 0 under water, and on land to half a unit below the surface, where the
      // slab of ground goes.
      box(
        ctx,
        at,
        [x, y, root],
        [1, 1, (wet ? 0 : z - 0.5) - root],
        mix(o.rock, '#20103a', rnd() * 0.12),
      );
      if (wet) {
        // A whole turn while t goes from 0 to 1, so the waves end as they began. The surface stays
        // between 0.2 and 0.3 below sea level.
        const ripple = Math.sin((x + y) * 0.8 + t * Math.PI * 2) * 0.05;
        box(ctx, at, [x, y, 0], [1, 1, sea - 0.25 + ripple], alpha(o.water, 0.9), {
          top: mix(o.water, '#ffffff', 0.16 + rnd() * 0.1),
          left: alpha(o.water, 0.85),
        });
        continue;
      }
      // Shore is tested first, then peak. With a sea of 1 and a height of 6, cells at 1.5 are
      // shore and those from 4.5 up are peak.
      const ground =
        z <= sea + 0.5 ? o.shore : z > (o.tall ?? 6) * 0.72 ? o.peak : pick(rnd, o.ground);
      box(ctx, at, [x, y, z - 0.5], [1, 1, 0.5], ground);
      // One number serves both trees and flowers: low values plant a tree, those above 0.9
      // flowers, so a cell never has both. The house goes before either, and only on land, since
      // wet cells have already been left.
      const luck = rnd();
      if (o.house && x === o.house[0] && y === o.house[1]) house(ctx, at, x, y, z, o);
      else if (luck < (o.trees ?? 0.2) && z > sea + 0.5 && z < (o.tall ?? 6) * 0.8)
        tree(ctx, at, x, y, z, rnd, o);
      else if (luck > 0.9 && z > sea + 0.5) {
        const [fx, fy] = at(x + 0.5, y + 0.5, z);
        for (let i = 0; i < 4; i++) {
          ctx.fillStyle = pick(rnd, o.flowers ?? ['#ffffff', '#ffdf5c', '#ff8fc7']);
          ctx.fillRect(fx + (rnd() - 0.5) * s, fy + (rnd() - 0.5) * s * 0.4, s * 0.13, s * 0.13);
        }
      }
    }
  }
  finish(ctx, w, h, o.seed, { grain: o.grain ?? 5, vignette: 0.2 });
}

function tree(ctx, at, x, y, z, rnd, o) {
  const tall = 0.9 + rnd() * 0.8;
  const leaf = pick(rnd, o.leaves);
  box(ctx, at, [x + 0.4, y + 0.4, z], [0.2, 0.2, tall * 0.6], '#7a4a35');
  if (o.cones) {
    for (let i = 0; i < 3; i++) {
      // The half widths are 0.42, 0.30 and 0.18. Layers are 0.42 apart but 0.38 high, so a thin
      // gap shows between them.
      const half = 0.42 - i * 0.12;
      box(
        ctx,
        at,
        [x + 0.5 - half, y + 0.5 - half, z + tall * 0.45 + i * 0.42],
        [half * 2, half * 2, 0.38],
        leaf,
      );
    }
    return;
  }
  // The crown starts slightly below the trunk's top, so the two never come apart, whatever the
  // height.
  box(ctx, at, [x + 0.1, y + 0.1, z + tall * 0.55], [0.8, 0.8, 0.75], leaf);
  box(ctx, at, [x + 0.25, y + 0.25, z + tall * 0.55 + 0.75], [0.5, 0.5, 0.35], leaf);
}

function house(ctx, at, x, y, z, o) {
  const wall = '#fff0d9';
  box(ctx, at, [x, y, z], [1, 1, 0.95], wall, { right: mix(wall, '#3a2560', 0.3) });
  // The roof's corners lie 0.1 outside the walls, which gives the eaves. a, b and d form the gable
  // on the left side, c is the far right eave, and d to back is the ridge.
  const [a, b, c, d] = [
    at(x - 0.1, y + 1.1, z + 0.9),
    at(x + 1.1, y + 1.1, z + 0.9),
    at(x + 1.1, y - 0.1, z + 0.9),
    at(x + 0.5, y + 1.1, z + 1.65),
  ];
  const back = at(x + 0.5, y - 0.1, z + 1.65);
  polygon(ctx, [d, back, c, b], mix(o.roof ?? '#e8455a', '#1a0f3a', 0.25));
  polygon(ctx, [a, d, back, at(x - 0.1, y - 0.1, z + 0.9)], o.roof ?? '#e8455a');
  polygon(ctx, [a, b, d], wall);
  const light = '#ffd75c';
  polygon(
    ctx,
    [
      at(x + 0.2, y + 1, z + 0.35),
      at(x + 0.5, y + 1, z + 0.35),
      at(x + 0.5, y + 1, z + 0.7),
      at(x + 0.2, y + 1, z + 0.7),
    ],
    light,
  );
  polygon(
    ctx,
    [
      at(x + 1, y + 0.3, z),
      at(x + 1, y + 0.62, z),
      at(x + 1, y + 0.62, z + 0.62),
      at(x + 1, y + 0.3, z + 0.62),
    ],
    '#5a3550',
  );
  const [gx, gy] = at(x + 0.35, y + 1, z + 0.5);
  // Only the projection is passed in, so the scale is read back from it: one step in x moves s
  // across the screen.
  glow(ctx, gx, gy, Math.abs(at(1, 0)[0] - at(0, 0)[0]) * 2.2, light, 0.55);
}

export function room(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  // The base is 6.5 units along each side and thus 13 s wide on screen; 13.2 leaves a narrow
  // margin.
  const s = Math.min(w / 13.2, h / 13.5);
  const at = view(w / 2, h * 0.5 - s * 0.9, s);
  ctx.fillStyle = verticalGradient(ctx, 0, h, o.sky);
  ctx.fillRect(0, 0, w, h);
  glow(ctx, w / 2, h / 2, s * 10, o.lamp, 0.25);
  const n = 6;
  box(ctx, at, [-0.25, -0.25, -0.5], [n + 0.5, n + 0.5, 0.5], o.base);
  for (let x = 0; x < n; x++) {
    for (let y = 0; y < n * 2; y++) {
      polygon(
        ctx,
        [at(x, y / 2), at(x + 1, y / 2), at(x + 1, (y + 1) / 2), at(x, (y + 1) / 2)],
        mix(o.floor, '#2a1030', ((x * 7 + y * 3) % 5) * 0.035),
      );
    }
  }
  const tall = 4.6;
  polygon(ctx, [at(0, 0), at(n, 0), at(n, 0, tall), at(0, 0, tall)], o.wall);
  polygon(ctx, [at(0, 0), at(0, n), at(0, n, tall), at(0, 0, tall)], mix(o.wall, '#1a0f3a', 0.22));
  polygon(
    ctx,
    [at(0, -0.25, tall), at(n, -0.25, tall), at(n, 0, tall), at(0, 0, tall)],
    mix(o.wall, '#ffffff', 0.4),
  );
  polygon(
    ctx,
    [at(-0.25, -0.25, tall), at(0, -0.25, tall), at(0, n, tall), at(-0.25, n, tall)],
    mix(o.wall, '#ffffff', 0.25),
  );
  // Rectangles flat on a wall: onBack on the plane y = 0, onSide on x = 0. They need the walls to
  // be painted already.
  const onBack = (x, z, dx, dz, colour) =>
    polygon(ctx, [at(x, 0, z), at(x + dx, 0, z), at(x + dx, 0, z + dz), at(x, 0, z + dz)], colour);
  const onSide = (y, z, dy, dz, colour) =>
    polygon(ctx, [at(0, y, z), at(0, y + dy, z), at(0, y + dy, z + dz), at(0, y, z + dz)], colour);

  // A window with the evening in it, a shelf, two posters.
  onBack(3.1, 1.9, 2.3, 1.9, '#fff4e4');
  // A canvas gradient needs screen coordinates, so two corners are projected and only their y is
  // used.
  const [, skyTop] = at(3.2, 0, 3.7);
  const [, skyLow] = at(5.3, 0, 2);
  // The pane is inset by 0.12 on every side: 2.06 and 1.66 within a frame of 2.3 by 1.9.
  onBack(3.22, 2.02, 2.06, 1.66, verticalGradient(ctx, skyTop, skyLow, o.outside));
  onBack(4.2, 2.02, 0.1, 1.66, '#fff4e4');
  const [wx, wy] = at(4.3, 0, 2.9);
  glow(ctx, wx, wy, s * 3, o.outside.at(-1), 0.4);
  onSide(0.7, 2.1, 1.3, 1.7, '#ffdf5c');
  onSide(0.82, 2.25, 1.06, 1.4, o.accent);
  onSide(2.3, 2.5, 0.9, 1.15, '#5cc8ff');
  onSide(2.4, 2.62, 0.7, 0.9, '#2a3f8f');
  box(ctx, at, [0.4, 0, 2.9], [2.1, 0.45, 0.12], '#a8683f');
  for (let i = 0; i < 9; i++) {
    const tallness = 0.5 + rnd() * 0.4;
    box(
      ctx,
      at,
      [0.5 + i * 0.2, 0.05, 3.02],
      [0.17, 0.32, tallness],
      pick(rnd, ['#e8455a', '#5cc8ff', '#ffdf5c', '#9fe05a', '#c78bff', '#ffffff']),
    );
  }
  // Rug, bed, desk with a game on its screen, lamp, plant, cat.
  ctx.fillStyle = alpha(o.accent, 0.95);
  ctx.beginPath();
  const [rx, ry] = at(3.6, 3.9);
  // Half as high as wide, which is how a circle on the floor looks in this projection.
  ctx.ellipse(rx, ry, s * 2.1, s * 1.05, 0, 0, 7);
  ctx.fill();
  ctx.strokeStyle = alpha('#ffffff', 0.6);
  ctx.lineWidth = s * 0.09;
  ctx.beginPath();
  ctx.ellipse(rx, ry, s * 1.75, s * 0.87, 0, 0, 7);
  ctx.stroke();
  // The bed is stacked upwards: the frame ends at 0.45, the mattress at 0.8, and blanket and
  // pillow start there.
  box(ctx, at, [0.15, 2.6, 0], [1.9, 3.2, 0.45], '#a8683f');
  box(ctx, at, [0.2, 2.65, 0.45], [1.8, 3.1, 0.35], '#ffffff');
  box(ctx, at, [0.2, 3.7, 0.8], [1.85, 2.1, 0.14], o.blanket);
  box(ctx, at, [0.45, 2.8, 0.8], [1.3, 0.65, 0.22], '#ffe9f2');
  box(ctx, at, [3, 0.15, 1.05], [2.8, 1.25, 0.14], '#d99a70');
  for (const [x, y] of [
    [3.05, 1.2],
    [5.6, 0.2],
    [5.6, 1.2],
  ])
    box(ctx, at, [x, y, 0], [0.15, 0.15, 1.05], '#a8683f');
  // Things on the desk start at 1.19, the top of its board.
  box(ctx, at, [4.1, 0.35, 1.19], [0.5, 0.25, 0.2], '#3a3550');
  box(ctx, at, [3.55, 0.4, 1.36], [1.7, 0.14, 1.06], '#241f38');
  // Draws at y = 0.545, a hair in front of the monitor's face at 0.54.
  const screen = (x, z, dx, dz, colour) =>
    polygon(
      ctx,
      [at(x, 0.545, z), at(x + dx, 0.545, z), at(x + dx, 0.545, z + dz), at(x, 0.545, z + dz)],
      colour,
    );
  screen(3.65, 1.46, 1.5, 0.86, '#3ec6e0');
  screen(3.65, 1.46, 1.5, 0.26, '#4fa84a');
  // The figure crosses four times while t goes from 0 to 1. At t = 0.3 it is 0.2 of the way, at
  // 4.07. It turns back to the start before touching the block at 4.75.
  screen(3.95 + ((t * 4) % 1) * 0.6, 1.72, 0.16, 0.18, '#e8455a');
  screen(4.75, 1.72, 0.2, 0.34, '#a8683f');
  const [mx, my] = at(4.4, 0.6, 1.9);
  glow(ctx, mx, my, s * 2, '#3ec6e0', 0.45);
  box(ctx, at, [3.8, 0.95, 1.19], [1, 0.3, 0.05], '#f4f0ff');
  box(ctx, at, [5.2, 0.85, 1.19], [0.24, 0.24, 0.26], '#ffffff');
  // The chair comes after the desk because it stands nearer to the viewer.
  box(ctx, at, [4.0, 1.9, 0], [0.9, 0.9, 0.5], o.accent);
  box(ctx, at, [4.0, 2.65, 0.5], [0.9, 0.15, 0.85], o.accent);
  box(ctx, at, [5.2, 5.0, 0], [0.6, 0.6, 0.5], '#e8875a');
  const [px, py] = at(5.5, 5.3, 0.5);
  for (let i = 0; i < 11; i++) {
    ctx.strokeStyle = i % 2 ? '#4fa84a' : '#7cc95a';
    ctx.lineWidth = s * 0.16;
    ctx.lineCap = 'round';
    // Leaves fan out from -1.1 to 1.1, and the further one leans, the lower its tip: 1.25 s in the
    // middle, about 0.75 s at the sides.
    const lean = (i / 10 - 0.5) * 2.2;
    ctx.beginPath();
    ctx.moveTo(px, py);
    ctx.quadraticCurveTo(
      px + lean * s * 0.5,
      py - s * 1.2,
      px + lean * s * 1.1,
      py - s * (1.25 - Math.abs(lean) * 0.45),
    );
    ctx.stroke();
  }
  const [cx, cy] = at(3.4, 4.2);
  cat(ctx, cx, cy, s * 0.5, o.cat ?? '#3a3148');
  const [lx, ly] = at(0.7, 0.9, 0);
  ctx.fillStyle = '#5a4a6a';
  ctx.fillRect(lx - s * 0.05, ly - s * 2.3, s * 0.1, s * 2.3);
  polygon(
    ctx,
    [
      [lx - s * 0.5, ly - s * 2.1],
      [lx - s * 0.28, ly - s * 2.75],
      [lx + s * 0.28, ly - s * 2.75],
      [lx + s * 0.5, ly - s * 2.1],
    ],
    '#fff0b0',
  );
  // The light is added after the furniture so that it falls on it.
  glow(ctx, lx, ly - s * 2.3, s * 3.2, o.lamp, 0.6);
  finish(ctx, w, h, o.seed, { grain: o.grain ?? 5, vignette: 0.22 });
}

function cat(ctx, x, y, s, colour) {
  ctx.fillStyle = colour;
  ctx.beginPath();
  ctx.ellipse(x, y, s * 1.15, s * 0.7, 0, 0, 7);
  ctx.fill();
  ctx.beginPath();
  ctx.arc(x + s * 0.85, y - s * 0.25, s * 0.5, 0, 7);
  ctx.fill();
  for (const side of [-1, 1])
    polygon(
      ctx,
      [
        [x + s * (0.85 + side * 0.45), y - s * 0.4],
        [x + s * (0.85 + side * 0.38), y - s * 0.95],
        [x + s * (0.85 + side * 0.06), y - s * 0.68],
      ],
      colour,
    );
  ctx.strokeStyle = mix(colour, '#ffffff', 0.25);
  ctx.lineWidth = s * 0.09;
  ctx.beginPath();
  ctx.arc(x + s * 0.68, y - s * 0.22, s * 0.1, 0.2, 2.9);
  // Moving to the start of the second eye keeps a line from being drawn between the two.
  ctx.moveTo(x + s * 1.15, y - s * 0.2);
  ctx.arc(x + s * 1.04, y - s * 0.22, s * 0.1, 0.2, 2.9);
  ctx.stroke();
  ctx.strokeStyle = colour;
  ctx.lineWidth = s * 0.26;
  ctx.lineCap = 'round';
  ctx.beginPath();
  // The tail curls along the underside of the body in the same colour, so only its outer edge
  // stands out.
  ctx.arc(x - s * 0.2, y + s * 0.1, s * 1.1, 0.9, 2.7);
  ctx.stroke();
}
