/** Long enough to be read out; after that nobody is to come upon it further down the page. */
const KEPT_MS = 10_000;

let region: HTMLElement | null = null;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Browsers read out what changes in a live region; nobody sees this one. */
export function announce(text: string): void {
  if (!region) {
    region = document.createElement('div');
    region.setAttribute('aria-live', 'polite');
    region.style.cssText =
      'position:absolute;top:0;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
    document.body.append(region);
  }
  const live = region;
  live.textContent = text;
  clearTimeout(timer);
  timer = setTimeout(() => live.replaceChildren(), KEPT_MS);
}
