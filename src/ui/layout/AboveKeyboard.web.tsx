import { type ReactNode, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { followKeyboard, isKeyboardUp } from './useIsKeyboardUp.web';

/**
 * How much of the page a phone's keyboard covers. It lies over the page, and the browser may have
 * moved that up beneath it.
 */
function coveredHeight(): number {
  const { visualViewport: view } = window;
  if (!view || !isKeyboardUp()) return 0;
  const { clientHeight } = document.documentElement;
  return Math.max(Math.round(clientHeight - view.pageTop - view.height), 0);
}

/** Keeps what it holds, down to the lower end of the page, above the keyboard. */
export const AboveKeyboard = ({ children }: { children: ReactNode }) => (
  <View
    style={[styles.fill, { paddingBottom: useSyncExternalStore(followKeyboard, coveredHeight) }]}
    pointerEvents="box-none"
  >
    {children}
  </View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
