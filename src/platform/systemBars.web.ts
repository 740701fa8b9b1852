type Brightness = 'dark' | 'light';

const lightScheme = window.matchMedia('(prefers-color-scheme: light)');

/** The colour of the browser's own bar, and the tone of its scroll bars and form controls. */
export function styleSystemBars(brightness: Brightness, color: string): void {
  document.documentElement.style.colorScheme = brightness;
  let meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
  if (!meta) {
    meta = document.createElement('meta');
    meta.name = 'theme-color';
    document.head.append(meta);
  }
  meta.content = color;
}

export const systemBrightness = (): Brightness => (lightScheme.matches ? 'light' : 'dark');

export function onSystemBrightnessChange(hear: () => void): void {
  lightScheme.addEventListener('change', hear);
}
