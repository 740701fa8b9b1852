/*
 * Pins down what `buttonColors` picks, on palettes built from the default theme and from custom
 * accents. Exact colors are compared where they are fixed, contrast is measured where they depend
 * on the theme.
 */
import { contrastRatio } from '@/core/color';
import { defaultTheme, Theme } from '@/models/theme';
import { buildPalette } from '@/ui/theme/palette';
import { type ButtonLook, buttonColors } from './buttonColors';

const dark = buildPalette(defaultTheme, 'dark');
const light = buildPalette(defaultTheme, 'light');

// A null background means that nothing is filled. The press color isn't compared, since
// `toMatchObject` ignores keys that aren't listed. The shade's a6 is 0.65 of 255, rounded to 166.
test.each<[string, ButtonLook, background: string | null, foreground: string, border: string]>([
  ['plain', {}, null, '#ffffff', '#ffffff'],
  ['solid', { variant: 'solid' }, '#ffffff', '#000000', '#ffffff'],
  ['primary', { primary: true }, null, '#ccff00', '#ccff00'],
  ['primary solid', { primary: true, variant: 'solid' }, '#ccff00', '#000000', '#ccff00'],
  [
    'own text color',
    { primary: true, variant: 'solid', textColor: '#123456' },
    '#ccff00',
    '#123456',
    '#ccff00',
  ],
  [
    'outline on a picture',
    { overlay: true, variant: 'outline' },
    '#000000a6',
    '#ffffff',
    '#ffffff',
  ],
])('a %s button in the dark', (_name, look, background, foreground, border) => {
  expect(buttonColors(dark, look)).toMatchObject({ background, foreground, border });
});

test('a primary button on a picture takes the color that reads in the shade', () => {
  expect(buttonColors(light, { primary: true, overlay: true }).foreground).toBe('#ccff00');
  const sunny = buildPalette(Theme.withCustom('#ffd400'), 'light');
  const { foreground } = buttonColors(sunny, { primary: true, overlay: true });
  expect(contrastRatio(foreground, '#000000')).toBeGreaterThan(4.5);
});

test('a filled button can be read under every theme', () => {
  for (const accent of ['#ffd400', '#7fe0ff', '#b0106a', '#2f7f6f']) {
    for (const brightness of ['dark', 'light'] as const) {
      const palette = buildPalette(Theme.withCustom(accent), brightness);
      // The border stands in for the background: a solid button without an overlay has the same
      // color for both, but only the border's type excludes null.
      const { foreground, border } = buttonColors(palette, { primary: true, variant: 'solid' });
      expect(contrastRatio(foreground, border)).toBeGreaterThanOrEqual(4.5);
    }
  }
  // The loop builds custom accents only, so the default theme gets its own check.
  const { foreground, border } = buttonColors(light, { primary: true, variant: 'solid' });
  expect(contrastRatio(foreground, border)).toBeGreaterThanOrEqual(4.5);
});
