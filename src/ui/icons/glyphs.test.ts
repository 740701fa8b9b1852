/*
 * Holds the tables of code points against the font file itself.
 */
import { readFileSync } from 'node:fs';
import opentype from 'opentype.js';
import { accountMarks, glyphs } from './glyphs';

const file = readFileSync('assets/fonts/Veskicon.ttf');
const font = opentype.parse(new Uint8Array(file).buffer);

test('the font draws every icon, each at a code point of its own', () => {
  const icons = Object.entries({ ...glyphs, ...accountMarks });
  // Index 0 is the font's glyph for characters that it lacks, so a falsy index means undrawn.
  const undrawn = icons.filter(([, code]) => !font.charToGlyphIndex(String.fromCodePoint(code)));
  expect(undrawn).toEqual([]);
  expect(new Set(icons.map(([, code]) => code)).size).toBe(icons.length);
});
