/*
 * Feeds one hook a series of lists, each a string with a letter per row, and checks the numbers
 * that result.
 */
import { renderHook } from '@testing-library/react-native';
import { useNumbering } from './useNumbering';

test('each row has one place, and keeps it, whatever comes and goes before it', async () => {
  const { result, rerender } = await renderHook(
    (rows: string) => useNumbering([...rows], (row) => row),
    { initialProps: 'abcdef' },
  );
  // For "cdef" this is 2 + 3, for "zabcdef" -1 + 6.
  const placeOfF = (rows: string) => result.current.first + rows.indexOf('f');
  for (const rows of ['cdef', 'bcdef', 'abcdef', 'zabcdef', 'def', 'wxydef', 'uvwxydef']) {
    await rerender(rows);
    const { first, parts } = result.current;
    expect([rows, placeOfF(rows)]).toEqual([rows, 5]);
    expect(parts).toEqual([...new Set(parts)].sort((a, b) => a - b));
    expect(parts[0]).toBeLessThanOrEqual(first);
  }
  const { first } = result.current;
  // Only `f` moves, so both first rows are found in both lists.
  for (const rows of ['fuvwxyde', 'uvwxydef']) {
    await rerender(rows);
    expect(result.current.first).toBe(first);
  }
});
