/*
 * Makes the production build with Expo, tells whether an earlier one is out of date, and serves
 * it. A build leaves its public settings in its folder; the check for staleness compares these
 * with the present environment, and the page's time with that of the newest source. All paths are
 * relative to the working directory, which must therefore be the project's root.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';
import sirv from 'sirv';
import { completeFirstPage } from './firstPage.ts';
import type { AppSource } from './gateway.ts';
import { makeMainPageFile } from './mainPageFile.ts';
import { workers } from './workers.ts';

export const BUILD_FOLDER = 'dist';

/**
 * A change to any of these makes the build stale; those that don't exist are passed over. Whatever
 * else comes to shape the build must be added, or an old build will count as current.
 */
const sources = [
  'src',
  'editor-page',
  'assets',
  'public',
  'app.json',
  'app.config.js',
  '.env',
  'package-lock.json',
  'metro.config.js',
  'babel.config.js',
  'scripts/firstPage.ts',
  'scripts/mainPageFile.ts',
];

/** What the build was told by the terminal, kept beside it; files with a dot aren't served. */
const SETTINGS = '.settings.json';
/**
 * Sorted, because the result is compared as text: the same variables in another order must not
 * look like a change.
 */
const readSettings = () =>
  JSON.stringify(
    Object.entries(process.env)
      .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
      .sort(),
  );
const compressible = /\.(html|js|css|json|svg|ttf|otf|map)$/;

function filesIn(folder: string) {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) =>
    join(folder, name),
  );
}

function newestChange() {
  const paths = sources.filter(existsSync);
  // Folders count along with their files, since deleting a file changes only the time of the
  // folder that held it.
  const all = paths.flatMap((path) =>
    statSync(path).isDirectory() ? [path, ...filesIn(path)] : path,
  );
  return Math.max(...all.map((path) => statSync(path).mtimeMs));
}

export function isBuildStale() {
  const [page, settings] = [join(BUILD_FOLDER, 'index.html'), join(BUILD_FOLDER, SETTINGS)];
  if (!existsSync(page) || !existsSync(settings)) return true;
  return (
    statSync(page).mtimeMs < newestChange() || readFileSync(settings, 'utf8') !== readSettings()
  );
}

/** Makes the production build for browsers, with a compressed twin of every file that gains by it. */
export function buildApp({ project = '.', folder = BUILD_FOLDER } = {}) {
  console.log('Building the app for browsers ...');
  const { status, stdout, stderr } = spawnSync(
    process.execPath,
    [
      ...[resolve('node_modules/expo/bin/cli'), 'export', '--platform', 'web'],
      ...['--output-dir', folder, '--max-workers', String(workers)],
    ],
    {
      cwd: project,
      encoding: 'utf8',
      env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
    },
  );
  // The status is null if a signal ended the process, which counts as a failure too.
  if (status !== 0) throw new Error(`The production build failed.\n${stdout}\n${stderr}`);
  if (project === '.') {
    makeMainPageFile(folder);
    completeFirstPage(folder);
    writeFileSync(join(folder, SETTINGS), readSettings());
  }
  // Comes after the page has been completed: a twin made earlier would hold the old page, and
  // browsers that take Brotli would get that one.
  for (const file of filesIn(join(project, folder)).filter((name) => compressible.test(name))) {
    const params = { [constants.BROTLI_PARAM_QUALITY]: 6 };
    writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file), { params }));
  }
}

/** Serves the production build as a web server would: any address of the app opens its page. */
export function serveBuiltApp(folder = BUILD_FOLDER): AppSource {
  const hashed = /^\/(_expo\/static|assets)\//;
  // Names under these paths change with their content, so browsers may keep the files for a year
  // (31,536,000 seconds). One that is missing gives a 404 instead of the page.
  const files = sirv(folder, { brotli: true, immutable: true, maxAge: 31_536_000 });
  // `single` answers unknown addresses with index.html, and `ignores: false` does so even for
  // those that look like a file's, with a dot in them.
  const page = sirv(folder, { brotli: true, single: true, ignores: false });
  return {
    handleRequest: (req, res) => (hashed.test(req.url ?? '') ? files(req, res) : page(req, res)),
  };
}
