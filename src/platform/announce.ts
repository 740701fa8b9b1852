import { AccessibilityInfo } from 'react-native';

/**
 * Lets screen readers say what has changed without being touched: once they have said what they are
 * saying, or in place of it.
 */
export function announce(text: string, { interrupts = false } = {}): void {
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: !interrupts });
}
