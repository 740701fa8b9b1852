import { Platform } from 'react-native';

/**
 * For lists that are filtered as one types: who drags them sees what the keyboard covered. In
 * browsers every scroll would count as a drag, also that of a list that got shorter.
 */
export const dragClosesKeyboard =
  Platform.OS === 'web' ? {} : { keyboardDismissMode: 'on-drag' as const };
