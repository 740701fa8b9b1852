/*
 * Checks the color functions with known pairs, with conversions there and back, and with the
 * contrast that results.
 */
import {
  colorOfHsl,
  colorOfHsv,
  compositeOver,
  contrastingForeground,
  contrastRatio,
  hslOf,
  hsvOf,
  legibleOn,
  mixColors,
  withAlpha,
} from './color';

test.each([
  ['#ffffff', '#000000'],
  ['#2f7f6f', '#ffffff'],
  ['#ccff00', '#000000'],
  ['#ff3fac', '#ffffff'],
])('text on %s is %s', (background, foreground) => {
  // The luminance of #ff3fac is about 0.28, below the limit of 0.3395, hence white.
  expect(contrastingForeground(background)).toBe(foreground);
});

test.each(['#000000', '#ffffff', '#808080', '#ccff00', '#2f7f6f', '#ff3fac', '#31d6ff', '#0102fe'])(
  '%s survives the way through hue, saturation, and lightness or value',
  (color) => {
    // Exact equality holds because channels are rounded to whole bytes at the end. Greys have no
    // hue and come back with hue 0.
    expect(colorOfHsl(hslOf(color))).toBe(color);
    expect(colorOfHsv(hsvOf(color))).toBe(color);
  },
);

test('a translucent color on an opaque one is the mix of both', () => {
  // 0.1 * 255 = 25.5, rounded to 26, which is 1a.
  expect(withAlpha('#ffffff', 0.1)).toBe('#ffffff1a');
  expect(compositeOver('#ffffff80', '#000000')).toBe(mixColors('#000000', '#ffffff', 128 / 255));
  expect(contrastRatio('#000000', '#ffffff')).toBeCloseTo(21);
});

test('a color that fades into its ground moves away from it, any other one stays', () => {
  // Its contrast with white is about 4.8, already above 4.5.
  expect(legibleOn('#2f7f6f', '#ffffff')).toBe('#2f7f6f');
  for (const [color, ground] of [
    ['#ffd400', '#ffffff'],
    ['#20104a', '#111111'],
  ] as const) {
    expect(contrastRatio(legibleOn(color, ground), ground)).toBeGreaterThanOrEqual(4.5);
  }
});
