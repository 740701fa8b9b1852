// Tells what a browser's first load consists of, the heaviest parts first: `npm run first-load`.
// With a word, the single files whose path has it: `npm run first-load -- src/models`.
import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { SourceMapConsumer } from 'source-map-js';

const [word] = process.argv.slice(2);

/** The text that each source file has become in a bundle. */
function splitBySource(bundle: string) {
  const lines = readFileSync(bundle, 'utf8').split('\n');
  const map = new SourceMapConsumer(JSON.parse(readFileSync(`${bundle}.map`, 'utf8')));
  const texts = new Map<string, string>();
  let last: { source: string; line: number; column: number } | undefined;
  // A mapping tells only where a piece begins, so each piece is added when the next one is known.
  // Mappings at columns 0 and 12 of a line give the first source characters 0 to 11. If the next
  // mapping is on another line, the piece runs to the end of its own.
  const addUpTo = (line: number, column?: number) => {
    if (!last) return;
    const end = line === last.line ? column : undefined;
    const text = lines[last.line - 1]?.slice(last.column, end) ?? '';
    texts.set(last.source, (texts.get(last.source) ?? '') + text);
  };
  map.eachMapping(({ source, generatedLine, generatedColumn }) => {
    addUpTo(generatedLine, generatedColumn);
    last = { source: source ?? 'the bundler', line: generatedLine, column: generatedColumn };
  });
  // No line has the number -1, so the last piece runs to the end of its line.
  addUpTo(-1);
  return texts;
}

/**
 * Without a word, `/src/models/user.ts` counts towards `src/models`, and a file of a package
 * towards the package, scope included. The greedy pattern cuts at the last `node_modules/`, so a
 * nested package goes under its own name. With a word, files that lack it give undefined and are
 * left out.
 */
function partOf(source: string) {
  const path = source.replace(/^.*node_modules\//, 'node_modules/').replace(/^\/+/, '');
  if (word) return path.includes(word) ? path : undefined;
  const [, name = path.split('/').slice(0, 2).join('/')] =
    path.match(/^node_modules\/((?:@[^/]+\/)?[^/]+)/) ?? [];
  return name;
}

/**
 * A folder of its own leaves the build in `dist` untouched by this one with source maps.
 */
const folder = mkdtempSync(join(tmpdir(), 'quorvel-first-load-'));
const { status, stderr } = spawnSync(
  process.execPath,
  [
    ...['node_modules/expo/bin/cli', 'export', '--platform', 'web', '--source-maps'],
    ...['--output-dir', folder],
  ],
  { encoding: 'utf8', env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' } },
);
if (status !== 0) throw new Error(stderr);

const page = readFileSync(join(folder, 'index.html'), 'utf8');
const parts = new Map<string, string>();
for (const [, path = ''] of page.matchAll(/src="([^"]+\.js)"/g)) {
  for (const [source, text] of splitBySource(join(folder, path))) {
    const part = partOf(source);
    if (part) parts.set(part, (parts.get(part) ?? '') + text);
  }
}
rmSync(folder, { recursive: true });

/**
 * Each part is compressed by itself, after its text from all scripts has been joined. The sizes
 * therefore show which parts weigh most, but don't add up to the compressed size of the bundles.
 */
const sizes = [...parts].map(([part, text]) => ({ part, size: gzipSync(text).length / 1000 }));
sizes.sort((a, b) => b.size - a.size);
for (const { part, size } of sizes.slice(0, 40)) {
  console.log(`${size.toFixed(1).padStart(7)} KB  ${part}`);
}
