import { showErrorGrowl } from '@/core/errors';
import { PayloadError } from '@/core/failures';
import { serviceMap } from '@/core/services';
import { startAppBackend } from '@/platform/appBackend';
import { currentGrowl } from '@/ui/growl/showGrowlSnackbar';
import { startUp } from './startUp';

const refuse = () => Promise.reject(new Error('refused'));

jest.mock('@/platform/appBackend', () => ({ startAppBackend: jest.fn() }));
jest.mock('@/platform/systemChrome', () => ({
  showSystemOverlays: () => Promise.reject(new Error('refused')),
  makeStatusBarTransparent: () => {
    throw new Error('refused');
  },
}));
jest.mock('@/platform/orientation', () => ({
  screenOrientation: { lockPortrait: () => Promise.reject(new Error('refused')) },
}));

test('the app opens, with its services in their order, also where the device refuses everything', async () => {
  jest.useFakeTimers();
  jest.mocked(startAppBackend).mockImplementation(refuse);
  jest.spyOn(console, 'info').mockImplementation(() => {});
  const complaints = jest.spyOn(console, 'error').mockImplementation(() => {});

  await startUp();

  expect(complaints.mock.calls.map(([line]) => line)).toEqual([
    '[Service] Failed to start the app backend.',
    '[Service] Failed to show the system bars.',
    '[Service] Failed to lock the screen to portrait.',
    '[Service] Failed to clear the status bar.',
  ]);
  const order = [...serviceMap.keys()];
  expect(order.slice(0, 5)).toEqual([
    'FirstStartupService',
    'ConnectivityService',
    'AppLinksService',
    'ModelService',
    'AccountService',
  ]);
  expect(order.at(-1)).toBe('TrailingStartupService');

  showErrorGrowl(new PayloadError('That name is taken.'));
  expect(currentGrowl.peek()).toMatchObject({ type: 'error', message: 'That name is taken.' });
});
