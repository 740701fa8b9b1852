/*
 * Checks that a stored value of another type reads as the default, and that a refused value
 * neither replaces the stored one nor reaches the listener.
 */
import { LocalPref } from './prefs';

test('a preference that was stored as something else reads as its default', async () => {
  const stored = new LocalPref<string | number | boolean | string[]>('x', '');
  const prefs = [
    new LocalPref('x', 0),
    new LocalPref('x', ''),
    new LocalPref('x', false),
    new LocalPref('x', ['none']),
  ];
  const read: unknown[][] = [];
  // All prefs share the key 'x', so each reads what `stored` wrote last. The empty list has no
  // element that could fail the text check, so the list pref reads it as [] and not as ['none'].
  for (const value of [7, 'seven', true, ['a', 'b'], []]) {
    await stored.set(value);
    read.push(await Promise.all(prefs.map((pref) => pref.get())));
  }
  expect(read).toEqual([
    [7, '', false, ['none']],
    [0, 'seven', false, ['none']],
    [0, '', true, ['none']],
    [0, '', false, ['a', 'b']],
    [0, '', false, []],
  ]);
});

test('values that the store can not hold are refused, and listeners hear only of stored ones', async () => {
  const heard: unknown[] = [];
  const isNumber = (value: unknown): value is number => typeof value === 'number';
  const pref = LocalPref.nullable('y', isNumber, { onChanged: (value) => heard.push(value) });
  await pref.set(3);
  await expect(pref.set(0.5)).rejects.toThrow('Unknown pref type');
  expect(await pref.get()).toBe(3);
  await pref.remove();
  expect(await pref.get()).toBeNull();
  expect(heard).toEqual([3, null]);
});
