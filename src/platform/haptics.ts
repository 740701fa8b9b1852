import { ImpactFeedbackStyle, impactAsync } from 'expo-haptics';

/** A short tap that the hand feels, where the device can give one. */
export function vibrate(): void {
  impactAsync(ImpactFeedbackStyle.Medium).catch(() => {});
}
