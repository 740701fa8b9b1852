import type { ScrollViewProps } from 'react-native';
import { KeyboardAwareScrollView, KeyboardProvider } from 'react-native-keyboard-controller';

/** Scrolls a form, and keeps the input that is being typed in above the keyboard. */
export const FormScroller = (props: ScrollViewProps) => (
  <KeyboardProvider>
    <KeyboardAwareScrollView bottomOffset={24} keyboardShouldPersistTaps="handled" {...props} />
  </KeyboardProvider>
);
