// The built-in emoji: Vesk's head, drawn broad and bold enough to be read at the height of a letter.
import { at, box, circle, inside, line, lit, oval, shape } from './draw.mjs';
import { fur, gold, ink, night, paper, pink, white } from './palette.mjs';
import { heart, tear } from './props.mjs';
import { face } from './vesk.mjs';

const skull = 'M-66 6C-68-38-40-54 0-54C40-54 68-38 66 6C65 38 38 48 0 48C-38 48-65 38-66 6Z';
const pointedEar = 'M-17 16C-24-8-17-24 4-36C20-24 25-4 19 16Z';

export function head(look, { ears = [-34, 34], over = '', paint = '' } = {}) {
  const [left, right] = ears.map((turn, index) =>
    at(
      index ? 46 : -46,
      -30,
      lit(pointedEar, fur, {
        width: 7,
        dx: -4,
        dy: 0,
        inner: at(1, -4, oval(1, -2, 7, 14, pink.light)),
      }),
      { turn },
    ),
  );
  return at(
    62.5,
    55.5,
    left +
      right +
      lit(skull, fur, { width: 7, dx: -7, dy: -6, inner: paint }) +
      at(0, 0, face({ cheeks: false, ...look, y: -13, chin: 33 }), { scale: 1.06 }) +
      over,
    { scale: 0.86 },
  );
}

const blush = (size = 1) =>
  oval(-45, 17, 11 * size, 7 * size, pink.light) + oval(45, 17, 11 * size, 7 * size, pink.light);

const emojis = {
  bucktooth: () => head({ mouth: 'buck', eye: { look: [0, 0.1] } }),
  crossed: () =>
    head(
      { left: { look: [0.95, 0.2] }, right: { look: [-0.95, 0.2] }, mouth: 'tongue' },
      { ears: [-20, 52] },
    ),
  crying: () =>
    head(
      { eye: { kind: 'closed' }, mouth: 'wail' },
      {
        ears: [-54, 54],
        over:
          shape('M-40 0H-20V36Q-32 42-44 32Z', '#7fdcff', 5) +
          shape('M40 0H20V36Q32 42 44 32Z', '#7fdcff', 5),
      },
    ),
  dizzy: () => head({ eye: { kind: 'swirl' }, mouth: 'wobble' }, { ears: [-50, 20] }),
  grin: () => head({ eye: { kind: 'happy' }, mouth: 'teeth' }),
  guh: () =>
    head(
      {
        eye: { lid: 0.42, look: [0, -0.5] },
        left: { slant: -10 },
        right: { slant: 10 },
        mouth: 'gasp',
      },
      { ears: [-50, 50] },
    ),
  huh: () =>
    head(
      {
        left: { look: [0.3, -0.3] },
        right: { look: [0.3, -0.3], lid: 0.4 },
        mouth: 'skew',
        brows: [
          [31, -14, -6],
          [20, 8, -2],
        ],
      },
      { ears: [-20, 52] },
    ),
  innocent: () =>
    head(
      { eye: { kind: 'closed' }, mouth: 'smile' },
      {
        over:
          blush() +
          at(0, -53, line('M-29 0A29 8 0 1 1 29 0A29 8 0 1 1-29 0Z', ink, 14)) +
          at(0, -53, line('M-29 0A29 8 0 1 1 29 0A29 8 0 1 1-29 0Z', gold.base, 6)),
      },
    ),
  mah: () => head({ eye: { lid: 0.5, look: [0.7, 0.2] }, mouth: 'flat' }, { ears: [-48, 48] }),
  ninja: () =>
    head(
      {
        eye: { lid: 0.36, look: [0.2, 0] },
        left: { slant: 14 },
        right: { slant: -14 },
        mouth: 'flat',
      },
      {
        over:
          inside(
            skull,
            shape('M-70 14Q0 26 70 14V60H-70Z', night.base) +
              shape('M-70-60H70V-34Q0-46-70-34Z', pink.base),
          ) +
          line('M-60 15Q0 27 60 15M-52-35Q0-45 52-35', ink, 6) +
          shape(skull, 'none', 7),
      },
    ),
  ohyou: () =>
    head(
      { eye: { kind: 'happy' }, mouth: 'smirk' },
      { ears: [-46, 30], over: blush(1.25) + at(50, -34, heart(), { scale: 0.85, turn: 14 }) },
    ),
  omg: () =>
    head(
      {
        eye: { pupil: 0.34 },
        mouth: 'gasp',
        brows: [
          [32, -10, -5],
          [30, 10, -5],
        ],
      },
      { ears: [-6, 6] },
    ),
  ouch: () =>
    head(
      { eye: { kind: 'squeezed' }, mouth: 'clench' },
      {
        ears: [-50, 40],
        over: at(
          30,
          -40,
          box(-17, -7, 34, 14, 6, '#ffd9b0', 4.5) + box(-5, -7, 10, 14, 0, '#f2b583'),
          { turn: 24 },
        ),
      },
    ),
  psychotic: () =>
    head(
      {
        left: { pupil: 0.24, look: [0.2, 0.1] },
        right: { pupil: 0.5, look: [-0.3, -0.3], lid: 0.2, slant: -14 },
        mouth: 'teeth',
        brows: [
          [29, 18, -3],
          [27, -18, -3],
        ],
      },
      { ears: [-8, 40] },
    ),
  sleeping: () =>
    head(
      { eye: { kind: 'closed' }, mouth: 'sleep' },
      {
        ears: [-50, 50],
        over:
          at(20, 26, circle(8, -2, 13, '#bfeeff', 5) + line('M3-7Q5-10 8-10', white, 4)) +
          line('M40-48H54L40-32H54', ink, 14) +
          line('M40-48H54L40-32H54', paper, 6),
      },
    ),
  smile: () => head({ eye: { look: [0, 0] }, mouth: 'smile' }, { over: blush() }),
  snooty: () =>
    head(
      {
        eye: { lid: 0.62, look: [0, 0.6] },
        mouth: 'frown',
        brows: [
          [31, -12, -6],
          [30, 12, -6],
        ],
      },
      { ears: [-16, 16] },
    ),
  tongue: () => head({ right: { kind: 'happy' }, mouth: 'tongue' }, { ears: [-22, 46] }),
  wha: () =>
    head(
      {
        left: { pupil: 0.45 },
        right: { pupil: 0.45 },
        mouth: 'small',
        brows: [
          [31, 8, -5],
          [29, -8, -5],
        ],
      },
      { ears: [-48, 20], over: at(50, -28, tear(1.25)) },
    ),
  yush: () => head({ eye: { kind: 'star' }, mouth: 'laugh' }, { ears: [-14, 14] }),
};

/** Drawn in a box of 125 by 100 for the 25 by 20 that they are shown at. */
export const builtInEmojis = Object.fromEntries(
  Object.entries(emojis).map(([name, draw]) => [name, [125, 100, draw]]),
);
