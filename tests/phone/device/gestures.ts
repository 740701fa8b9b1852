interface GestureConfig {
  activeOffsetYStart: number;
  activeOffsetYEnd: number;
  failOffsetXStart: number;
  failOffsetXEnd: number;
}

const configs = new Map<number, GestureConfig>();

/** What the app has told the system of a gesture, by its number. */
export const gestureConfig = (handlerTag: number) => configs.get(handlerTag) as GestureConfig;

export function connectGestures(): void {
  Object.assign(require('react-native-gesture-handler/lib/module/RNGestureHandlerModule').default, {
    setGestureHandlerConfig: (tag: number, config: GestureConfig) => configs.set(tag, config),
  });
}
