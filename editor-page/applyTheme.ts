/*
 * Turns the app's theme data into CSS variables, a color scheme and a text size on the page's root
 * element. Colors are checked first, then greys and palette are derived from them.
 */
import type { Color } from '@/core/color';
import type { JsonMap } from '@/core/jsonTypes';
import { deriveThemeColors, effectiveTint, tintedGreys } from '@/models/themeColors';
import { buildPalette } from '@/ui/theme/palette';

/**
 * Takes six hex digits without a hash: "ff8800" becomes "#ff8800", while "#ff8800" or a short
 * "f80" gives null.
 */
const colorOrNull = (value: unknown): Color | null =>
  typeof value === 'string' && /^[\da-f]{6}$/i.test(value) ? `#${value}` : null;

/** Gives the page the colors and the size that the app draws texts with. */
export function applyTheme({ theme, lightMode, textScale = 1 }: JsonMap): void {
  // The theme has to be an object; taking fields from null or undefined throws.
  const { highlight, backlight, notice, tint, custom } = theme as JsonMap;
  const source = {
    highlight: colorOrNull(highlight) ?? '#ffffff',
    backlight: colorOrNull(backlight) ?? '#000000',
    notice: colorOrNull(notice) ?? '#ff0000',
    tint: colorOrNull(tint),
    custom: colorOrNull(custom),
  };
  const greys = tintedGreys(effectiveTint(source));
  const palette = buildPalette(
    { derivedColors: deriveThemeColors(source), greySwatch: () => greys },
    lightMode === true ? 'light' : 'dark',
  );
  const { style } = document.documentElement;
  for (const [name, color] of Object.entries(palette)) style.setProperty(`--${name}`, color);
  style.colorScheme = palette.brightness;
  // A textScale of 1.25 becomes 125%.
  style.setProperty('-webkit-text-size-adjust', `${Number(textScale) * 100}%`);
}
