import { type Color, mixColors } from '@/core/color';
import type { Theme } from '@/models/theme';
import { effectiveTint } from '@/models/themeColors';
import type { AppPalette } from './palette';

// How the brand's colors are written in the app's drawings. The long lime goes first: a longer
// color may begin like the short one.
const brandLimePattern = /#ccff00/g;
const brandLimeShortPattern = /#cf0/g;
const brandTealPattern = /#2f7f6f/g;
const brandPinkPattern = /#ff3fac/g;
const brandCyanPattern = /#31d6ff/g;
/** A gray in short or long form; the group is one of its three equal channels. */
export const greyHexPattern = /#([a-f\d]{1,2})\1{2}\b/g;

/** Redraws a drawing's text in the colors of a theme. */
export function recolorDrawing(svg: string, theme: Theme, palette: AppPalette): string {
  const tint = effectiveTint(theme);
  return svg
    .replace(brandLimePattern, palette.highlight)
    .replace(brandLimeShortPattern, palette.highlight)
    .replace(brandTealPattern, palette.backlight)
    .replace(brandPinkPattern, palette.notice)
    .replace(brandCyanPattern, palette.accent)
    .replace(greyHexPattern, (grey, channel: string) =>
      tint ? mixColors(longGrey(channel), tint, 0.04) : grey,
    );
}

const longGrey = (channel: string): Color => `#${channel.padEnd(2, channel).repeat(3)}`;
