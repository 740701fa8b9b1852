// Things that Vesk holds, wears or stands beside. Each is drawn about its own middle or foot.
import { at, box, circle, inside, line, lit, oval, rope, shape } from './draw.mjs';
import {
  gold,
  ink,
  lime,
  night,
  outline,
  paper,
  pink,
  steel,
  teal,
  white,
  wood,
} from './palette.mjs';

/**
 * The control points lie at 0.14 of the size from the middle, which pulls the sides in and leaves
 * four thin tips.
 */
export const sparkle = (size = 10, color = gold.base) =>
  shape(
    `M0 ${-size}Q${size * 0.14} ${-size * 0.14} ${size} 0Q${size * 0.14} ${size * 0.14} 0 ${size}` +
      `Q${-size * 0.14} ${size * 0.14} ${-size} 0Q${-size * 0.14} ${-size * 0.14} 0 ${-size}Z`,
    color,
  );

/**
 * `reach` goes to the tips and `waist` is the share of it at the notches: burst(50) has tips at 50
 * and notches at 31. The first tip points up.
 */
export function starPath(reach, points = 5, waist = 0.5) {
  const corners = Array.from({ length: points * 2 }, (_, index) => {
    const r = index % 2 ? reach * waist : reach;
    const angle = (index * Math.PI) / points - Math.PI / 2;
    return `${(Math.cos(angle) * r).toFixed(1)} ${(Math.sin(angle) * r).toFixed(1)}`;
  });
  return `M${corners.join('L')}Z`;
}

const heartPath = 'M0 17C-30-2-22-20-10-20C-4-20 0-15 0-12C0-15 4-20 10-20C22-20 30-2 0 17Z';

export const heart = (color = pink) => lit(heartPath, color, { dx: -4, dy: -4 });

/** A speech bubble as wide and high as asked; its tail hangs at `at`. */
export function bubble(width, height, inner = '', { tip = 0, lean = -10, color = paper } = {}) {
  // The corner radius is 18 from a height of 43.2 on and height / 2.4 below that, so two corners
  // always fit on a side: height 24 gives 10 and leaves 4 straight. The width is not looked at and
  // must be at least twice the radius.
  const [w, h, r] = [width / 2, height / 2, Math.min(18, height / 2.4)];
  // The tail's root runs from tip - 8 to tip + 10 on the lower edge and its point lies at tip +
  // lean, 15 below, so `tip` has to stay clear of the rounded corners.
  const d =
    `M${-w + r} ${-h}H${w - r}Q${w} ${-h} ${w} ${-h + r}V${h - r}Q${w} ${h} ${w - r} ${h}` +
    `H${tip + 10}L${tip + lean} ${h + 15}L${tip - 8} ${h}H${-w + r}Q${-w} ${h} ${-w} ${h - r}` +
    `V${-h + r}Q${-w} ${-h} ${-w + r} ${-h}Z`;
  return lit(d, { base: color, shade: '#d8cdea' }, { dx: -5, dy: -5 }) + inner;
}

export const tear = (size = 1) =>
  at(
    0,
    0,
    lit(
      'M0-13C10 0 10 9 0 9C-10 9-10 0 0-13Z',
      { base: '#7fdcff', shade: '#3aa8e0' },
      { width: 4, dx: -3, dy: -2 },
    ),
    {
      scale: size,
    },
  );

export function pine(height, color = teal) {
  const w = height * 0.34;
  // The foot is at y 0 and the top at -height. The boughs end at 0.16 of the height and the trunk
  // starts at 0.2, so the trunk, drawn first, is tucked under them.
  const d =
    `M0 ${-height}L${w * 0.62} ${-height * 0.62}H${w * 0.34}L${w} ${-height * 0.16}` +
    `H${-w}L${-w * 0.34} ${-height * 0.62}H${-w * 0.62}Z`;
  return (
    box(-height * 0.05, -height * 0.2, height * 0.1, height * 0.2, 1, wood.shade, outline) +
    lit(d, { base: color.base, shade: color.shade }, { dx: -w * 0.3, dy: 0 })
  );
}

/**
 * The logs come first so that the flames stand in front of them.
 */
export const campfire = () =>
  rope('M-24 0L22-9', wood.base, 8, 4) +
  rope('M24 0L-22-9', wood.base, 8, 4) +
  shape(
    'M0-64C6-46 24-40 22-20C20-6 10-4 0-4C-12-4-22-8-22-22C-22-34-14-36-13-48C-6-44-2-52 0-64Z',
    '#ff6b35',
    outline,
  ) +
  shape('M2-40C6-30 14-28 12-16C11-8 6-6 0-6C-7-6-12-10-11-18C-10-26-1-28 2-40Z', gold.base);

export const wrench = () =>
  lit(
    'M-6 40V-14C-18-20-20-38-8-46V-30L0-25L8-30V-46C20-38 18-20 6-14V40Q6 47 0 47Q-6 47-6 40Z',
    steel,
    { dx: -5, dy: 0 },
  );

export function hourglass() {
  const glass = 'M-20-34H20C20-14 6-10 6 0C6 10 20 14 20 34H-20C-20 14-6 10-6 0C-6-10-20-14-20-34Z';
  // The lower heap goes down to 36, past the glass's end at 34, and relies on `inside` to be cut
  // to shape.
  const sand =
    shape('M-16-20H16Q8-8 0-3Q-8-8-16-20Z', gold.base) +
    line('M0-4V26', gold.base, 3) +
    shape('M-20 36V30Q-8 14 0 14Q8 14 20 30V36Z', gold.base);
  // Glass, sand, then the outline again over the sand's edge. The wooden caps come last and
  // overlap the ends of the glass by 1.
  return (
    shape(glass, '#dff6ff') +
    inside(glass, sand) +
    shape(glass, 'none', outline) +
    line('M-11-26Q-10-18-7-14', white, 3.5) +
    box(-27, -44, 54, 11, 4, wood.base, outline) +
    box(-27, 33, 54, 11, 4, wood.base, outline)
  );
}

/**
 * `inner` is laid on top without being cut, so it should keep to the screen: x from -15 to 15, y
 * from -28 to 24.
 */
export const phone = (inner = '') =>
  box(-21, -36, 42, 72, 8, night.base, outline) + box(-15, -28, 30, 52, 3, '#e8f4ff') + inner;

/** The pointer of a desktop, as big as a person. */
export const pointer = (color = { base: paper, shade: '#d8cdea' }) =>
  lit('M0-52L40-10L17-8L28 18L13 24L3-1L-14 14Z', color, { dx: -6, dy: -3 });

export const stool = () =>
  rope('M-20-34L-27 0', wood.shade, 7, 4) +
  rope('M20-34L27 0', wood.shade, 7, 4) +
  rope('M-24-13H24', wood.shade, 5, 4) +
  box(-36, -44, 72, 13, 6, wood.base, outline) +
  line('M-27-39H2', wood.light, 3.5);

/**
 * The hat lies well above its origin, from about y -98 up to -142, and not about its own middle.
 */
export function hardHat() {
  const dome = 'M-44-110C-44-152 44-152 44-110Z';
  return (
    lit(dome, gold, { dx: -8, dy: -4 }) +
    shape('M-9-111V-146Q0-150 9-146V-111Z', gold.light, 4) +
    shape('M-60-106Q0-126 60-106Q62-98 56-98Q0-114-56-98Q-62-98-60-106Z', gold.base, outline)
  );
}

export const socket = () =>
  box(-22, -27, 44, 54, 9, paper, outline) +
  circle(0, 0, 15, '#d8cdea', 4) +
  line('M-5-4V4M5-4V4', ink, 4.5);

export const bolt = (color = gold.base) => shape('M5-22L-13 4H-2L-6 22L13-6H2Z', color, 4.5);

export const burst = (reach, color = lime.base) => shape(starPath(reach, 9, 0.62), color, outline);

/**
 * Only the width changes; the shadow is always 10 high, in black at about 22 percent.
 */
export const shadow = (width, y = 0) => oval(0, y, width / 2, 5, '#00000038');
