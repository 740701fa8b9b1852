/*
 * Checks that wanting to look behind a block lasts only as long as that block.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useLookBehindBlock } from './useLookBehindBlock';

test('a user who is blocked again is covered again', async () => {
  const { result, rerender } = await renderHook(useLookBehindBlock, { initialProps: true });
  const isWanted = () => result.current[0];
  await act(async () => result.current[1]());
  expect(isWanted()).toBe(true);
  // Lifting the block resets the wish, so blocking again starts out covered.
  await rerender(false);
  await rerender(true);
  expect(isWanted()).toBe(false);
});
