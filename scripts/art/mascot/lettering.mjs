// Words as outlines, so that a picture needs no font.
import fs from 'node:fs';
import { fileURLToPath } from 'node:url';
import opentype from 'opentype.js';

const fonts = fileURLToPath(new URL('../../../assets/fonts/', import.meta.url));
const loaded = {};

function fontOf(name) {
  const bytes = fs.readFileSync(`${fonts}${name}.ttf`);
  loaded[name] ??= opentype.parse(
    bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length),
  );
  return loaded[name];
}

/** The outline of a text whose middle is at (x, y), with capitals `height` high. */
export function lettering(text, x, y, height, { font = 'Nunito-ExtraBold', spacing = 0 } = {}) {
  const face = fontOf(font);
  const capital = face.charToGlyph('H').getMetrics().yMax / face.unitsPerEm;
  const size = height / capital;
  const options = { letterSpacing: spacing };
  const width = face.getAdvanceWidth(text, size, options) - spacing * size;
  return face.getPath(text, x - width / 2, y + height / 2, size, options).toPathData(2);
}
