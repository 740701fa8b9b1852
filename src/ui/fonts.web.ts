interface Slice {
  url: string;
  range?: string;
}

const latin =
  'U+0000-00FF,U+0131,U+0152-0153,U+02BB-02BC,U+02C6,U+02DA,U+02DC,U+0304,U+0308,U+0329,' +
  'U+2000-206F,U+20AC,U+2122,U+2191,U+2193,U+2212,U+2215,U+FEFF,U+FFFD';
const latinExt =
  'U+0100-02BA,U+02BD-02C5,U+02C7-02CC,U+02CE-02D7,U+02DD-02FF,U+0304,U+0308,U+0329,' +
  'U+1D00-1DBF,U+1E00-1E9F,U+1EF2-1EFF,U+2020,U+20A0-20AB,U+20AD-20C0,U+2113,U+2C60-2C7F,' +
  'U+A720-A7FF';
const vietnamese =
  'U+0102-0103,U+0110-0111,U+0128-0129,U+0168-0169,U+01A0-01A1,U+01AF-01B0,U+0300-0301,' +
  'U+0303-0304,U+0308-0309,U+0323,U+0329,U+1EA0-1EF9,U+20AB';
const cyrillic = 'U+0301,U+0400-045F,U+0490-0491,U+04B0-04B1,U+2116';
const cyrillicExt = 'U+0460-052F,U+1C80-1C8A,U+20B4,U+2DE0-2DFF,U+A640-A69F,U+FE2E-FE2F';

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

function latinSlices(url: string, extUrl: string): Slice[] {
  return [
    { url: extUrl, range: latinExt },
    { url, range: latin },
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
    slices: latinSlices(
      require('../../assets/fonts/web/lato-latin-400-normal.woff2'),
      require('../../assets/fonts/web/lato-latin-ext-400-normal.woff2'),
    ),
  },
  'Lato-Italic': {
    slices: latinSlices(
      require('../../assets/fonts/web/lato-latin-400-italic.woff2'),
      require('../../assets/fonts/web/lato-latin-ext-400-italic.woff2'),
    ),
  },
  'Lato-Bold': {
    slices: latinSlices(
      require('../../assets/fonts/web/lato-latin-700-normal.woff2'),
      require('../../assets/fonts/web/lato-latin-ext-700-normal.woff2'),
    ),
  },
  'Lato-BoldItalic': {
    slices: latinSlices(
      require('../../assets/fonts/web/lato-latin-700-italic.woff2'),
      require('../../assets/fonts/web/lato-latin-ext-700-italic.woff2'),
    ),
  },
  'Lato-Black': {
    slices: latinSlices(
      require('../../assets/fonts/web/lato-latin-900-normal.woff2'),
      require('../../assets/fonts/web/lato-latin-ext-900-normal.woff2'),
    ),
  },
  'Lato-BlackItalic': {
    slices: latinSlices(
      require('../../assets/fonts/web/lato-latin-900-italic.woff2'),
      require('../../assets/fonts/web/lato-latin-ext-900-italic.woff2'),
    ),
  },
  'Staatliches-Regular': {
    slices: latinSlices(
      require('../../assets/fonts/web/staatliches-latin-400-normal.woff2'),
      require('../../assets/fonts/web/staatliches-latin-ext-400-normal.woff2'),
    ),
  },
};

function fontFaceRules(): string {
  return Object.entries(faces)
    .flatMap(([name, { slices, weight }]) =>
      slices.map(({ url, range }) => {
        // An icon must never flash as a letter of another font; a text had better be read at once.
        const display = range ? 'swap' : 'block';
        const lines = [
          `font-family:"${name}"`,
          `src:url("${url}") format("woff2")`,
          `font-display:${display}`,
        ];
        if (range) lines.push(`unicode-range:${range}`);
        if (weight) lines.push(`font-weight:${weight}`);
        return `@font-face{${lines.join(';')}}`;
      }),
    )
    .join('\n');
}

/** Tells the browser of the fonts. It fetches a slice when the first text asks for it. */
export function installFonts(): void {
  const style = document.createElement('style');
  style.textContent = fontFaceRules();
  document.head.append(style);
}
