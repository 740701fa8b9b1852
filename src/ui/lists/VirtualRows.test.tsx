import '@shopify/flash-list/jestSetup';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { VirtualRows } from './VirtualRows';

let views = 0;

/** A row with a state of its own, to see that its view isn't made anew. */
function Row({ name }: { name: string }) {
  const [view] = useState(() => ++views);
  const [isOpen, setOpen] = useState(false);
  const text = isOpen ? `${name} is open` : name;
  return <Text onPress={() => setOpen(true)}>{`${text}, view ${view}`}</Text>;
}

const draw = (rows: string[], isStateless = false) => (
  <VirtualRows
    rows={rows}
    renderRow={(name) => <Row name={name} />}
    keyOf={String}
    isStateless={isStateless}
    scroller={{ current: null }}
    header={<View />}
    footer={null}
    scrollProps={{}}
  />
);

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

test('a list at its top stays there, whatever comes in; further down the rows in view do', async () => {
  const names = Array.from({ length: 30 }, (_, i) => `Row ${i}`);
  const { rerender } = await render(draw(names));
  const scroller = screen.container.queryAll(({ type }) => type === 'RCTScrollView')[0];
  // The library scrolls by moving an unseen view, which the system holds in its place on the screen.
  const place = () => {
    const [content] = scroller?.children ?? [];
    const [anchor] = (content as typeof scroller)?.children ?? [];
    return StyleSheet.flatten((anchor as typeof scroller)?.props.style).top as number;
  };
  const movedBy = async (rows: string[]) => {
    const before = place();
    await act(async () => rerender(draw(rows)));
    return place() - before;
  };
  expect(await movedBy(['New', ...names])).toBe(0);
  expect(await movedBy(['Row 20'])).toBe(0);
  expect(await movedBy([])).toBe(0);
  expect(await movedBy(names)).toBe(0);
  const size = { width: 400, height: 900 };
  await fireEvent.scroll(scroller as never, {
    nativeEvent: {
      contentOffset: { x: 0, y: 1000 },
      layoutMeasurement: size,
      contentSize: { width: 400, height: 3000 },
    },
  });
  expect(await movedBy(['New', ...names])).toBe(100);
});
