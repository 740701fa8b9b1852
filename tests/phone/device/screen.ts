import { expoModules, later, reactModules, silent } from './modules';
import { type Fiber, watchBox } from './window';

const SIZE = { width: 390, height: 844 };
const RECT = { x: 0, y: 0, ...SIZE };

const PORTRAIT_UP = 3;

type Listener = (...numbers: number[]) => void;
const tellSize = (listener: Listener) =>
  setImmediate(() => listener(0, 0, SIZE.width, SIZE.height));

interface Laid {
  props: { onLayout?(event: object): void };
  _reactInternals: Fiber;
}

let isHeldAcross = false;
let isLocked = true;

/** The system turns the screen with the phone, as far as the app lets it. */
function turnScreen(): void {
  const { height, width } = SIZE;
  const size = isHeldAcross && !isLocked ? { width: height, height: width } : SIZE;
  require('@/ui/layout/screenSize').setScreenSize(size);
}

/** Somebody holds the phone upright, or across. */
export function holdPhone(held: 'upright' | 'across'): void {
  isHeldAcross = held === 'across';
  turnScreen();
  const sensor = require('expo-sensors/build/ExponentAccelerometer').default;
  // Android's signs are the other way round. Without a gyroscope it tells of no other motion.
  const down = require('react-native').Platform.OS === 'android' ? 1 : -1;
  const felt = isHeldAcross ? { x: -down, y: 0 } : { x: 0, y: down };
  sensor.emit('accelerometerDidUpdate', { ...felt, z: 0 });
}

const screenOrientation = {
  ...silent,
  async lockAsync(lock: number) {
    await later();
    isLocked = lock === PORTRAIT_UP;
    turnScreen();
  },
};

/** Who wants the screen to stay on. */
export const awake = new Set<string>();

/** Nothing lays views out here: each of them fills the screen, and is told so once it is there. */
export function connectScreen(): void {
  expoModules.ExpoScreenOrientation = screenOrientation;
  expoModules.ExpoKeepAwake = {
    ...silent,
    activate: async (tag: string) => void awake.add(tag),
    deactivate: async (tag: string) => void awake.delete(tag),
  };
  const window = { ...SIZE, scale: 3, fontScale: 1 };
  Object.assign(reactModules.DeviceInfo ?? {}, {
    getConstants: () => ({ Dimensions: { window, screen: window } }),
  });
  // Web views are there, and show nothing.
  reactModules.RNCWebViewModule = { shouldStartLoadWithLockIdentifier() {} };
  Object.assign(jest.requireActual('@react-native/jest-preset/jest/MockNativeMethods').default, {
    componentDidMount(this: Laid) {
      const event = { nativeEvent: { layout: RECT }, persist() {}, currentTarget: this };
      setImmediate(() => this.props.onLayout?.(event));
    },
    componentDidUpdate(this: Laid, before: Laid['props']) {
      watchBox(this._reactInternals, before, this.props);
    },
    measure: tellSize,
    measureInWindow: tellSize,
    measureLayout: (_to: unknown, listener: Listener) => tellSize(listener),
  });
}
