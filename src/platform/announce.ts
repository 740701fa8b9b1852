import { AccessibilityInfo } from 'react-native';

/** About how long a voice takes for a letter. */
const LETTER_MS = 60;
/** Texts that would have to wait longer are no news anymore. */
const LONGEST_WAIT_MS = 10_000;

/** When the last text is likely to begin and to end. */
let [begin, end] = [0, 0];

/**
 * Lets screen readers say what has changed without being touched: once they have said what they are
 * saying, or in place of it. Where more happens than they can say, they go on with the newest.
 */
export function announce(text: string, { interrupts = false } = {}): void {
  const now = Date.now();
  const isBehind = begin > now && end > now + LONGEST_WAIT_MS;
  const queue = !interrupts && !isBehind;
  begin = queue ? Math.max(end, now) : now;
  end = begin + text.length * LETTER_MS;
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue });
}
