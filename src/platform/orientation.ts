import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { DeviceMotion } from 'expo-sensors';

export type DeviceOrientation =
  'portraitUp' | 'portraitDown' | 'landscapeLeft' | 'landscapeRight' | 'unknown';

interface Gravity {
  x: number;
  y: number;
}

const LYING_FLAT = 4;
const SENSOR_INTERVAL_MS = 300;

export const screenOrientation = {
  lockPortrait: (): Promise<void> => lockAsync(OrientationLock.PORTRAIT_UP),
  /** Lets the screen follow the device into landscape. */
  allowLandscape: (): Promise<void> => lockAsync(OrientationLock.DEFAULT),
  /** How the device itself is held, whatever the screen is locked to. */
  onDeviceTurned(listener: (orientation: DeviceOrientation) => void): () => void {
    DeviceMotion.setUpdateInterval(SENSOR_INTERVAL_MS);
    let last: DeviceOrientation | null = null;
    const subscription = DeviceMotion.addListener((motion) => {
      // Android tells of the motion before it has heard from every sensor.
      const gravity: Gravity | undefined = motion.accelerationIncludingGravity;
      if (!gravity) return;
      const orientation = readGravity(gravity);
      if (orientation !== last) listener(orientation);
      last = orientation;
    });
    return () => subscription.remove();
  },
};

function readGravity({ x, y }: Gravity): DeviceOrientation {
  if (Math.max(Math.abs(x), Math.abs(y)) < LYING_FLAT) return 'unknown';
  if (Math.abs(y) >= Math.abs(x)) return y < 0 ? 'portraitUp' : 'portraitDown';
  return x < 0 ? 'landscapeLeft' : 'landscapeRight';
}
