import { ImpactFeedbackStyle, impactAsync } from 'expo-haptics';

const styles = { light: ImpactFeedbackStyle.Light, medium: ImpactFeedbackStyle.Medium };

export type Impact = keyof typeof styles;

/** A short tap that the hand feels, where the device can give one. */
export function vibrate(impact: Impact = 'medium'): void {
  impactAsync(styles[impact]).catch(() => {});
}
