// Small drawing tools that every painter shares. Everything random comes from a seed, so that the
// same catalog always gives the same pictures.

export function random(seed) {
  let state = 2166136261;
  for (const char of String(seed)) state = Math.imul(state ^ char.charCodeAt(0), 16777619);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}

export const clamp = (v, min = 0, max = 1) => Math.min(max, Math.max(min, v));
export const lerp = (a, b, t) => a + (b - a) * t;
export const smooth = (t) => t * t * (3 - 2 * t);
export const pick = (rnd, list) => list[Math.floor(rnd() * list.length)];

const channels = (hex) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16));

export function mix(a, b, t) {
  const to = channels(b);
  const mixed = channels(a).map((v, i) => Math.round(lerp(v, to[i], clamp(t))));
  return `#${mixed.map((v) => v.toString(16).padStart(2, '0')).join('')}`;
}

export function alpha(hex, a) {
  return `rgba(${channels(hex).join(',')},${a})`;
}

export function canvas(w, h) {
  const made = document.createElement('canvas');
  made.width = Math.round(w);
  made.height = Math.round(h);
  return made;
}

export function verticalGradient(ctx, y0, y1, stops) {
  const gradient = ctx.createLinearGradient(0, y0, 0, y1);
  stops.forEach((stop, i) => {
    const [at, colour] = Array.isArray(stop) ? stop : [i / (stops.length - 1), stop];
    gradient.addColorStop(at, colour);
  });
  return gradient;
}

export function glow(ctx, x, y, r, colour, strength = 0.6) {
  const gradient = ctx.createRadialGradient(x, y, 0, x, y, r);
  gradient.addColorStop(0, alpha(colour, strength));
  gradient.addColorStop(0.4, alpha(colour, strength * 0.35));
  gradient.addColorStop(1, alpha(colour, 0));
  const before = ctx.globalCompositeOperation;
  ctx.globalCompositeOperation = 'lighter';
  ctx.fillStyle = gradient;
  ctx.fillRect(x - r, y - r, r * 2, r * 2);
  ctx.globalCompositeOperation = before;
}

/** Smooth noise in one dimension, 0 to 1; several octaves make a ridge line. */
export function noise(seed) {
  const rnd = random(seed);
  const values = Array.from({ length: 512 }, rnd);
  const at = (x) => {
    const i = Math.floor(x);
    return lerp(values[i & 511], values[(i + 1) & 511], smooth(x - i));
  };
  return (x, octaves = 4) => {
    let sum = 0;
    let size = 0.5;
    let scale = 1;
    for (let o = 0; o < octaves; o++) {
      sum += at(x * scale + o * 37.7 + 100) * size;
      size /= 2;
      scale *= 2.1;
    }
    return sum;
  };
}

export function noise2(seed) {
  const rnd = random(seed);
  const values = Array.from({ length: 4096 }, rnd);
  const at = (x, y) => values[((x & 63) + (y & 63) * 64) & 4095];
  const one = (x, y) => {
    const ix = Math.floor(x);
    const iy = Math.floor(y);
    const tx = smooth(x - ix);
    const ty = smooth(y - iy);
    return lerp(
      lerp(at(ix, iy), at(ix + 1, iy), tx),
      lerp(at(ix, iy + 1), at(ix + 1, iy + 1), tx),
      ty,
    );
  };
  return (x, y, octaves = 4) => {
    let sum = 0;
    let size = 0.5;
    let scale = 1;
    for (let o = 0; o < octaves; o++) {
      sum += one(x * scale + o * 17.3 + 50, y * scale + o * 9.1 + 50) * size;
      size /= 2;
      scale *= 2;
    }
    return sum;
  };
}

export function roundRect(ctx, x, y, w, h, r) {
  ctx.beginPath();
  ctx.roundRect(x, y, w, h, r);
}

export function polygon(ctx, points, fill) {
  ctx.beginPath();
  for (const [x, y] of points) ctx.lineTo(x, y);
  ctx.closePath();
  if (fill) {
    ctx.fillStyle = fill;
    ctx.fill();
  }
}

/** Films go without grain: it would be all that their files hold. */
export const paper = { grain: true };

/** Fine grain and darker corners: what makes a flat gradient look painted. */
export function finish(ctx, w, h, seed, { grain = 7, vignette = 0.28 } = {}) {
  const corner = ctx.createRadialGradient(
    w / 2,
    h / 2,
    Math.min(w, h) * 0.4,
    w / 2,
    h / 2,
    Math.hypot(w, h) * 0.56,
  );
  corner.addColorStop(0, 'rgba(8,4,24,0)');
  corner.addColorStop(1, `rgba(8,4,24,${vignette})`);
  ctx.fillStyle = corner;
  ctx.fillRect(0, 0, w, h);
  if (!grain || !paper.grain) return;
  const rnd = random(seed);
  const image = ctx.getImageData(0, 0, w, h);
  const { data } = image;
  for (let i = 0; i < data.length; i += 4) {
    const d = (rnd() - 0.5) * grain;
    data[i] += d;
    data[i + 1] += d;
    data[i + 2] += d;
  }
  ctx.putImageData(image, 0, 0);
}

const bayer = [0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5].map((v) => v / 16 - 0.47);

/** The colors that stand for a picture best: boxes of colors cut at their widest side. */
function medianCut(data, count) {
  let boxes = [[]];
  for (let i = 0; i < data.length; i += 4) boxes[0].push([data[i], data[i + 1], data[i + 2]]);
  const spread = (box) => {
    const sides = [0, 1, 2].map((c) => {
      let min = 255;
      let max = 0;
      for (const p of box) {
        if (p[c] < min) min = p[c];
        if (p[c] > max) max = p[c];
      }
      return max - min;
    });
    const side = sides.indexOf(Math.max(...sides));
    return { side, size: sides[side] * Math.sqrt(box.length) };
  };
  while (boxes.length < count) {
    const ranked = boxes.map((box) => ({ box, ...spread(box) })).sort((a, b) => b.size - a.size);
    const { box, side } = ranked[0];
    if (box.length < 2) break;
    box.sort((a, b) => a[side] - b[side]);
    const middle = box.length >> 1;
    boxes = [...ranked.slice(1).map((r) => r.box), box.slice(0, middle), box.slice(middle)];
  }
  return boxes.map((box) => {
    const sum = [0, 0, 0];
    for (const p of box) for (let c = 0; c < 3; c++) sum[c] += p[c];
    return sum.map((v) => v / box.length);
  });
}

/** Turns a small painting into pixel art: few colors, a dither pattern, hard square pixels. */
export function pixelArt(small, cell, { colours = 28, dither = 13 } = {}) {
  const { width, height } = small;
  const ctx = small.getContext('2d');
  const image = ctx.getImageData(0, 0, width, height);
  const { data } = image;
  const palette = medianCut(data, colours);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const i = (y * width + x) * 4;
      const d = bayer[(y & 3) * 4 + (x & 3)] * dither;
      let best = palette[0];
      let distance = Number.POSITIVE_INFINITY;
      for (const p of palette) {
        const now =
          (data[i] + d - p[0]) ** 2 * 0.9 +
          (data[i + 1] + d - p[1]) ** 2 * 1.2 +
          (data[i + 2] + d - p[2]) ** 2 * 0.8;
        if (now < distance) {
          distance = now;
          best = p;
        }
      }
      [data[i], data[i + 1], data[i + 2]] = best;
      data[i + 3] = 255;
    }
  }
  ctx.putImageData(image, 0, 0);
  return enlarge(small, cell);
}

export function enlarge(small, cell) {
  const big = canvas(small.width * cell, small.height * cell);
  const ctx = big.getContext('2d');
  ctx.imageSmoothingEnabled = false;
  ctx.drawImage(small, 0, 0, big.width, big.height);
  return big;
}
