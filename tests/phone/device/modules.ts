/** The native modules, under the names that React Native and Expo ask for. */
export const reactModules: Record<string, object> =
  require('react-native/Libraries/BatchedBridge/NativeModules').default;
export const expoModules: Record<string, object> = (
  globalThis as unknown as { expo: { modules: Record<string, object> } }
).expo.modules;

/** Native code answers in its own time, never at once. */
export const later = () => new Promise<void>((done) => setTimeout(done, 1));

/** For native modules that also tell of events. */
export const silent = { addListener: () => ({ remove() {} }), removeListeners() {} };

/** Tells the app what native code tells it. */
export function emit(name: string, body?: unknown): void {
  require('react-native/Libraries/EventEmitter/RCTDeviceEventEmitter').default.emit(name, body);
}
