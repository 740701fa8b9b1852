import { registerService } from '@/core/services';
import { ModelService, Theme, ThemePreset } from '@/models';
import { readableColor } from './themeColors';

beforeEach(() => {
  registerService(new ModelService());
});

test('an update without a custom color clears it, and every color that came from it', () => {
  const theme = Theme.register({ id: 7, custom: '112233', theme_preset_id: 4 }).value;
  expect(theme.derivedColors.highlight).toBe('#112233');
  const [tinted] = [theme.greySwatch()[500]];

  Theme.register({ id: 7, highlight: 'FF0000' });

  expect(theme.derivedColors).toMatchObject({ highlight: '#ff0000', darkHighlight: '#ff0000' });
  expect(theme.greySwatch()[500]).not.toBe(tinted);
  expect(theme.toJson()).toEqual({
    id: 7,
    theme_preset_id: null,
    highlight: 'ff0000',
    backlight: '2f7f6f',
    notice: 'ff3fac',
    tint: null,
    custom: null,
  });
});

test.each([
  [{ tint: 'no color' }, 'Theme.tint'],
  [{ highlight: 255 }, 'Theme.highlight'],
])('the theme %j is refused', (colors, reason) => {
  expect(() => Theme.register({ id: 7, ...colors })).toThrow(reason);
});

test('a preset without a tint makes one with a black tint', () => {
  const preset = ThemePreset.fromJson({ id: 4, highlight: 'ff0000', backlight: '00ff00' });
  expect(Theme.fromPreset(preset)).toMatchObject({
    id: 0,
    themePresetId: 4,
    highlight: '#ff0000',
    tint: '#000000',
  });
});

test('without a custom color the theme is used as it stands', () => {
  expect(Theme.fromJson({ id: 1 }).derivedColors).toMatchObject({
    biBg: '#2f7f6f',
    biFg: '#ccff00',
    darkBiBg: '#ccff00',
    darkBiFg: '#000000',
  });
});

test.each([
  // Too light for a light page: as light as CIE L* 80, in the same hue.
  ['#ffffff', 'light', '#c6c6c6'],
  ['#ff0000', 'light', '#ff0000'],
  // Too dark for a dark page.
  ['#000000', 'dark', '#6a6a6a'],
  ['#ccff00', 'dark', '#ccff00'],
] as const)('%s on a %s page is drawn as %s', (color, background, drawn) => {
  expect(readableColor(color, background)).toBe(drawn);
});
