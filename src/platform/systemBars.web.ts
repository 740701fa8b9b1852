import type { SystemBarsStyle } from './systemBars';

const lightScheme = window.matchMedia('(prefers-color-scheme: light)');

const rules = `
:root { accent-color: var(--accent); }
:focus-visible { outline: 2px solid var(--accent); outline-offset: 2px; }
input:focus-visible, textarea:focus-visible { outline: none; }
button { -webkit-touch-callout: none; -webkit-user-select: none; user-select: none; }
::selection { background: color-mix(in srgb, var(--accent) 35%, transparent); }
`;

let shown = '';

/** A browser has a bar of its own to color; it also draws scroll bars, focus and selections. */
export function styleSystemBars({ brightness, color, accent }: SystemBarsStyle): void {
  // Any of this makes the browser look at the style of every element.
  const wanted = `${brightness} ${color} ${accent}`;
  if (wanted === shown) return;
  shown = wanted;
  const { style } = document.documentElement;
  style.colorScheme = brightness;
  style.setProperty('--accent', accent);
  headElement('meta', 'theme-color').setAttribute('content', color);
  headElement('style', 'system-colors').textContent = rules;
}

function headElement(tag: string, name: string): Element {
  const existing = document.head.querySelector(`${tag}[name="${name}"]`);
  if (existing) return existing;
  const element = document.createElement(tag);
  element.setAttribute('name', name);
  document.head.append(element);
  return element;
}

/** Browsers draw them like the bars. */
export function styleSystemViews(): void {}

export const systemBrightness = () => (lightScheme.matches ? 'light' : 'dark');

export function onSystemBrightnessChange(listener: () => void): void {
  lightScheme.addEventListener('change', listener);
}
