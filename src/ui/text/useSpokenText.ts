import { useEffect } from 'react';
import { AccessibilityInfo, Platform } from 'react-native';

/** For texts in a live region, which iOS doesn't know: its screen reader has to be told of them. */
export function useSpokenText(text: string | undefined): void {
  useEffect(() => {
    if (Platform.OS !== 'ios' || !text) return;
    AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
  }, [text]);
}
