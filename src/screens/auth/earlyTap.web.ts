/** Does what was tapped on `landing.html` before the app was there. */
export function repeatEarlyTap(): void {
  const page = globalThis as { earlyTap?: string };
  const text = page.earlyTap;
  if (!text) return;
  page.earlyTap = undefined;
  const tappable = document.querySelectorAll<HTMLElement>('button, [role=link]');
  [...tappable].find((it) => it.textContent === text)?.click();
}
