import { rest } from './restingFocus';

/** A button may be busy for so long before the focus rests beside it. */
const BUSY_MS = 1000;
/** What closes gives the focus back by itself, some frames later. */
const CLOSING_MS = 100;

let stopWaiting: (() => void) | null = null;

/** Whether the focus is about to come back to a busy button. */
export const isFocusAwaited = (): boolean =>
  stopWaiting !== null && document.activeElement === document.body;

/**
 * Browsers drop the focus when its button is disabled, as while it is busy, or makes way for what it
 * has brought about. The button gets it back once it works again; for one that has gone, the focus
 * rests on what was around it. Whoever has gone on meanwhile is left alone.
 */
export function keepFocusNearby(): void {
  // Held, the key that has pressed a button would press it again each time it gets the focus back.
  const pressOnce = (event: KeyboardEvent) => {
    const isButton = event.target instanceof HTMLButtonElement;
    if (event.repeat && event.key === 'Enter' && isButton) event.preventDefault();
  };
  document.addEventListener('keydown', pressOnce, { capture: true });
  document.addEventListener('focusout', ({ target, relatedTarget }) => {
    stopWaiting?.();
    const isText = !(target instanceof HTMLElement) || target.matches('input, textarea, iframe');
    if (relatedTarget || isText) return;
    // Known only as long as it is there.
    const places = placesAround(target);
    queueMicrotask(() => {
      if (!isUsable(target) && document.activeElement === document.body) waitFor(target, places);
    });
  });
}

function waitFor(lost: HTMLElement, places: readonly HTMLElement[]): void {
  let place = document.body;
  const observer = new MutationObserver(() => {
    if (!isUsable(lost)) return;
    stopWaiting?.();
    if (document.activeElement === place) lost.focus({ preventScroll: true });
  });
  observer.observe(lost, { attributeFilter: ['disabled'] });
  const settle = () => {
    if (document.activeElement !== place) return stopWaiting?.();
    place = places.find(isInReach) ?? place;
    rest(place);
  };
  const timer = setTimeout(settle, isInReach(lost) ? BUSY_MS : CLOSING_MS);
  stopWaiting = () => {
    stopWaiting = null;
    observer.disconnect();
    clearTimeout(timer);
  };
}

/** From the nearest one on. */
function placesAround(element: HTMLElement): HTMLElement[] {
  const { parentElement } = element;
  return parentElement ? [parentElement, ...placesAround(parentElement)] : [];
}

const isInReach = (element: HTMLElement) =>
  element.isConnected && element.checkVisibility() && !element.closest('[inert]');

const isUsable = (element: HTMLElement) =>
  isInReach(element) && !(element as HTMLButtonElement).disabled;
