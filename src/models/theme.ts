import type { Color } from '@/core/color';
import type { JsonMap } from '@/core/jsonTypes';
import { color, colorOrNull, colorToHex } from './colors';
import { alsoCalled, intOrNull, resetWhenAbsent, text } from './store/fields';
import { record } from './store/record';
import {
  deriveThemeColors,
  effectiveTint,
  type GreySwatch,
  type ThemeColors,
  type ThemeSource,
  tintedGreys,
} from './themeColors';

const DEFAULTS = { highlight: '#ccff00', backlight: '#2f7f6f', notice: '#ff3fac' };

interface Derived {
  source: ThemeSource;
  colors: ThemeColors;
  greys: GreySwatch;
}

/** The colors of a user, game or community. The signed-in user's dress the whole app. */
export class Theme extends record('Theme', {
  themePresetId: resetWhenAbsent(intOrNull),
  highlight: color(DEFAULTS.highlight),
  backlight: color(DEFAULTS.backlight),
  notice: color(DEFAULTS.notice),
  tint: colorOrNull,
  custom: resetWhenAbsent(colorOrNull),
}) {
  private derived: Derived | null = null;

  static fromPreset(preset: ThemePreset): Theme {
    const { id, highlight, backlight, notice, tint } = preset;
    return Theme.fromJson({ id: 0, theme_preset_id: id, highlight, backlight, notice, tint });
  }

  static withCustom(custom: Color): Theme {
    return Theme.fromJson({ id: 0, custom: colorToHex(custom) });
  }

  get derivedColors(): ThemeColors {
    return this.derive().colors;
  }

  /** Grays with a breath of the theme's tint. */
  greySwatch(): GreySwatch {
    return this.derive().greys;
  }

  toJson(): JsonMap {
    return {
      id: this.id,
      theme_preset_id: this.themePresetId,
      highlight: colorToHex(this.highlight),
      backlight: colorToHex(this.backlight),
      notice: colorToHex(this.notice),
      tint: this.tint && colorToHex(this.tint),
      custom: this.custom && colorToHex(this.custom),
    };
  }

  /** Many views ask for the same colors, so they are kept until one that they come from changes. */
  private derive(): Derived {
    const { highlight, backlight, notice, tint, custom } = this;
    const kept = this.derived?.source;
    if (
      this.derived &&
      kept?.highlight === highlight &&
      kept.backlight === backlight &&
      kept.notice === notice &&
      kept.tint === tint &&
      kept.custom === custom
    ) {
      return this.derived;
    }
    const source = { highlight, backlight, notice, tint, custom };
    this.derived = {
      source,
      colors: deriveThemeColors(source),
      greys: tintedGreys(effectiveTint(source)),
    };
    return this.derived;
  }
}

/** The app's theme while nobody is signed in, and for users who have none. */
export const defaultTheme = Theme.fromJson({ id: 0, tint: '4800ff' });

/** A theme that the site offers. Its colors stay texts until somebody picks it. */
export class ThemePreset extends record('ThemePreset', {
  name: text,
  highlight: alsoCalled(text, 'theme.highlight'),
  backlight: alsoCalled(text, 'theme.backlight'),
  notice: alsoCalled(text, 'theme.notice'),
  tint: alsoCalled(text, 'theme.tint'),
}) {}
