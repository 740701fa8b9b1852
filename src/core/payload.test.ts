/*
 * Feeds the payload readers fitting, wrong and absent values and checks both what comes back and
 * how many warnings are logged: none for an absent value, one for a wrong one. A second table
 * checks which answers pass the success check and which text the error carries otherwise.
 */
import { attachLogPrinter } from './logger';
import {
  checkPayloadSuccess,
  getIfType,
  getPayloadList,
  getPayloadMap,
  payloadTypes,
} from './payload';

const { int, text } = payloadTypes;

test.each<[string, () => unknown, result: unknown, warnings: number]>([
  ['a list with strangers', () => getPayloadList([1, 'a', 2], int), [1, 2], 1],
  ['no list at all', () => getPayloadList({ a: 1 }, int), [], 1],
  ['an absent list', () => getPayloadList(null, int), [], 0],
  ['a list of anything', () => getPayloadList([1, 'a']), [1, 'a'], 0],
  ['a value of another type', () => getIfType(5, text), null, 1],
  ['an absent value', () => getIfType(undefined, text), null, 0],
  ['a list in place of a map', () => getPayloadMap([1]), {}, 1],
  ['an absent map', () => getPayloadMap(null), {}, 0],
])('%s is read without failing', (_what, read, result, warnings) => {
  // The printer is attached only around the read, so the count covers that one call.
  const print = jest.fn();
  attachLogPrinter(print);
  expect(read()).toEqual(result);
  attachLogPrinter(null);
  expect(print).toHaveBeenCalledTimes(warnings);
});

test.each<[object | null, outcome: string]>([
  [null, 'fine'],
  [{}, 'fine'],
  [{ success: true, errors: { file: true } }, 'fine'],
  [{ success: false, errors: { size: true, file: true } }, 'Bad file.'],
  [{ success: 'true' }, 'Success was false in payload.'],
  [{ success: false, errors: { file: 'yes' } }, 'Success was false in payload.'],
])('the answer %j is: %s', (payload, outcome) => {
  // `file` stands first here, so its text wins when both errors are true, though the payload names
  // `size` first.
  const check = () => checkPayloadSuccess(payload as null, { file: 'Bad file.', size: 'Too big.' });
  if (outcome === 'fine') check();
  else expect(check).toThrow(outcome);
});
