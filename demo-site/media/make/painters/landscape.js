/*
 * Paints a landscape on a canvas context from back to front: sky, sun, clouds, ridges with their
 * buildings, trees and mist, then water and weather. One generator made from the seed feeds stars,
 * clouds, birds, trees and weather in that order, so an extra draw in one step changes all that
 * follows. Ridges and the glints on the water have sources of their own. How many numbers are
 * drawn does not depend on `t`, which keeps random choices the same from frame to frame while `t`
 * moves the shapes.
 */
import {
  alpha,
  clamp,
  finish,
  glow,
  lerp,
  mix,
  noise,
  polygon,
  random,
  verticalGradient,
} from '../kit.js';

// Layered land under a wide sky. `t` runs from 0 to 1 for pictures that move and loops cleanly.

function stars(ctx, w, h, rnd, t, amount) {
  for (let i = 0; i < amount; i++) {
    const x = rnd() * w;
    // The power pulls stars towards the top of the sky: a draw of 0.25 becomes 0.125 and lands at
    // about 0.09 of the height, and none falls below 0.7.
    const y = rnd() ** 1.5 * h * 0.7;
    const size = rnd() < 0.06 ? 2.2 : rnd() * 1.2 + 0.3;
    // A whole sine turn per loop with a random phase, so brightness runs between 0.2 and 1 and is
    // equal at `t` 0 and 1.
    const twinkle = 0.6 + 0.4 * Math.sin((t + rnd()) * Math.PI * 2);
    ctx.fillStyle = `rgba(255,250,235,${twinkle * (0.35 + rnd() * 0.65)})`;
    // Sizes are meant for a picture 900 pixels tall. At 450 a size of 1.2 would shrink to 0.6, so
    // the floor of one pixel below keeps small stars visible.
    const s = (size * h) / 900;
    ctx.fillRect(x, y, Math.max(s, 1), Math.max(s, 1));
  }
}

function aurora(ctx, w, h, colours, seed, t) {
  const wave = noise(`${seed}aurora`);
  ctx.save();
  // Overlapping curtains add their light in this mode. It has to be undone by the restore at the
  // end, or everything painted later would brighten as well.
  ctx.globalCompositeOperation = 'lighter';
  // About 220 columns cover any wide picture, 5 pixels each at a width of 1100, and a column is
  // never thinner than one pixel.
  const step = Math.max(1, w / 220);
  for (const [band, colour] of colours.entries()) {
    for (let x = 0; x < w; x += step) {
      const swing = Math.sin((x / w) * 5 + band * 2 + t * Math.PI * 2) * 0.04;
      const top = h * (0.08 + band * 0.07 + swing + wave((x / w) * 3 + band * 9) * 0.18);
      const tall = h * (0.16 + 0.2 * wave((x / w) * 22 + band * 31, 2));
      // Each column needs its own gradient, because its top and height differ from those of its
      // neighbours. The light peaks at three quarters of the way down and fades out at both ends.
      const ray = ctx.createLinearGradient(0, top, 0, top + tall);
      ray.addColorStop(0, alpha(colour, 0));
      ray.addColorStop(0.75, alpha(colour, 0.34));
      ray.addColorStop(1, alpha(colour, 0));
      ctx.fillStyle = ray;
      // The extra half pixel makes columns overlap, which closes the seams that fractional steps
      // would leave.
      ctx.fillRect(x, top, step + 0.5, tall);
    }
  }
  ctx.restore();
}

/**
 * Draws a cloud as a row of 7 to 12 circles around `x` with a flat base just under `y`. The
 * caller's generator decides count, size and height of the puffs.
 */
function cloud(ctx, x, y, size, rnd, light, shade) {
  const puffs = 7 + Math.floor(rnd() * 6);
  const parts = Array.from({ length: puffs }, (_, i) => {
    // Runs from -0.5 to 0.5 along the cloud. With at least 7 puffs the divisor cannot be zero.
    const along = i / (puffs - 1) - 0.5;
    // Puffs shrink towards the ends: before the random part the radius is 0.42 of `size` in the
    // middle and about 0.23 at either end.
    const r = size * (0.2 + 0.22 * (1 - Math.abs(along) * 1.7) + rnd() * 0.09);
    return [x + along * size * 2.3, y - r * 0.45 + rnd() * size * 0.06, Math.max(r, size * 0.09)];
  });
  ctx.save();
  ctx.beginPath();
  // The clip ends 0.08 of `size` below `y` and cuts the circles off there, which gives the cloud
  // its level base.
  ctx.rect(x - size * 3, y - size * 2, size * 6, size * 2.08);
  ctx.clip();
  // One path for all puffs: where they overlap nothing shines through.
  for (const [colour, dx, dy, k] of [
    [shade, 0, 0, 1],
    [light, -0.12, -0.16, 0.84],
  ]) {
    ctx.beginPath();
    for (const [px, py, r] of parts) {
      // Moving to the point where the arc starts keeps the path from drawing a line between one
      // puff and the next.
      ctx.moveTo(px + dx * r + r * k, py + dy * r);
      // An end angle of 7 is more than a full turn of about 6.28 radians, and the canvas then
      // draws the complete circle.
      ctx.arc(px + dx * r, py + dy * r, r * k, 0, 7);
    }
    ctx.fillStyle = colour;
    ctx.fill();
  }
  ctx.restore();
}

/**
 * Traces the tree as one outline: from the tip down the right side, around the trunk, then up the
 * left side. The second loop runs backwards for that reason; in forward order the outline would
 * cross itself.
 */
function pine(ctx, x, y, tall, colour) {
  ctx.fillStyle = colour;
  ctx.beginPath();
  ctx.moveTo(x, y - tall);
  const tiers = 5;
  for (let i = 1; i <= tiers; i++) {
    const level = y - tall + (tall * i * 0.92) / tiers;
    const half = tall * 0.055 * i + tall * 0.03;
    ctx.lineTo(x + half, level);
    ctx.lineTo(x + half * 0.55, level - tall * 0.015);
  }
  // The trunk reaches a tenth of the height below `y`, so the foot stays in the ground on a slope.
  ctx.lineTo(x + tall * 0.03, y + tall * 0.1);
  ctx.lineTo(x - tall * 0.03, y + tall * 0.1);
  for (let i = tiers; i >= 1; i--) {
    const level = y - tall + (tall * i * 0.92) / tiers;
    const half = tall * 0.055 * i + tall * 0.03;
    ctx.lineTo(x - half * 0.55, level - tall * 0.015);
    ctx.lineTo(x - half, level);
  }
  ctx.fill();
}

function roundTree(ctx, x, y, tall, colour, rnd) {
  ctx.fillStyle = mix(colour, '#000000', 0.2);
  // The trunk is painted before the crown, whose circles then cover its upper end.
  ctx.fillRect(x - tall * 0.035, y - tall * 0.5, tall * 0.07, tall * 0.6);
  for (let i = 0; i < 6; i++) {
    // The first three circles take the plain colour and the last three a slightly lighter one, so
    // the lighter leaves lie on top.
    ctx.fillStyle = i < 3 ? colour : mix(colour, '#ffffff', 0.07);
    ctx.beginPath();
    ctx.arc(
      x + (rnd() - 0.5) * tall * 0.36,
      y - tall * (0.55 + rnd() * 0.3),
      tall * (0.15 + rnd() * 0.08),
      0,
      7,
    );
    ctx.fill();
  }
}

/**
 * Painters looked up by a prop's `kind`, which must be one of these keys because `landscape` calls
 * the result directly. In each, `x` is the middle, `y` the line of the ground, `s` the unit for
 * all lengths and `c` the colours `wall`, `accent`, `dark` and `light`. Negative multiples of `s`
 * go up. Parts are painted from back to front, so their order matters.
 */
const props = {
  lighthouse(ctx, x, y, s, c, t) {
    polygon(
      ctx,
      [
        [x - s * 1.5, y + s * 0.5],
        [x - s * 1.05, y + s * 0.12],
        [x - s * 0.5, y + s * 0.2],
        [x - s * 0.3, y - s * 0.05],
        [x + s * 0.4, y - s * 0.02],
        [x + s * 0.8, y + s * 0.24],
        [x + s * 1.3, y + s * 0.5],
      ],
      c.dark,
    );
    ctx.save();
    ctx.globalCompositeOperation = 'lighter';
    for (const side of [-1, 1]) {
      // The two beams point opposite ways and shorten as the cosine falls: full length at `t` 0,
      // almost nothing at 0.25, swapped sides at 0.5 and back at 1. That reads as a turning lamp.
      const swing = Math.cos(t * Math.PI * 2) * side;
      const reach = s * 9 * swing;
      const beam = ctx.createLinearGradient(x, 0, x + reach, 0);
      beam.addColorStop(0, alpha(c.light, 0.55));
      beam.addColorStop(1, alpha(c.light, 0));
      polygon(
        ctx,
        [
          [x, y - s * 2.74],
          [x + reach, y - s * 3.9],
          [x + reach, y - s * 1.9],
          [x, y - s * 2.62],
        ],
        beam,
      );
    }
    // Ends the additive mode before the tower is painted, so that its wall covers the root of the
    // beams instead of mixing with them.
    ctx.restore();
    polygon(
      ctx,
      [
        [x - s * 0.36, y + s * 0.3],
        [x - s * 0.22, y - s * 2.4],
        [x + s * 0.22, y - s * 2.4],
        [x + s * 0.36, y + s * 0.3],
      ],
      c.wall,
    );
    // Each pair gives the lower and upper edge of a painted band as fractions of the tower's
    // height, which is 2.7 `s` from foot to top.
    for (const [from, to] of [
      [0.05, 0.3],
      [0.52, 0.76],
    ]) {
      // Half the tower's width at fraction `k`, following the slant of the wall. At 0.52 it is
      // about 0.287 `s`, so the band meets both edges exactly.
      const half = (k) => s * lerp(0.36, 0.22, k);
      polygon(
        ctx,
        [
          [x - half(from), y + s * 0.3 - from * s * 2.7],
          [x - half(to), y + s * 0.3 - to * s * 2.7],
          [x + half(to), y + s * 0.3 - to * s * 2.7],
          [x + half(from), y + s * 0.3 - from * s * 2.7],
        ],
        c.accent,
      );
    }
    // Clear up to 45 percent of the width and dark at the right edge. It fills the same outline as
    // the wall, after the bands, so that they are shaded too.
    const shade = ctx.createLinearGradient(x - s * 0.36, 0, x + s * 0.36, 0);
    shade.addColorStop(0.45, 'rgba(20,10,40,0)');
    shade.addColorStop(1, 'rgba(20,10,40,0.55)');
    polygon(
      ctx,
      [
        [x - s * 0.36, y + s * 0.3],
        [x - s * 0.22, y - s * 2.4],
        [x + s * 0.22, y - s * 2.4],
        [x + s * 0.36, y + s * 0.3],
      ],
      shade,
    );
    ctx.fillStyle = c.dark;
    ctx.fillRect(x - s * 0.34, y - s * 2.5, s * 0.68, s * 0.12);
    ctx.fillStyle = c.light;
    ctx.fillRect(x - s * 0.17, y - s * 2.84, s * 0.34, s * 0.36);
    polygon(
      ctx,
      [
        [x - s * 0.28, y - s * 2.82],
        [x, y - s * 3.2],
        [x + s * 0.28, y - s * 2.82],
      ],
      c.accent,
    );
    glow(ctx, x, y - s * 2.68, s * 2.4, c.light, 0.9);
  },
  cabin(ctx, x, y, s, c, t) {
    for (let i = 0; i < 14; i++) {
      // Fourteen puffs are spaced evenly along one path, and `k` is how far each has risen. At `t`
      // 1 every puff is back at its starting place, and one that wraps has already faded to
      // nothing.
      const k = (i / 14 + t) % 1;
      ctx.fillStyle = alpha(c.smoke ?? '#d9d4ea', 0.28 * (1 - k));
      ctx.beginPath();
      ctx.arc(
        x + s * (0.42 + Math.sin(k * 5) * 0.12 + k * 0.5),
        y - s * (1.55 + k * 1.9),
        s * (0.08 + k * 0.28),
        0,
        7,
      );
      ctx.fill();
    }
    // Chimney, wall and roof come after the smoke and cover the lower part of the young puffs.
    ctx.fillStyle = c.dark;
    ctx.fillRect(x + s * 0.32, y - s * 1.5, s * 0.2, s * 0.7);
    ctx.fillStyle = c.wall;
    ctx.fillRect(x - s * 0.8, y - s * 0.8, s * 1.6, s * 1);
    for (let i = 1; i < 5; i++) {
      ctx.fillStyle = 'rgba(20,8,30,0.22)';
      ctx.fillRect(x - s * 0.8, y - s * 0.8 + i * s * 0.2, s * 1.6, s * 0.03);
    }
    polygon(
      ctx,
      [
        [x - s * 1.02, y - s * 0.72],
        [x, y - s * 1.5],
        [x + s * 1.02, y - s * 0.72],
      ],
      c.accent,
    );
    // A sliver of light along the roof: 0.12 `s` thick at the ridge and tapering to nothing at
    // both eaves.
    polygon(
      ctx,
      [
        [x - s * 1.02, y - s * 0.72],
        [x, y - s * 1.5],
        [x + s * 1.02, y - s * 0.72],
        [x, y - s * 1.38],
      ],
      c.roofLight ?? 'rgba(255,255,255,0.35)',
    );
    for (const wx of [-0.55, 0.2]) {
      ctx.fillStyle = c.light;
      ctx.fillRect(x + s * wx, y - s * 0.55, s * 0.34, s * 0.32);
      ctx.fillStyle = c.dark;
      ctx.fillRect(x + s * (wx + 0.155), y - s * 0.55, s * 0.03, s * 0.32);
      glow(ctx, x + s * (wx + 0.17), y - s * 0.38, s * 1.3, c.light, 0.5);
    }
    // The door is painted after the glow of the windows on either side, which keeps it dark.
    ctx.fillStyle = c.dark;
    ctx.fillRect(x - s * 0.13, y - s * 0.5, s * 0.24, s * 0.7);
  },
  windmill(ctx, x, y, s, c, t) {
    polygon(
      ctx,
      [
        [x - s * 0.5, y + s * 0.3],
        [x - s * 0.28, y - s * 1.8],
        [x + s * 0.28, y - s * 1.8],
        [x + s * 0.5, y + s * 0.3],
      ],
      c.wall,
    );
    polygon(
      ctx,
      [
        [x - s * 0.4, y - s * 1.75],
        [x, y - s * 2.3],
        [x + s * 0.4, y - s * 1.75],
      ],
      c.accent,
    );
    ctx.fillStyle = c.light;
    ctx.fillRect(x - s * 0.1, y - s * 0.9, s * 0.2, s * 0.28);
    glow(ctx, x, y - s * 0.76, s * 0.9, c.light, 0.5);
    ctx.save();
    ctx.translate(x, y - s * 1.75);
    // A quarter turn per loop is enough, because four equal blades look the same after 90 degrees.
    // A different number of blades would need a different angle here.
    ctx.rotate((t * Math.PI) / 2 + 0.4);
    for (let i = 0; i < 4; i++) {
      // Rotations add up, so each pass draws the same upright blade a quarter turn further on,
      // around the hub set by the translate above.
      ctx.rotate(Math.PI / 2);
      ctx.fillStyle = c.dark;
      ctx.fillRect(-s * 0.03, -s * 1.5, s * 0.06, s * 1.5);
      ctx.fillStyle = alpha('#fff4e0', 0.85);
      ctx.fillRect(s * 0.03, -s * 1.48, s * 0.26, s * 1.12);
      ctx.strokeStyle = c.dark;
      ctx.lineWidth = s * 0.025;
      // Five cells of 0.224 `s` add up to 1.12 `s`, the length of the sail.
      for (let k = 0; k < 5; k++)
        ctx.strokeRect(s * 0.03, -s * 1.48 + k * s * 0.224, s * 0.26, s * 0.224);
    }
    ctx.restore();
  },
  castle(ctx, x, y, s, c) {
    // Offset from the middle, height and full width of each tower, in units of `s`. The third
    // value is halved where it is used.
    const towers = [
      [-1.25, 1.3, 0.34],
      [-0.6, 1.9, 0.3],
      [0, 2.7, 0.42],
      [0.62, 1.7, 0.32],
      [1.2, 1.2, 0.3],
    ];
    ctx.fillStyle = c.wall;
    ctx.fillRect(x - s * 1.3, y - s * 0.95, s * 2.6, s * 1.3);
    for (const [dx, tall, half] of towers) {
      ctx.fillStyle = dx === 0 ? mix(c.wall, '#ffffff', 0.06) : c.wall;
      ctx.fillRect(x + s * (dx - half / 2), y - s * tall, s * half, s * (tall + 0.3));
      polygon(
        ctx,
        [
          [x + s * (dx - half * 0.7), y - s * tall],
          [x + s * dx, y - s * (tall + half * 1.9)],
          [x + s * (dx + half * 0.7), y - s * tall],
        ],
        c.accent,
      );
      for (let k = 0; k < 3; k++) {
        // Leaves out windows that would sit too close to the ground: a tower of 1.2 gets two,
        // since the third gives 0.9 - 1.1, which is below 0.2.
        if (tall - 0.3 - k * 0.55 < 0.2) continue;
        ctx.fillStyle = c.light;
        ctx.fillRect(x + s * (dx - 0.035), y - s * (tall - 0.2 - k * 0.55), s * 0.07, s * 0.14);
        glow(ctx, x + s * dx, y - s * (tall - 0.27 - k * 0.55), s * 0.3, c.light, 0.45);
      }
    }
  },
  figure(ctx, x, y, s, c, t) {
    // Four flickers per loop between 0.8 and 1. Only the tips and the glow follow it, while the
    // base of the flames stays on the ground.
    const fire = 0.9 + 0.1 * Math.sin(t * Math.PI * 8);
    glow(ctx, x + s * 0.9, y - s * 0.1, s * 4.5 * fire, '#ff9a3c', 0.55);
    // Three flames from the large orange one to the small pale one, each painted over the last.
    for (const [dx, tall, colour] of [
      [0, 0.62, '#ff7a2f'],
      [-0.05, 0.42, '#ffc04d'],
      [0.02, 0.24, '#fff3b0'],
    ]) {
      polygon(
        ctx,
        [
          [x + s * (0.72 + dx * 0.4), y],
          [x + s * (0.9 + dx), y - s * tall * fire],
          [x + s * (1.08 + dx * 0.4), y],
        ],
        colour,
      );
    }
    ctx.fillStyle = c.dark;
    ctx.beginPath();
    ctx.arc(x, y - s * 0.86, s * 0.15, 0, 7);
    ctx.fill();
    polygon(
      ctx,
      [
        [x - s * 0.26, y + s * 0.05],
        [x - s * 0.13, y - s * 0.74],
        [x + s * 0.1, y - s * 0.74],
        [x + s * 0.2, y - s * 0.2],
        [x + s * 0.48, y - s * 0.16],
        [x + s * 0.5, y + s * 0.05],
      ],
      c.dark,
    );
    polygon(
      ctx,
      [
        [x - s * 0.15, y - s * 0.72],
        [x - s * 0.55, y - s * 0.58],
        [x - s * 0.2, y - s * 0.55],
      ],
      c.accent,
    );
  },
  walker(ctx, x, y, s, c) {
    ctx.strokeStyle = c.dark;
    ctx.lineWidth = s * 0.13;
    ctx.lineJoin = 'round';
    // Each row holds the sideways position of hip, knee and foot for one leg. The hips end inside
    // the body, which is painted afterwards and hides the joints.
    for (const [a, b, d] of [
      [-0.75, -1.05, -0.8],
      [-0.35, -0.25, -0.45],
      [0.4, 0.55, 0.35],
      [0.8, 1.1, 0.95],
    ]) {
      ctx.beginPath();
      ctx.moveTo(x + s * a * 0.6, y - s * 1.7);
      ctx.lineTo(x + s * b, y - s * 0.9);
      ctx.lineTo(x + s * d, y + s * 0.1);
      ctx.stroke();
    }
    ctx.fillStyle = c.dark;
    ctx.beginPath();
    ctx.ellipse(x, y - s * 1.95, s * 0.95, s * 0.5, 0, 0, 7);
    ctx.fill();
    ctx.fillStyle = c.accent;
    ctx.beginPath();
    // From pi round to 0 is the upper half of the ellipse, since the canvas counts angles
    // clockwise with y pointing down.
    ctx.ellipse(x, y - s * 2.08, s * 0.8, s * 0.3, 0, Math.PI, 0);
    ctx.fill();
    for (const dx of [-0.4, 0, 0.4]) {
      ctx.fillStyle = c.light;
      ctx.fillRect(x + s * (dx - 0.08), y - s * 1.96, s * 0.16, s * 0.14);
      glow(ctx, x + s * dx, y - s * 1.9, s * 0.6, c.light, 0.5);
    }
  },
  arch(ctx, x, y, s, c) {
    ctx.fillStyle = c.wall;
    ctx.beginPath();
    ctx.rect(x - s * 1.1, y - s * 2.1, s * 2.2, s * 2.3);
    // The opening is a second outline inside the wall. The even-odd fill leaves it empty, so that
    // the sky behind shows through the arch.
    ctx.moveTo(x + s * 0.62, y + s * 0.2);
    ctx.lineTo(x + s * 0.62, y - s * 0.9);
    ctx.arc(x, y - s * 0.9, s * 0.62, 0, Math.PI, true);
    ctx.lineTo(x - s * 0.62, y + s * 0.2);
    ctx.fill('evenodd');
    ctx.fillStyle = c.accent;
    ctx.fillRect(x - s * 1.22, y - s * 2.25, s * 2.44, s * 0.22);
    for (let i = 0; i < 6; i++) {
      ctx.fillStyle = alpha(c.light, 0.8);
      ctx.fillRect(x - s * 0.92 + i * s * 0.34, y - s * 1.86, s * 0.13, s * 0.13);
    }
    glow(ctx, x, y - s * 0.5, s * 1.6, c.light, 0.35);
  },
  tent(ctx, x, y, s, c) {
    glow(ctx, x, y - s * 0.3, s * 2.2, c.light, 0.6);
    polygon(
      ctx,
      [
        [x - s, y + s * 0.06],
        [x, y - s * 1.05],
        [x + s, y + s * 0.06],
      ],
      c.accent,
    );
    polygon(
      ctx,
      [
        [x - s * 0.3, y + s * 0.06],
        [x, y - s * 0.85],
        [x + s * 0.3, y + s * 0.06],
      ],
      c.light,
    );
    // A translucent triangle darkens part of the right side, which makes the flat tent look
    // folded.
    polygon(
      ctx,
      [
        [x, y - s * 1.05],
        [x + s, y + s * 0.06],
        [x + s * 0.45, y + s * 0.06],
      ],
      'rgba(20,8,40,0.25)',
    );
  },
};

/**
 * Kinds in `small` keep trees away from their front. Kinds in `rooted` are painted before their
 * own hill; all others stand on top of it. A castle or a walker is rooted but not small, so trees
 * may cover it.
 */
const small = new Set(['arch', 'cabin', 'windmill']);
const rooted = new Set(['arch', 'cabin', 'castle', 'walker', 'windmill']);

function birds(ctx, w, h, rnd, colour) {
  ctx.strokeStyle = colour;
  ctx.lineWidth = Math.max(1, h / 500);
  // One flock: seven birds are scattered around a shared centre, at most 0.13 of the width to
  // either side.
  const x0 = w * (0.2 + rnd() * 0.5);
  const y0 = h * (0.16 + rnd() * 0.14);
  for (let i = 0; i < 7; i++) {
    const x = x0 + (rnd() - 0.5) * w * 0.26;
    const y = y0 + (rnd() - 0.5) * h * 0.09;
    const s = (0.6 + rnd() * 0.6) * h * 0.011;
    ctx.beginPath();
    ctx.moveTo(x - s, y - s * 0.4);
    ctx.quadraticCurveTo(x - s * 0.4, y - s * 0.6, x, y);
    ctx.quadraticCurveTo(x + s * 0.4, y - s * 0.6, x + s, y - s * 0.4);
    ctx.stroke();
  }
}

function weather(ctx, w, h, kind, rnd, t) {
  // A kind that is not listed gives undefined, the loop condition is then false and nothing is
  // painted.
  const amount = { snow: 170, petals: 46, fireflies: 34, dust: 60 }[kind];
  for (let i = 0; i < amount; i++) {
    // Rounding up gives whole falls per loop, one or two, so flakes are back where they began at
    // `t` 1. A fraction here would make them jump. Fireflies do not fall.
    const drift = kind === 'fireflies' ? 0 : Math.ceil(rnd() * 2);
    const near = rnd();
    // The sway can be slightly negative, and the added 1 keeps the remainder from becoming
    // negative too.
    const x = ((rnd() + Math.sin((t + rnd()) * Math.PI * 2) * 0.012 + 1) % 1) * w;
    const y = ((rnd() + t * drift) % 1) * h;
    const s = (0.5 + near) * h * 0.0032;
    if (kind === 'fireflies') {
      const pulse = 0.5 + 0.5 * Math.sin((t * 2 + rnd()) * Math.PI * 2);
      // Squeezes the full height into the lower 45 percent, so fireflies hover near the ground.
      glow(ctx, x, h * 0.55 + y * 0.45, s * 7, '#e8ff8a', 0.75 * pulse);
      continue;
    }
    if (kind === 'petals') {
      ctx.save();
      ctx.translate(x, y);
      ctx.rotate(rnd() * 6 + t * Math.PI * 2);
      ctx.fillStyle = alpha(rnd() < 0.5 ? '#ffc4dc' : '#ff94bd', 0.9);
      ctx.beginPath();
      ctx.ellipse(0, 0, s * 2.4, s * 1.3, 0, 0, 7);
      ctx.fill();
      ctx.restore();
      continue;
    }
    ctx.fillStyle =
      kind === 'dust' ? alpha('#ffe0a8', 0.35) : `rgba(255,255,255,${0.35 + near * 0.6})`;
    ctx.beginPath();
    ctx.arc(x, y, s * (kind === 'dust' ? 0.7 : 1), 0, 7);
    ctx.fill();
  }
}

/**
 * Paints the scene without the finishing pass, which `paintLandscape` adds. Positions in `o` are
 * fractions of width and height and sizes are fractions of `unit`; `w` and `h` are pixels.
 */
export function landscape(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  // Sizes follow the height, but narrow pictures shrink them: 1600 by 900 gives 900, while 600 by
  // 900 gives 750.
  const unit = Math.min(w * 1.25, h);
  const horizon = h * (o.horizon ?? 0.62);
  ctx.fillStyle = verticalGradient(ctx, 0, horizon, o.sky);
  ctx.fillRect(0, 0, w, h);
  if (o.stars) stars(ctx, w, h, rnd, t, o.stars);
  if (o.aurora) aurora(ctx, w, h, o.aurora, o.seed, t);

  // Without a sun the radius is 0, which skips the disc, and with it the spots that `o.moon`
  // colours.
  const [sx, sy, sr, sunColour] = o.sun ?? [0.7, 0.3, 0, '#ffffff'];
  if (sr) {
    const r = unit * sr;
    glow(ctx, w * sx, h * sy, r * 6, sunColour, 0.55);
    ctx.fillStyle = mix(sunColour, '#ffffff', 0.45);
    ctx.beginPath();
    ctx.arc(w * sx, h * sy, r, 0, 7);
    ctx.fill();
    if (o.moon) {
      for (const [dx, dy, k] of [
        [-0.3, -0.2, 0.22],
        [0.25, 0.3, 0.3],
        [0.35, -0.35, 0.14],
        [-0.2, 0.45, 0.12],
      ]) {
        ctx.fillStyle = alpha(o.moon, 0.22);
        ctx.beginPath();
        ctx.arc(w * sx + dx * r, h * sy + dy * r, r * k, 0, 7);
        ctx.fill();
      }
    }
  }
  for (let i = 0; i < (o.clouds ?? 0); i++) {
    // The first cloud is the smallest and closest to the horizon, the last the largest and
    // highest. The lower bound of 1 avoids dividing zero by zero for a single cloud.
    const far = i / Math.max(1, o.clouds - 1);
    // A cloud's centre travels from -0.3 to 1.3 of the width, so it jumps back to the start
    // outside the picture.
    const x = ((rnd() + t) % 1) * w * 1.6 - w * 0.3;
    const y = horizon * lerp(0.88, 0.22, far) - rnd() * h * 0.05;
    cloud(
      ctx,
      x,
      y,
      unit * lerp(0.07, 0.17, far),
      rnd,
      alpha(o.cloud[0], 0.92),
      alpha(o.cloud[1], 0.95),
    );
  }
  if (o.birds) birds(ctx, w, h, rnd, alpha(o.near, 0.8));

  const layers = o.layers ?? 5;
  const bottom = o.water ? horizon : h;
  for (let i = 0; i < layers; i++) {
    // 0 for the farthest ridge and 1 for the nearest. It steers colour, height, roughness, tree
    // size and mist.
    const depth = i / Math.max(1, layers - 1);
    const colour = mix(o.far, o.near, depth ** 0.85);
    const line = noise(`${o.seed}ridge${i}`);
    const base = lerp(
      horizon * (o.water ? 0.9 : 0.86),
      o.water ? horizon * 0.985 : h * 0.94,
      depth ** 1.25,
    );
    const swing = h * lerp(o.peaks ?? 0.3, 0.11, depth) * (o.water ? 0.6 : 1);
    const scale = lerp(2.2, 3.4, depth) * (w / h < 1 ? 0.8 : 1.4);
    // Gives the y of the ground at `x`. Noise above 0.42 lifts the ridge over `base` and noise
    // below it sinks it: with a `swing` of 300, a value of 0.62 raises it by 60 pixels.
    const ridge = (x) => base - (line((x / w) * scale + i * 13, lerp(6, 3, depth)) - 0.42) * swing;
    // Buildings stand behind their own hill, so that the ground hides where they begin.
    const placeProps = (behind) => {
      for (const prop of o.props ?? []) {
        // Runs twice per layer, before the hill for rooted kinds and after the mist for the rest.
        // A prop whose `layer` has no ridge is not painted.
        if (prop.layer !== i || rooted.has(prop.kind) !== behind) continue;
        const x = w * prop.x;
        const size = unit * prop.size;
        // The largest y of three points is the lowest ground under the building, so no gap opens
        // on the downhill side. Ground at 500, 510 and 530 puts the foot at 530, and the hill then
        // covers the rest.
        const foot = behind ? Math.max(...[-1, 0, 1].map((k) => ridge(x + k * size))) : ridge(x);
        const colours = { wall: '#f1e4d2', accent: '#c8413f', dark: '#1c1230', light: '#ffd873' };
        props[prop.kind](ctx, x, foot + unit * 0.004, size, { ...colours, ...prop.colours }, t);
      }
    };
    placeProps(true);
    ctx.beginPath();
    ctx.moveTo(0, bottom + 2);
    for (let x = 0; x <= w + 2; x += 2) ctx.lineTo(x, ridge(x));
    ctx.lineTo(w, bottom + 2);
    ctx.fillStyle = verticalGradient(ctx, base - swing * 0.5, base + h * 0.2, [
      mix(colour, o.rim ?? [o.sky.at(-1)].flat().at(-1), 0.16),
      colour,
      mix(colour, o.far, 0.24 * (1 - depth)),
    ]);
    ctx.fill();
    if (o.trees && i >= layers - (o.treeLayers ?? 3)) {
      // Trees stay at 0.05 of `unit` up to a depth of 0.4 and then grow quickly: about 0.061 at
      // 0.5 and 0.24 at 1.
      const size = unit * lerp(0.05, 0.24, clamp((depth - 0.4) / 0.6) ** 1.6);
      const count = Math.round((w / size) * (o.trees === 'pine' ? 2.6 : 1.1));
      for (let k = 0; k < count; k++) {
        // Each tree gets a slot of equal width and a random place within it, which avoids both
        // large gaps and heaps.
        const x = (k + rnd()) * (w / count);
        // Opens a gap in the front layer, a quarter of the width to each side of `o.clearing`.
        if (i === layers - 1 && o.clearing && Math.abs(x / w - o.clearing) < 0.25) continue;
        // True for a tree on the building's own ridge or the one in front of it, if it stands
        // within 1.3 times the building's size.
        const hides = ({ kind, layer, x: at, size: s }) =>
          small.has(kind) && i - layer < 2 && i >= layer && Math.abs(x - w * at) < unit * s * 1.3;
        if (o.props?.some(hides)) continue;
        const tall = size * (0.6 + rnd() * 0.6);
        const tint = mix(
          o.tree ? mix(o.far, o.tree, depth) : colour,
          '#000010',
          0.1 + rnd() * 0.12,
        );
        if (o.trees === 'pine') pine(ctx, x, ridge(x) + size * 0.05, tall, tint);
        else roundTree(ctx, x, ridge(x) + size * 0.04, tall, mix(tint, o.leaf ?? tint, 0.5), rnd);
      }
    }
    if (o.mist && i < layers - 1) {
      const mist = ctx.createLinearGradient(0, base - h * 0.02, 0, base + h * 0.12);
      mist.addColorStop(0, alpha(o.mist, 0));
      // Mist thins out with depth and the front layer has none, so distant ridges look paler.
      mist.addColorStop(1, alpha(o.mist, 0.3 * (1 - depth)));
      ctx.fillStyle = mist;
      ctx.fillRect(0, base - h * 0.02, w, bottom - base + h * 0.02);
    }
    placeProps(false);
  }
  // Water has to come after all land, because it mirrors what is already on the canvas, and before
  // the weather, which would otherwise be mirrored too.
  if (o.water) reflect(ctx, w, h, horizon, o, t);
  if (o.weather) weather(ctx, w, h, o.weather, rnd, t);
}

function reflect(ctx, w, h, horizon, o, t) {
  // Rows are read from a copy, so the strips painted below cannot change their own source. The
  // copy is not scaled, which means that `w` and `h` must be the canvas size in pixels.
  const source = document.createElement('canvas');
  source.width = w;
  source.height = h;
  source.getContext('2d').drawImage(ctx.canvas, 0, 0);
  const rows = Math.max(1, Math.round(h / 320));
  for (let y = horizon; y < h; y += rows) {
    const depth = (y - horizon) / (h - horizon);
    // Goes up from the horizon by 0.95 pixels for each pixel down: 100 below it reads 96 above it.
    // When the sky runs out, the clamp below repeats the top row.
    const from = horizon - (y - horizon) * 0.95 - 1;
    // The ripple is zero at the horizon and grows to about 0.011 of the width at the bottom.
    const sway = Math.sin(depth * 60 + t * Math.PI * 2) * depth * w * 0.011;
    ctx.drawImage(source, 0, Math.max(0, from), w, rows, sway, y, w, rows + 1);
  }
  ctx.fillStyle = verticalGradient(ctx, horizon, h, [alpha(o.water, 0.28), alpha(o.water, 0.82)]);
  ctx.fillRect(0, horizon, w, h - horizon);
  // A separate generator, so that adding water does not change the weather painted afterwards.
  const rnd = random(`${o.seed}glints`);
  const [sx, , , sunColour] = o.sun ?? [0.5, 0, 0, '#ffffff'];
  for (let i = 0; i < 130; i++) {
    const depth = rnd() ** 1.6;
    // Two draws added together favour the middle, so glints gather below the sun. Their spread
    // widens from 0.05 of the width at the horizon to 0.29 at the bottom.
    const spread = (rnd() + rnd() - 1) * (0.05 + depth * 0.24);
    const shine = 0.5 + 0.5 * Math.sin((t + rnd()) * Math.PI * 2);
    ctx.fillStyle = alpha(mix(sunColour, '#ffffff', 0.3), 0.55 * shine);
    ctx.fillRect(
      w * (sx + spread),
      horizon + depth * (h - horizon),
      w * (0.008 + rnd() * 0.035 * (0.4 + depth)),
      Math.max(1, h * 0.0018),
    );
  }
}

export function paintLandscape(ctx, w, h, options, t = 0) {
  landscape(ctx, w, h, options, t);
  finish(ctx, w, h, options.seed, { grain: options.grain ?? 6 });
}
