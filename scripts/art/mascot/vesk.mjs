// Vesk, who lives in the machine: a plump little thing with an arcade stick on its head, a cross of
// buttons for a navel and a cable for a tail. Everything stands on the point (0, 0).
import { at, box, circle, line, lit, oval, rope, shape } from './draw.mjs';
import {
  brow,
  closedEye,
  crossEye,
  happyEye,
  mouths,
  openEye,
  squeezedEye,
  starEye,
  swirlEye,
} from './face.mjs';
import { coats, ink, lime, night, outline, pink, steel } from './palette.mjs';

const bodyPath = 'M-66-30C-70-78-55-138 0-138C55-138 70-78 66-30C63-5 40 0 0 0C-40 0-63-5-66-30Z';
const earPath = 'M-15 8C-24-14-22-44 4-62C20-46 24-14 15 8Z';
const tornEarPath = 'M-15 8C-24-14-22-44 4-62C12-54 16-47 18-38L8-33L20-24C21-12 19 0 15 8Z';

const eyes = {
  open: openEye,
  happy: happyEye,
  closed: closedEye,
  squeezed: squeezedEye,
  cross: crossEye,
  swirl: swirlEye,
  star: starEye,
};

function ear(side, turn, coat) {
  const d = side < 0 ? earPath : tornEarPath;
  const hollow = at(1, -8, shape('M-7 4C-12-12-9-28 2-38C10-28 12-10 7 4Z', coat.ear));
  return at(side * 42, -110, lit(d, coat.fur, { dx: -5, dy: 2, inner: hollow }), { turn });
}

/** The stick on its head leans where its mind goes. */
function stick(lean, ball = lime) {
  const round = 'M-17-46A17 17 0 1 1 17-46A17 17 0 1 1-17-46Z';
  const knob = lit(round, ball, { dx: -5, dy: -5 }) + oval(-6, -53, 5.5, 3.6, ball.light, 0, -35);
  return (
    at(0, -136, rope('M0 0V-34', steel.base, 7, 4.5) + knob, { turn: lean }) +
    shape('M-21-128Q-19-145 0-145Q19-145 21-128Q0-120-21-128Z', night.base, outline) +
    line('M-11-135Q0-139 6-138', night.light, 3.5)
  );
}

/** An arm from its shoulder by its elbow to its hand. */
export function arm([sx, sy], [ex, ey], [hx, hy], { hand = 14, coat = coats.vesk } = {}) {
  const d = `M${sx} ${sy}Q${ex} ${ey} ${hx} ${hy}`;
  return (
    line(d, ink, 18 + 2 * outline, 'butt') +
    circle(hx, hy, hand + outline, ink) +
    line(d, coat.fur.base, 18) +
    circle(hx, hy, hand, coat.fur.base)
  );
}

/** Both arms at once: the elbows and hands of the left are mirrored for the right. */
export const arms = (elbow, hand, options) =>
  arm([-54, -44], [-elbow[0], elbow[1]], [-hand[0], hand[1]], options) +
  arm([54, -44], elbow, hand, options);

const foot = (x, coat) => at(x, -3, lit('M-22 6C-25-13 21-15 23 6Z', coat.fur, { dx: -4, dy: -3 }));

export function face({
  eye = {},
  left,
  right,
  brows,
  mouth = 'smile',
  cheeks = true,
  coat = coats.vesk,
  y = -86,
  chin = 36,
}) {
  const blush = cheeks
    ? oval(-46, y + 24, 8, 5, pink.light) + oval(46, y + 22, 8, 5, pink.light)
    : '';
  const pair = [left, right].map((own, index) => {
    const side = index ? 1 : -1;
    const { kind = 'open', ...options } = { ...eye, ...own };
    return at(side * 24, y, eyes[kind]({ r: index ? 19 : 22, side: -side, coat, ...options }));
  });
  const raised = (brows ?? []).map(([height, turn, bend], index) =>
    at((index ? 1 : -1) * 25, y - height, brow({ bend }), { turn }),
  );
  return blush + pair.join('') + at(0, y + chin, mouths[mouth]()) + raised.join('');
}

export const cross = 'M-4-11H4V-4H11V4H4V11H-4V4H-11V-4H-4Z';

export const plug = (color = lime) =>
  box(-8, -27, 5, 14, 1.5, steel.base, 3.5) +
  box(3, -27, 5, 14, 1.5, steel.base, 3.5) +
  shape('M-13-16H13V-4Q13 7 0 7Q-13 7-13-4Z', color.base, 4.5) +
  line('M-7-10V-5', color.light, 3.5);

/** The tail is a cable. It goes along `d` and ends in its plug at [x, y], turned. */
function tail({ d = 'M44-14C84 4 98-22 90-46', end = [90, -46, -8] } = {}, color = lime) {
  const [x, y, turn] = end;
  return rope(d, night.light, 6, 4) + at(x, y, plug(color), { turn });
}

/**
 * The whole creature. `under` lies behind it, `over` before it; `cable` is the way of its tail, null
 * leaves it out.
 */
export function vesk({
  coat = coats.vesk,
  ears = [-24, 24],
  lean = 12,
  cable,
  under = '',
  over = '',
  hat = '',
  ...look
} = {}) {
  const patch =
    oval(-2, 4, 42, 36, coat.belly) + at(0, -15, shape(cross, night.base), { scale: 0.85 });
  return (
    (cable === null ? '' : tail(cable, coat.ball)) +
    under +
    ear(-1, ears[0], coat) +
    ear(1, ears[1], coat) +
    lit(bodyPath, coat.fur, { dx: -9, dy: -7, inner: patch }) +
    line('M-50-92Q-45-114-30-124', coat.fur.light, 6) +
    (hat || stick(lean, coat.ball)) +
    face({ coat, ...look }) +
    foot(-29, coat) +
    foot(29, coat) +
    over
  );
}
