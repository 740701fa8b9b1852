import { AccessibilityInfo } from 'react-native';

/** Lets screen readers say what has changed without being touched. */
export function announce(text: string): void {
  AccessibilityInfo.announceForAccessibility(text);
}
