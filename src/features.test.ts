/*
 * Loads the source files that define hooks and checks that `plugInFeatures` leaves none of them
 * unfilled.
 */
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { unfilledHooks } from '@/core/hook';
import { plugInFeatures } from './features';

test('every hook is filled', () => {
  const files = globSync('**/*.{ts,tsx}', {
    cwd: __dirname,
    exclude: (name) => name.includes('.test.'),
  });
  const withHooks = files.filter((file) =>
    readFileSync(join(__dirname, file), 'utf8').includes('defineHook<'),
  );
  for (const file of withHooks) require(join(__dirname, file));
  expect(withHooks.length).toBeGreaterThan(5);
  // Shows that there was something to fill, since an empty list would pass the last check too.
  expect(unfilledHooks().length).toBeGreaterThan(0);
  plugInFeatures();
  expect(unfilledHooks()).toEqual([]);
});
