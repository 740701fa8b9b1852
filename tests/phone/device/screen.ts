import { reactModules } from './modules';

const SIZE = { width: 390, height: 844 };
const RECT = { x: 0, y: 0, ...SIZE };

type Listener = (...numbers: number[]) => void;
const tellSize = (listener: Listener) =>
  setImmediate(() => listener(0, 0, SIZE.width, SIZE.height));

interface Laid {
  props: { onLayout?(event: object): void };
}

/** Nothing lays views out here: each of them fills the screen, and is told so once it is there. */
export function connectScreen(): void {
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
    measure: tellSize,
    measureInWindow: tellSize,
    measureLayout: (_to: unknown, listener: Listener) => tellSize(listener),
  });
}
