/*
 * Five scenes that share one pattern: space, a city street, the sea floor, a forest and a race
 * track. Each exported painter makes its own generator from `o.seed`, paints from the backdrop to
 * the foreground, calls the local helpers for single objects and ends with `finish` over the whole
 * picture. Helpers that take `rnd` continue the scene's sequence, so the order of calls is part of
 * the look. `t` runs through one loop and mostly enters as whole turns or whole crossings.
 */
import {
  alpha,
  canvas,
  clamp,
  finish,
  glow,
  lerp,
  mix,
  noise,
  noise2,
  pick,
  polygon,
  random,
  roundRect,
  verticalGradient,
} from '../kit.js';
import { label } from '../lettering.js';

const turn = Math.PI * 2;

function nebula(ctx, w, h, colours, seed) {
  // Noise is worked out at a fifth of the width and height, about one twenty-fifth of the pixels,
  // and enlarged afterwards. The soft shapes lose little by it.
  const small = canvas(w / 5, h / 5);
  const paint = small.getContext('2d');
  const image = paint.createImageData(small.width, small.height);
  const field = noise2(seed);
  // Reads the three channels from fixed places, so colours must be written as `#rrggbb`. At least
  // two are needed, because each pixel blends a colour with the next one.
  const rgb = colours.map((hex) =>
    [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16)),
  );
  for (let y = 0; y < small.height; y++) {
    for (let x = 0; x < small.width; x++) {
      // Both axes are divided by the height, which keeps the clouds from being stretched in wide
      // pictures.
      const u = (x / small.height) * 4;
      const v = (y / small.height) * 4;
      // Shifts the point at which the next field is read, and this bends plain noise into swirls.
      const bend = field(u + 3, v + 7, 3) * 2.4;
      // Noise up to 0.4 is fully clear and from about 0.69 fully dense, so open sky remains
      // between the clouds.
      const cloud = clamp((field(u + bend, v - bend, 5) - 0.4) * 3.4);
      // Turns noise into a position along the colours. The 1.001 keeps the highest position just
      // below the last index: three colours reach at most 1.999, so the next index still exists.
      const tone =
        clamp(field(u * 0.7 + 20, v * 0.7 + bend, 3) * 1.7 - 0.35) * (rgb.length - 1.001);
      const from = rgb[Math.floor(tone)];
      const to = rgb[Math.floor(tone) + 1];
      const i = (y * small.width + x) * 4;
      for (let c = 0; c < 3; c++) image.data[i + c] = lerp(from[c], to[c], tone % 1);
      image.data[i + 3] = cloud * 215;
    }
  }
  // `putImageData` replaces pixels without blending. Going through the small canvas lets
  // `drawImage` lay the nebula over the sky with its transparency.
  paint.putImageData(image, 0, 0);
  ctx.imageSmoothingQuality = 'high';
  ctx.drawImage(small, 0, 0, w, h);
}

/**
 * Paints the far half of the ring, the disc, then the near half, so the ring appears to pass
 * around the planet. `colours` needs three entries. The sign of `light` chooses the bright side:
 * negative is left.
 */
function planet(ctx, x, y, r, colours, seed, { ring, light = -0.7 } = {}) {
  const band = noise(seed);
  const halfRing = (front) => {
    if (!ring) return;
    ctx.save();
    ctx.translate(x, y);
    ctx.rotate(-0.35);
    // Sixteen thin ellipses from 1.35 to 1.89 radii. Brightness comes from the noise at fixed
    // points, so both halves match where they meet.
    for (let i = 0; i < 16; i++) {
      ctx.strokeStyle = alpha(
        mix(ring, '#ffffff', band(i * 3) * 0.4),
        0.25 + band(i * 5 + 2) * 0.6,
      );
      ctx.lineWidth = r * 0.034;
      ctx.beginPath();
      const k = 1.35 + i * 0.036;
      // The lower half of the ellipse, 0 to pi, is the near side; the upper half is the far side.
      ctx.ellipse(0, 0, r * k, r * k * 0.24, 0, front ? 0 : Math.PI, front ? Math.PI : turn);
      ctx.stroke();
    }
    ctx.restore();
  };
  halfRing(false);
  glow(ctx, x, y, r * 1.6, colours[1], 0.4);
  ctx.save();
  ctx.beginPath();
  ctx.arc(x, y, r, 0, turn);
  ctx.clip();
  ctx.translate(x, y);
  // The same tilt as the ring, so that the bands run parallel to it.
  ctx.rotate(-0.35);
  const step = r / 45;
  // Ninety bands are painted from top to bottom. Each is filled a whole radius downwards and the
  // next covers all but a thin strip, so no gaps appear between the wavy edges.
  for (let v = -r; v < r; v += step) {
    const tone = band((v / r) * 4 + 9, 5);
    ctx.fillStyle = mix(mix(colours[0], colours[1], tone * 1.5), colours[2], clamp(tone * 2 - 1));
    ctx.beginPath();
    // The first `lineTo` on an empty path just sets the starting point, so no `moveTo` is needed.
    for (let u = -r; u <= r; u += r / 12) ctx.lineTo(u, v + (band(u / r + v) - 0.5) * r * 0.08);
    ctx.lineTo(r, v + r);
    ctx.lineTo(-r, v + r);
    ctx.fill();
  }
  // Takes back the tilt before the shading, so that the light does not lean with the bands.
  ctx.rotate(0.35);
  const shade = ctx.createRadialGradient(
    light * r * 0.7,
    -r * 0.5,
    r * 0.2,
    light * r * 0.3,
    -r * 0.2,
    r * 1.35,
  );
  shade.addColorStop(0, 'rgba(255,255,255,0.3)');
  shade.addColorStop(0.4, 'rgba(10,4,30,0.05)');
  shade.addColorStop(1, 'rgba(6,2,22,0.93)');
  ctx.fillStyle = shade;
  ctx.fillRect(-r, -r, r * 2, r * 2);
  ctx.restore();
  halfRing(true);
}

/**
 * Everything is laid out upright around the origin, nose at -1.5 `s` and flames below, then turned
 * by 0.65 radians to lean right.
 */
function rocket(ctx, x, y, s, colour, t) {
  ctx.save();
  ctx.translate(x, y);
  ctx.rotate(0.65);
  // Four pulses per loop, between 0.82 and 1.18. They stretch just the tips of the flames.
  const burn = 1 + 0.18 * Math.sin(t * turn * 4);
  glow(ctx, 0, s * 1.4, s * 2.2, '#ffb347', 0.8);
  polygon(
    ctx,
    [
      [-s * 0.24, s * 0.95],
      [0, s * 2.3 * burn],
      [s * 0.24, s * 0.95],
    ],
    '#ff8a3c',
  );
  polygon(
    ctx,
    [
      [-s * 0.13, s * 0.95],
      [0, s * 1.7 * burn],
      [s * 0.13, s * 0.95],
    ],
    '#fff0b0',
  );
  // Fins and flames go before the hull, which covers the edges where they join it.
  polygon(
    ctx,
    [
      [-s * 0.42, s * 0.25],
      [-s * 0.85, s * 1.1],
      [-s * 0.3, s * 0.9],
    ],
    colour,
  );
  polygon(
    ctx,
    [
      [s * 0.42, s * 0.25],
      [s * 0.85, s * 1.1],
      [s * 0.3, s * 0.9],
    ],
    mix(colour, '#1a0a30', 0.35),
  );
  ctx.beginPath();
  ctx.moveTo(0, -s * 1.5);
  ctx.bezierCurveTo(s * 0.75, -s * 0.7, s * 0.55, s * 0.5, s * 0.3, s);
  ctx.lineTo(-s * 0.3, s);
  ctx.bezierCurveTo(-s * 0.55, s * 0.5, -s * 0.75, -s * 0.7, 0, -s * 1.5);
  const hull = ctx.createLinearGradient(-s * 0.5, 0, s * 0.5, 0);
  hull.addColorStop(0, '#ffffff');
  hull.addColorStop(0.5, '#e5e2f2');
  hull.addColorStop(1, '#8d88b0');
  ctx.fillStyle = hull;
  ctx.fill();
  ctx.fillStyle = colour;
  ctx.beginPath();
  ctx.arc(0, -s * 0.42, s * 0.25, 0, turn);
  ctx.fill();
  ctx.fillStyle = '#8fe8ff';
  ctx.beginPath();
  ctx.arc(0, -s * 0.42, s * 0.17, 0, turn);
  ctx.fill();
  ctx.restore();
}

export function space(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const unit = Math.min(w, h);
  ctx.fillStyle = verticalGradient(ctx, 0, h, o.sky ?? ['#070318', '#150b3a', '#0a0624']);
  ctx.fillRect(0, 0, w, h);
  nebula(ctx, w, h, o.nebula, o.seed);
  // The number of stars follows the area: 1920 by 1080 gives 546.
  for (let i = 0; i < (w * h) / 3800; i++) {
    // The sixth power makes large stars rare: a draw of 0.5 adds just 0.04 to the smallest size of
    // 0.6.
    const size = (rnd() ** 6 * 2.6 + 0.6) * (unit / 900);
    ctx.fillStyle = `rgba(${pick(rnd, ['255,255,255', '255,230,200', '190,215,255'])},${0.25 + rnd() * 0.75})`;
    // Drifting stars fall one or two whole heights per loop, so the last frame meets the first.
    // The extra draw is taken when drifting, which means that turning `o.drift` on also rearranges
    // the sky.
    const shift = o.drift ? t * h * Math.ceil(rnd() * 2) : 0;
    ctx.fillRect(rnd() * w, (rnd() * h + shift) % h, Math.max(size, 1), Math.max(size, 1));
  }
  for (const p of o.planets ?? []) {
    // The pattern depends on the seed and `p.x`, so two planets at the same `x` get the same
    // bands. `p` itself is passed last to supply `ring` and `light`.
    planet(ctx, w * p.x, h * p.y, unit * p.r, p.colours, `${o.seed}${p.x}`, p);
  }
  if (o.rocket) {
    const [x, y, s, colour] = o.rocket;
    rocket(ctx, w * x, h * y + Math.sin(t * turn) * unit * 0.012, unit * s, colour, t);
  }
  for (const [x, y] of o.satellites ?? []) {
    const s = unit * 0.03;
    ctx.save();
    ctx.translate(w * x, h * y);
    // The angle comes from the position, so satellites at different places are tilted differently
    // without using a draw.
    ctx.rotate(0.4 + x);
    ctx.fillStyle = '#d9dcec';
    ctx.fillRect(-s * 0.4, -s * 0.5, s * 0.8, s);
    for (const side of [-1, 1]) {
      ctx.fillStyle = '#3f63c9';
      ctx.fillRect(side > 0 ? s * 0.55 : -s * 2.15, -s * 0.35, s * 1.6, s * 0.7);
      ctx.strokeStyle = '#9db8ff';
      ctx.lineWidth = s * 0.06;
      for (let k = 0; k < 4; k++) {
        ctx.strokeRect(
          (side > 0 ? s * 0.55 : -s * 2.15) + k * s * 0.4,
          -s * 0.35,
          s * 0.4,
          s * 0.7,
        );
      }
    }
    ctx.restore();
  }
  finish(ctx, w, h, o.seed, { grain: o.grain ?? 6 });
}

/**
 * Here `x` is the left edge and `y` the foot. The wall fades into the haze towards the street.
 */
function tower(ctx, x, y, wide, tall, colour, o, rnd) {
  ctx.fillStyle = verticalGradient(ctx, y - tall, y, [
    mix(colour, o.haze, 0.08),
    mix(colour, o.haze, 0.45),
  ]);
  ctx.fillRect(x, y - tall, wide, tall);
  // About four towers in ten get a box on the roof and three in ten a mast. Both draws are taken
  // for every tower.
  if (rnd() < 0.4) ctx.fillRect(x + wide * 0.2, y - tall - wide * 0.24, wide * 0.35, wide * 0.25);
  if (rnd() < 0.3)
    ctx.fillRect(x + wide * 0.7, y - tall - wide * 0.6, Math.max(1, wide * 0.03), wide * 0.6);
}

function windows(ctx, x, y, wide, tall, size, o, rnd) {
  const columns = Math.max(2, Math.floor(wide / (size * 2.1)));
  const gap = wide / columns;
  // Each tower has its own share of lit windows, from 16 to 56 percent.
  const lit = 0.16 + rnd() * 0.4;
  // Starts one row below the roof and stops before the street: with `tall` 100 and `size` 5 the
  // rows lie 12 apart, and the seventh is the last.
  for (let r = 1; r * size * 2.4 < tall - size; r++) {
    for (let c = 0; c < columns; c++) {
      if (rnd() > lit) continue;
      ctx.fillStyle = alpha(pick(rnd, o.lights), 0.55 + rnd() * 0.45);
      ctx.fillRect(x + c * gap + gap * 0.26, y - tall + r * size * 2.4, gap * 0.48, size * 1.15);
    }
  }
}

function neon(ctx, x, y, text, size, colour, font = 'Bungee', vertical = false) {
  // Vertical text is split into code points, so a character outside the basic range stays whole.
  // Each then gets its own glow and line.
  const letters = vertical ? [...text] : [text];
  letters.forEach((part, i) => {
    const at = y + i * size * 1.02;
    glow(ctx, x, at, size * (vertical ? 1.1 : 1.9), colour, 0.3);
    // The shadow makes the letters shine, and the restore stops it from spreading to shapes
    // painted later.
    ctx.save();
    ctx.shadowColor = colour;
    ctx.shadowBlur = size * 0.4;
    label(ctx, part, x, at, size, mix(colour, '#ffffff', 0.55), font);
    ctx.restore();
  });
}

export function city(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const street = h * (o.street ?? 0.78);
  const unit = Math.min(w, h);
  ctx.fillStyle = verticalGradient(ctx, 0, street, o.sky);
  ctx.fillRect(0, 0, w, h);
  if (o.sun) {
    const [x, y, r, colour] = o.sun;
    glow(ctx, w * x, h * y, unit * r * 5, colour, 0.6);
    ctx.fillStyle = mix(colour, '#ffffff', 0.4);
    ctx.beginPath();
    ctx.arc(w * x, h * y, unit * r, 0, turn);
    ctx.fill();
  }
  // Four rows of towers from far to near, all standing on the street line, so nearer rows cover
  // the feet of those behind.
  for (let layer = 0; layer < 4; layer++) {
    const depth = layer / 3;
    const colour = mix(o.far, o.near, depth);
    const wide = unit * lerp(0.08, 0.24, depth);
    // Begins up to one tower width outside the left edge, so that the first building is cut off at
    // varying places.
    let x = -rnd() * wide;
    while (x < w) {
      const broad = wide * (0.7 + rnd() * 0.7);
      const tall = h * lerp(0.5, 0.36, depth) * (0.55 + rnd() * 0.75);
      tower(ctx, x, street, broad, tall, colour, o, rnd);
      windows(ctx, x, street, broad, tall, unit * lerp(0.006, 0.017, depth), o, rnd);
      // The front row leaves random gaps through which the others show. The rows behind stand one
      // pixel apart.
      x += broad + (layer === 3 ? wide * rnd() * 0.8 : 1);
    }
    const fog = ctx.createLinearGradient(0, street - h * 0.34, 0, street);
    fog.addColorStop(0, alpha(o.haze, 0));
    // Fog covers each finished row before the next is painted. It fades with depth and is fully
    // clear for the front row.
    fog.addColorStop(1, alpha(o.haze, 0.34 * (1 - depth)));
    ctx.fillStyle = fog;
    ctx.fillRect(0, street - h * 0.34, w, h * 0.34);
  }
  for (const sign of o.signs ?? []) {
    const [x, y, text, size, colour, font, vertical] = sign;
    // A still picture with `t` 0 shows all signs lit. Otherwise the position shifts the phase, so
    // signs at different places flicker at different moments. A missing font falls back to the
    // default of `neon`.
    const flicker = t && Math.sin(t * turn * 3 + x * 40) > 0.93 ? 0.4 : 1;
    ctx.globalAlpha = flicker;
    neon(ctx, w * x, h * y, text, unit * size, colour, font, vertical);
    ctx.globalAlpha = 1;
  }
  if (o.shop) shopFront(ctx, w * o.shop[0], street, unit * o.shop[1], o, t);
  // The street mirrors what has been painted so far, so signs and shop must come first. The walker
  // and the rain come later and have no reflection.
  wetStreet(ctx, w, h, street, o, t);
  if (o.walker)
    umbrella(ctx, w * o.walker[0], street + (h - street) * 0.3, unit * 0.055, o.walker[1]);
  if (o.rain) {
    ctx.strokeStyle = 'rgba(200,220,255,0.32)';
    ctx.lineWidth = Math.max(1, unit / 700);
    ctx.beginPath();
    for (let i = 0; i < 190; i++) {
      const x = rnd() * w * 1.1;
      // Three whole falls per loop. Drops start 0.05 of the height above the picture and wrap the
      // same distance below it.
      const y = ((rnd() + t * 3) % 1) * h * 1.1 - h * 0.05;
      const tall = unit * (0.02 + rnd() * 0.035);
      ctx.moveTo(x, y);
      ctx.lineTo(x - tall * 0.18, y + tall);
    }
    ctx.stroke();
  }
  finish(ctx, w, h, o.seed, { grain: o.grain ?? 6 });
}

/**
 * `o.shop` holds position, size, text and colour; the first two arrive already converted to
 * pixels. `street` is the line on which the shop stands.
 */
function shopFront(ctx, x, street, s, o, t) {
  const [, , text, colour] = o.shop;
  ctx.fillStyle = mix(o.near, '#000000', 0.25);
  ctx.fillRect(x - s * 1.15, street - s * 1.55, s * 2.3, s * 1.55);
  ctx.fillStyle = verticalGradient(ctx, street - s * 1.1, street, ['#fff0c2', '#ffb36b']);
  roundRect(ctx, x - s * 1.02, street - s * 1.05, s * 1.45, s * 0.98, s * 0.04);
  ctx.fill();
  // The door keeps the warm gradient set for the window, which spans the same height.
  ctx.fillRect(x + s * 0.54, street - s * 1.05, s * 0.48, s * 1.05);
  for (let i = 0; i < 4; i++) {
    const cx = x - s * 0.8 + i * s * 0.34;
    ctx.fillStyle = '#e9edf7';
    ctx.fillRect(cx - s * 0.14, street - s * 0.52, s * 0.28, s * 0.42);
    ctx.fillStyle = '#26304f';
    ctx.beginPath();
    ctx.arc(cx, street - s * 0.28, s * 0.1, 0, turn);
    ctx.fill();
    // The index serves as seed, so each machine keeps its colour in every frame and the scene's
    // own sequence is left alone.
    ctx.strokeStyle = pick(random(i), ['#ff8fc7', '#5cc8ff', '#ffdf5c']);
    ctx.lineWidth = s * 0.035;
    ctx.beginPath();
    // An arc of 3 radians that turns twice per loop. Adding `i` starts each drum at a different
    // angle.
    ctx.arc(cx, street - s * 0.28, s * 0.06, t * turn * 2 + i, t * turn * 2 + i + 3);
    ctx.stroke();
  }
  // Ten stripes of 0.24 `s` make an awning 2.4 `s` wide. The radii run clockwise from the top
  // left, so just the lower corners are round.
  for (let i = 0; i < 10; i++) {
    ctx.fillStyle = i % 2 ? '#fff4ea' : colour;
    ctx.beginPath();
    ctx.roundRect(x - s * 1.2 + i * s * 0.24, street - s * 1.32, s * 0.24, s * 0.32, [
      0,
      0,
      s * 0.12,
      s * 0.12,
    ]);
    ctx.fill();
  }
  neon(ctx, x, street - s * 1.62, text, s * 0.34, colour, 'Pixelify');
  glow(ctx, x, street - s * 0.5, s * 2.4, '#ffb36b', 0.4);
}

function wetStreet(ctx, w, h, street, o, t) {
  // The copy has to be taken before the street is filled below. It is unscaled, so `w` and `h`
  // must match the canvas in pixels.
  const source = canvas(w, h);
  source.getContext('2d').drawImage(ctx.canvas, 0, 0);
  ctx.fillStyle = mix(o.near, '#000000', 0.3);
  ctx.fillRect(0, street, w, h - street);
  // The reflection is laid over the dark street at 62 percent, and the alpha must go back to 1
  // before the tint.
  ctx.globalAlpha = 0.62;
  const rows = Math.max(1, Math.round(h / 360));
  for (let y = street; y < h; y += rows) {
    const depth = (y - street) / (h - street);
    const sway = Math.sin(depth * 46 + t * turn) * depth * w * 0.012;
    // Moves 1.5 pixels up the copy for each pixel down the street, which squeezes the reflection:
    // 100 below the line shows what is 152 above it. The sway grows from zero at the line.
    ctx.drawImage(source, 0, street - (y - street) * 1.5 - 2, w, rows, sway, y, w, rows + 1);
  }
  ctx.globalAlpha = 1;
  ctx.fillStyle = verticalGradient(ctx, street, h, [
    alpha(o.near, 0.1),
    alpha(mix(o.near, '#000000', 0.5), 0.85),
  ]);
  ctx.fillRect(0, street, w, h - street);
  ctx.fillStyle = alpha('#ffffff', 0.12);
  ctx.fillRect(0, street, w, Math.max(1, h * 0.003));
}

function umbrella(ctx, x, y, s, colour) {
  ctx.fillStyle = '#0d0820';
  polygon(
    ctx,
    [
      [x - s * 0.4, y + s * 0.1],
      [x - s * 0.22, y - s * 1.35],
      [x + s * 0.22, y - s * 1.35],
      [x + s * 0.4, y + s * 0.1],
    ],
    '#0d0820',
  );
  ctx.beginPath();
  ctx.arc(x, y - s * 1.55, s * 0.24, 0, turn);
  ctx.fill();
  ctx.fillRect(x - s * 0.2, y, s * 0.13, s * 0.5);
  ctx.fillRect(x + s * 0.08, y, s * 0.13, s * 0.5);
  ctx.fillRect(x + s * 0.28, y - s * 2.3, s * 0.06, s * 1.6);
  ctx.fillStyle = colour;
  ctx.beginPath();
  // The upper half circle runs left to right, then four small arcs lead back along the lower edge.
  // Each is 0.525 `s` wide, together 2.1 `s`, the width of the canopy, and they curve upwards to
  // give it scallops.
  ctx.arc(x + s * 0.1, y - s * 1.85, s * 1.05, Math.PI, 0);
  for (let i = 0; i < 4; i++)
    ctx.arc(x + s * (0.89 - i * 0.525), y - s * 1.85, s * 0.2625, 0, Math.PI, true);
  ctx.fill();
}

function fish(ctx, x, y, s, colour, way = 1) {
  ctx.save();
  ctx.translate(x, y);
  // The fish is drawn facing right, and a `way` of -1 mirrors it, eye and tail included.
  ctx.scale(way, 1);
  ctx.fillStyle = colour;
  ctx.beginPath();
  ctx.ellipse(0, 0, s, s * 0.48, 0, 0, turn);
  ctx.fill();
  polygon(
    ctx,
    [
      [-s * 0.8, 0],
      [-s * 1.5, -s * 0.45],
      [-s * 1.35, 0],
      [-s * 1.5, s * 0.45],
    ],
    colour,
  );
  ctx.fillStyle = '#ffffff';
  ctx.beginPath();
  ctx.arc(s * 0.55, -s * 0.1, s * 0.14, 0, turn);
  ctx.fill();
  ctx.fillStyle = '#14102a';
  ctx.beginPath();
  ctx.arc(s * 0.59, -s * 0.1, s * 0.08, 0, turn);
  ctx.fill();
  ctx.restore();
}

export function deep(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const unit = Math.min(w, h);
  ctx.fillStyle = verticalGradient(ctx, 0, h, o.water);
  ctx.fillRect(0, 0, w, h);
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  for (let i = 0; i < 9; i++) {
    // Rays sway by a fiftieth of the width. Adding `i` to the angle keeps them out of step.
    const x = w * (rnd() * 1.3 - 0.1) + Math.sin(t * turn + i) * w * 0.02;
    const wide = w * (0.04 + rnd() * 0.1);
    const ray = ctx.createLinearGradient(0, 0, 0, h * 0.85);
    ray.addColorStop(0, alpha(o.ray, 0.22 + rnd() * 0.12));
    ray.addColorStop(1, alpha(o.ray, 0));
    polygon(
      ctx,
      [
        [x, -5],
        [x + wide, -5],
        [x + wide * 1.2 - w * 0.26, h * 0.9],
        [x - wide - w * 0.26, h * 0.9],
      ],
      ray,
    );
  }
  ctx.restore();
  for (let layer = 0; layer < 4; layer++) {
    const depth = layer / 3;
    const colour = mix(o.far, o.near, depth);
    const line = noise(`${o.seed}bed${layer}`);
    // Gives the y of the sea floor at `x`. Plants use it too, so they stay attached to the ground.
    const bed = (x) =>
      h * lerp(0.68, 0.93, depth) - (line((x / w) * 4 + layer * 7, 4) - 0.45) * h * 0.24;
    ctx.beginPath();
    ctx.moveTo(0, h);
    for (let x = 0; x <= w + 3; x += 3) ctx.lineTo(x, bed(x));
    ctx.lineTo(w, h);
    ctx.fillStyle = colour;
    ctx.fill();
    for (let k = 0; k < 9; k++) {
      const x = rnd() * w;
      const tall = h * lerp(0.09, 0.3, depth) * (0.4 + rnd());
      const plant = pick(rnd, o.plants);
      ctx.strokeStyle = mix(colour, plant, 0.35 + depth * 0.45);
      ctx.lineWidth = unit * lerp(0.005, 0.013, depth);
      ctx.lineCap = 'round';
      // Half of the plants are a single stem that sways with `t`. The others are four shorter
      // stems that stand still.
      const stems = rnd() < 0.5 ? 1 : 4;
      for (let s = 0; s < stems; s++) {
        ctx.beginPath();
        ctx.moveTo(x + s * unit * 0.012, bed(x) + 8);
        for (let j = 0; j <= 8; j++) {
          const up = (j / 8) * tall * (stems > 1 ? 0.5 : 1);
          // `s - 1.5` gives -1.5, -0.5, 0.5 and 1.5, so the four stems fan out evenly, and further
          // the higher they reach.
          const lean =
            stems > 1 ? (s - 1.5) * up * 0.4 : Math.sin(j * 0.9 + t * turn + k) * unit * 0.014;
          ctx.lineTo(x + s * unit * 0.012 + lean, bed(x) - up);
        }
        ctx.stroke();
      }
    }
    for (let k = 0; k < 5; k++) {
      const way = rnd() < 0.5 ? 1 : -1;
      // One crossing per loop in the direction the fish faces. The 2 keeps the sum positive before
      // the remainder: 0.3 - 0.5 + 2 leaves 0.8. Positions run from -0.1 to 1.1 of the width, so
      // the jump back happens out of sight.
      const x = ((rnd() + t * way + 2) % 1) * w * 1.2 - w * 0.1;
      fish(
        ctx,
        x,
        h * (0.14 + rnd() * 0.5),
        unit * lerp(0.008, 0.03, depth) * (0.7 + rnd() * 0.5),
        mix(colour, pick(rnd, o.fish), 0.35 + depth * 0.6),
        way,
      );
    }
  }
  if (o.submarine)
    submarine(
      ctx,
      w * o.submarine[0],
      h * o.submarine[1] + Math.sin(t * turn) * h * 0.01,
      unit * 0.13,
      o.submarine[2],
    );
  for (let i = 0; i < 60; i++) {
    const x = rnd() * w;
    // Bubbles rise one or two whole heights per loop. As at most 2 is taken away, adding 3 keeps
    // the value positive.
    const y = ((rnd() - t * Math.ceil(rnd() * 2) + 3) % 1) * h;
    ctx.strokeStyle = 'rgba(220,250,255,0.5)';
    ctx.lineWidth = Math.max(1, unit / 800);
    ctx.beginPath();
    ctx.arc(x, y, unit * (0.002 + rnd() * 0.008), 0, turn);
    ctx.stroke();
  }
  finish(ctx, w, h, o.seed, { grain: o.grain ?? 6 });
}

/**
 * The beam is painted first in additive mode. After the restore, tower and periscope follow, then
 * the hull, which covers their lower ends.
 */
function submarine(ctx, x, y, s, colour) {
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  const beam = ctx.createLinearGradient(x + s, 0, x + s * 4.5, 0);
  beam.addColorStop(0, 'rgba(255,240,170,0.6)');
  beam.addColorStop(1, 'rgba(255,240,170,0)');
  polygon(
    ctx,
    [
      [x + s * 1.05, y],
      [x + s * 4.5, y - s * 0.8],
      [x + s * 4.5, y + s * 1.5],
      [x + s * 1.05, y + s * 0.2],
    ],
    beam,
  );
  ctx.restore();
  ctx.fillStyle = mix(colour, '#201030', 0.3);
  ctx.fillRect(x - s * 0.35, y - s * 0.95, s * 0.7, s * 0.5);
  ctx.fillRect(x + s * 0.05, y - s * 1.3, s * 0.08, s * 0.4);
  ctx.fillRect(x + s * 0.05, y - s * 1.34, s * 0.28, s * 0.1);
  ctx.fillStyle = verticalGradient(ctx, y - s * 0.6, y + s * 0.7, [
    mix(colour, '#ffffff', 0.35),
    colour,
    mix(colour, '#201030', 0.5),
  ]);
  ctx.beginPath();
  ctx.ellipse(x, y, s * 1.2, s * 0.62, 0, 0, turn);
  ctx.fill();
  polygon(
    ctx,
    [
      [x - s * 1.05, y],
      [x - s * 1.6, y - s * 0.5],
      [x - s * 1.6, y + s * 0.5],
    ],
    mix(colour, '#201030', 0.35),
  );
  for (const dx of [-0.55, 0, 0.55]) {
    ctx.fillStyle = '#3a2a4a';
    ctx.beginPath();
    ctx.arc(x + s * dx, y - s * 0.04, s * 0.23, 0, turn);
    ctx.fill();
    ctx.fillStyle = '#ffe9a0';
    ctx.beginPath();
    ctx.arc(x + s * dx, y - s * 0.04, s * 0.16, 0, turn);
    ctx.fill();
  }
  glow(ctx, x, y, s * 1.8, '#ffe9a0', 0.25);
}

export function forest(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const unit = Math.min(w, h);
  ctx.fillStyle = verticalGradient(ctx, 0, h, o.air);
  ctx.fillRect(0, 0, w, h);
  glow(ctx, w * 0.5, h * 0.38, unit * 0.95, o.light, 0.75);
  for (let layer = 0; layer < 5; layer++) {
    const depth = layer / 4;
    const colour = mix(o.far, o.near, depth ** 0.8);
    // Trunks grow fewer towards the front: a picture of 1600 by 900 has 23 in the farthest layer
    // and 5 in the nearest.
    const trunks = Math.round(lerp(13, 3, depth) * (w / unit));
    for (let k = 0; k < trunks; k++) {
      let x = (k + 0.15 + rnd() * 0.7) * (w / trunks);
      // The nearest trunks stand at the edges, even ones left and odd ones right, and leave the
      // middle open. The position above is still drawn first, so its random number is used up
      // either way.
      if (layer === 4) x = k % 2 ? w * (0.93 + rnd() * 0.1) : w * (rnd() * 0.08 - 0.02);
      const wide = unit * lerp(0.014, 0.13, depth ** 1.4) * (0.7 + rnd() * 0.6);
      const foot = h * lerp(0.66, 0.98, depth);
      ctx.fillStyle = colour;
      ctx.beginPath();
      // One outline from the flared foot up to the top edge of the picture and down again, so no
      // treetops are needed.
      ctx.moveTo(x - wide * 1.1, foot + wide * 0.3);
      ctx.quadraticCurveTo(x - wide * 0.45, foot - wide, x - wide * 0.42, 0);
      ctx.lineTo(x + wide * 0.42, 0);
      ctx.quadraticCurveTo(x + wide * 0.45, foot - wide, x + wide * 1.1, foot + wide * 0.3);
      ctx.fill();
      for (let b = 0; b < 3; b++) {
        const y = h * (0.08 + rnd() * 0.4);
        const way = rnd() < 0.5 ? -1 : 1;
        ctx.strokeStyle = colour;
        ctx.lineWidth = wide * 0.16;
        ctx.beginPath();
        ctx.moveTo(x, y);
        ctx.quadraticCurveTo(
          x + way * wide * 2,
          y - wide * 0.4,
          x + way * wide * 3.2,
          y - wide * 1.7,
        );
        ctx.stroke();
      }
    }
    const floor = noise(`${o.seed}floor${layer}`);
    ctx.beginPath();
    ctx.moveTo(0, h);
    for (let x = 0; x <= w + 3; x += 3) {
      // The two nearest floors get tufts. The absolute value turns the wave into bumps that point
      // upwards, and noise in the angle makes them uneven.
      const tuft = layer > 2 ? Math.abs(Math.sin(x * 0.23 + floor(x / 9) * 9)) * h * 0.012 : 0;
      ctx.lineTo(
        x,
        h * lerp(0.65, 0.95, depth) - floor((x / w) * 3 + layer * 5, 3) * h * 0.07 - tuft,
      );
    }
    ctx.lineTo(w, h);
    ctx.fillStyle = mix(colour, o.moss, 0.28);
    ctx.fill();
    // A veil of light over each finished layer pushes it back. The front layer gets none.
    if (layer < 4) {
      const air = ctx.createLinearGradient(0, h * 0.3, 0, h * 0.8);
      air.addColorStop(0, alpha(o.light, 0));
      air.addColorStop(1, alpha(o.light, 0.16 * (1 - depth)));
      ctx.fillStyle = air;
      ctx.fillRect(0, h * 0.3, w, h * 0.7);
    }
    // Mushrooms stand on the fourth floor and are painted before the last layer, whose trunks and
    // ground may cover them.
    if (layer === 3)
      for (const m of o.mushrooms ?? []) shroom(ctx, w * m[0], h * m[1], unit * m[2], m[3]);
  }
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  for (let i = 0; i < 6; i++) {
    const x = w * (0.2 + rnd() * 0.8);
    const ray = ctx.createLinearGradient(0, 0, 0, h * 0.8);
    ray.addColorStop(0, alpha(o.light, 0.2));
    ray.addColorStop(1, alpha(o.light, 0));
    polygon(
      ctx,
      [
        [x, 0],
        [x + w * 0.07, 0],
        [x - w * 0.16, h * 0.85],
        [x - w * 0.36, h * 0.85],
      ],
      ray,
    );
  }
  ctx.restore();
  for (let i = 0; i < 46; i++) {
    // Runs from -0.1 to 1, so it is negative for a short part of the loop. That is why it passes
    // through `clamp` before it becomes a brightness.
    const pulse = 0.45 + 0.55 * Math.sin((t + rnd()) * turn);
    const x = rnd() * w + Math.sin((t + rnd()) * turn) * unit * 0.012;
    glow(
      ctx,
      x,
      h * (0.2 + rnd() * 0.75),
      unit * (0.008 + rnd() * 0.02),
      o.spark,
      0.9 * clamp(pulse, 0.1),
    );
  }
  finish(ctx, w, h, o.seed, { grain: o.grain ?? 6, vignette: 0.38 });
}

function shroom(ctx, x, y, s, colour) {
  glow(ctx, x, y - s * 0.7, s * 2.6, colour, 0.6);
  ctx.fillStyle = '#f7ead6';
  ctx.beginPath();
  ctx.roundRect(x - s * 0.17, y - s * 0.7, s * 0.34, s * 0.85, s * 0.14);
  ctx.fill();
  // The cap is the upper half of an ellipse that begins 0.62 `s` above `y`, a little below the top
  // of the stem, and so hides the joint.
  ctx.fillStyle = verticalGradient(ctx, y - s * 1.4, y - s * 0.55, [
    mix(colour, '#ffffff', 0.4),
    colour,
  ]);
  ctx.beginPath();
  ctx.ellipse(x, y - s * 0.62, s * 0.8, s * 0.72, 0, Math.PI, 0);
  ctx.fill();
  ctx.fillStyle = alpha('#ffffff', 0.85);
  for (const [dx, dy, r] of [
    [-0.42, -0.85, 0.1],
    [0.02, -1.1, 0.13],
    [0.4, -0.82, 0.09],
  ]) {
    ctx.beginPath();
    ctx.ellipse(x + s * dx, y + s * dy, s * r, s * r * 0.75, 0, 0, turn);
    ctx.fill();
  }
}

export function racer(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const horizon = h * 0.52;
  const unit = Math.min(w, h);
  ctx.fillStyle = verticalGradient(ctx, 0, horizon, o.sky);
  ctx.fillRect(0, 0, w, h);
  for (let i = 0; i < 160; i++) {
    ctx.fillStyle = `rgba(255,255,255,${rnd() * 0.8})`;
    ctx.fillRect(rnd() * w, rnd() * horizon * 0.7, unit / 500, unit / 500);
  }
  const r = unit * 0.25;
  // The sun's centre lies 0.42 radii above the horizon. The part below is covered later by the
  // ground.
  const sunY = horizon - r * 0.42;
  glow(ctx, w / 2, sunY, r * 2.6, o.sun[1], 0.55);
  ctx.save();
  ctx.beginPath();
  ctx.arc(w / 2, sunY, r, 0, turn);
  ctx.clip();
  ctx.fillStyle = verticalGradient(ctx, sunY - r, sunY + r, o.sun);
  ctx.fillRect(0, 0, w, horizon);
  // Seven bars in the colour at the end of the sky cut the sun into stripes. They grow from 0.016
  // to 0.112 radii at a spacing of 0.13, so a strip of sun remains between them. The clip keeps
  // them inside the disc.
  for (let i = 0; i < 7; i++) {
    const y = sunY - r * 0.1 + i * r * 0.13;
    ctx.fillStyle = [o.sky.at(-1)].flat().at(-1);
    ctx.fillRect(0, y, w, r * 0.016 * (i + 1));
  }
  ctx.restore();
  const line = noise(o.seed);
  for (const [k, colour] of [
    [0.16, o.far],
    [0.09, o.near],
  ]) {
    ctx.beginPath();
    ctx.moveTo(0, horizon + 2);
    for (let x = 0; x <= w; x += 3) {
      // Flattens the mountains in the middle so that the sun stays visible: 0 at the centre, 0.26
      // at 0.6 of the width and full height from about 0.885.
      const away = clamp(Math.abs(x / w - 0.5) * 2.6);
      ctx.lineTo(x, horizon - line((x / w) * 9 + k * 50, 4) * h * k * away * 1.7);
    }
    ctx.lineTo(w, horizon + 2);
    ctx.fillStyle = colour;
    ctx.fill();
  }
  ctx.fillStyle = verticalGradient(ctx, horizon, h, [o.near, mix(o.near, '#000000', 0.55)]);
  ctx.fillRect(0, horizon, w, h - horizon);
  ctx.strokeStyle = o.grid;
  ctx.shadowColor = o.grid;
  ctx.shadowBlur = unit * 0.012;
  for (let i = 0; i < 22; i++) {
    // In one loop each line moves four places on, to where another line began, so the grid
    // repeats. The step per loop has to stay a whole number.
    const z = ((i + t * 4) % 22) / 22;
    // The cube imitates perspective: halfway through its run a line has covered just an eighth of
    // the way, then it speeds up towards the viewer.
    const y = horizon + (h - horizon) * z ** 3;
    // Lines start invisible at the horizon, so their wrap from the bottom edge back to the top
    // does not show.
    ctx.globalAlpha = clamp(z * 1.6);
    ctx.lineWidth = Math.max(1, unit * 0.004 * z);
    ctx.beginPath();
    ctx.moveTo(0, y);
    ctx.lineTo(w, y);
    ctx.stroke();
  }
  for (let i = -14; i <= 14; i++) {
    ctx.globalAlpha = 0.75;
    ctx.lineWidth = Math.max(1, unit * 0.0022);
    ctx.beginPath();
    // Lines lie 0.018 of the width apart at the horizon and 0.24 at the bottom, which makes them
    // fan out from the centre.
    ctx.moveTo(w / 2 + i * w * 0.018, horizon);
    ctx.lineTo(w / 2 + i * w * 0.24, h);
    ctx.stroke();
  }
  // Alpha and blur were set for the grid and must be cleared here, as `cart` does not set them
  // itself.
  ctx.globalAlpha = 1;
  ctx.shadowBlur = 0;
  cart(ctx, w / 2 + Math.sin(t * turn) * w * 0.02, h * 0.84, unit * 0.16, o);
  finish(ctx, w, h, o.seed, { grain: o.grain ?? 6 });
}

function cart(ctx, x, y, s, o) {
  glow(ctx, x, y + s * 0.6, s * 2, o.grid, 0.5);
  ctx.fillStyle = '#120a24';
  // The wheels come first, and the box then covers their inner edges.
  for (const side of [-1, 1]) {
    roundRect(ctx, x + side * s * 1.02 - s * 0.22, y - s * 0.05, s * 0.44, s * 0.8, s * 0.1);
    ctx.fill();
  }
  ctx.fillStyle = '#a8683f';
  roundRect(ctx, x - s, y - s * 0.35, s * 2, s * 0.8, s * 0.08);
  ctx.fill();
  ctx.fillStyle = '#7a4628';
  for (let i = 0; i < 3; i++) ctx.fillRect(x - s, y - s * 0.14 + i * s * 0.2, s * 2, s * 0.035);
  // A fixed seed gives the same straw in every frame, so the load moves with the cart instead of
  // shimmering.
  const rnd = random('hay');
  ctx.fillStyle = '#e0a53a';
  ctx.beginPath();
  ctx.ellipse(x, y - s * 0.33, s * 0.95, s * 0.5, 0, Math.PI, 0);
  ctx.fill();
  for (let i = 0; i < 150; i++) {
    ctx.strokeStyle = pick(rnd, ['#ffd75c', '#e8a93a', '#fff0a0']);
    ctx.lineWidth = s * 0.035;
    const hx = x + (rnd() - 0.5) * s * 1.9;
    // Straw lies under a curve that follows the mound: up to 0.85 `s` high in the middle, and
    // barely above 0.35 `s` at the sides.
    const hy = y - s * (0.35 + rnd() * 0.5 * (1 - (Math.abs(hx - x) / s) ** 2));
    ctx.beginPath();
    ctx.moveTo(hx, hy);
    ctx.lineTo(hx + (rnd() - 0.5) * s * 0.5, hy - rnd() * s * 0.2);
    ctx.stroke();
  }
  for (const side of [-1, 1]) {
    ctx.fillStyle = '#ff3d6e';
    ctx.fillRect(x + side * s * 0.72 - s * 0.14, y + s * 0.22, s * 0.28, s * 0.11);
    glow(ctx, x + side * s * 0.72, y + s * 0.27, s * 0.7, '#ff3d6e', 0.8);
  }
}
