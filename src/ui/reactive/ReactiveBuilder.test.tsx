/*
 * Checks how often views that read a `Ref` commit and what they show, and how a value scope is
 * looked up. The reactive tests run with and without Strict Mode through `draw`, which counts
 * commits with a `Profiler`. The expected counts are the same in both, since Strict Mode repeats
 * rendering but not commits.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Profiler, StrictMode } from 'react';
import { Text } from 'react-native';
import { Ref } from '@/core/ref';
import { ReactiveBuilder, useRefValue } from './ReactiveBuilder';
import { createValueScope, useValueScope } from './ValueScope';

describe.each([false, true])('with Strict Mode %s', (strict) => {
  const draw = (view: React.ReactNode) => {
    const commits = { count: 0 };
    const tree = (
      <Profiler id="view" onRender={() => void commits.count++}>
        {view}
      </Profiler>
    );
    return { commits, done: render(strict ? <StrictMode>{tree}</StrictMode> : tree) };
  };

  test('a view commits once for each change of what it read last', async () => {
    const [first, second, chosen] = [new Ref('a'), new Ref('b'), new Ref(1)];
    const { commits, done } = draw(
      <ReactiveBuilder
        builder={() => <Text>{(chosen.value === 1 ? first : second).value}</Text>}
      />,
    );
    const view = await done;
    // Each row holds a change, the text expected after it and the commits it may cost. The rows
    // build on each other: `chosen` starts at 1, so `second` goes unread until the third row sets
    // it to 2, and from then on `first` is the one that no longer counts. The fifth row makes
    // three changes in one go and costs one commit. The last shows that `update` redraws even when
    // the text stays equal.
    const changes: [() => void, string, number][] = [
      [() => first.set('a2'), 'a2', 1],
      [() => second.set('b2'), 'a2', 0],
      [() => chosen.set(2), 'b2', 1],
      [() => first.set('a3'), 'b2', 0],
      [() => [second.set('b3'), chosen.set(3), second.set('b4')], 'b4', 1],
      [() => second.update((text) => text), 'b4', 1],
    ];
    for (const [change, text, expected] of changes) {
      // Only the difference counts, which leaves out the commits of mounting and of earlier rows.
      const before = commits.count;
      await act(async () => change());
      expect(screen.getByText(text)).toBeTruthy();
      expect(commits.count - before).toBe(expected);
    }
    await view.unmount();
    // Unmounting has to let go of each `Ref`, including the listeners set up when Strict Mode runs
    // the effects a second time.
    expect([first, second, chosen].map((ref) => ref.listenerCount)).toEqual([0, 0, 0]);
  });

  test('a change between drawing and committing is not missed', async () => {
    const ref = new Ref(0);
    const Late = () => {
      const value = useRefValue(ref);
      // The microtask waits until this drawing has returned, so the value read here is already out
      // of date when it runs. The check for 0 keeps the next drawing from queuing another change.
      if (value === 0) queueMicrotask(() => ref.set(1));
      return <Text>{`value ${value}`}</Text>;
    };
    await draw(<Late />).done;
    await act(async () => {});
    expect(screen.getByText('value 1')).toBeTruthy();
  });
});

test('a scope hands its value down, and a missing one is a mistake', async () => {
  const Name = createValueScope<string>('Name');
  const Show = () => <Text>{useValueScope(Name)}</Text>;
  await render(
    <Name value="outer">
      <Name value="inner">
        <Show />
      </Name>
    </Name>,
  );
  expect(screen.getByText('inner')).toBeTruthy();
  // React reports an error thrown while rendering to the console too, which would clutter the test
  // output.
  const complain = jest.spyOn(console, 'error').mockImplementation(() => {});
  // The async wrapper turns an error thrown directly by `render` into a rejection, so `rejects`
  // catches it either way.
  await expect((async () => render(<Show />))()).rejects.toThrow('No Name scope above this view.');
  complain.mockRestore();
});
