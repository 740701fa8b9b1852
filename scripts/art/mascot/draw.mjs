// Small words for drawing: every helper gives a piece of SVG.
import { ink, outline } from './palette.mjs';

let clips = 0;

const attributes = (values) =>
  Object.entries(values)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => ` ${name}="${value}"`)
    .join('');

export const tag = (name, values, inner = '') => `<${name}${attributes(values)}>${inner}</${name}>`;

/** A group that is moved, turned (degrees) and scaled about its own origin. */
export function at(x, y, inner, { turn = 0, scale = 1, scaleX = scale, scaleY = scale } = {}) {
  const transform = `translate(${x} ${y}) rotate(${turn}) scale(${scaleX} ${scaleY})`;
  return tag('g', { transform }, inner);
}

const stroked = (width) => ({
  stroke: ink,
  'stroke-width': width,
  'stroke-linejoin': 'round',
  'stroke-linecap': 'round',
});

export const circle = (cx, cy, r, fill, width = 0) =>
  tag('circle', { cx, cy, r, fill, ...(width ? stroked(width) : {}) });

export const oval = (cx, cy, rx, ry, fill, width = 0, turn = 0) =>
  tag('ellipse', {
    cx,
    cy,
    rx,
    ry,
    fill,
    transform: turn ? `rotate(${turn} ${cx} ${cy})` : undefined,
    ...(width ? stroked(width) : {}),
  });

export const shape = (d, fill, width = 0) =>
  tag('path', { d, fill, ...(width ? stroked(width) : {}) });

export const line = (d, color = ink, width = outline, cap = 'round') =>
  tag('path', { d, fill: 'none', ...stroked(width), stroke: color, 'stroke-linecap': cap });

export const box = (x, y, width, height, r, fill, stroke = 0) =>
  tag('rect', { x, y, width, height, rx: r, fill, ...(stroke ? stroked(stroke) : {}) });

/** A round rope: a colored line with an outline of its own. */
export const rope = (d, color, width, border = outline) =>
  line(d, ink, width + 2 * border) + line(d, color, width);

/** Draws something inside a shape, cut off at its edge. */
export function inside(d, inner) {
  const id = `clip${++clips}`;
  return (
    tag('clipPath', { id }, tag('path', { d })) + tag('g', { 'clip-path': `url(#${id})` }, inner)
  );
}

/** A shape lit from the upper left: its far side lies in the shade. */
export function lit(d, { base, shade }, { width = outline, dx = -7, dy = -7, inner = '' } = {}) {
  const bright = tag('path', { d, fill: base, transform: `translate(${dx} ${dy})` });
  return shape(d, shade) + inside(d, bright + inner) + (width ? shape(d, 'none', width) : '');
}

/** Ends a drawing: the next one numbers its clips afresh, so that drawing again changes no file. */
export function picture(width, height, inner, scale = 1) {
  clips = 0;
  return tag(
    'svg',
    {
      xmlns: 'http://www.w3.org/2000/svg',
      width: width * scale,
      height: height * scale,
      viewBox: `0 0 ${width} ${height}`,
    },
    inner,
  );
}
