import { fontRanges } from '@/ui/fontRanges';
import inconsolata from '../assets/fonts/web/inconsolata-latin-400-normal.woff2';
import lato from '../assets/fonts/web/lato-bold-latin.woff2';
import cyrillicExt from '../assets/fonts/web/nunito-cyrillic-ext-wght-normal.woff2';
import cyrillic from '../assets/fonts/web/nunito-cyrillic-wght-normal.woff2';
import latinExt from '../assets/fonts/web/nunito-latin-ext-wght-normal.woff2';
import latinItalic from '../assets/fonts/web/nunito-latin-wght-italic.woff2';
import latin from '../assets/fonts/web/nunito-latin-wght-normal.woff2';
import vietnamese from '../assets/fonts/web/nunito-vietnamese-wght-normal.woff2';

type Letters = keyof typeof fontRanges;

/** The page is to work without a network, so what people write most is inside it. */
const nunito: Partial<Record<Letters, string>> = {
  latin,
  latinExt,
  vietnamese,
  cyrillic,
  cyrillicExt,
};

const face = (family: string, url: string, letters: Letters, more = '') =>
  `@font-face{font-family:${family};src:url(${url});unicode-range:${fontRanges[letters]};${more}}`;

export function installFonts(): void {
  const style = document.createElement('style');
  style.textContent = [
    ...Object.entries(nunito).map(([letters, url]) =>
      face('Nunito', url, letters as Letters, 'font-weight:200 1000'),
    ),
    face('Nunito', latinItalic, 'latin', 'font-weight:200 1000;font-style:italic'),
    face('Lato', lato, 'latin', 'font-weight:700'),
    face('Inconsolata', inconsolata, 'latin'),
  ].join('');
  document.head.append(style);
}
