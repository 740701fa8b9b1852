import { Platform, type TextStyle } from 'react-native';
import { fontNamed } from '../fonts';

export type FontFamily = 'Inconsolata' | 'Lato' | 'Nunito' | 'Staatliches';
export type FontWeight = 400 | 700 | 800;

/** Fonts for glyphs that the app's own lack, in browsers; phones choose by themselves. */
const fontFallbacks = ['Roboto', 'Helvetica Neue', 'Helvetica', 'Arial', 'sans-serif'];

/**
 * Each weight is a font file of its own and is named as one: asking for a `fontWeight` beside it
 * would make the phones fake a bold of the bold.
 */
const fontFiles: Record<FontFamily, Record<FontWeight, string>> = {
  Inconsolata: { 400: 'Inconsolata-Regular', 700: 'Inconsolata-Bold', 800: 'Inconsolata-Bold' },
  Lato: { 400: 'Lato-Regular', 700: 'Lato-Bold', 800: 'Lato-Black' },
  Nunito: { 400: 'Nunito-Medium', 700: 'Nunito-Bold', 800: 'Nunito-ExtraBold' },
  Staatliches: {
    400: 'Staatliches-Regular',
    700: 'Staatliches-Regular',
    800: 'Staatliches-Regular',
  },
};

export function fontFamilyOf(family: FontFamily, weight: FontWeight, italic = false): string {
  const upright = fontFiles[family][weight];
  const hasItalic = family === 'Lato' || family === 'Nunito';
  const file = fontNamed(italic && hasItalic ? `${upright.replace('Regular', '')}Italic` : upright);
  const fallbacks = family === 'Inconsolata' ? ['monospace'] : fontFallbacks;
  return Platform.OS === 'web' ? [file, ...fallbacks].join(', ') : file;
}

/** Android leaves room above and below a line, which puts texts off the middle of their boxes. */
export const trimmed: TextStyle = Platform.OS === 'android' ? { includeFontPadding: false } : {};

/** For fonts without italics. Android would look for another file, and take its own font then. */
export const slanted: TextStyle = Platform.OS === 'android' ? {} : { fontStyle: 'italic' };

interface TypeStyle {
  family: FontFamily;
  weight: FontWeight;
  fontSize: number;
  lineHeight: number;
  letterSpacing?: number;
}

/** The text styles, from the largest display text to the smallest label. */
export const textTheme = {
  displayLarge: { family: 'Lato', weight: 800, fontSize: 57, lineHeight: 64, letterSpacing: -1 },
  displayMedium: { family: 'Lato', weight: 800, fontSize: 45, lineHeight: 52, letterSpacing: -0.5 },
  displaySmall: { family: 'Lato', weight: 800, fontSize: 36, lineHeight: 44, letterSpacing: -0.5 },
  headlineLarge: { family: 'Lato', weight: 800, fontSize: 32, lineHeight: 40 },
  headlineMedium: { family: 'Lato', weight: 800, fontSize: 28, lineHeight: 36 },
  headlineSmall: { family: 'Lato', weight: 800, fontSize: 24, lineHeight: 32 },
  titleLarge: { family: 'Lato', weight: 800, fontSize: 20, lineHeight: 28 },
  titleMedium: { family: 'Nunito', weight: 800, fontSize: 16, lineHeight: 24 },
  titleSmall: { family: 'Nunito', weight: 700, fontSize: 14, lineHeight: 20 },
  bodyLarge: { family: 'Nunito', weight: 400, fontSize: 16, lineHeight: 24 },
  bodyMedium: { family: 'Nunito', weight: 400, fontSize: 14, lineHeight: 20 },
  bodySmall: { family: 'Nunito', weight: 400, fontSize: 12, lineHeight: 16 },
  labelLarge: { family: 'Nunito', weight: 700, fontSize: 14, lineHeight: 20 },
  labelMedium: { family: 'Nunito', weight: 700, fontSize: 12, lineHeight: 16 },
  labelSmall: { family: 'Nunito', weight: 700, fontSize: 11, lineHeight: 16 },
  /** In capitals, for what is won. */
  award: { family: 'Staatliches', weight: 400, fontSize: 32, lineHeight: 36 },
} as const satisfies Record<string, TypeStyle>;

export type TextVariant = keyof typeof textTheme;

export interface TypeOverrides {
  weight?: FontWeight;
  size?: number;
  italic?: boolean;
}

/** A style of the text theme; another size keeps the style's proportions, on whole pixels. */
export function textStyleOf(variant: TextVariant, overrides: TypeOverrides = {}): TextStyle {
  const base: TypeStyle = textTheme[variant];
  const fontSize = overrides.size ?? base.fontSize;
  return {
    fontFamily: fontFamilyOf(base.family, overrides.weight ?? base.weight, overrides.italic),
    fontSize,
    lineHeight: Math.round((fontSize * base.lineHeight) / base.fontSize),
    letterSpacing: base.letterSpacing,
    ...trimmed,
  };
}
