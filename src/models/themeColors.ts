import {
  type Brightness,
  type Color,
  channelsOf,
  colorOfChannels,
  colorOfHsl,
  contrastingForeground,
  hslOf,
  linearChannel,
  mixColors,
} from '@/core/color';

/** The colors that a theme sets itself; all others are derived from them. */
export interface ThemeSource {
  highlight: Color;
  backlight: Color;
  notice: Color;
  /** The color that the grays lean to. */
  tint: Color | null;
  /** Takes the place of the three main colors. */
  custom: Color | null;
}

export type ThemeColors = ReturnType<typeof deriveThemeColors>;

/**
 * The colors that views draw with, each with a black or white that reads well on it. Those whose
 * name begins with "dark" are for dark backgrounds.
 */
export function deriveThemeColors(theme: ThemeSource) {
  const light = theme.custom && readableColor(theme.custom, 'light');
  const dark = theme.custom && readableColor(theme.custom, 'dark');
  const highlight = light ?? theme.highlight;
  const backlight = light ?? theme.backlight;
  const notice = light ?? theme.notice;
  const highlightFg = contrastingForeground(highlight);
  return {
    readableCustomLight: light,
    readableCustomDark: dark,
    highlight,
    highlightFg,
    backlight,
    backlightFg: contrastingForeground(backlight),
    notice,
    noticeFg: contrastingForeground(notice),
    biBg: backlight,
    biFg: light ? contrastingForeground(light) : theme.highlight,
    darkHighlight: dark ?? theme.highlight,
    darkBacklight: dark ?? theme.backlight,
    darkNotice: dark ?? theme.notice,
    darkBiBg: dark ?? theme.highlight,
    darkBiFg: highlightFg,
  };
}

/** A custom color tints the grays with its complement, so that it stands out from them. */
export function effectiveTint({ custom, tint }: ThemeSource): Color | null {
  if (!custom) return tint;
  const [hue, , lightness] = hslOf(custom);
  return colorOfHsl([(hue + 180) % 360, 0.5, lightness]);
}

export type GreySwatch = ReturnType<typeof tintedGreys>;

export function tintedGreys(tint: Color | null) {
  const tinted = (grey: Color, fraction = 0.04) => (tint ? mixColors(grey, tint, fraction) : grey);
  return {
    50: tinted('#f8f8f8', 0.02),
    100: tinted('#f0f0f0'),
    200: tinted('#a8a8a8'),
    300: tinted('#7e7e7e'),
    400: tinted('#444444'),
    500: tinted('#363636'),
    600: tinted('#292929'),
    700: tinted('#222222'),
    800: tinted('#1f1f1f'),
    900: tinted('#111111'),
  } as const;
}

/** The color itself or, where it would not stand out from the background, one like it that does. */
export function readableColor(color: Color, background: Brightness): Color {
  return background === 'light' ? darkEnough(color) : lightEnough(color);
}

function darkEnough(color: Color): Color {
  const [lightness, a, b] = srgbToLab(color);
  return lightness > 80 ? labToSrgb([80, a, b]) : color;
}

function lightEnough(color: Color): Color {
  // Pure black has no hue to keep.
  const source = color === '#000000' ? '#010101' : color;
  const [labLightness, a, b] = srgbToLab(source);
  const [hue, saturation, lightness] = hslOf(source);
  // Blues look darker than their lightness says, vivid ones most.
  const blueBoost = triangle(hue, 180, 240, 300, 0.2);
  const threshold = blueBoost * saturation * triangle(lightness, 0, 0.5, 1, 1) + 0.45;
  if (labLightness / 100 >= threshold) return source;
  const [, newSaturation, newLightness] = hslOf(labToSrgb([threshold * 100, a, b]));
  return colorOfHsl([hue, newSaturation, newLightness]);
}

/** Rises from 0 at `low` to `height` at `peak`, and falls back to 0 at `high`. */
function triangle(x: number, low: number, peak: number, high: number, height: number): number {
  if (x < low || x > high) return 0;
  const far = x < peak ? low : high;
  return (height * (x - far)) / (peak - far);
}

/** CIE L*a*b* under daylight (D65). */
type Lab = readonly [lightness: number, a: number, b: number];

const WHITE = { x: 0.95047, y: 1, z: 1.08883 };

function srgbToLab(color: Color): Lab {
  const [red, green, blue] = channelsOf(color);
  const r = linearChannel(red / 255);
  const g = linearChannel(green / 255);
  const b = linearChannel(blue / 255);
  const f = (t: number) => (t > 0.008856 ? Math.cbrt(t) : 7.787 * t + 16 / 116);
  const x = f((0.4124 * r + 0.3576 * g + 0.1805 * b) / WHITE.x);
  const y = f((0.2126 * r + 0.7152 * g + 0.0722 * b) / WHITE.y);
  const z = f((0.0193 * r + 0.1192 * g + 0.9505 * b) / WHITE.z);
  return [116 * y - 16, 500 * (x - y), 200 * (y - z)];
}

function labToSrgb([lightness, a, b]: Lab): Color {
  const fy = (lightness + 16) / 116;
  const inverse = (f: number) => (f ** 3 > 0.008856 ? f ** 3 : (f - 16 / 116) / 7.787);
  const x = inverse(fy + a / 500) * WHITE.x;
  const y = inverse(fy) * WHITE.y;
  const z = inverse(fy - b / 200) * WHITE.z;
  const channel = (light: number) =>
    255 * (light > 0.0031308 ? 1.055 * light ** (1 / 2.4) - 0.055 : 12.92 * light);
  return colorOfChannels(
    channel(3.2406 * x - 1.5372 * y - 0.4986 * z),
    channel(-0.9689 * x + 1.8758 * y + 0.0415 * z),
    channel(0.0557 * x - 0.204 * y + 1.057 * z),
  );
}
