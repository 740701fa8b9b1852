import { Gyroscope } from 'expo-sensors';

/** How fast the device turns, in radians per second. */
export interface RotationRate {
  x: number;
  y: number;
}

const SAMPLING_MS = 100;

/** Fails where there is no sensor. */
export function onRotation(listener: (rate: RotationRate) => void): () => void {
  Gyroscope.setUpdateInterval(SAMPLING_MS);
  const subscription = Gyroscope.addListener(listener);
  return () => subscription.remove();
}
