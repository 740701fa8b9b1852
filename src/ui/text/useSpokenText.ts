import { useEffect } from 'react';
import { AccessibilityInfo } from 'react-native';
import { isAppAway, onLifecycleChange } from '@/platform/lifecycle';

/**
 * For texts that appear by themselves: the screen readers of phones are told of them, once somebody
 * is there to listen.
 */
export function useSpokenText(text: string | undefined): void {
  useEffect(() => {
    if (!text) return;
    const say = () => AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
    if (!isAppAway()) return say();
    const stop = onLifecycleChange((state) => {
      if (state !== 'resumed') return;
      stop();
      say();
    });
    return stop;
  }, [text]);
}

/** For the views of such texts. Android knows live regions too, and would say all twice. */
export const liveInBrowsers: { 'aria-live'?: 'polite' } = {};
