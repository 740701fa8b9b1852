import type { DeviceOrientation } from './orientation';

/** The app keeps its portrait frame in a browser, and the browser turns with the device by itself. */
export const screenOrientation = {
  lockPortrait: async (): Promise<void> => {},
  allowLandscape: async (): Promise<void> => {},
  onDeviceTurned: (_hear: (orientation: DeviceOrientation) => void) => () => {},
};
