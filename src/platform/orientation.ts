import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { Accelerometer } from 'expo-sensors';
import { Dimensions, Platform } from 'react-native';

export type DeviceOrientation =
  'portraitUp' | 'portraitDown' | 'landscapeLeft' | 'landscapeRight' | 'unknown';

interface Gravity {
  x: number;
  y: number;
}

/** What a phone that lies flat still feels along its sides, as a part of gravity. */
const LYING_FLAT = 0.4;
const SENSOR_INTERVAL_MS = 300;
const LARGE = 600;

/** Tablets and unfolded phones, on which the app is shown as a phone held upright. */
export function isLargeScreen(): boolean {
  const { width, height } = Dimensions.get('screen');
  return Math.min(width, height) >= LARGE;
}

/** Since Android 16 apps can't hold large screens upright. */
const turnsByItself = () =>
  Platform.OS === 'android' && Number(Platform.Version) >= 36 && isLargeScreen();

export const screenOrientation = {
  lockPortrait: (): Promise<void> => lockAsync(OrientationLock.PORTRAIT_UP),
  /** Lets the screen follow the device into landscape. */
  allowLandscape: (): Promise<void> => lockAsync(OrientationLock.DEFAULT),
  /** How the device itself is held, whatever the screen is locked to. */
  onDeviceTurned(listener: (orientation: DeviceOrientation) => void): () => void {
    // Every phone has this sensor. Gravity by itself is told only by those with a gyroscope.
    Accelerometer.setUpdateInterval(SENSOR_INTERVAL_MS);
    let last: DeviceOrientation | null = null;
    const subscription = Accelerometer.addListener((felt) => {
      const orientation = turnsByItself() ? readScreen() : readGravity(felt);
      if (orientation !== last) listener(orientation);
      last = orientation;
    });
    return () => subscription.remove();
  },
};

/** Tablets disagree on which way up they are when they lie on their longer side. */
function readScreen(): DeviceOrientation {
  const { width, height } = Dimensions.get('screen');
  return width > height ? 'landscapeLeft' : 'portraitUp';
}

function readGravity(felt: Gravity): DeviceOrientation {
  // Android tells what holds the phone up, an iPhone what pulls it down.
  const sign = Platform.OS === 'android' ? -1 : 1;
  const [x, y] = [felt.x * sign, felt.y * sign];
  if (Math.max(Math.abs(x), Math.abs(y)) < LYING_FLAT) return 'unknown';
  if (Math.abs(y) >= Math.abs(x)) return y < 0 ? 'portraitUp' : 'portraitDown';
  return x < 0 ? 'landscapeLeft' : 'landscapeRight';
}
