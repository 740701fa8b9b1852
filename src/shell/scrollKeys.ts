import { isFocusAwaited } from './keptFocus';
import { rest } from './restingFocus';

const SCROLL_KEYS = /^(Page(Up|Down)|Arrow(Up|Down)|Home|End| )$/;

/**
 * Browsers scroll what lies around the focus. A page has that itself at first, and its list lies
 * inside: whoever scrolls by key is led there. From a button in a bar, all but the key that presses it
 * does the same.
 */
export function handKeysToScrollers(): void {
  const hand = (event: KeyboardEvent) => {
    const { key, altKey, ctrlKey, metaKey, defaultPrevented } = event;
    if (defaultPrevented || altKey || ctrlKey || metaKey || !SCROLL_KEYS.test(key)) return;
    const focused = document.activeElement as HTMLElement;
    const isControl = focused.tabIndex >= 0;
    if (isControl && (key === ' ' || !focused.matches('button, a'))) return;
    if (isFocusAwaited() || scrollerAround(focused)) return;
    // What people look at, somewhat below the middle: sheets rise from below.
    const scroller = scrollerAround(document.elementFromPoint(innerWidth / 2, innerHeight * 0.7));
    if (scroller) rest(scroller);
  };
  // Heard last, since a pager and others take such keys for themselves.
  const beLast = () => {
    window.removeEventListener('keydown', hand);
    window.addEventListener('keydown', hand);
  };
  window.addEventListener('keydown', beLast, { capture: true });
}

function scrollerAround(element: Element | null): HTMLElement | null {
  for (let view = element; view; view = view.parentElement) {
    const scrolls = /auto|scroll/.test(getComputedStyle(view).overflowY);
    if (scrolls && view.scrollHeight > view.clientHeight) return view as HTMLElement;
  }
  return null;
}
