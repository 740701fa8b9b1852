import { type ReactNode, useContext } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';
import { PageTopContext } from './pageTop';

/** Keeps what it holds above the keyboard. */
export const AboveKeyboard = ({ children }: { children: ReactNode }) => (
  <KeyboardAvoidingView
    behavior="padding"
    // It knows only where it lies in the body of a page.
    keyboardVerticalOffset={useContext(PageTopContext)}
    style={styles.fill}
    pointerEvents="box-none"
  >
    {children}
  </KeyboardAvoidingView>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
