// Adds up the JavaScript that a browser must have before the app can show anything.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { BUILD_FOLDER } from './builtApp.ts';

/**
 * In bytes after gzip, with 1000 to the KB. The total must stay below it: exactly 320,000 fails.
 */
const LIMIT = 320_000;

const page = readFileSync(join(BUILD_FOLDER, 'index.html'), 'utf8');
const scripts = [...page.matchAll(/<(?:script|link)[^>]+(?:src|href)="([^"]+\.js)"/g)];
const sizes = scripts.map(([, path = '']) => {
  const size = gzipSync(readFileSync(join(BUILD_FOLDER, path))).length;
  console.log(`${(size / 1000).toFixed(1).padStart(7)} KB  ${path}`);
  return size;
});
const total = sizes.reduce((sum, size) => sum + size, 0);
console.log(`${(total / 1000).toFixed(1)} KB compressed of at most ${LIMIT / 1000} KB`);
// Finding no scripts is a failure as well, or a page whose tags the pattern no longer matches
// would pass with 0 KB.
process.exitCode = scripts.length > 0 && total < LIMIT ? 0 : 1;
