import type { CSSProperties } from 'react';
import { StyleSheet } from 'react-native';

/** In browsers the sheet is a function, too, which tells the classes of a style. */
const classesOf = StyleSheet as unknown as (style: unknown) => [classes: string];

/**
 * A class for each style, for the bare elements that browsers draw by the hundred: naming it costs
 * them less than a style of their own. Only for `.web` files.
 */
export function cssClasses<Name extends string>(
  styles: Record<Name, CSSProperties>,
): Record<Name, string> {
  const classes = Object.entries<CSSProperties>(styles).map(([name, style]) => {
    // The ending keeps a style whole: else each of its properties becomes a class.
    const key = `${name}$raw`;
    const sheet = StyleSheet.create({ [key]: style as object });
    return [name, classesOf(sheet[key])[0]];
  });
  return Object.fromEntries(classes);
}
