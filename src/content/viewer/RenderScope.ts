import type { TextStyle } from 'react-native';
import type { AppPalette } from '@/ui/theme/palette';
import { resolveColor } from '@/ui/theme/palette';
import { type FontFamily, type FontWeight, fontFamilyOf, textStyleOf } from '@/ui/theme/typography';
import type { ContentHydrationStore } from '../document/HydrationStore';
import type { ContentTextStyle, ContentViewerStyle } from './ContentViewerStyle';

/** How the text around a node looks. */
export interface TextLook extends Pick<ContentTextStyle, 'color' | 'shadow'> {
  family: FontFamily;
  size: number;
  weight: FontWeight;
  lineHeight: number;
}

/** The settings that a node takes over from the blocks around it. */
export interface RenderScope {
  hydration: ContentHydrationStore;
  style: ContentViewerStyle;
  look: TextLook;
  /** How many lists it stands in. */
  listDepth: number;
}

export function baseLook({ size = 14, weight = 400, ...style }: ContentTextStyle): TextLook {
  const { color, shadow } = style;
  const lineHeight = style.lineHeight ?? textStyleOf('bodyMedium', { size }).lineHeight ?? size;
  return { family: 'Nunito', size, weight, color, shadow, lineHeight };
}

export const headingLook = (around: TextLook, level: unknown): TextLook => {
  const size = level === 1 ? 18 : 16;
  return { ...around, family: 'Lato', weight: 700, size, lineHeight: Math.round(size * 1.4) };
};

/** Code stands on a dark ground, whatever the brightness. */
export const codeLook = (around: TextLook): TextLook => ({
  ...around,
  family: 'Inconsolata',
  weight: 400,
  color: '#ffffff',
  shadow: undefined,
});

export const textStyleOfLook = (look: TextLook, palette: AppPalette): TextStyle => ({
  fontFamily: fontFamilyOf(look.family, look.weight),
  fontSize: look.size,
  lineHeight: look.lineHeight,
  color: resolveColor(palette, look.color ?? 'foreground'),
  ...look.shadow,
});
