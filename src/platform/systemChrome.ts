import { addVisibilityListener, NavigationBar } from 'expo-navigation-bar';
import { Platform } from 'react-native';
import { styleStatusBar } from './statusBar';

/** Shows the status bar and the navigation bar. */
export async function showSystemOverlays(): Promise<void> {
  styleStatusBar({ statusBarHidden: false });
  if (Platform.OS === 'android') NavigationBar.setHidden(false);
}

const HIDE_AGAIN_MS = 2000;

/** Hides both until the returned function is called; what a swipe brings in goes again. */
export function hideSystemOverlays(): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const hide = () => {
    styleStatusBar({ statusBarHidden: true });
    if (Platform.OS === 'android') NavigationBar.setHidden(true);
  };
  hide();
  const subscription =
    Platform.OS === 'android'
      ? addVisibilityListener(({ visibility }) => {
          clearTimeout(timer);
          if (visibility === 'visible') timer = setTimeout(hide, HIDE_AGAIN_MS);
        })
      : null;
  return () => {
    subscription?.remove();
    clearTimeout(timer);
    void showSystemOverlays();
  };
}

/** The app draws under a see-through status bar; that is how both systems start it since edge-to-edge. */
export function makeStatusBarTransparent(): void {
  styleStatusBar({ statusBarStyle: 'light' });
}
