/*
 * Checks how a drawing's brand colors and grays are redrawn, with palettes built for the dark
 * side.
 */
import { mixColors } from '@/core/color';
import { defaultTheme, Theme } from '@/models/theme';
import { greyHexPattern, recolorDrawing } from './brandColors';
import { buildPalette } from './palette';

test.each([
  ['#fff', true],
  ['#ababab', true],
  ['#333333', true],
  ['#FFF', false],
  ['#abcabc', false],
])('%s is a gray: %s', (color, isGrey) => {
  // `search` starts from the beginning each time, whereas `test` on this global pattern would
  // carry its position from one row into the next.
  expect(color.search(greyHexPattern) === 0).toBe(isGrey);
});

test('a drawing takes the colors of the theme, and its grays lean to the tint', () => {
  const theme = Theme.fromJson({ id: 1, highlight: 'ff0000', backlight: '00ff00', tint: '0000ff' });
  const palette = buildPalette(theme, 'dark');
  // `#fff` is widened to `#ffffff` before mixing; `#123456` matches no pattern and stays.
  expect(recolorDrawing('#ccff00 #cf0 #2f7f6f #fff #123456', theme, palette)).toBe(
    `#ff0000 #ff0000 #00ff00 ${mixColors('#ffffff', '#0000ff', 0.04)} #123456`,
  );
});

test('the default theme leaves the brand as it is', () => {
  const palette = buildPalette(defaultTheme, 'dark');
  expect(recolorDrawing('#ccff00 #2f7f6f #ff3fac', defaultTheme, palette)).toBe(
    '#ccff00 #2f7f6f #ff3fac',
  );
});
