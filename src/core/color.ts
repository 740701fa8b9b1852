/**
 * A color is a text: "#rrggbb", or "#rrggbbaa" when it is translucent. In browsers it can also be a
 * variable with such a color at its end, "var(--accent,#rrggbb)": that one is reckoned with.
 */
export type Color = string;

export type Brightness = 'dark' | 'light';

/** Red, green and blue from 0 to 255, alpha from 0 to 1. */
export type Channels = readonly [red: number, green: number, blue: number, alpha: number];

/** Hue in degrees, saturation and lightness from 0 to 1. */
export type Hsl = readonly [hue: number, saturation: number, lightness: number];

export function channelsOf(color: Color): Channels {
  const hex = color.slice(color.indexOf('#') + 1);
  const bits = Number.parseInt(hex.slice(0, 6), 16);
  const alpha = hex.length > 7 ? Number.parseInt(hex.slice(6, 8), 16) / 255 : 1;
  return [(bits >> 16) & 255, (bits >> 8) & 255, bits & 255, alpha];
}

export function colorOfChannels(red: number, green: number, blue: number, alpha = 1): Color {
  const opaque = `#${hexByte(red)}${hexByte(green)}${hexByte(blue)}`;
  return alpha >= 1 ? opaque : opaque + hexByte(alpha * 255);
}

export function withAlpha(color: Color, alpha: number): Color {
  const [red, green, blue] = channelsOf(color);
  return colorOfChannels(red, green, blue, alpha);
}

/** The color a `fraction` of the way from one to the other, alpha included. */
export function mixColors(from: Color, to: Color, fraction: number): Color {
  const [r1, g1, b1, a1] = channelsOf(from);
  const [r2, g2, b2, a2] = channelsOf(to);
  const mix = (x: number, y: number) => x + (y - x) * fraction;
  return colorOfChannels(mix(r1, r2), mix(g1, g2), mix(b1, b2), mix(a1, a2));
}

/** The color that one sees where a translucent color lies on an opaque one. */
export function compositeOver(front: Color, back: Color): Color {
  const alpha = channelsOf(front)[3];
  return mixColors(withAlpha(back, 1), withAlpha(front, 1), alpha);
}

/** The brightness that eyes see, from 0 (black) to 1 (white), as WCAG defines it. */
function relativeLuminance(color: Color): number {
  const [red, green, blue] = channelsOf(color);
  const light = (channel: number) => linearChannel(channel / 255);
  return 0.2126 * light(red) + 0.7152 * light(green) + 0.0722 * light(blue);
}

export function contrastRatio(one: Color, other: Color): number {
  const luminances = [relativeLuminance(one), relativeLuminance(other)];
  return (Math.max(...luminances) + 0.05) / (Math.min(...luminances) + 0.05);
}

/** The least contrast for text, from WCAG. */
const LEGIBLE = 4.5;

const contrastCache = new Map<Color, Color>();

/** Black or white, whichever reads better on the given background. */
export function contrastingForeground(background: Color): Color {
  let foreground = contrastCache.get(background);
  if (foreground === undefined) {
    foreground = relativeLuminance(background) > 0.3395 ? '#000000' : '#ffffff';
    contrastCache.set(background, foreground);
  }
  return foreground;
}

const legibleCache = new Map<string, Color>();

/** The color itself or, where it fades into its ground, one like it that can be read there. */
export function legibleOn(color: Color, ground: Color): Color {
  const key = color + ground;
  const known = legibleCache.get(key);
  if (known !== undefined) return known;
  const away = contrastingForeground(ground);
  let legible = color;
  for (let step = 1; contrastRatio(legible, ground) < LEGIBLE && step <= 20; step++) {
    legible = mixColors(color, away, step / 20);
  }
  legibleCache.set(key, legible);
  return legible;
}

export function hslOf(color: Color): Hsl {
  const [red, green, blue] = channelsOf(color);
  const max = Math.max(red, green, blue);
  const min = Math.min(red, green, blue);
  const spread = max - min;
  const lightness = (max + min) / 2 / 255;
  if (spread === 0) return [0, 0, lightness];
  const saturation = spread / 255 / (1 - Math.abs(2 * lightness - 1));
  let sextant: number;
  if (max === red) sextant = (green - blue) / spread;
  else if (max === green) sextant = (blue - red) / spread + 2;
  else sextant = (red - green) / spread + 4;
  return [(sextant * 60 + 360) % 360, Math.min(saturation, 1), lightness];
}

export function colorOfHsl([hue, saturation, lightness]: Hsl, alpha = 1): Color {
  const reach = saturation * Math.min(lightness, 1 - lightness);
  const channel = (offset: number) => {
    const place = (offset + hue / 30) % 12;
    return (lightness - reach * Math.max(-1, Math.min(place - 3, 9 - place, 1))) * 255;
  };
  return colorOfChannels(channel(0), channel(8), channel(4), alpha);
}

/** Hue in degrees, saturation and value from 0 to 1: how people look for a color. */
export type Hsv = readonly [hue: number, saturation: number, value: number];

export function hsvOf(color: Color): Hsv {
  const [hue, saturation, lightness] = hslOf(color);
  const value = lightness + saturation * Math.min(lightness, 1 - lightness);
  return [hue, value === 0 ? 0 : 2 * (1 - lightness / value), value];
}

export function colorOfHsv([hue, saturation, value]: Hsv): Color {
  const lightness = value * (1 - saturation / 2);
  const reach = Math.min(lightness, 1 - lightness);
  return colorOfHsl([hue, reach === 0 ? 0 : (value - lightness) / reach, lightness]);
}

/** An sRGB channel (0 to 1) as an amount of light. */
export function linearChannel(channel: number): number {
  return channel > 0.04045 ? ((channel + 0.055) / 1.055) ** 2.4 : channel / 12.92;
}

function hexByte(value: number): string {
  const byte = Math.round(Math.min(Math.max(value, 0), 255));
  return byte.toString(16).padStart(2, '0');
}
