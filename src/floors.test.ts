/** @jest-environment node */
import { readdirSync, readFileSync } from 'node:fs';
import { join, posix } from 'node:path';

/** From the top of the house to its ground; `main.tsx` and `features.ts` stand above them all. */
const floors = [
  ...['shell', 'screens', 'content', 'pages', 'ui', 'services'],
  ...['realtime', 'routes', 'models', 'core', 'platform'],
];

/** The first screen loads these, and moves with React Native's own Animated. */
const firstLoaded = new Set([
  ...['shell', 'services', 'realtime', 'routes', 'models', 'core', 'platform'],
]);
const heavy = /^react-native-(reanimated|gesture-handler)$/;

/** These leave it to `services/` to ask the site. */
const silent = new Set(['content', 'models']);

/**
 * Finds imports, re-exports, import() and require(). Group 2 is the source; group 1, the names, is
 * filled only by the form with from, so the caller falls back to ''. Names may span several lines,
 * but sources are matched in single quotes only.
 */
const importsIn = (code: string) =>
  code.matchAll(
    /(?:import([^;'"]*?)from|export[^;'"]*?from|import\(|require\(|import)\s*'([^']+)'/g,
  );

function complaintAbout(file: string, names: string, source: string): string | false {
  const [floor = '', feature] = file.split('/');
  if (heavy.test(source)) return firstLoaded.has(floor) && 'is too heavy for the first screen';
  if (source === '@/core/api' && /\bapiRequest\b/.test(names) && silent.has(floor)) {
    return 'is asked in services/<feature>/';
  }
  // Both spellings end up relative to this folder: '../feed/List' in 'screens/chat/Room.tsx'
  // becomes 'screens/feed/List'. A package name gives false and passes.
  const path = source.startsWith('@/')
    ? source.slice(2)
    : source.startsWith('.') && posix.join(posix.dirname(file), source);
  if (!path) return false;
  const [otherFloor = '', otherFeature] = path.split('/');
  if (floor === 'screens' && otherFloor === 'screens' && feature !== otherFeature) {
    return "is another feature's screen: go there through a route, or move what both need down";
  }
  // Floors listed before the file's own are the higher ones: core may not import '@/models', while
  // models may import '@/core/ref'.
  return (
    floors.slice(0, floors.indexOf(floor)).includes(otherFloor) &&
    'stands on a higher floor: ask through a hook that it fills'
  );
}

test('imports point down only', () => {
  const files = readdirSync(__dirname, { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\.tsx?$/.test(file) && floors.includes(file.split('/')[0] ?? ''),
  );
  const complaints = files.flatMap((file) =>
    [...importsIn(readFileSync(join(__dirname, file), 'utf8'))].flatMap(
      ([, names = '', source = '']) => {
        const complaint = complaintAbout(file, names, source);
        return complaint ? `${file}: ${source} ${complaint}` : [];
      },
    ),
  );
  // A scan that finds no files would have no complaints either, so the count keeps the test from
  // passing on nothing.
  expect(files.length).toBeGreaterThan(1000);
  expect(complaints).toEqual([]);
});
