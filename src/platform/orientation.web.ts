import type { DeviceOrientation } from './orientation';

/** A window of any size shows the app as a phone held upright. */
export const isLargeScreen = (): boolean => true;

/** The app keeps its portrait frame in a browser, and the browser turns with the device by itself. */
export const screenOrientation = {
  lockPortrait: async (): Promise<void> => {},
  allowLandscape: async (): Promise<void> => {},
  /** Where people point with a finger, a window turns because the device does. */
  onDeviceTurned(listener: (orientation: DeviceOrientation) => void): () => void {
    const sideways = matchMedia('(pointer: coarse) and (orientation: landscape)');
    const tell = () => listener(sideways.matches ? 'landscapeLeft' : 'portraitUp');
    tell();
    sideways.onchange = tell;
    return () => {
      sideways.onchange = null;
    };
  },
};
