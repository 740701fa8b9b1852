// Takes the text fonts out of their packages: node scripts/art/text-fonts.mjs
// Phones get one whole font a weight, named as the font names itself (iOS goes by that name, Android
// by the file's). Browsers get slices by alphabet and fetch only those that a page needs.
import fs from 'node:fs';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('../../', import.meta.url));
const phoneFonts = `${root}assets/fonts`;
const browserFonts = `${root}assets/fonts/web`;

const weights = {
  lato: { Regular: 400, Bold: 700, Black: 900 },
  nunito: { Medium: 500, Bold: 700, ExtraBold: 800 },
};

function copyPhoneFont(family, style, weight, italic) {
  const title = family[0].toUpperCase() + family.slice(1);
  const folder = `${weight}${style}${italic ? '_Italic' : ''}`;
  const from = `${root}node_modules/@expo-google-fonts/${family}/${folder}/${title}_${folder}.ttf`;
  const slant = italic ? 'Italic' : '';
  const name = `${title}-${style}${slant}`.replace('RegularItalic', 'Italic');
  fs.copyFileSync(from, `${phoneFonts}/${name}.ttf`);
}

for (const [family, styles] of Object.entries(weights)) {
  for (const [style, weight] of Object.entries(styles)) {
    for (const italic of [false, true]) copyPhoneFont(family, style, weight, italic);
  }
}
copyPhoneFont('staatliches', 'Regular', 400, false);

const slices = [
  ['@fontsource/lato', /^lato-latin(-ext)?-(400|700|900)-(normal|italic)\.woff2$/],
  ['@fontsource-variable/nunito', /^nunito-.*-wght-(normal|italic)\.woff2$/],
  ['@fontsource/staatliches', /^staatliches-.*\.woff2$/],
];
fs.mkdirSync(browserFonts, { recursive: true });
for (const [name, wanted] of slices) {
  const files = `${root}node_modules/${name}/files`;
  for (const file of fs.readdirSync(files)) {
    if (wanted.test(file)) fs.copyFileSync(`${files}/${file}`, `${browserFonts}/${file}`);
  }
}
