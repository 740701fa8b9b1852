/*
 * Vibrates for 5 or 10 milliseconds; browsers without `vibrate` do nothing.
 */
import type { Impact } from './haptics';

const lengths: Record<Impact, number> = { light: 5, medium: 10 };

export function vibrate(impact: Impact = 'medium'): void {
  navigator.vibrate?.(lengths[impact]);
}
