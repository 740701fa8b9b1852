// Eyes, brows and mouths. Each is drawn about its own middle.
import { at, circle, inside, line, oval, shape } from './draw.mjs';
import { coats, ink, pink, white } from './palette.mjs';

/**
 * Two half arcs, left end to right end and back, because an SVG arc that ends where it starts
 * draws nothing.
 */
const ovalPath = (rx, ry) => `M${-rx} 0A${rx} ${ry} 0 1 1 ${rx} 0A${rx} ${ry} 0 1 1 ${-rx} 0Z`;

/** An open eye. `lid` and `under` close it from above and below (0 to 1), `slant` tips the lid. */
export function openEye({
  r = 20,
  look = [0, 0],
  lid = 0,
  under = 0,
  slant = 0,
  pupil = 0.62,
  coat = coats.vesk,
} = {}) {
  const ry = r * 1.12;
  // A full look of 1 moves the pupil by 0.42 of the radius. With r 20 that is 8.4, and with a
  // pupil radius of 12.4 it reaches 20.8, just past the white, so the pupil has to go through
  // `inside`.
  const [x, y] = [look[0] * r * 0.42, look[1] * r * 0.42];
  const dark = circle(x, y, r * pupil, ink);
  const glints =
    circle(x - r * 0.2, y - r * 0.26, r * pupil * 0.36, white) +
    circle(x + r * 0.22, y + r * 0.24, r * pupil * 0.17, white);
  // The lid edge runs from the top of the eye to its bottom: with r 20, ry is 22.4, so lid 0 gives
  // -22.4, 0.5 gives 0 and 1 gives 22.4.
  const lidEdge = -ry + lid * 2 * ry;
  const underEdge = ry - under * 2 * ry;
  // A lid of 0 draws nothing, or its edge line would still show along the top. The cover reaches
  // 60 to each side and 90 up, so a level lid that is fully shut covers eyes up to r 40 (2 * 44.8
  // = 89.6).
  const upper = lid
    ? at(0, lidEdge, shape('M-60 0L60 0L60-90L-60-90Z', coat.fur.base) + line('M-60 0L60 0'), {
        turn: slant,
      })
    : '';
  // The lower lid bulges: its control point at -10 lifts the middle of the edge 5 above
  // `underEdge`.
  const lower = under
    ? at(
        0,
        underEdge,
        shape('M-60 90L60 90L60 0Q0-10-60 0Z', coat.fur.base) + line('M-60 0Q0-10 60 0'),
      )
    : '';
  // The outline is drawn a second time, unfilled and last, so that pupil and lids end beneath a
  // whole ring.
  return (
    shape(ovalPath(r, ry), white) +
    inside(ovalPath(r, ry), dark + glints + upper + lower) +
    shape(ovalPath(r, ry), 'none', 4.5)
  );
}

/**
 * The curve passes halfway to its control point: with r 20 the ends lie at 7 and the top at -7.5.
 */
export const happyEye = ({ r = 20 } = {}) =>
  line(`M${-r * 0.85} ${r * 0.35}Q0 ${-r * 1.1} ${r * 0.85} ${r * 0.35}`, ink, 6.5);
export const closedEye = ({ r = 20 } = {}) =>
  line(`M${-r * 0.85} ${-r * 0.1}Q0 ${r * 0.75} ${r * 0.85} ${-r * 0.1}`, ink, 6.5);
/**
 * `side` 1 points the angle to the right and -1 mirrors it to the left.
 */
export const squeezedEye = ({ r = 20, side = 1 } = {}) =>
  line(
    `M${-side * r * 0.6} ${-r * 0.6}L${side * r * 0.55} 0L${-side * r * 0.6} ${r * 0.6}`,
    ink,
    6.5,
  );
export const crossEye = ({ r = 20 } = {}) =>
  line(
    `M${-r * 0.55} ${-r * 0.55}L${r * 0.55} ${r * 0.55}M${r * 0.55} ${-r * 0.55}L${-r * 0.55} ${r * 0.55}`,
    ink,
    6.5,
  );

export function swirlEye({ r = 20 } = {}) {
  const turns = [];
  for (let angle = 0; angle <= 4.6 * Math.PI; angle += 0.35) {
    // The reach grows evenly with the angle over 2.3 turns and stays within 0.86 of the radius, so
    // the spiral keeps clear of the rim.
    const reach = (r * 0.86 * angle) / (4.6 * Math.PI);
    turns.push(`${(Math.cos(angle) * reach).toFixed(1)} ${(Math.sin(angle) * reach).toFixed(1)}`);
  }
  return shape(ovalPath(r, r * 1.12), white, 4.5) + line(`M${turns.join('L')}`, ink, 3.4);
}

export function starEye({ r = 20 } = {}) {
  const points = Array.from({ length: 10 }, (_, index) => {
    const reach = index % 2 ? r * 0.52 : r * 1.12;
    // Taking off a quarter turn puts the first tip straight up; even points are tips and odd ones
    // notches.
    const angle = (index * Math.PI) / 5 - Math.PI / 2;
    return `${(Math.cos(angle) * reach).toFixed(1)} ${(Math.sin(angle) * reach).toFixed(1)}`;
  });
  return shape(`M${points.join('L')}Z`, '#ffe14d', 4.5);
}

/**
 * The middle moves by only half of `bend`: -5 raises it by 2.5, and a positive value makes it sag.
 */
export const brow = ({ width = 26, bend = -5 } = {}) =>
  line(`M${-width / 2} 0Q0 ${bend} ${width / 2} 0`, ink, 6);

/**
 * (x, y) is the middle of the fang's top edge, and the tip hangs 1.15 times the size below it.
 */
const fang = (x, y, size = 8) =>
  shape(`M${x - size * 0.55} ${y}L${x + size * 0.55} ${y}L${x} ${y + size * 1.15}Z`, white, 3);

/** An open mouth: the inside with a tongue, and the one tooth that never stays in. */
function maw(d, { tongue = [0, 16, 13, 9], tooth } = {}) {
  const [x, y, rx, ry] = tongue;
  const teeth = tooth ? fang(...tooth) : '';
  return (
    shape(d, '#5b1036') + inside(d, oval(x, y, rx, ry, pink.light) + teeth) + shape(d, 'none', 5)
  );
}

export const mouths = {
  smile: () => line('M-17-2Q0 14 17-2', ink, 5) + fang(-8, 4.5, 8),
  smirk: () => line('M-12 3Q4 9 16-5', ink, 5) + fang(8, 3, 8),
  grin: () => maw('M-23-6Q0-1 23-6Q22 21 0 21Q-22 21-23-6Z', { tooth: [-11, -5, 10] }),
  laugh: () =>
    maw('M-27-9Q0-3 27-9Q27 28 0 28Q-27 28-27-9Z', {
      tongue: [2, 24, 17, 12],
      tooth: [-13, -7, 11],
    }),
  teeth: () =>
    shape('M-25-8Q0-3 25-8Q25 15 0 15Q-25 15-25-8Z', white, 5) +
    line('M-24 2Q0 6 24 2M-9-5V13M9-5V13', ink, 3),
  clench: () =>
    shape('M-21-8Q0-12 21-8Q25 0 21 8Q0 12-21 8Q-25 0-21-8Z', white, 5) +
    line('M-22 0H22M-8-9V9M8-9V9', ink, 3),
  gasp: () =>
    maw('M0-13Q13-13 13 3Q13 17 0 17Q-13 17-13 3Q-13-13 0-13Z', { tongue: [0, 15, 9, 6] }),
  small: () => shape('M0-6Q7-6 7 1Q7 8 0 8Q-7 8-7 1Q-7-6 0-6Z', '#5b1036', 4.5),
  frown: () => line('M-15 7Q0-10 15 7', ink, 5) + fang(9, 1, 7),
  wobble: () => line('M-20 3Q-14-6-7 2T6 2T20 0', ink, 5),
  flat: () => line('M-14 0H14', ink, 5),
  skew: () => line('M-14 4L14-4', ink, 5),
  wail: () =>
    maw('M0-14Q24-14 25 12Q20 22 0 20Q-20 22-25 12Q-24-14 0-14Z', {
      tongue: [0, 20, 15, 10],
      tooth: [-9, -13, 9],
    }),
  tongue: () =>
    line('M-19-3Q0 9 19-3', ink, 5) +
    shape('M-2 4Q-4 22 8 22Q19 20 15 1Q7 6-2 4Z', pink.light, 4.5) +
    line('M7 8Q8 12 8 14', pink.base, 3),
  buck: () =>
    line('M-18-5Q0 7 18-5', ink, 5) +
    shape('M-11 0Q0 5 11 0L10 15Q0 18-10 15Z', white, 4.5) +
    line('M0 3V15', ink, 3),
  sleep: () => shape('M0-5Q6-5 6 1Q6 7 0 7Q-6 7-6 1Q-6-5 0-5Z', '#5b1036', 4),
};
