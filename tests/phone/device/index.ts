import { connectAnimations } from './animations';
import { connectFirebase } from './firebase';
import { connectCamera, connectGallery } from './gallery';
import { connectGestures } from './gestures';
import { connectGoogle } from './google';
import { connectBrowser, connectLinks } from './links';
import { expoModules, later, silent } from './modules';
import { connectNetwork, cutNetwork } from './network';
import { connectNotifications } from './notifications';
import { connectImageManipulator } from './pictures';
import { connectAppState } from './rights';
import { connectScreen } from './screen';
import { connectStorage, type Storage } from './storage';
import { noteTimers, stopTimers } from './timers';
import { connectVideos } from './video';

export interface DeviceOptions {
  system: 'android' | 'ios';
  storage: Storage;
  /** Whether the build was given the files of a Firebase project. */
  hasFirebase: boolean;
  /** The link that opens the app, if one does. */
  link: string | null;
  /** The site's message that it is opened with. */
  push: object | null;
  /** Whether the system runs it for a message, and nobody has opened it. */
  isAway: boolean;
}

jest.mock('react-native-worklets', () => require('react-native-worklets/lib/module/mock'));
jest.mock('react-native-keyboard-controller', () =>
  require('react-native-keyboard-controller/jest'),
);
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
// The app needs these modules of React Native as they are; its test setup puts others in their
// place.
jest.mock('react-native/Libraries/Linking/Linking', () =>
  jest.requireActual('react-native/Libraries/Linking/Linking'),
);
jest.mock('react-native/Libraries/AppState/AppState', () =>
  jest.requireActual('react-native/Libraries/AppState/AppState'),
);
// The developer tools of the database would look for their server for ever.
jest.mock('expo/devtools', () => ({ getDevToolsPluginClientAsync: () => new Promise(() => {}) }));

/** Drawings and pages that come with the app have one address here, and nothing in them. */
function putAssets(): void {
  const { File } = require('expo-file-system');
  const asset = new File('uri');
  asset.create({ overwrite: true, intermediates: true });
  asset.write('<svg></svg>');
}

/** Puts a device below the native modules that the app is about to load; nothing above is mocked. */
export function switchOn({
  system,
  storage,
  hasFirebase,
  link,
  push,
  isAway,
}: DeviceOptions): void {
  noteTimers();
  connectScreen();
  connectAnimations();
  connectGestures();
  connectNetwork(system);
  connectStorage(storage);
  connectFirebase(hasFirebase, push);
  connectNotifications();
  connectGoogle();
  connectLinks(link);
  connectBrowser(system);
  connectAppState(isAway ? 'background' : 'active');
  putAssets();
  connectGallery(system);
  connectCamera(system);
  connectImageManipulator();
  connectVideos(system);
  Object.assign(expoModules, {
    ExpoLightSensor: { ...silent, isAvailableAsync: async () => false },
    ExpoNotificationChannelGroupManager: {},
    ExpoNotificationsEmitter: { ...silent, getLastNotificationResponse: () => null },
    ExpoNotificationsHandlerModule: silent,
    ExpoNotificationChannelManager: {
      async setNotificationChannelAsync(id: string, channel: object) {
        await later();
        return { id, ...channel };
      },
    },
    ExpoNotificationPermissionsModule: {
      requestPermissionsAsync: async () => ({ granted: true }),
      async getPermissionsAsync() {
        await later();
        return { granted: true, status: 'granted' };
      },
    },
  });
}

/** Ends the app, as the system does when it is swiped away. */
export function endApp(): void {
  stopTimers();
  cutNetwork();
}
