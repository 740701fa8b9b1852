/*
 * Loads the typefaces and sets text in them on a canvas. loadFonts has to finish before anything
 * is drawn, because canvas text in a family that isn't loaded yet comes out in a fallback face,
 * and logo would measure that face too. logo puts the context back as it found it; label leaves
 * its font, alignment and fill set, and callers may measure with them.
 */
import { alpha } from './kit.js';

const faces = {
  Bungee: ['bungee', 400],
  Caveat: ['caveat', 700],
  Cinzel: ['cinzel-decorative', 700],
  Fredoka: ['fredoka', 700],
  Luckiest: ['luckiest-guy', 400],
  Pixelify: ['pixelify-sans', 700],
  Press: ['press-start-2p', 400],
  Silkscreen: ['silkscreen', 400],
};

export async function loadFonts() {
  for (const [family, [folder, weight]] of Object.entries(faces)) {
    const url = `url(/fonts/${folder}/files/${folder}-latin-${weight}-normal.woff2)`;
    document.fonts.add(await new FontFace(family, url).load());
  }
}

/** A game's name as its box would show it: stacked lines, thick edge, a little depth. */
export function logo(ctx, x, y, width, lines, o = {}) {
  const { font = 'Luckiest', fill = ['#fff6d8', '#ffc44d'], edge = '#2a1038', tilt = 0 } = o;
  ctx.save();
  ctx.translate(x, y);
  ctx.rotate(tilt);
  ctx.textAlign = 'center';
  ctx.textBaseline = 'alphabetic';
  ctx.lineJoin = 'round';
  let top = 0;
  const rows = lines.map((line) => {
    ctx.font = `100px ${font}`;
    const size = Math.min((100 * width) / ctx.measureText(line).width, width * (o.tallest ?? 0.3));
    top += size * (o.leading ?? 0.95);
    return { line, size, top };
  });
  for (const { line, size, top: base } of rows) {
    // By now top is the height of the whole stack, so half of it centres the rows on y.
    const at = base - top / 2;
    ctx.font = `${size}px ${font}`;
    ctx.strokeStyle = alpha(edge, 0.9);
    ctx.lineWidth = size * 0.2;
    ctx.strokeText(line, 0, at + size * 0.07);
    ctx.strokeStyle = edge;
    ctx.lineWidth = size * 0.15;
    ctx.strokeText(line, 0, at);
    const paint = ctx.createLinearGradient(0, at - size * 0.75, 0, at);
    fill.forEach((colour, i) => {
      // The floor of 1 keeps a single colour from dividing 0 by 0.
      paint.addColorStop(i / Math.max(1, fill.length - 1), colour);
    });
    ctx.fillStyle = paint;
    ctx.fillText(line, 0, at);
  }
  ctx.restore();
}

export function label(ctx, text, x, y, size, colour, font = 'Press', align = 'center') {
  ctx.font = `${size}px ${font}`;
  ctx.textAlign = align;
  ctx.textBaseline = 'middle';
  ctx.fillStyle = colour;
  ctx.fillText(text, x, y);
}
