import { act, render, screen } from '@testing-library/react-native';
import type { AccelerometerMeasurement } from 'expo-sensors';
import { Dimensions, Platform, StyleSheet, Text } from 'react-native';
import { registerService } from '@/core/services';
import { OrientationService } from '@/services/device/OrientationService';
import { useIsLandscape } from '@/ui/layout/useIsLandscape';
import { AppFrame } from './AppFrame';

let mockMotion: (measured: AccelerometerMeasurement) => void = () => {};

jest.mock('expo-screen-orientation', () => ({ lockAsync: async () => {}, OrientationLock: {} }));
jest.mock('expo-sensors', () => ({
  Accelerometer: {
    setUpdateInterval() {},
    addListener(listener: typeof mockMotion) {
      mockMotion = listener;
      return { remove() {} };
    },
  },
}));

/** The system turns the screen, and a little later the sensor tells of it. */
const turn = (width: number, height: number, windowWidth = width) =>
  act(async () => {
    const size = { width, height, scale: 2, fontScale: 1 };
    Dimensions.set({ window: { ...size, width: windowWidth }, screen: size });
    // Lying on its longer side is upright to the sensor of this tablet.
    const felt = width > height ? { x: 0, y: 1 } : { x: 1, y: 0 };
    mockMotion({ ...felt, z: 0, timestamp: 0 });
  });

const Chat = () => <Text>{useIsLandscape() ? 'closed' : 'open'}</Text>;

test('a screen that no app can hold upright shows an upright app, and a turned video in full', async () => {
  Object.defineProperty(Platform, 'OS', { value: 'android' });
  Object.defineProperty(Platform, 'Version', { value: 36 });
  const service = registerService(new OrientationService());
  /** How wide the app may be at most, and what its chat is. */
  const shown = () => {
    const chat = screen.getByText(/open|closed/);
    return [StyleSheet.flatten(chat.parent?.props.style).maxWidth, chat.props.children];
  };

  await turn(390, 844);
  await render(
    <AppFrame>
      <Chat />
    </AppFrame>,
  );
  await turn(844, 390);
  expect(shown()).toEqual([undefined, 'closed']);

  // The system itself holds the app upright where an enlarged display makes a tablet a phone.
  await turn(960, 590, 332);
  expect(shown()).toEqual([undefined, 'open']);

  await turn(1280, 800);
  expect(shown()).toEqual([450, 'open']);
  const video = service.acquire();
  await turn(1280, 800);
  expect(shown()).toEqual([450, 'open']);
  await turn(800, 1280);
  expect(shown()).toEqual([undefined, 'open']);
  await turn(1280, 800);
  expect(shown()).toEqual([undefined, 'open']);
  await act(async () => service.release(video));
  expect(shown()).toEqual([450, 'open']);
});
