/*
 * Three scene painters, dungeon, farm and platformer, lay out a grid of 16-pixel tiles, paint it
 * cell by cell, add sprites and finish with the same hearts and score. Each starts one random
 * stream from o.seed and takes its choices from it in drawing order, so adding, removing or
 * reordering a draw changes what comes after it. The time t only shifts positions and light sizes
 * and never decides how many draws are made, which keeps the layout the same from frame to frame.
 * The wrapper at the end runs a painter on a small canvas and draws the enlarged result on the
 * real one.
 */
import {
  alpha,
  canvas,
  enlarge,
  glow,
  mix,
  noise,
  noise2,
  pick,
  random,
  verticalGradient,
} from '../kit.js';
import { sprite } from '../sprites.js';

// Scenes as a game of small tiles would show them: drawn at one pixel per pixel, enlarged at the end.

const TILE = 16;

function speckle(ctx, x, y, colours, rnd, amount = 7) {
  ctx.fillStyle = colours[0];
  ctx.fillRect(x, y, TILE, TILE);
  for (let i = 0; i < amount; i++) {
    ctx.fillStyle = pick(rnd, colours);
    // The offset is at most 14 and the width at most 2, so a speck never leaves its tile.
    ctx.fillRect(x + Math.floor(rnd() * 15), y + Math.floor(rnd() * 15), rnd() < 0.4 ? 2 : 1, 1);
  }
}

function hud(ctx, w, o) {
  for (let i = 0; i < 4; i++) {
    ctx.globalAlpha = i === 3 ? 0.35 : 1;
    ctx.drawImage(sprite('heart'), 5 + i * 13, 4, 13, 13);
    ctx.globalAlpha = 1;
  }
  ctx.font = '8px Press';
  ctx.textBaseline = 'top';
  ctx.textAlign = 'right';
  ctx.fillStyle = '#1b1230';
  // The dark copy lies one pixel right and below, and must come first so that the white text
  // covers it.
  ctx.fillText(o.score, w - 5, 9);
  ctx.fillStyle = '#ffffff';
  ctx.fillText(o.score, w - 6, 8);
}

function stamp(ctx, name, x, y, options) {
  ctx.fillStyle = 'rgba(10,4,30,0.35)';
  ctx.beginPath();
  // An end angle of 7 is more than a full turn (about 6.28), so the ellipse closes; the circles
  // further down use the same shortcut.
  ctx.ellipse(x + 8, y + 15, 6, 2, 0, 0, 7);
  ctx.fill();
  ctx.drawImage(sprite(name, options), Math.round(x), Math.round(y));
}

export function dungeon(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const columns = Math.ceil(w / TILE);
  const rows = Math.ceil(h / TILE);
  // Indexed row first, as solid[y][x]; everything starts as rock and rooms and corridors are
  // carved out of it.
  const solid = Array.from({ length: rows }, () => Array(columns).fill(true));
  const rooms = [];
  // A 30 by 20 grid gives 600 / 34 = 17.6, hence 18 rooms; small grids still get nine. Rooms may
  // overlap.
  for (let i = 0; i < Math.max(9, (columns * rows) / 34); i++) {
    const rw = 3 + Math.floor(rnd() * 4);
    const rh = 3 + Math.floor(rnd() * 3);
    const x = 1 + Math.floor(rnd() * Math.max(1, columns - rw - 2));
    // The top two rows stay solid, leaving space for a wall face above the highest room. The grid
    // needs at least seven rows, because a room five high at y = 2 carves row 6.
    const y = 2 + Math.floor(rnd() * Math.max(1, rows - rh - 3));
    rooms.push([x + (rw >> 1), y + (rh >> 1)]);
    for (let b = y; b < y + rh; b++) for (let a = x; a < x + rw; a++) solid[b][a] = false;
  }
  // slice(1) shifts the index, so rooms[i] is the room before this one. The corridor follows the
  // old room's row, then the new room's column: from (4,3) to (9,7) it opens columns 4 to 9 of row
  // 3, then rows 3 to 7 of column 9. Every room is therefore reachable.
  rooms.slice(1).forEach(([x1, y1], i) => {
    const [x0, y0] = rooms[i];
    for (let x = Math.min(x0, x1); x <= Math.max(x0, x1); x++) solid[y0][x] = false;
    for (let y = Math.min(y0, y1); y <= Math.max(y0, y1); y++) solid[y][x1] = false;
  });
  ctx.fillStyle = o.dark;
  ctx.fillRect(0, 0, w, h);
  const free = [];
  for (let y = 0; y < rows; y++) {
    for (let x = 0; x < columns; x++) {
      if (solid[y][x]) {
        // Only rock with open floor directly below shows a brick face. The second test rules out
        // the bottom row, where the missing row below would otherwise count as open.
        if (!solid[y + 1]?.[x] && solid[y + 1]) wall(ctx, x * TILE, y * TILE, o, rnd);
        else {
          ctx.fillStyle = rnd() < 0.12 ? mix(o.dark, o.brick, 0.16) : o.dark;
          ctx.fillRect(x * TILE, y * TILE, TILE, TILE);
        }
        continue;
      }
      speckle(
        ctx,
        x * TILE,
        y * TILE,
        [o.floor, mix(o.floor, '#000000', 0.16), mix(o.floor, '#ffffff', 0.08)],
        rnd,
      );
      ctx.fillStyle = mix(o.floor, '#000000', 0.2);
      ctx.fillRect(x * TILE, y * TILE + 15, TILE, 1);
      ctx.fillRect(x * TILE + 15, y * TILE, 1, TILE);
      free.push([x, y]);
    }
  }
  const lights = [];
  for (const name of o.things) {
    // Splicing the tile out keeps two things from sharing it; once no free tile is left, the thing
    // goes to [1, 1].
    const [x, y] = free.splice(Math.floor(rnd() * free.length), 1)[0] ?? [1, 1];
    const hop = ['slime', 'ghost', 'frog', 'bee'].includes(name)
      ? Math.round(Math.abs(Math.sin((t + rnd()) * Math.PI * 2)) * 3)
      : 0;
    stamp(ctx, name, x * TILE, y * TILE - hop, {
      hue: name === 'slime' ? Math.floor(rnd() * 4) * 80 : 0,
    });
    if (['flame', 'hero', 'chest', 'potion'].includes(name))
      lights.push([x * TILE + 8, y * TILE + 8, name === 'hero' ? 74 : 46]);
  }
  // The darkness needs its own canvas, since destination-out erases whatever is already there and
  // would cut holes in the tiles if used on ctx.
  const shade = canvas(w, h);
  const cover = shade.getContext('2d');
  cover.fillStyle = alpha(o.shadow ?? '#0a0420', 0.5);
  cover.fillRect(0, 0, w, h);
  cover.globalCompositeOperation = 'destination-out';
  for (const [x, y, r] of lights) {
    // The radius swings by 4 percent, so 46 runs from about 44.2 to 47.8; adding x keeps the
    // lights from pulsing in step.
    const wide = r * (1 + 0.04 * Math.sin(t * Math.PI * 4 + x));
    const hole = cover.createRadialGradient(x, y, wide * 0.25, x, y, wide);
    hole.addColorStop(0, 'rgba(0,0,0,1)');
    hole.addColorStop(1, 'rgba(0,0,0,0)');
    cover.fillStyle = hole;
    cover.fillRect(x - wide, y - wide, wide * 2, wide * 2);
  }
  ctx.drawImage(shade, 0, 0);
  for (const [x, y, r] of lights) glow(ctx, x, y, r * 0.9, '#ffb347', 0.2);
  hud(ctx, w, o);
}

function wall(ctx, x, y, o, rnd) {
  ctx.fillStyle = mix(o.brick, '#000000', 0.35);
  ctx.fillRect(x, y, TILE, TILE);
  for (let row = 0; row < 3; row++) {
    for (let k = -1; k < 2; k++) {
      ctx.fillStyle = mix(o.brick, '#ffffff', rnd() * 0.14);
      // Odd rows shift by half a brick and are clipped to the tile: row 1 gives widths of 3, 7 and
      // 4. In even rows the brick for k = -1 falls outside and is skipped, though its random draw
      // is still made.
      const left = Math.max(x, x + k * 8 + (row % 2 ? 4 : 0));
      const right = Math.min(x + TILE, x + k * 8 + (row % 2 ? 4 : 0) + 7);
      if (right > left) ctx.fillRect(left, y + 1 + row * 5, right - left, 4);
    }
  }
  ctx.fillStyle = mix(o.brick, '#ffffff', 0.35);
  ctx.fillRect(x, y, TILE, 1);
}

export function farm(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const columns = Math.ceil(w / TILE);
  const rows = Math.ceil(h / TILE);
  const field = noise2(o.seed);
  // Depends on the coordinates alone and draws nothing from rnd, so the water code can ask about
  // neighbours, even beyond the grid. The order of tests sets priority: water, path, crop, grass.
  const kind = (x, y) => {
    const wet = field(x * 0.19, y * 0.19, 3);
    if (wet < 0.3) return 'water';
    if (Math.abs(x - columns / 2 - Math.sin(y * 0.5) * 1.5) < 0.9) return 'path';
    // The first term is a multiple of 3, so the test on bed depends only on y: crops can grow in
    // rows 1 to 4, 16 to 19 and so on, with every fifth column left free.
    const bed = Math.floor(x / 5) * 3 + Math.floor(y / 5);
    if (x % 5 && y % 5 && bed % 3 === 0 && wet > 0.42) return 'crop';
    return 'grass';
  };
  const crops = ['#ff9a3d', '#e8455a', '#c78bff', '#ffdf5c'];
  // Trees wait until all tiles are painted, because their crowns reach past their own tile and
  // later tiles would cut them off.
  const later = [];
  for (let y = 0; y < rows; y++) {
    for (let x = 0; x < columns; x++) {
      const px = x * TILE;
      const py = y * TILE;
      const here = kind(x, y);
      speckle(
        ctx,
        px,
        py,
        [o.grass, mix(o.grass, '#ffffff', 0.1), mix(o.grass, '#103a2a', 0.16)],
        rnd,
        10,
      );
      if (here === 'water') {
        ctx.fillStyle = o.water;
        ctx.fillRect(px, py, TILE, TILE);
        ctx.fillStyle = mix(o.water, '#ffffff', 0.4);
        // The ripple starts 0 to 7 pixels in and is 5 wide, so it stays inside the tile; at t = 1
        // it is back where it was at t = 0.
        const shift = Math.floor(t * 8 + x * 3) % 8;
        ctx.fillRect(px + shift, py + 4 + ((x * 5) % 7), 5, 1);
        for (const [dx, dy, rx, ry, rw, rh] of [
          [0, -1, 0, 0, 16, 3],
          [-1, 0, 0, 0, 2, 16],
          [1, 0, 14, 0, 2, 16],
        ]) {
          if (kind(x + dx, y + dy) === 'water') continue;
          ctx.fillStyle = dy ? '#c79a5f' : mix(o.water, '#ffffff', 0.5);
          ctx.fillRect(px + rx, py + ry, rw, rh);
        }
      } else if (here === 'path') {
        speckle(ctx, px, py, ['#e0bd82', '#cfa76a', '#eccf9b'], rnd, 12);
      } else if (here === 'crop') {
        speckle(ctx, px, py, ['#8a5a3c', '#774a30', '#9b6a48'], rnd, 9);
        ctx.fillStyle = '#6a4029';
        ctx.fillRect(px, py + 7, TILE, 1);
        ctx.fillRect(px, py + 15, TILE, 1);
        const colour = crops[(Math.floor(x / 5) + Math.floor(y / 5)) % crops.length];
        for (const dy of [1, 9]) {
          for (const dx of [2, 10]) {
            ctx.fillStyle = '#3f8a3a';
            ctx.fillRect(px + dx, py + dy, 5, 4);
            ctx.fillStyle = '#6cc04e';
            ctx.fillRect(px + dx + 1, py + dy - 1, 3, 2);
            ctx.fillStyle = colour;
            ctx.fillRect(px + dx + 1, py + dy + 1, 3, 3);
          }
        }
      } else if (rnd() < 0.13) later.push([px, py, rnd()]);
      else if (rnd() < 0.12) {
        ctx.fillStyle = pick(rnd, ['#ffffff', '#ffdf5c', '#ff8fc7', '#b0e0ff']);
        ctx.fillRect(px + 4, py + 5, 2, 2);
        ctx.fillRect(px + 10, py + 9, 2, 2);
      }
    }
  }
  for (const [x, y, luck] of later) {
    ctx.fillStyle = 'rgba(20,40,40,0.3)';
    ctx.beginPath();
    ctx.ellipse(x + 8, y + 14, 9, 4, 0, 0, 7);
    ctx.fill();
    ctx.fillStyle = '#6b3f2e';
    ctx.fillRect(x + 6, y + 6, 4, 9);
    for (const [dx, dy, r, shade] of [
      [8, 0, 10, 0],
      [6, -3, 7, 0.16],
      [5, -5, 3, 0.34],
    ]) {
      ctx.fillStyle = mix(luck < 0.25 ? '#e88fb4' : o.tree, '#ffffff', shade);
      ctx.beginPath();
      ctx.arc(x + dx, y + dy, r, 0, 7);
      ctx.fill();
    }
  }
  cottage(ctx, Math.round(w * 0.14), Math.round(h * (o.cottage ?? 0.3)), o.roof);
  for (const [name, fx, fy] of o.folk ?? [])
    stamp(ctx, name, w * fx, h * fy - Math.round(Math.abs(Math.sin(t * Math.PI * 4 + fx * 9)) * 2));
  hud(ctx, w, o);
}

function cottage(ctx, x, y, roof) {
  ctx.fillStyle = 'rgba(20,40,40,0.3)';
  ctx.fillRect(x + 3, y + 20, 58, 30);
  ctx.fillStyle = '#f4dfc0';
  ctx.fillRect(x + 4, y + 20, 48, 26);
  ctx.fillStyle = '#d9b98f';
  ctx.fillRect(x + 4, y + 42, 48, 4);
  // The roof widens by a pixel on each side every four rows, from 56 wide to 67 at the last, and
  // overlaps the top of the walls painted before it.
  for (let i = 0; i < 24; i++) {
    ctx.fillStyle = mix(roof, i % 4 === 0 ? '#2a0f2a' : '#ffffff', i % 4 === 0 ? 0.3 : 0.08);
    ctx.fillRect(x - (i >> 2), y + i, 56 + (i >> 1), 1);
  }
  ctx.fillStyle = '#7a4630';
  ctx.fillRect(x + 22, y + 30, 11, 16);
  for (const dx of [9, 38]) {
    ctx.fillStyle = '#7a4630';
    ctx.fillRect(x + dx - 1, y + 27, 11, 10);
    ctx.fillStyle = '#ffe27a';
    ctx.fillRect(x + dx, y + 28, 9, 8);
    ctx.fillStyle = '#7a4630';
    ctx.fillRect(x + dx + 4, y + 28, 1, 8);
  }
}

export function platformer(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  const line = noise(o.seed);
  ctx.fillStyle = verticalGradient(ctx, 0, h, o.sky);
  ctx.fillRect(0, 0, w, h);
  for (let i = 0; i < 7; i++) {
    // Clouds travel from -30 to w + 30, far enough out that the jump back happens out of sight.
    const x = ((rnd() + t) % 1) * (w + 60) - 30;
    const y = h * (0.1 + rnd() * 0.34);
    ctx.fillStyle = alpha('#ffffff', 0.85);
    for (const [dx, dy, r] of [
      [0, 0, 7],
      [9, 2, 6],
      [-9, 2, 5],
      [17, 4, 3],
    ]) {
      ctx.beginPath();
      ctx.arc(Math.round(x + dx), Math.round(y + dy), r, 0, 7);
      ctx.fill();
    }
  }
  for (const [k, base, colour] of [
    [1, 0.62, o.far],
    [2, 0.74, o.middle],
  ]) {
    ctx.fillStyle = colour;
    for (let x = 0; x < w; x++) {
      const y = Math.round(h * base - line(x / 46 + k * 20, 3) * h * 0.25);
      ctx.fillRect(x, y, 1, h - y);
    }
  }
  const rows = Math.ceil(h / TILE);
  // Holds the top ground row of each column, with the value rows meaning a gap; platforms and folk
  // read it afterwards.
  const ground = [];
  let level = rows - 3;
  for (let x = 0; x * TILE < w; x++) {
    // The height changes by at most one row every third column and stays between rows - 5 and rows
    // - 2.
    if (x % 3 === 0 && x > 2)
      level = Math.min(rows - 2, Math.max(rows - 5, level + pick(rnd, [-1, 0, 1])));
    const gap = x > 4 && rnd() < 0.07;
    ground.push(gap ? rows : level);
    if (gap) continue;
    for (let y = level; y < rows; y++) {
      speckle(
        ctx,
        x * TILE,
        y * TILE,
        [o.soil, mix(o.soil, '#000000', 0.18), mix(o.soil, '#ffffff', 0.14)],
        rnd,
        8,
      );
      if (y > level) continue;
      ctx.fillStyle = o.turf;
      ctx.fillRect(x * TILE, y * TILE, TILE, 5);
      for (let i = 0; i < TILE; i += 2)
        ctx.fillRect(x * TILE + i, y * TILE + 4, 1, 1 + Math.floor(rnd() * 4));
      ctx.fillStyle = mix(o.turf, '#ffffff', 0.35);
      ctx.fillRect(x * TILE, y * TILE, TILE, 1);
    }
  }
  for (let i = 0; i < 3; i++) {
    const x = Math.floor((0.2 + i * 0.27) * (w / TILE));
    // With 12 rows and ground at 9, the outer platforms sit at row 8 - 3 = 5 and the middle one a
    // row higher; the lower bound of 3 keeps them clear of the hearts.
    const y = Math.max(3, Math.min(rows - 4, ground[x] ?? rows) - 3 - (i % 2));
    for (let k = 0; k < 3; k++) {
      ctx.fillStyle = mix(o.soil, '#ffffff', 0.25);
      ctx.fillRect((x + k) * TILE, y * TILE, TILE, 7);
      ctx.fillStyle = o.turf;
      ctx.fillRect((x + k) * TILE, y * TILE, TILE, 3);
      ctx.drawImage(
        sprite('star'),
        (x + k) * TILE + 3,
        y * TILE - 15 + Math.round(Math.sin(t * Math.PI * 2 + k) * 2),
        10,
        10,
      );
    }
  }
  for (const [name, fx, lift = 0] of o.folk) {
    const x = Math.floor(fx * (w / TILE));
    const hop = Math.round(Math.abs(Math.sin((t + fx) * Math.PI * 2)) * (lift || 2));
    // Over a gap the sprite stands on the bottom edge of the picture.
    ctx.drawImage(sprite(name), x * TILE, ((ground[x] ?? rows) - 1) * TILE - hop);
  }
  hud(ctx, w, o);
}

/** Draws with a tile painter into a picture of the wanted size. */
export function tiled(painter, cell) {
  return (ctx, w, h, o, t) => {
    // Rounding up makes the picture spill over the edge instead of leaving a bare strip: 100 wide
    // with cells of 3 gives 34 small pixels, or 102.
    const small = canvas(Math.ceil(w / cell), Math.ceil(h / cell));
    painter(small.getContext('2d'), small.width, small.height, o, t);
    ctx.drawImage(enlarge(small, cell), 0, 0);
  };
}
