import { Dimensions } from 'react-native';
import * as statusBar from './statusBar';
import { styleSystemBars } from './systemBars';

jest.mock('expo-system-ui', () => ({ setBackgroundColorAsync: async () => {} }));

test('the clock can be read on the page, and on the black beside an app that stands upright', () => {
  const style = jest.spyOn(statusBar, 'styleStatusBar').mockImplementation(() => {});
  const turn = (width: number, height: number) => {
    const size = { width, height, scale: 2, fontScale: 1 };
    Dimensions.set({ window: size, screen: size });
    return style.mock.lastCall?.[0].statusBarStyle;
  };
  turn(800, 1280);
  styleSystemBars({ brightness: 'light', color: '#ffffff', accent: '#ffffff' });
  expect(turn(800, 1280)).toBe('dark');
  expect(turn(1280, 800)).toBe('light');
  expect(turn(800, 1280)).toBe('dark');
  expect(turn(844, 390)).toBe('dark');
});
