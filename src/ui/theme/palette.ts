import { type Brightness, type Color, compositeOver, legibleOn, withAlpha } from '@/core/color';
import type { Theme } from '@/models/theme';

/** Every color that views draw with, resolved from one theme for one brightness. */
export interface AppPalette {
  readonly brightness: Brightness;
  /** Active controls, names, links: the theme's color where it reads best. */
  readonly accent: Color;
  readonly accentFg: Color;
  readonly highlight: Color;
  readonly highlightFg: Color;
  readonly backlight: Color;
  readonly backlightFg: Color;
  /** Errors and warnings. */
  readonly notice: Color;
  readonly noticeFg: Color;
  /** The pair for filled labels and buttons in the theme's colors. */
  readonly biBg: Color;
  readonly biFg: Color;
  readonly background: Color;
  /** Boxes, cards and chips. */
  readonly surface: Color;
  readonly surfaceAlt: Color;
  /** Behind code, in both brightnesses. */
  readonly codeGround: Color;
  /** Secondary icons and quiet borders; too faint for text. */
  readonly muted: Color;
  readonly foreground: Color;
  /** Secondary texts. */
  readonly fgMuted: Color;
  readonly faintest: Color;
  /** Overlays and pressed states. */
  readonly faint: Color;
  readonly fgQuarter: Color;
  /** Names and other texts in the theme's color, as near to it as can be read on the page. */
  readonly link: Color;
  /** Texts that say what is wrong. */
  readonly error: Color;
}

export type PaletteColor = Exclude<keyof AppPalette, 'brightness'>;

export function buildPalette(
  theme: Pick<Theme, 'derivedColors' | 'greySwatch'>,
  brightness: Brightness,
): AppPalette {
  const grey = theme.greySwatch();
  const colors = theme.derivedColors;
  const sided =
    brightness === 'dark'
      ? {
          accent: colors.darkHighlight,
          highlight: colors.darkHighlight,
          backlight: colors.darkBacklight,
          notice: colors.darkNotice,
          biBg: colors.darkBiBg,
          biFg: colors.darkBiFg,
          background: grey[600],
          surface: grey[800],
          surfaceAlt: grey[700],
          muted: grey[400],
          foreground: '#ffffff',
          fgMuted: grey[200],
        }
      : {
          accent: colors.backlight,
          highlight: colors.highlight,
          backlight: colors.backlight,
          notice: colors.notice,
          biBg: colors.biBg,
          biFg: colors.biFg,
          background: '#ffffff',
          surface: grey[100],
          surfaceAlt: grey[50],
          muted: grey[200],
          foreground: '#000000',
          fgMuted: grey[300],
        };
  return {
    brightness,
    ...sided,
    accentFg: legibleOn(sided.biFg, sided.accent),
    codeGround: grey[900],
    highlightFg: colors.highlightFg,
    backlightFg: colors.backlightFg,
    noticeFg: colors.noticeFg,
    faintest: withAlpha(sided.foreground, 0.05),
    faint: withAlpha(sided.foreground, 0.1),
    fgQuarter: withAlpha(sided.foreground, 0.25),
    link: legibleOn(sided.accent, sided.background),
    error: legibleOn(sided.notice, sided.background),
  };
}

/** `faint` as an opaque color, for what has to cover the page under it. */
export const faintSolidColor = (palette: AppPalette): Color =>
  compositeOver(palette.faint, palette.background);

/** Readable colors for texts in place of these, which not every theme keeps readable. */
const legible: Partial<Record<string, PaletteColor>> = { accent: 'link', notice: 'error' };

export const resolveTextColor = (palette: AppPalette, color: PaletteColor | Color): Color =>
  resolveColor(palette, legible[color] ?? color);

/** A color that is said by its name in the palette, or as itself. */
export const resolveColor = (palette: AppPalette, color: PaletteColor | Color): Color =>
  palette[color as PaletteColor] ?? color;
