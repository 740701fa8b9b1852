import { useEffect } from 'react';
import { announce } from '@/platform/announce';
import { isAppAway, onLifecycleChange } from '@/platform/lifecycle';

/**
 * For texts that appear by themselves: the screen readers of phones are told of them, once somebody
 * is there to listen. The same text is said again for another `cause`.
 */
export function useSpokenText(text: string | undefined, cause?: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the cause has no part in what is said
  useEffect(() => {
    if (!text) return;
    if (!isAppAway()) return announce(text);
    const stop = onLifecycleChange((state) => {
      if (state !== 'resumed') return;
      stop();
      announce(text);
    });
    return stop;
  }, [text, cause]);
}

/** For the views of such texts. Android knows live regions too, and would say all twice. */
export const liveInBrowsers: { 'aria-live'?: 'polite' } = {};
