import '@shopify/flash-list/jestSetup';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text, View } from 'react-native';
import { VirtualRows } from './VirtualRows';

let views = 0;

/** A row with a state of its own, to see that its view isn't made anew. */
function Row({ name }: { name: string }) {
  const [view] = useState(() => ++views);
  const [isOpen, setOpen] = useState(false);
  const text = isOpen ? `${name} is open` : name;
  return <Text onPress={() => setOpen(true)}>{`${text}, view ${view}`}</Text>;
}

const draw = (rows: string[], isStateless: boolean) => (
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
