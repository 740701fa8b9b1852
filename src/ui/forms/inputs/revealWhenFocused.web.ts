import type { FocusEvent } from 'react-native';

const KEYBOARD_RISE_MS = 300;

/** A phone's keyboard comes after the input was tapped, and may cover it. */
export function revealWhenFocused(event: FocusEvent): void {
  const input = event.target as unknown as HTMLElement;
  const reveal = () => {
    const { offsetTop, height } = window.visualViewport ?? { offsetTop: 0, height: innerHeight };
    // What is wrong with it stands below it.
    const error = document.getElementById(input.getAttribute('aria-describedby') ?? '');
    const isCovered = (error ?? input).getBoundingClientRect().bottom > offsetTop + height;
    if (isCovered && document.activeElement === input) input.scrollIntoView({ block: 'center' });
  };
  window.visualViewport?.addEventListener('resize', reveal, { once: true });
  setTimeout(reveal, KEYBOARD_RISE_MS);
}
