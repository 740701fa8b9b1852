import type { DeviceOrientation } from './orientation';

/** A window of any size shows the app as a phone held upright. */
export const isLargeScreen = (): boolean => true;

/** The app keeps its portrait frame in a browser, and the browser turns with the device by itself. */
export const screenOrientation = {
  lockPortrait: async (): Promise<void> => {},
  allowLandscape: async (): Promise<void> => {},
  onDeviceTurned: (_hear: (orientation: DeviceOrientation) => void) => () => {},
};
