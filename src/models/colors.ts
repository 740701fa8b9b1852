import type { Color } from '@/core/color';
import type { Field } from './store/fields';

const isHexColor = (value: unknown): value is string =>
  typeof value === 'string' && /^[\da-f]*$/i.test(value);

/** The site writes colors as "rrggbb"; what is shorter counts from the right, so "" is black. */
function parseHexColor(text: string): Color {
  if (!isHexColor(text)) throw new TypeError('A color is written in hexadecimal digits.');
  return `#${(text.length === 6 ? text : text.slice(-6).padStart(6, '0')).toLowerCase()}`;
}

export const colorToHex = (color: Color): string => color.slice(1, 7);

export const color = (empty: Color): Field<Color> => ({
  accepts: isHexColor,
  read: (value) => parseHexColor(value as string),
  empty: () => empty,
});

export const colorOrNull: Field<Color | null> = { ...color('#000000'), empty: () => null };
