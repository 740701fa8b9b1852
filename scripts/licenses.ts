// Writes what "Open Source Licenses" shows: the packages that the builds really contain, and what
// assets/LICENSES.md tells of pictures and letters. To be run after packages changed: `npm run licenses`.
// With the folder of a build, only says what of it the list lacks.
import { spawnSync } from 'node:child_process';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildSync } from 'esbuild';

const LIST = 'assets/licenses.json';

interface Work {
  name: string;
  license: string;
  text: string;
}

function exportApp(folder: string) {
  const { status, stderr } = spawnSync(
    process.execPath,
    [
      ...['node_modules/expo/bin/cli', 'export', '--platform', 'all', '--source-maps'],
      ...['--no-bytecode', '--output-dir', folder],
    ],
    { encoding: 'utf8', env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' } },
  );
  if (status !== 0) throw new Error(stderr);
}

interface SourceMap {
  sources?: string[];
  /** In place of `sources`, one for each file that became a part of the bundle. */
  sections?: { map: SourceMap }[];
}

const sourcesOf = ({ sources = [], sections = [] }: SourceMap): string[] => [
  ...sources,
  ...sections.flatMap(({ map }) => sourcesOf(map)),
];

const bundledFiles = (folder: string): string[] =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((path) => path.endsWith('.map'))
    .flatMap((path) => sourcesOf(JSON.parse(readFileSync(join(folder, path), 'utf8'))));

/** The page that texts are written in is bundled by itself. */
function editorFiles(): string[] {
  const { metafile } = buildSync({
    entryPoints: ['editor-page/main.ts'],
    bundle: true,
    write: false,
    metafile: true,
    loader: { '.png': 'dataurl', '.woff2': 'dataurl' },
  });
  return Object.keys(metafile.inputs);
}

/** The folder of the package that a file belongs to, be it inside of another one. */
const packageFolder = (file: string): string[] =>
  file.match(/node_modules\/(?:.*\/node_modules\/)?(?:@[^/]+\/)?[^/]+/)?.slice(0, 1) ?? [];

function readPackage(folder: string): Work {
  const { name, license, repository } = JSON.parse(
    readFileSync(join(folder, 'package.json'), 'utf8'),
  );
  const textIn = (place: string) =>
    readdirSync(place).find((file) => /^(licen[cs]e|copying)(\.(md|txt))?$/i.test(file));
  // React's makers leave the text out of their smaller packages.
  const place = textIn(folder) || !isByReact(repository) ? folder : 'node_modules/react-native';
  const file = textIn(place);
  if (!file || !license) throw new Error(`${name} has no license text to show.`);
  return { name, license, text: readFileSync(join(place, file), 'utf8').trim() };
}

const isByReact = (repository?: { url?: string }) =>
  /github\.com\/(react|facebook)\//.test(repository?.url ?? '');

/** Its chapters are named "What (license)" and hold a text. */
function readArt(): Work[] {
  const chapters = readFileSync('assets/LICENSES.md', 'utf8').matchAll(
    /^## (.+) \((.+)\)\n\n```text\n([\s\S]+?)\n```/gm,
  );
  return [...chapters].map(([, name = '', license = '', text = '']) => ({ name, license, text }));
}

function worksIn(folder: string): Work[] {
  const folders = new Set([...bundledFiles(folder), ...editorFiles()].flatMap(packageFolder));
  const packages = [...folders].filter((it) => existsSync(join(it, 'package.json')));
  return [...packages.map(readPackage), ...readArt()];
}

function writeList() {
  const folder = mkdtempSync(join(tmpdir(), 'quorvel-licenses-'));
  exportApp(folder);
  const works = new Map(worksIn(folder).map((work) => [work.name, work]));
  rmSync(folder, { recursive: true });
  const sorted = [...works.values()].sort((a, b) => a.name.localeCompare(b.name, 'en'));
  // Many packages share one text.
  const texts = [...new Set(sorted.map(({ text }) => text))];
  const list = sorted.map(({ text, ...work }) => ({ ...work, text: texts.indexOf(text) }));
  writeFileSync(LIST, `${JSON.stringify({ works: list, texts }, null, 1)}\n`);
  console.log(`${list.length} works under ${texts.length} texts.`);
}

/** What only browsers get is in no build for phones. */
function isDependency(name: string): boolean {
  const { packages } = JSON.parse(readFileSync('package-lock.json', 'utf8'));
  return Object.entries<{ dev?: boolean }>(packages).some(
    ([path, { dev }]) => path.endsWith(`node_modules/${name}`) && !dev,
  );
}

function checkList(folder: string) {
  const { works, texts } = JSON.parse(readFileSync(LIST, 'utf8'));
  const listed = new Map<string, string>(
    works.map(({ name, text }: { name: string; text: number }) => [name, texts[text]]),
  );
  const held = worksIn(folder);
  const isHeld = (name: string) => held.some((work) => work.name === name);
  const names = new Set([
    ...held.filter(({ name, text }) => listed.get(name) !== text).map(({ name }) => name),
    ...[...listed.keys()].filter((name) => !isHeld(name) && !isDependency(name)),
  ]);
  if (names.size === 0) return;
  console.error(`${LIST} is out of date (${[...names].join(', ')}): run "npm run licenses".`);
  process.exitCode = 1;
}

const [build] = process.argv.slice(2);
if (build) checkList(build);
else writeList();
