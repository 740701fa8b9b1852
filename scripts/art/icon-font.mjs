// Builds the icon font `Veskicon`: node scripts/art/icon-font.mjs
import fs from 'node:fs';
import { Readable } from 'node:stream';
import { fileURLToPath } from 'node:url';
import svg2ttf from 'svg2ttf';
import { SVGIcons2SVGFontStream } from 'svgicons2svgfont';
import wawoff2 from 'wawoff2';
import { accountMarks, glyphs } from '../../src/ui/icons/glyphs.ts';
import { iconSources } from './icon-sources.mjs';
import { ownIcons } from './own-icons.mjs';

const root = fileURLToPath(new URL('../../', import.meta.url));
const phosphor = `${root}node_modules/@phosphor-icons/core/assets`;

// Brand marks fill their whole box, the other icons keep a margin: this brings them to one size.
const brandScale = 212 / 24;

const files = {
  bold: (name) => `${phosphor}/bold/${name}-bold.svg`,
  fill: (name) => `${phosphor}/fill/${name}-fill.svg`,
  brand: (name) => `${root}node_modules/simple-icons/icons/${name}.svg`,
};

function outlineOf(source) {
  const [kind, name] = source.includes('/') ? source.split('/') : ['bold', source];
  const outline =
    kind === 'own'
      ? ownIcons[name]
      : fs.readFileSync(files[kind](name), 'utf8').match(/ d="([^"]+)"/)[1];
  const transform = kind === 'brand' ? `translate(22 22) scale(${brandScale})` : 'scale(1)';
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256">' +
    `<path transform="${transform}" d="${outline}"/></svg>`
  );
}

async function svgFontOf(icons) {
  const stream = new SVGIcons2SVGFontStream({
    fontName: 'Veskicon',
    fontHeight: 1024,
    descent: 0,
    fixedWidth: true,
    log() {},
  });
  const parts = [];
  stream.on('data', (part) => parts.push(Buffer.from(part)));
  const ended = new Promise((done, fail) => stream.on('end', done).on('error', fail));
  for (const [name, code] of Object.entries(icons)) {
    const glyph = Readable.from([outlineOf(iconSources[name])]);
    glyph.metadata = { unicode: [String.fromCodePoint(code)], name };
    stream.write(glyph);
  }
  stream.end();
  await ended;
  return Buffer.concat(parts).toString();
}

const font = svg2ttf(await svgFontOf({ ...glyphs, ...accountMarks }), { ts: 0 });
const ttf = Buffer.from(font.buffer);
fs.mkdirSync(`${root}assets/fonts/web`, { recursive: true });
fs.writeFileSync(`${root}assets/fonts/Veskicon.ttf`, ttf);
fs.writeFileSync(`${root}assets/fonts/web/Veskicon.woff2`, await wawoff2.compress(ttf));
