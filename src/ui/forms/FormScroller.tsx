/*
 * Wraps the library's keyboard-aware scroll view and listens to `cursorSought`, so that a refused
 * submit can bring the input with the cursor back into view.
 */
import { useEffect, useRef } from 'react';
import type { ScrollViewProps } from 'react-native';
import {
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewRef,
  KeyboardProvider,
} from 'react-native-keyboard-controller';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { cursorSought } from './AppForm';

/** Scrolls a form, and keeps the input that is being typed in above the keyboard. */
export function FormScroller({ children, ...props }: ScrollViewProps) {
  const scroller = useRef<KeyboardAwareScrollViewRef>(null);
  // The emitter belongs to the module and outlives each scroller, so without the cancel an
  // unmounted one would still be called.
  useEffect(() => {
    const search = cursorSought.subscribe(() => scroller.current?.assureFocusedInputVisible());
    return () => search.cancel();
  }, []);
  return (
    <KeyboardProvider>
      <KeyboardAwareScrollView
        ref={scroller}
        bottomOffset={24}
        keyboardShouldPersistTaps="handled"
        {...props}
      >
        {children}
        <BottomRoom />
      </KeyboardAwareScrollView>
    </KeyboardProvider>
  );
}
