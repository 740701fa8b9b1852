/*
 * Tests how lists that load in pages behave when refreshing fails or starts over. The first test
 * feeds a real `PagedList` from a queue of answers and watches its rows and Retry buttons; the
 * second counts loading signs in a plain scroller. Virtual rows and visibility are mocked.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { HttpError } from '@/core/failures';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { registerService } from '@/core/services';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { ThemeService } from '@/services/ThemeService';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { PagedListView } from './PagedListView';
import { PagedScrollView } from './PagedScrollView';
import type { VirtualRowsProps } from './virtualRowsProps';

/** Tests have no view that rows could be in or out of. */
jest.mock('./VirtualRows', () => ({
  // The footer is left out, and with it the Retry button for further pages.
  VirtualRows: ({ header, rows, renderRow }: VirtualRowsProps<string>) => (
    <>
      {header}
      {rows.map(renderRow)}
    </>
  ),
}));

/**
 * Jest lets a mock factory use an outer variable only if its name starts with `mock`. Changing the
 * field draws nothing again, so it is set before the refresh that should see it.
 */
const mockView = { isInSight: true };
jest.mock('@/ui/visibility/useIsOnScreen', () => ({ useIsOnScreen: () => mockView.isInSight }));

/**
 * With these given, the provider draws its children at once instead of waiting for a measurement.
 */
const metrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, left: 0, right: 0, bottom: 0 },
};

test('rows stay when they could not be refreshed, until a retry or the connection brings others', async () => {
  registerService(new ThemeService());
  const { online } = registerService(new ConnectivityService());
  // Each fetch takes one, and null makes it fail. In order: first load, refresh, retry, retry,
  // refresh out of sight, refresh in sight, and back online.
  const answers = ['old', null, null, 'new', null, null, 'newest'];
  const fetch = async () => {
    const item = answers.shift();
    if (!item) throw new HttpError('away');
    return { items: [item], hasMore: false };
  };
  const list = new PagedList(pageNumbers(fetch));
  await render(
    <SafeAreaProvider initialMetrics={metrics}>
      <AppThemeBuilder>
        <PagedListView
          list={list}
          keyOf={String}
          renderRow={(row) => <AppText key={row}>{row}</AppText>}
        />
      </AppThemeBuilder>
    </SafeAreaProvider>,
  );
  const retries = () => screen.queryAllByRole('button', { name: 'Retry' });
  // Throws unless there is exactly one such button, so each retry also checks that the failure is
  // showing.
  const retry = () => fireEvent.press(screen.getByRole('button', { name: 'Retry' }));

  // Drawing the list has already loaded 'old'; this refresh fails, and so does the first retry.
  await act(list.refresh);
  await retry();
  expect(screen.getByText('old')).toBeTruthy();
  await retry();
  expect([screen.getByText('new') !== null, retries()]).toEqual([true, []]);

  // Somebody who reads further down isn't brought back up.
  mockView.isInSight = false;
  await act(list.refresh);
  await act(() => online.set(false));
  await act(() => online.set(true));
  expect([screen.getByText('new') !== null, retries().length]).toEqual([true, 1]);

  mockView.isInSight = true;
  await act(list.refresh);
  // Going offline first makes the next line a return of the connection, which refreshes by itself
  // while the row is in sight.
  await act(() => online.set(false));
  await act(() => online.set(true));
  expect([screen.getByText('newest') !== null, retries()]).toEqual([true, []]);
});

test('a list that begins anew waits once, though a further page of the old one is on its way', async () => {
  registerService(new ThemeService());
  // The promise never settles, so a further page, once asked for, stays on its way to the end of
  // the test.
  const draw = (isLoading: boolean) => (
    <SafeAreaProvider initialMetrics={metrics}>
      <AppThemeBuilder>
        <PagedScrollView hasMore isLoading={isLoading} onLoadMore={() => new Promise(() => {})}>
          <AppText>rows</AppText>
        </PagedScrollView>
      </AppThemeBuilder>
    </SafeAreaProvider>
  );
  await render(draw(false));
  const [scroller] = screen.container.queryAll(({ type }) => type === 'RCTScrollView');
  await fireEvent(scroller as NonNullable<typeof scroller>, 'layout', {
    nativeEvent: { layout: { height: 800 } },
  });
  const waits = () => screen.queryAllByLabelText('Loading');
  // The rows are showing, so this one stands at the end of the list.
  expect(waits()).toHaveLength(1);
  await screen.rerender(draw(true));
  // The first load now waits in place of the rows, so the sign at the end has to be gone.
  expect(waits()).toHaveLength(1);
});
