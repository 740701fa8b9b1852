/*
 * Checks that a load state shows its content until the controller holds an issue, then the
 * matching error text, and the content again after a retry. Page frame and scrolling stay out of
 * it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { ErrorController } from '@/core/errors';
import { HttpError } from '@/core/failures';
import { registerService } from '@/core/services';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { ThemeService } from '@/services/ThemeService';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { LoadStateBuilder } from './LoadStateBuilder';

/**
 * Without a status the error carries no response at all, as when no answer came.
 */
const failure = (status?: number) =>
  new HttpError('failed', status === undefined ? undefined : { status, data: null, headers: {} });

beforeAll(() => {
  registerService(new ThemeService());
  registerService(new ConnectivityService());
});

async function drawWith(controller: ErrorController) {
  await render(
    <AppThemeBuilder>
      <LoadStateBuilder
        asPage={false}
        controller={controller}
        builder={() => <Text>content</Text>}
      />
    </AppThemeBuilder>,
  );
}

// A missing page or too many requests offer no button, while a server error and a missing answer
// do. The patterns match part of a line, so the connection advice fits with or without the offline
// sentence before it.
test.each([
  [404, /another castle/, false],
  [429, /doing that too much/, false],
  [500, /Check your connection/, true],
  [undefined, /Check your connection/, true],
])('a load that failed with %s is told as %s, with a retry: %s', async (status, text, retry) => {
  const controller = new ErrorController();
  await drawWith(controller);
  expect(screen.getByText('content')).toBeTruthy();
  await act(async () => controller.setFromError(failure(status)));
  expect(screen.queryByText('content')).toBeNull();
  expect(screen.getByText(text)).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Retry' }) !== null).toBe(retry);
});

test('the content returns after a retry that worked', async () => {
  // The load only counts its calls, so the content returns because the controller drops its issue
  // after the retry, not through anything the load sets.
  const load = jest.fn();
  const controller = new ErrorController(load);
  await drawWith(controller);
  await act(async () => controller.setFromError(failure()));
  await fireEvent.press(screen.getByRole('button', { name: 'Retry' }));
  expect(load).toHaveBeenCalledTimes(1);
  expect(screen.getByText('content')).toBeTruthy();
});
