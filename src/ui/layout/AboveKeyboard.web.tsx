import { createContext, type ReactNode, useContext, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { followKeyboard, isKeyboardUp } from './useIsKeyboardUp.web';

/**
 * How much of the page a phone's keyboard covers. It lies over the page, and the browser may have
 * moved that up beneath it. Of a page that is zoomed, less is in sight than the keyboard leaves free.
 */
function coveredHeight(): number {
  const { visualViewport: view } = window;
  if (!view || !isKeyboardUp()) return 0;
  const { clientHeight } = document.documentElement;
  const end = Math.max(view.pageTop + view.height, view.height * view.scale);
  return Math.max(Math.round(clientHeight - end), 0);
}

/** Whether something around it, such as the dialog of an editor, keeps clear of the keyboard. */
const RaisedContext = createContext(false);

/** Keeps what it holds, down to the lower end of the page, above the keyboard. */
export function AboveKeyboard({ children }: { children: ReactNode }) {
  const covered = useSyncExternalStore(followKeyboard, coveredHeight);
  const paddingBottom = useContext(RaisedContext) ? 0 : covered;
  return (
    <View style={[styles.fill, { paddingBottom }]} pointerEvents="box-none">
      <RaisedContext value={true}>{children}</RaisedContext>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
