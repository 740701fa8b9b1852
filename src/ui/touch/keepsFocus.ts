import { Platform } from 'react-native';

/** For tools beside a text: in browsers a press would take the focus from it. */
export const keepsFocus =
  Platform.OS === 'web' ? { onMouseDown: (event: Event) => event.preventDefault() } : {};
