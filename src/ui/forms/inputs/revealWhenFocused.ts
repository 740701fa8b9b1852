import type { FocusEvent } from 'react-native';

/** On phones the form's scroller follows the keyboard by itself. */
export const revealWhenFocused = (_event: FocusEvent): void => {};
