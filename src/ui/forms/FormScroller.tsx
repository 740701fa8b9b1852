import type { ScrollViewProps } from 'react-native';
import { KeyboardAwareScrollView, KeyboardProvider } from 'react-native-keyboard-controller';
import { BottomRoom } from '@/ui/layout/BottomRoom';

/** Scrolls a form, and keeps the input that is being typed in above the keyboard. */
export const FormScroller = ({ children, ...props }: ScrollViewProps) => (
  <KeyboardProvider>
    <KeyboardAwareScrollView bottomOffset={24} keyboardShouldPersistTaps="handled" {...props}>
      {children}
      <BottomRoom />
    </KeyboardAwareScrollView>
  </KeyboardProvider>
);
