import {
  type Color,
  colorOfHsl,
  contrastingForeground,
  contrastRatio,
  hslOf,
  withAlpha,
} from '@/core/color';
import type { AppPalette } from '@/ui/theme/palette';

/** `solid` is filled, `outline` has a border; a button without a variant is bare text. */
export type AppButtonVariant = 'solid' | 'outline';

export interface ButtonLook {
  variant?: AppButtonVariant;
  /** In the accent color in place of the foreground's. */
  primary?: boolean;
  /** Stands on a picture. */
  overlay?: boolean;
  /** Takes the accent color's place. */
  color?: Color;
  /** Takes the foreground color's place. */
  textColor?: Color;
}

export interface ButtonColors {
  border: Color;
  background: Color | null;
  foreground: Color;
  press: Color;
}

export function buttonColors(palette: AppPalette, look: ButtonLook): ButtonColors {
  const { variant, primary = false, overlay = false, textColor } = look;
  const accent = look.color ?? palette.accent;
  const base = textColor ?? palette.foreground;

  let border = primary ? accent : base;
  let background = variant === 'solid' ? border : null;
  let foreground = textColor;

  if (primary && variant === 'solid') {
    foreground ??= look.color ? contrastingForeground(look.color) : palette.accentFg;
  }
  if (primary && !variant) foreground = look.color ?? palette.link;

  if (overlay) {
    background ??= withAlpha('#000000', 0.65);
    if (primary && palette.brightness === 'light') {
      // The pair's foreground is black under some themes, which would vanish in the shade.
      const onShade = contrastRatio(palette.biFg, '#000000') < 4.5 ? '#ffffff' : palette.biFg;
      if (variant === 'outline') border = onShade;
      if (!variant) foreground = onShade;
    }
  }

  return {
    border,
    background,
    foreground: foreground ?? (background ? contrastingForeground(background) : base),
    press: withAlpha(background ? contrastingForeground(background) : accent, 0.2),
  };
}

/** The color of a disabled button: duller and see-through. */
function disabledColor(color: Color): Color {
  const [hue, saturation, lightness] = hslOf(color);
  return colorOfHsl([hue, Math.min(saturation, 0.6), lightness], 0.4);
}

export function disabledColors(colors: ButtonColors): ButtonColors {
  return {
    ...colors,
    border: disabledColor(colors.border),
    background: colors.background && disabledColor(colors.background),
    foreground: disabledColor(colors.foreground),
  };
}
