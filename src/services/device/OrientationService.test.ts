/*
 * Replays sequences of holding, turning and leaving the app on the orientation service, and
 * compares the state in which a mocked screen ends. The mock keeps the service's sensor callback,
 * through which the steps turn the device.
 */
import type { DeviceOrientation } from '@/platform/orientation';
import { OrientationService } from './OrientationService';

/**
 * Jest lifts the mock factory above these declarations and lets it refer to outer variables whose
 * names begin with "mock".
 */
let mockTurnDevice: (orientation: DeviceOrientation) => void = () => {};
const mockScreen = { state: 'portrait' };

jest.mock('@/platform/orientation', () => ({
  screenOrientation: {
    lockPortrait: async () => void Object.assign(mockScreen, { state: 'portrait' }),
    allowLandscape: async () => void Object.assign(mockScreen, { state: 'turns' }),
    onDeviceTurned: (hear: typeof mockTurnDevice) => {
      mockTurnDevice = hear;
      // Once the service unsubscribes, turns reach nobody, as with a sensor that is switched off.
      return () => {
        mockTurnDevice = () => {};
      };
    },
  },
}));

/**
 * Makes the protected lifecycle method public, so that a step can send the app away and back.
 */
class TestedService extends OrientationService {
  override onLifecycleState(state: 'resumed' | 'paused'): void {
    super.onLifecycleState(state);
  }
}

type Step = DeviceOrientation | 'hold' | 'let go' | 'leave app' | 'return';

// Landscape needs an upright or a first unknown reading since the sensor started. Hold,
// landscapeLeft, landscapeRight has neither and stays in portrait; letting go or leaving the app
// stops the sensor, and the next start forgets the earlier reading.
test.each<[string, Step[], string]>([
  ['nobody lets it turn', ['landscapeLeft'], 'portrait'],
  ['it was held upright first', ['hold', 'portraitUp', 'landscapeLeft'], 'turns'],
  ['it was picked up from a table', ['hold', 'unknown', 'landscapeLeft'], 'turns'],
  ['it lay on its side from the start', ['hold', 'landscapeLeft', 'landscapeRight'], 'portrait'],
  ['it was put upright since', ['hold', 'landscapeLeft', 'portraitUp', 'landscapeRight'], 'turns'],
  ['it is upright again', ['hold', 'portraitUp', 'landscapeLeft', 'portraitUp'], 'portrait'],
  [
    'it lies flat meanwhile',
    ['hold', 'portraitUp', 'landscapeLeft', 'unknown', 'portraitDown'],
    'turns',
  ],
  ['the last one lets go', ['hold', 'portraitUp', 'landscapeLeft', 'let go'], 'portrait'],
  [
    'the next one comes to it lying down',
    ['hold', 'portraitUp', 'landscapeLeft', 'let go', 'hold', 'landscapeLeft'],
    'portrait',
  ],
  [
    'it was turned while the app was away',
    ['hold', 'portraitUp', 'leave app', 'landscapeLeft', 'return', 'landscapeLeft'],
    'portrait',
  ],
])('the screen when %s', (_when, steps, expected) => {
  const service = new TestedService();
  let holder: symbol | undefined;
  for (const step of steps) {
    if (step === 'hold') holder = service.acquire();
    else if (step === 'let go') holder && service.release(holder);
    else if (step === 'leave app') service.onLifecycleState('paused');
    else if (step === 'return') service.onLifecycleState('resumed');
    else mockTurnDevice(step);
  }
  // Nothing needs awaiting, because the mocked calls change the state before their promises are
  // returned.
  expect(mockScreen.state).toBe(expected);
});
