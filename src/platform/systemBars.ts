import { NavigationBar } from 'expo-navigation-bar';
import { setStatusBarStyle } from 'expo-status-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { Appearance, Platform } from 'react-native';

type Brightness = 'dark' | 'light';

export interface SystemBarsStyle {
  brightness: Brightness;
  /** What lies behind the bars. */
  color: string;
  /** Of what the system itself draws into the app. */
  accent: string;
}

/** The bars are see-through on today's phones: they show the window's colour, and only their icons have a tone. */
export function styleSystemBars({ brightness, color }: SystemBarsStyle): void {
  setStatusBarStyle(brightness === 'dark' ? 'light' : 'dark');
  if (Platform.OS === 'android') NavigationBar.setStyle(brightness);
  void setBackgroundColorAsync(color);
}

export const systemBrightness = (): Brightness =>
  Appearance.getColorScheme() === 'light' ? 'light' : 'dark';

export function onSystemBrightnessChange(listener: () => void): void {
  Appearance.addChangeListener(listener);
}
