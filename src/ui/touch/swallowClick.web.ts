/**
 * Keeps away the click that a browser makes of the finger or mouse that is down now: after a drag or
 * a hold it would press whatever lies there when that is lifted. Of a finger, iPhones also make the
 * press of a mouse, which closes what a hold has opened.
 */
export function swallowClick(): void {
  const end = new AbortController();
  const options = { signal: end.signal, capture: true };
  const swallow = (event: MouseEvent) => {
    // Keys press all the same.
    if (event.detail === 0) return;
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener('mousedown', swallow, options);
  window.addEventListener('click', swallow, options);
  window.addEventListener('pointerdown', () => end.abort(), options);
}
