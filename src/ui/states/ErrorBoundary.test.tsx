/*
 * Draws a list whose one row throws, and checks that the error stays within its boundary and that
 * the row can come back in two ways: by new content or by a press on Retry.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { ThemeService } from '@/services/ThemeService';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { ErrorBoundary } from './ErrorBoundary';

/**
 * Read with peek, so a change here draws nothing by itself; a broken row stays replaced until
 * something else draws it again.
 */
const broken = new Ref('row 1');

function Row({ name }: { name: string }) {
  if (broken.peek() === name) throw new Error('This row is broken');
  return <Text>{name}</Text>;
}

const shownRow = new Ref('row 1');

function List() {
  const name = useRefValue(shownRow);
  return (
    <ErrorBoundary name="row" of={name}>
      <Row name={name} />
    </ErrorBoundary>
  );
}

test('a broken row leaves the rest alone, can be tried again, and its place serves others', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  registerService(new ThemeService());
  await render(
    <AppThemeBuilder>
      <Text>the rest</Text>
      <List />
    </AppThemeBuilder>,
  );
  expect(screen.getByText('the rest')).toBeTruthy();
  expect(screen.queryByText('row 1')).toBeNull();

  // A new value of the boundary's "of" clears its failed state without a press.
  await act(async () => shownRow.set('row 2'));
  expect(screen.getByText('row 2')).toBeTruthy();

  // Row 1 still throws at this point, which brings the Retry button back for the press below.
  await act(async () => shownRow.set('row 1'));
  broken.set('none');
  await fireEvent.press(screen.getByRole('button', { name: 'Retry' }));
  expect(screen.getByText('row 1')).toBeTruthy();
});
