/*
 * Checks how counts are shortened and grouped.
 */
import { formatCount, formatCountCompact } from './counts';

// 999,499 is 999.499 thousand and stays K; 999,500 reaches the limit of 999.5 and moves on to M.
test.each([
  [0, '0'],
  [999, '999'],
  [1000, '1K'],
  [1500, '1.5K'],
  [12_345, '12.3K'],
  [999_499, '999K'],
  [999_500, '1M'],
  [1_234_567, '1.23M'],
  [-1500, '-1.5K'],
])('%d in short is %s', (count, text) => expect(formatCountCompact(count)).toBe(text));

// The threshold itself is already shortened.
test('below the threshold a count keeps its digits', () => {
  expect(formatCountCompact(9999, 10_000)).toBe('9,999');
  expect(formatCountCompact(10_000, 10_000)).toBe('10K');
  expect(formatCount(1_234_567)).toBe('1,234,567');
});
