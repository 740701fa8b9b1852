import { Dimensions, Platform, Share } from 'react-native';
import { copyText } from './clipboard';

/** An iPhone that is folded is narrower, in either direction. */
const UNFOLDED = 500;

/**
 * On such a screen the system shows its list beside something, and ends the app if it isn't told
 * where. React Native tells it that on iPads alone.
 */
function isUnfoldedIphone(): boolean {
  const { width, height } = Dimensions.get('screen');
  return Platform.OS === 'ios' && Math.min(width, height) >= UNFOLDED;
}

/** Two taps mean one sheet. Android tells nobody when one has closed, and would open the next above it. */
const PAIR_MS = 1000;

let openedAt = Number.NEGATIVE_INFINITY;

/** Hands a link to another app, which the system lets people choose; tells what became of it. */
export async function shareLink(url: string): Promise<'offered' | 'copied'> {
  if (isUnfoldedIphone()) {
    await copyText(url);
    return 'copied';
  }
  const now = performance.now();
  if (now - openedAt < PAIR_MS) return 'offered';
  openedAt = now;
  await Share.share({ message: url });
  return 'offered';
}
