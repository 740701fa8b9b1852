import { useSyncExternalStore } from 'react';
import { Dimensions } from 'react-native';

/** Less than any keyboard takes, and more than the bars of a browser that come and go. */
const KEYBOARD_HEIGHT = 160;

/** By width, since a phone can be turned. */
const tallest = new Map<number, number>();

/** Browsers tell of no keyboard: what is in sight, were it not zoomed, gets lower by its height. */
export function isKeyboardUp(): boolean {
  const { width, height } = Dimensions.get('window');
  // Where the keyboard lies over the page, that keeps its height, also when the phone is turned.
  const { clientHeight } = document.documentElement;
  const most = Math.max(tallest.get(width) ?? 0, height, clientHeight);
  tallest.set(width, most);
  return most - height > KEYBOARD_HEIGHT;
}

/** Calls the listener when it comes or goes, or the page is moved beneath it. */
export function followKeyboard(listener: () => void) {
  const view = window.visualViewport ?? window;
  view.addEventListener('resize', listener);
  view.addEventListener('scroll', listener);
  return () => {
    view.removeEventListener('resize', listener);
    view.removeEventListener('scroll', listener);
  };
}

/** Whether the system's keyboard takes a part of the screen. */
export const useIsKeyboardUp = (): boolean => useSyncExternalStore(followKeyboard, isKeyboardUp);
