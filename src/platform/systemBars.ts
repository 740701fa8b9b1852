import { NavigationBar } from 'expo-navigation-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { Appearance, Platform } from 'react-native';
import { styleStatusBar } from './statusBar';

type Brightness = 'dark' | 'light';

export interface SystemBarsStyle {
  brightness: Brightness;
  /** The color behind the bars. */
  color: string;
  /** Of what the system itself draws into the app. */
  accent: string;
}

/** The bars are see-through on today's phones: they show the window's color, and only their icons have a tone. */
export function styleSystemBars({ brightness, color }: SystemBarsStyle): void {
  const icons = brightness === 'dark' ? 'light' : 'dark';
  styleStatusBar({ statusBarStyle: icons });
  if (Platform.OS === 'android') NavigationBar.setStyle(icons);
  void setBackgroundColorAsync(color);
}

export const systemBrightness = (): Brightness =>
  Appearance.getColorScheme() === 'light' ? 'light' : 'dark';

/** Keyboards, menus and whatever else the system draws into the app. */
export function styleSystemViews(mode: Brightness | 'system'): void {
  Appearance.setColorScheme(mode === 'system' ? 'auto' : mode);
}

export function onSystemBrightnessChange(listener: () => void): void {
  Appearance.addChangeListener(listener);
}
