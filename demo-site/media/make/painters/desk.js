/*
 * Paints flat, layered pictures onto a context that the caller supplies, steered by an options
 * object. Sizes are largely multiples of a unit taken from the picture's own width or height, so a
 * layout keeps its proportions at other resolutions. Nothing is kept between calls: a seed fixes
 * the random parts, and t moves the parts that are animated. Later strokes cover earlier ones, so
 * the order of the steps is the order of depth.
 */
import {
  alpha,
  canvas,
  glow,
  mix,
  noise,
  pick,
  polygon,
  random,
  roundRect,
  verticalGradient,
} from '../kit.js';
import { label } from '../lettering.js';
import { sprite } from '../sprites.js';

// Pictures that makers post from their desks: an engine's window, pages of a notebook, a sheet of
// sprites.

export function editor(ctx, w, h, o, t = 0) {
  const rnd = random(o.seed);
  // One unit is a hundredth of the shorter side: 10 pixels in a 1600 by 1000 picture.
  const u = Math.min(w, h) / 100;
  ctx.fillStyle = '#1d1b2a';
  ctx.fillRect(0, 0, w, h);
  ctx.fillStyle = '#2a2740';
  ctx.fillRect(0, 0, w, u * 5);
  for (const [i, colour] of ['#ff5f6f', '#ffc44d', '#6cd07a'].entries()) {
    ctx.fillStyle = colour;
    ctx.beginPath();
    // An end angle of 7 is more than a full turn of about 6.28, and the canvas stops at a full
    // circle.
    ctx.arc(u * (3 + i * 3), u * 2.5, u * 0.9, 0, 7);
    ctx.fill();
  }
  label(ctx, o.title, w / 2, u * 2.6, u * 2.1, '#b8b2d0', 'Fredoka');
  const tall = h > w;
  // A tall picture puts the stage across the top and the panels beneath it. A wide one leaves a
  // fifth of the width on the left for the tree and a quarter on the right for the properties.
  const stage = tall
    ? { x: u * 2, y: u * 7, w: w - u * 4, h: h * 0.5 }
    : { x: w * 0.2, y: u * 7, w: w * 0.55, h: h * 0.62 };
  // The scene paints on a canvas of its own, so its transforms and styles can't leak into the
  // window, and it is told the size that canvas really has.
  const scene = canvas(stage.w, stage.h);
  o.scene(scene.getContext('2d', { willReadFrequently: true }), scene.width, scene.height, t);
  ctx.save();
  roundRect(ctx, stage.x, stage.y, stage.w, stage.h, u);
  // The clip rounds the scene's corners and cuts off the last grid column where it runs past the
  // stage.
  ctx.clip();
  ctx.drawImage(scene, stage.x, stage.y);
  ctx.strokeStyle = 'rgba(255,255,255,0.13)';
  ctx.lineWidth = 1;
  for (let x = stage.x; x < stage.x + stage.w; x += u * 5)
    ctx.strokeRect(x, stage.y, u * 5, stage.h);
  ctx.restore();
  // The selected object's outline: on a stage of 1000 by 600 it starts 400 across and 252 down and
  // measures 200 by 156.
  const box = [stage.x + stage.w * 0.4, stage.y + stage.h * 0.42, stage.w * 0.2, stage.h * 0.26];
  ctx.strokeStyle = '#ffc44d';
  ctx.lineWidth = u * 0.35;
  ctx.strokeRect(...box);
  for (const [dx, dy] of [
    [0, 0],
    [1, 0],
    [0, 1],
    [1, 1],
  ]) {
    ctx.fillStyle = '#ffffff';
    // Each handle is 1.2 units wide and moved back by 0.6, which centres it on its corner.
    ctx.fillRect(box[0] + dx * box[2] - u * 0.6, box[1] + dy * box[3] - u * 0.6, u * 1.2, u * 1.2);
  }
  const panel = (x, y, pw, ph, name) => {
    ctx.fillStyle = '#262338';
    roundRect(ctx, x, y, pw, ph, u);
    ctx.fill();
    label(ctx, name, x + u * 2, y + u * 2.6, u * 2, '#8d86ad', 'Fredoka', 'left');
  };
  const rows = (x, y, items, pw) => {
    items.forEach(([text, colour, deep = 0], i) => {
      const top = y + i * u * 3.9;
      // The third row stands for the selected one. Its bar is painted before the icon and text so
      // that it lies behind them.
      if (i === 2) {
        ctx.fillStyle = '#45407a';
        roundRect(ctx, x - u, top - u * 1.7, pw, u * 3.5, u * 0.6);
        ctx.fill();
      }
      ctx.fillStyle = colour;
      // Each level of depth indents the icon by 2.2 units, and the text below moves by the same
      // amount.
      roundRect(ctx, x + deep * u * 2.2, top - u * 0.8, u * 1.6, u * 1.6, u * 0.4);
      ctx.fill();
      label(ctx, text, x + deep * u * 2.2 + u * 2.7, top, u * 2, '#dcd8ee', 'Fredoka', 'left');
    });
  };
  const bottom = stage.y + stage.h + u * 2;
  const tree = tall
    ? { x: u * 2, y: bottom, w: w * 0.42 - u * 3, h: h - bottom - u * 2 }
    : { x: u * 2, y: u * 7, w: w * 0.2 - u * 4, h: h - u * 9 };
  panel(tree.x, tree.y, tree.w, tree.h, 'Scene');
  rows(tree.x + u * 2, tree.y + u * 7, o.tree, tree.w - u * 2);
  const side = tall
    ? { x: w * 0.42, y: bottom, w: w * 0.58 - u * 2, h: (h - bottom) * 0.48 }
    : { x: w * 0.75 + u * 2, y: u * 7, w: w * 0.25 - u * 4, h: h - u * 9 };
  panel(side.x, side.y, side.w, side.h, 'Properties');
  o.values.forEach(([name, amount], i) => {
    const y = side.y + u * (7 + i * 4.4);
    // A row too close to the panel's lower edge is left out, so a long list is cut short rather
    // than spilling over.
    if (y > side.y + side.h - u * 2) return;
    label(ctx, name, side.x + u * 2, y, u * 1.9, '#dcd8ee', 'Fredoka', 'left');
    const from = side.x + side.w * 0.48;
    const wide = side.w * 0.44;
    ctx.fillStyle = '#1d1b2a';
    roundRect(ctx, from, y - u * 0.5, wide, u, u * 0.5);
    ctx.fill();
    // An amount above 1 turns the bar red while its length stays at the full track: 1.4 draws as
    // long as 1 does.
    ctx.fillStyle = amount > 1 ? '#ff5f6f' : '#7fe0c0';
    roundRect(ctx, from, y - u * 0.5, wide * Math.min(1, amount), u, u * 0.5);
    ctx.fill();
    ctx.fillStyle = '#ffffff';
    ctx.beginPath();
    ctx.arc(from + wide * Math.min(1, amount), y, u * 0.95, 0, 7);
    ctx.fill();
  });
  const log = tall
    ? { x: side.x, y: side.y + side.h + u * 2, w: side.w }
    : { x: stage.x, y: bottom, w: stage.w };
  // The log takes the height that is left, so it can only be worked out once its y is known.
  log.h = h - log.y - u * 2;
  panel(log.x, log.y, log.w, log.h, 'Output');
  o.log.forEach(([text, colour], i) => {
    ctx.save();
    ctx.beginPath();
    ctx.rect(log.x, log.y, log.w - u, log.h);
    // Long lines are cut one unit before the panel's right edge. A clip can only be lifted by
    // restore, hence the save and restore around each line.
    ctx.clip();
    label(
      ctx,
      text,
      log.x + u * 2,
      log.y + u * (6.8 + i * 3.2),
      u * 1.8,
      colour ?? '#a8a2c4',
      'DejaVu Sans Mono',
      'left',
    );
    ctx.restore();
  });
  rnd();
}

/**
 * Strokes a path as if by hand: every segment is cut into short steps and each step is pushed
 * aside by the noise function passed as line. The caller sets colour and width beforehand. The
 * same points and noise give the same stroke.
 */
function wobble(ctx, points, line, size) {
  ctx.beginPath();
  points.forEach(([x, y], i) => {
    // The first point is its own predecessor, so it yields a single step of no length, and that
    // first lineTo starts the path.
    const [px, py] = points[Math.max(0, i - 1)];
    // A segment 100 pixels long gets 7 steps, as 100 / 14 rounds to 7.
    const steps = Math.max(1, Math.round(Math.hypot(x - px, y - py) / 14));
    for (let k = 1; k <= steps; k++) {
      const a = px + ((x - px) * k) / steps;
      const b = py + ((y - py) * k) / steps;
      // The vertical shift reads the noise 40 further along, so the two shifts don't move in step.
      ctx.lineTo(a + (line(a * 0.05 + i) - 0.5) * size, b + (line(b * 0.05 + i + 40) - 0.5) * size);
    }
  });
  ctx.stroke();
}

export function notebook(ctx, w, h, o) {
  const rnd = random(o.seed);
  const line = noise(o.seed);
  const u = Math.min(w, h) / 100;
  ctx.fillStyle = verticalGradient(ctx, 0, h, ['#fbf6e9', '#f1e8d4']);
  ctx.fillRect(0, 0, w, h);
  ctx.strokeStyle = 'rgba(90,140,190,0.22)';
  ctx.lineWidth = 1;
  // Rectangles 0.01 wide serve as lines; their short ends lie 2 pixels outside the page.
  for (let x = u * 4; x < w; x += u * 4) ctx.strokeRect(x, -2, 0.01, h + 4);
  for (let y = u * 4; y < h; y += u * 4) ctx.strokeRect(-2, y, w + 4, 0.01);
  const ink = o.ink ?? '#2f3a6a';
  ctx.strokeStyle = ink;
  ctx.lineWidth = u * 0.55;
  ctx.lineJoin = 'round';
  ctx.lineCap = 'round';
  label(ctx, o.title, u * 8, u * 11, u * 8.5, ink, 'Caveat', 'left');
  // The underline's length is measured with the font that label has just set, so it must follow
  // the title directly.
  wobble(
    ctx,
    [
      [u * 8, u * 16.5],
      [u * 8 + ctx.measureText(o.title).width, u * 16],
    ],
    line,
    u,
  );

  // A level from the side: ground, ledges, a hero's way through it.
  const top = h * 0.3;
  const ground = [];
  let y = top + h * 0.24;
  for (let i = 0; i <= 9; i++) {
    const x = u * 7 + (i * (w - u * 14)) / 9;
    ground.push([x, y]);
    // The height changes at odd columns only, by up to 9 units either way. Pushing x before and
    // after the change makes an upright step there.
    if (i % 2) y += (rnd() - 0.5) * u * 18;
    ground.push([x, y]);
  }
  wobble(ctx, ground, line, u * 0.8);
  ctx.lineWidth = u * 0.25;
  for (const [x, gy] of ground)
    for (let k = 0; k < 4; k++)
      wobble(
        ctx,
        [
          [x + k * u * 2, gy + u],
          [x + k * u * 2 - u * 2, gy + u * 3.4],
        ],
        line,
        u * 0.3,
      );
  ctx.strokeStyle = '#e0526a';
  ctx.lineWidth = u * 0.45;
  ctx.setLineDash([u * 1.6, u * 1.4]);
  ctx.beginPath();
  // Going by twos visits the first point of each column, so the ten columns give nine hops. Each
  // one bends towards a point 13 units above the higher of its two ends.
  for (let i = 0; i < ground.length - 2; i += 2) {
    const [x0, y0] = ground[i];
    const [x1, y1] = ground[i + 2];
    ctx.moveTo(x0, y0 - u * 2);
    ctx.quadraticCurveTo((x0 + x1) / 2, Math.min(y0, y1) - u * 13, x1, y1 - u * 2);
  }
  ctx.stroke();
  // Without this the cup's ring further down would be dashed too.
  ctx.setLineDash([]);
  o.notes.forEach(([text, x, ny, colour = ink, size = 5]) => {
    ctx.save();
    ctx.translate(w * x, h * ny);
    // At most 0.04 radians either way, a little over 2 degrees.
    ctx.rotate((rnd() - 0.5) * 0.08);
    label(ctx, text, 0, 0, u * size, colour, 'Caveat', 'left');
    ctx.restore();
  });
  ctx.imageSmoothingEnabled = false;
  o.stuck.forEach(([name, x, sy, size = 15]) => {
    ctx.save();
    ctx.translate(w * x, h * sy);
    ctx.rotate((rnd() - 0.5) * 0.24);
    ctx.shadowColor = 'rgba(60,40,30,0.35)';
    ctx.shadowBlur = u * 1.6;
    ctx.shadowOffsetY = u * 0.7;
    ctx.fillStyle = pick(rnd, ['#fff3a0', '#ffd0dc', '#c8f0e0', '#d8e0ff']);
    ctx.fillRect((-size * u) / 2, (-size * u) / 2, size * u, size * u);
    // Only the paper casts a shadow; left on, it would also show around the sprite and the tape.
    ctx.shadowColor = 'transparent';
    // The picture sits 1.5 units inside the paper: a note of 15 holds a sprite of 12.
    ctx.drawImage(
      sprite(name),
      (-size * u) / 2 + u * 1.5,
      (-size * u) / 2 + u * 1.5,
      size * u - u * 3,
      size * u - u * 3,
    );
    ctx.fillStyle = 'rgba(255,255,255,0.55)';
    ctx.fillRect(-u * 3, (-size * u) / 2 - u * 1.3, u * 6, u * 2.6);
    ctx.restore();
  });
  if (o.cup) {
    ctx.strokeStyle = 'rgba(140,90,50,0.25)';
    ctx.lineWidth = u * 1.1;
    ctx.beginPath();
    // Stopping at 6.1 and starting at 0.3 leaves the ring open by about half a radian.
    ctx.arc(w * o.cup[0], h * o.cup[1], u * 11, 0.3, 6.1);
    ctx.stroke();
  }
}

export function spriteSheet(ctx, w, h, o, t = 0) {
  const u = w / o.columns;
  ctx.fillStyle = verticalGradient(ctx, 0, h, o.colours);
  ctx.fillRect(0, 0, w, h);
  ctx.imageSmoothingEnabled = false;
  // Rounded up so that the bottom is covered: 700 high with cells of 200 gives 4 rows, the last
  // one cut off by the edge.
  const rows = Math.ceil(h / u);
  for (let r = 0; r < rows; r++) {
    for (let c = 0; c < o.columns; c++) {
      // Each row starts three figures further on: with five figures the rows begin at 0, 3, 1, 4,
      // 2.
      const name = o.figures[(r * 3 + c) % o.figures.length];
      const hue = (r * o.columns + c) * (o.turn ?? 0);
      // The sine's sign is dropped, so a figure hops twice while t goes from 0 to 1 and ends where
      // it began. Neighbours are a seventh of a turn apart. The shadow leaves hop out and stays on
      // the ground.
      const hop = Math.abs(Math.sin((t + (r + c) / 7) * Math.PI * 2)) * u * 0.09;
      ctx.fillStyle = alpha('#ffffff', (r + c) % 2 ? 0.09 : 0.03);
      ctx.fillRect(c * u, r * u, u, u);
      ctx.fillStyle = 'rgba(10,4,30,0.28)';
      ctx.beginPath();
      ctx.ellipse(c * u + u / 2, r * u + u * 0.84, u * 0.27, u * 0.06, 0, 0, 7);
      ctx.fill();
      ctx.drawImage(
        sprite(name, { hue }),
        c * u + u * 0.16,
        r * u + u * 0.14 - hop,
        u * 0.68,
        u * 0.68,
      );
    }
  }
}

/** A seamless pattern for chat rooms and posts. */
export function pattern(ctx, w, h, o) {
  ctx.fillStyle = o.colours[0];
  ctx.fillRect(0, 0, w, h);
  ctx.imageSmoothingEnabled = false;
  // A fifth of the width, centred on the quarter points, covers 0.15 to 0.35 and 0.65 to 0.85
  // across. No figure touches the sides, so repeated tiles show no cut.
  const size = w * 0.2;
  for (const [i, [x, y]] of [
    [0.25, 0.25],
    [0.75, 0.75],
  ].entries()) {
    ctx.globalAlpha = o.strength ?? 0.5;
    ctx.drawImage(
      sprite(o.figures[i % o.figures.length]),
      w * x - size / 2,
      h * y - size / 2,
      size,
      size,
    );
  }
  ctx.globalAlpha = 0.35;
  for (const [x, y] of [
    [0.75, 0.25],
    [0.25, 0.75],
  ]) {
    polygon(
      ctx,
      [
        [w * x, h * (y - 0.05)],
        [w * (x + 0.05), h * y],
        [w * x, h * (y + 0.05)],
        [w * (x - 0.05), h * y],
      ],
      o.colours[1],
    );
  }
  ctx.globalAlpha = 1;
}

/** A wreath around an avatar; its middle stays clear. */
export function frame(ctx, w, h, o) {
  // A figure of the default size reaches 0.065 of the width to each side of the ring, which ends
  // exactly at 0.5, the edge of the picture.
  const r = w * 0.435;
  const n = o.count ?? 16;
  ctx.translate(w / 2, h / 2);
  ctx.strokeStyle = o.colours[0];
  ctx.lineWidth = w * 0.035;
  ctx.beginPath();
  ctx.arc(0, 0, r, 0, 7);
  ctx.stroke();
  ctx.strokeStyle = mix(o.colours[0], '#ffffff', 0.45);
  ctx.lineWidth = w * 0.01;
  ctx.beginPath();
  ctx.arc(0, 0, r + w * 0.005, 0, 7);
  ctx.stroke();
  ctx.imageSmoothingEnabled = false;
  for (let i = 0; i < n; i++) {
    ctx.save();
    ctx.rotate((i / n) * Math.PI * 2);
    ctx.translate(0, -r);
    // With the defaults 16 places and every fourth, figures land at the top, right, bottom and
    // left, and leaves fill the rest.
    if (o.figure && i % (o.every ?? 4) === 0) {
      const s = w * (o.size ?? 0.13);
      ctx.drawImage(sprite(o.figure, o), -s / 2, -s / 2, s, s);
    } else {
      // The first colour belongs to the ring and leaves cycle through the others, so at least two
      // colours are needed.
      ctx.fillStyle = o.colours[1 + (i % (o.colours.length - 1))];
      ctx.beginPath();
      ctx.ellipse(0, 0, w * 0.018, w * 0.042, (i % 2 ? 1 : -1) * 0.6, 0, 7);
      ctx.fill();
    }
    ctx.restore();
  }
  glow(ctx, 0, 0, 1, '#ffffff', 0);
}
