/*
 * Checks that a view whose code failed to arrive fetches it again on retry, and that a later use
 * of the same view draws from the code already held.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { registerService } from '@/core/services';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { fetchedView } from './fetchedView';

beforeEach(() => {
  registerService(new ConnectivityService());
});

test('code that did not arrive is fetched again, and only until it has', async () => {
  const Greeting = ({ name }: { name: string }) => <Text>Hello {name}</Text>;
  const fetch = jest.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(Greeting);
  const View = fetchedView<{ name: string }>('greeting', fetch, (controller) => (
    <Text onPress={() => void controller.retry()}>Retry</Text>
  ));

  await render(<View name="Ada" />);
  await fireEvent.press(screen.getByText('Retry'));
  expect(await screen.findByText('Hello Ada')).toBeTruthy();

  await render(<View name="Bo" />);
  // Found without waiting, since the code is there on the first draw. The two fetches are the
  // failed one and its retry.
  expect(screen.getByText('Hello Bo')).toBeTruthy();
  expect(fetch).toHaveBeenCalledTimes(2);
});
