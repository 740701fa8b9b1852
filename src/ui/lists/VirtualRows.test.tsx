/*
 * Checks which row views a list reuses, which rows it draws again and where it stands after its
 * rows or columns change. `draw` builds the element for the tests, which then rerender it with
 * other rows or columns and compare. The view counter and the scroller handle are shared by the
 * whole module, so a test that reads view numbers has to reset the counter first.
 */
import '@shopify/flash-list/jestSetup';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Dimensions, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import type { Scroller } from './usePagedScroller';
import { VirtualRows } from './VirtualRows';

let views = 0;

/** A row with a state of its own, to see that its view isn't made anew. */
function Row({ name }: { name: string }) {
  // The initializer runs once per mount, so the number rises only for a new view and not when an
  // old one gets another name.
  const [view] = useState(() => ++views);
  const [isOpen, setOpen] = useState(false);
  const text = isOpen ? `${name} is open` : name;
  return <Text onPress={() => setOpen(true)}>{`${text}, view ${view}`}</Text>;
}

const findScrollView = () => screen.container.queryAll(({ type }) => type === 'RCTScrollView')[0];

const scrollDown = (y: number) =>
  fireEvent.scroll(findScrollView() as never, {
    nativeEvent: {
      contentOffset: { x: 0, y },
      layoutMeasurement: { width: 400, height: 900 },
      contentSize: { width: 400, height: 3000 },
    },
  });

/**
 * Filled by the list itself once it is mounted; the test of the grid reaches the scroll view
 * through it.
 */
const scroller: { current: Scroller | null } = { current: null };

const draw = (rows: string[], isStateless = false, columns = 1) => (
  <VirtualRows
    rows={rows}
    columns={columns}
    renderRow={(name) => <Row name={name} />}
    keyOf={String}
    isStateless={isStateless}
    scroller={scroller}
    header={<View />}
    footer={null}
    scrollProps={{}}
  />
);

// Ada is opened as view 1. With keys, Ben gets a new Row, closed and numbered 2; without them the
// old Row only changes its name and stays open as view 1.
test.each([
  ['what happened in a row stays with its item', false, 'Ben, view 2'],
  ['stateless rows hand their views on', true, 'Ben is open, view 1'],
])('%s', async (_, isStateless, expected) => {
  views = 0;
  const { rerender } = await render(draw(['Ada'], isStateless));
  await fireEvent.press(screen.getByText('Ada, view 1'));
  await act(async () => rerender(draw(['Ben'], isStateless)));
  expect(screen.getByText(/^Ben/)).toHaveTextContent(expected);
});

test('a row is drawn again for another place or look, and not for what comes after it', async () => {
  const drawn = jest.fn();
  const look = (mark: string) => (name: string, index: number) => {
    drawn(name);
    return <Text>{`${index + 1}${mark} ${name}`}</Text>;
  };
  // Kept in a constant because rows are memoized on `renderRow` too: a new function for each list
  // would draw all of them again.
  const plain = look('.');
  const list = (rows: string[], renderRow = plain) => (
    <VirtualRows {...draw(rows).props} renderRow={renderRow} />
  );
  const { rerender } = await render(list(['Ada', 'Ben']));
  const drawnFor = async (next: ReturnType<typeof list>) => {
    drawn.mockClear();
    await act(async () => rerender(next));
    return drawn.mock.calls.flat();
  };
  expect(await drawnFor(list(['Ada', 'Ben', 'Cleo']))).toEqual(['Cleo']);
  // Without Ada, Ben moves from index 1 to 0 and Cleo from 2 to 1, so both are drawn again.
  expect(await drawnFor(list(['Ben', 'Cleo']))).toEqual(['Ben', 'Cleo']);
  screen.getByText('1. Ben');
  expect(await drawnFor(list(['Ben', 'Cleo'], look(')')))).toEqual(['Ben', 'Cleo']);
  screen.getByText('1) Ben');
});

test('a list at its top stays there, whatever comes in; further down the rows in view do', async () => {
  const names = Array.from({ length: 30 }, (_, i) => `Row ${i}`);
  const { rerender } = await render(draw(names));
  const view = findScrollView();
  // The library scrolls by moving an unseen view, which the system holds in its place on the screen.
  const place = () => {
    const [content] = view?.children ?? [];
    const [anchor] = (content as typeof view)?.children ?? [];
    return StyleSheet.flatten((anchor as typeof view)?.props.style).top as number;
  };
  const movedBy = async (rows: string[]) => {
    const before = place();
    await act(async () => rerender(draw(rows)));
    return place() - before;
  };
  expect(await movedBy(['New', ...names])).toBe(0);
  expect(await movedBy(['Row 20'])).toBe(0);
  // Each step goes on from the rows of the last. The empty list leaves Row 20 noted as the first
  // row, so when all names return there are 20 rows above it, and the list must still stay at its
  // top.
  expect(await movedBy([])).toBe(0);
  expect(await movedBy(names)).toBe(0);
  await scrollDown(1000);
  // One more row of 100 above shifts the content by 100, which keeps the rows in view where they
  // were.
  expect(await movedBy(['New', ...names])).toBe(100);
});

test('a grid goes to what was in the middle of the view when a tablet is turned or a phone folded', async () => {
  const names = Array.from({ length: 400 }, (_, i) => `Row ${i}`);
  const { rerender } = await render(draw(names, false, 3));
  await scrollDown(5000);
  const scrollTo = jest.spyOn(scroller.current?.getView?.() as ScrollViewInstance, 'scrollTo');
  // Lines are 100 high, and nine of them fill the view.
  await act(async () => rerender(draw(names, false, 2)));
  const middle = () => {
    const [to] = scrollTo.mock.lastCall as [{ y: number }];
    return (to.y + 400) / 100;
  };
  const before = (5000 + 400) / 100;
  expect(middle() * 2).toBeCloseTo(before * 3, -1);
  scrollTo.mockClear();
  // The same names in a new array count as other rows, so the change of columns doesn't scroll.
  const others = [...names];
  await act(async () => rerender(draw(others, false, 4)));
  expect(scrollTo).not.toHaveBeenCalled();

  const phone = { width: 390, height: 844, scale: 3, fontScale: 1 };
  Dimensions.set({ window: phone, screen: phone });
  // The bars of the system are other ones at once, the columns only once the page was laid out.
  await act(async () => rerender(draw(others, false, 4)));
  // The draw before changed neither rows nor columns, so the large screen is still the one
  // remembered, and this change of columns scrolls.
  await act(async () => rerender(draw(others, false, 3)));
  expect(scrollTo).toHaveBeenCalledTimes(1);
  scrollTo.mockClear();
  // A phone lies on its side for a picture above the grid, which is to be found as it was left.
  await act(async () => rerender(draw(others, false, 4)));
  expect(scrollTo).not.toHaveBeenCalled();
});
