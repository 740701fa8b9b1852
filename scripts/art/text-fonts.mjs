// Takes the text fonts out of their packages: node scripts/art/text-fonts.mjs
// Phones get one whole font a weight, named as the font names itself (iOS goes by that name, Android
// by the file's). Browsers get slices by alphabet and fetch only those that a page needs.
import fs from 'node:fs';
import { fileURLToPath } from 'node:url';
import subsetFont from 'subset-font';
import wawoff2 from 'wawoff2';
import { fontRanges } from '../../src/ui/fontRanges.ts';

const root = fileURLToPath(new URL('../../', import.meta.url));
const packages = `${root}node_modules`;
const phoneFonts = `${root}assets/fonts`;
const browserFonts = `${phoneFonts}/web`;

const latoStyles = {
  normal: 'Lato-Regular',
  'normal-italic': 'Lato-Italic',
  bold: 'Lato-Bold',
  'bold-italic': 'Lato-BoldItalic',
  black: 'Lato-Black',
  'black-italic': 'Lato-BlackItalic',
};
const latoSlices = {
  latin: fontRanges.latin,
  // Without the letters of phonetics, which would double it.
  'latin-ext': 'U+0100-024F,U+0300-0323,U+1E00-1EFF,U+20A0-20C0',
  cyrillic: `${fontRanges.cyrillic},${fontRanges.cyrillicExt}`,
};
const nunitoStyles = { Medium: 500, Bold: 700, ExtraBold: 800 };

/** Every character of a list of ranges in CSS's notation. */
function charactersOf(ranges) {
  return ranges
    .split(',')
    .flatMap((range) => {
      const [first, last = first] = range.slice(2).split('-');
      const start = Number.parseInt(first, 16);
      const count = Number.parseInt(last, 16) - start + 1;
      return Array.from({ length: count }, (_, index) => String.fromCodePoint(start + index));
    })
    .join('');
}

async function takeLato(style, name) {
  const whole = fs.readFileSync(`${packages}/lato-font/fonts/lato-${style}/lato-${style}.woff2`);
  fs.writeFileSync(`${phoneFonts}/${name}.ttf`, await wawoff2.decompress(whole));
  for (const [slice, ranges] of Object.entries(latoSlices)) {
    const options = { targetFormat: 'woff2', noLayoutClosure: true };
    const cut = await subsetFont(whole, charactersOf(ranges), options);
    fs.writeFileSync(`${browserFonts}/lato-${style}-${slice}.woff2`, cut);
  }
}

function takeNunito(style, weight) {
  for (const slant of ['', 'Italic']) {
    const folder = `${weight}${style}${slant && `_${slant}`}`;
    const from = `${packages}/@expo-google-fonts/nunito/${folder}/Nunito_${folder}.ttf`;
    fs.copyFileSync(from, `${phoneFonts}/Nunito-${style}${slant}.ttf`);
  }
}

function takeReadySlices(name, wanted) {
  const files = `${packages}/${name}/files`;
  for (const file of fs.readdirSync(files).filter((file) => wanted.test(file))) {
    fs.copyFileSync(`${files}/${file}`, `${browserFonts}/${file}`);
  }
}

fs.mkdirSync(browserFonts, { recursive: true });
for (const [style, name] of Object.entries(latoStyles)) await takeLato(style, name);
for (const [style, weight] of Object.entries(nunitoStyles)) takeNunito(style, weight);
takeReadySlices('@fontsource-variable/nunito', /^nunito-.*-wght-(normal|italic)\.woff2$/);
takeReadySlices('@fontsource/staatliches', /^staatliches-.*\.woff2$/);
takeReadySlices('@fontsource/inconsolata', /^inconsolata-latin-.*(400|700)-normal\.woff2$/);
for (const name of ['Staatliches_400Regular', 'Inconsolata_400Regular', 'Inconsolata_700Bold']) {
  const [family, weight, style] = name.split(/_(\d+)/);
  fs.copyFileSync(
    `${packages}/@expo-google-fonts/${family.toLowerCase()}/${weight}${style}/${name}.ttf`,
    `${phoneFonts}/${family}-${style}.ttf`,
  );
}
