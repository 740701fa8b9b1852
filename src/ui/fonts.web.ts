import { fontRanges } from './fontRanges';

/**
 * One font file and the characters it serves. Leaving out the range makes the file answer for
 * every character, and also changes how faceRule lets the text appear while it loads.
 */
interface Slice {
  url: string;
  range?: string;
}

const { latin, latinExt, vietnamese, cyrillic, cyrillicExt } = fontRanges;

/**
 * Shared by the three upright Nunito names. Where ranges overlap, browsers prefer the rule
 * declared last, so latin stands at the end.
 */
const nunito: Slice[] = [
  {
    url: require('../../assets/fonts/web/nunito-cyrillic-ext-wght-normal.woff2'),
    range: cyrillicExt,
  },
  { url: require('../../assets/fonts/web/nunito-cyrillic-wght-normal.woff2'), range: cyrillic },
  { url: require('../../assets/fonts/web/nunito-vietnamese-wght-normal.woff2'), range: vietnamese },
  { url: require('../../assets/fonts/web/nunito-latin-ext-wght-normal.woff2'), range: latinExt },
  { url: require('../../assets/fonts/web/nunito-latin-wght-normal.woff2'), range: latin },
];
/**
 * The italics are reached by their own family names, as faceRule writes no font-style. Text in
 * 'Nunito-BoldItalic' is slanted by the file itself.
 */
const nunitoItalic: Slice[] = [
  {
    url: require('../../assets/fonts/web/nunito-cyrillic-ext-wght-italic.woff2'),
    range: cyrillicExt,
  },
  { url: require('../../assets/fonts/web/nunito-cyrillic-wght-italic.woff2'), range: cyrillic },
  { url: require('../../assets/fonts/web/nunito-vietnamese-wght-italic.woff2'), range: vietnamese },
  { url: require('../../assets/fonts/web/nunito-latin-ext-wght-italic.woff2'), range: latinExt },
  { url: require('../../assets/fonts/web/nunito-latin-wght-italic.woff2'), range: latin },
];

/**
 * Three files cover five ranges here: Vietnamese comes with the extended Latin file, and both
 * Cyrillic ranges share one. The parameters run from latin to cyrillic, the opposite of the order
 * in the result, so keep the calls in the parameters' order.
 */
function latoSlices(latinUrl: string, latinExtUrl: string, cyrillicUrl: string): Slice[] {
  return [
    { url: cyrillicUrl, range: `${cyrillic},${cyrillicExt}` },
    { url: latinExtUrl, range: `${latinExt},${vietnamese}` },
    { url: latinUrl, range: latin },
  ];
}

/**
 * The faces carry the names that the fonts have on phones. All weights of Nunito come out of one
 * variable file: the single weight that a face admits is the weight it is drawn in.
 */
const faces: Record<string, { slices: Slice[]; weight?: number }> = {
  Veskicon: { slices: [{ url: require('../../assets/fonts/web/Veskicon.woff2') }] },
  'Nunito-Medium': { slices: nunito, weight: 500 },
  'Nunito-Bold': { slices: nunito, weight: 700 },
  'Nunito-ExtraBold': { slices: nunito, weight: 800 },
  'Nunito-MediumItalic': { slices: nunitoItalic, weight: 500 },
  'Nunito-BoldItalic': { slices: nunitoItalic, weight: 700 },
  'Nunito-ExtraBoldItalic': { slices: nunitoItalic, weight: 800 },
  'Lato-Regular': {
    slices: latoSlices(
      require('../../assets/fonts/web/lato-normal-latin.woff2'),
      require('../../assets/fonts/web/lato-normal-latin-ext.woff2'),
      require('../../assets/fonts/web/lato-normal-cyrillic.woff2'),
    ),
  },
  'Lato-Italic': {
    slices: latoSlices(
      require('../../assets/fonts/web/lato-normal-italic-latin.woff2'),
      require('../../assets/fonts/web/lato-normal-italic-latin-ext.woff2'),
      require('../../assets/fonts/web/lato-normal-italic-cyrillic.woff2'),
    ),
  },
  'Lato-Bold': {
    slices: latoSlices(
      require('../../assets/fonts/web/lato-bold-latin.woff2'),
      require('../../assets/fonts/web/lato-bold-latin-ext.woff2'),
      require('../../assets/fonts/web/lato-bold-cyrillic.woff2'),
    ),
  },
  'Lato-BoldItalic': {
    slices: latoSlices(
      require('../../assets/fonts/web/lato-bold-italic-latin.woff2'),
      require('../../assets/fonts/web/lato-bold-italic-latin-ext.woff2'),
      require('../../assets/fonts/web/lato-bold-italic-cyrillic.woff2'),
    ),
  },
  'Lato-Black': {
    slices: latoSlices(
      require('../../assets/fonts/web/lato-black-latin.woff2'),
      require('../../assets/fonts/web/lato-black-latin-ext.woff2'),
      require('../../assets/fonts/web/lato-black-cyrillic.woff2'),
    ),
  },
  'Lato-BlackItalic': {
    slices: latoSlices(
      require('../../assets/fonts/web/lato-black-italic-latin.woff2'),
      require('../../assets/fonts/web/lato-black-italic-latin-ext.woff2'),
      require('../../assets/fonts/web/lato-black-italic-cyrillic.woff2'),
    ),
  },
  'Inconsolata-Regular': {
    slices: [
      {
        url: require('../../assets/fonts/web/inconsolata-latin-ext-400-normal.woff2'),
        range: latinExt,
      },
      { url: require('../../assets/fonts/web/inconsolata-latin-400-normal.woff2'), range: latin },
    ],
  },
  'Inconsolata-Bold': {
    slices: [
      {
        url: require('../../assets/fonts/web/inconsolata-latin-ext-700-normal.woff2'),
        range: latinExt,
      },
      { url: require('../../assets/fonts/web/inconsolata-latin-700-normal.woff2'), range: latin },
    ],
  },
  'Staatliches-Regular': {
    slices: [
      {
        url: require('../../assets/fonts/web/staatliches-latin-ext-400-normal.woff2'),
        range: latinExt,
      },
      { url: require('../../assets/fonts/web/staatliches-latin-400-normal.woff2'), range: latin },
    ],
  },
};

/**
 * Names whose rules are already in the document. It lives as long as the module, just as the style
 * elements are left in place.
 */
const told = new Set<string>();

/**
 * Tells the browser of a font when something is first drawn in it: each rule that it holds costs it
 * time whenever a page gets new styles. It fetches a slice when the first text asks for it.
 */
export function fontNamed(name: string): string {
  // A name without an entry is returned unchanged and gets no rule, so the browser looks for an
  // installed font of that name.
  const face = faces[name];
  if (!face || told.has(name)) return name;
  told.add(name);
  // One style element per name holds a rule for each slice: five for 'Nunito-Bold', three for
  // 'Lato-Regular', one for 'Veskicon'.
  const style = document.createElement('style');
  style.textContent = face.slices.map((slice) => faceRule(name, slice, face.weight)).join('\n');
  document.head.append(style);
  return name;
}

/**
 * Builds one rule. The missing range is what marks a font as an icon font here, so a text font
 * listed without one would stay invisible at first while it loads.
 */
function faceRule(name: string, { url, range }: Slice, weight?: number): string {
  // An icon must never flash as a letter of another font; a text had better be read at once.
  const display = range ? 'swap' : 'block';
  const lines = [
    `font-family:"${name}"`,
    `src:url("${url}") format("woff2")`,
    `font-display:${display}`,
  ];
  // With a range, the browser downloads the file only once the page has a character from it.
  if (range) lines.push(`unicode-range:${range}`);
  // For the variable Nunito files this picks the weight: 'Nunito-Bold' admits just 700 and is
  // drawn so. Faces without a weight fall back to the CSS default, normal.
  if (weight) lines.push(`font-weight:${weight}`);
  return `@font-face{${lines.join(';')}}`;
}
