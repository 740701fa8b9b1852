import { NavigationBar } from 'expo-navigation-bar';
import { setStatusBarHidden, setStatusBarStyle } from 'expo-status-bar';
import { Platform } from 'react-native';

/** Shows the status bar and the navigation bar. */
export async function showSystemOverlays(): Promise<void> {
  setStatusBarHidden(false);
  if (Platform.OS === 'android') NavigationBar.setHidden(false);
}

/** The app draws under a see-through status bar; that is how both systems start it since edge-to-edge. */
export function makeStatusBarTransparent(): void {
  setStatusBarStyle('light');
}
