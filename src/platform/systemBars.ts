import { NavigationBar } from 'expo-navigation-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { Appearance, Dimensions, Platform } from 'react-native';
import { isLargeScreen } from './orientation';
import { styleStatusBar } from './statusBar';

type Brightness = 'dark' | 'light';

export interface SystemBarsStyle {
  brightness: Brightness;
  /** The color behind the bars. */
  color: string;
  /** Of what the system itself draws into the app. */
  accent: string;
}

let wanted: Brightness = 'dark';

/** The bars are see-through on today's phones: they show the window's color, and only their icons have a tone. */
export function styleSystemBars({ brightness, color }: SystemBarsStyle): void {
  wanted = brightness;
  styleIcons();
  void setBackgroundColorAsync(color);
}

Dimensions.addEventListener('change', styleIcons);

function styleIcons(): void {
  const icons = wanted === 'dark' || areBesideApp() ? 'light' : 'dark';
  styleStatusBar({ statusBarStyle: icons });
  if (Platform.OS === 'android') NavigationBar.setStyle(icons);
}

/** A large screen that is held sideways shows the app upright, and black on both sides of it. */
function areBesideApp(): boolean {
  const { width, height } = Dimensions.get('window');
  return width > height && isLargeScreen();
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
