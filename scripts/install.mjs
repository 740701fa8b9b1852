// Installs what package-lock.json names and node_modules lacks, and then starts the app if it is told
// how: `install.mjs develop`. Runs on whatever Node the machine has, before any package is there; what
// comes after it runs on the Node that this installs.
import { execFileSync, spawn } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';

const isWindows = process.platform === 'win32';
const ownNode = `node_modules/node/bin/node${isWindows ? '.exe' : ''}`;
/** npm writes it last. */
const endMark = 'node_modules/.package-lock.json';
/** What `app.ts` is told. */
const mode = process.argv.slice(2);

function readJson(file) {
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
}

function isMissing() {
  if (!existsSync(endMark)) return true;
  return Object.entries(readJson('package-lock.json').packages).some(
    ([path, wanted]) =>
      path !== '' &&
      !wanted.optional &&
      readJson(`${path}/package.json`).version !== wanted.version,
  );
}

/** In a container the folder itself may be a disk of its own, which can't be removed. */
function emptyModules() {
  mkdirSync('node_modules', { recursive: true });
  for (const name of readdirSync('node_modules')) {
    rmSync(`node_modules/${name}`, { recursive: true, force: true });
  }
}

let program;

function run(command, args, options) {
  program = spawn(command, args, { stdio: 'inherit', ...options });
  return new Promise((done, fail) => {
    program.on('error', fail);
    program.on('exit', (status) => (status === 0 ? done() : process.exit(status ?? 1)));
  });
}

/** Stopping this also stops what it runs. */
const end = () => (program ? program.kill() : process.exit(1));
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, end);
// Some shells that npm runs scripts in pass no signal on when they are stopped.
const shell = process.ppid;
setInterval(() => process.ppid === shell || end(), 500).unref();

function ownNodeRuns() {
  try {
    return execFileSync(ownNode, ['--version'], { encoding: 'utf8' }).startsWith('v');
  } catch {
    return false;
  }
}

if (isMissing()) {
  console.log('Installing packages (a few minutes the first time) ...');
  const mark = existsSync(endMark) && readFileSync(endMark);
  // npm takes the half packages of an installation that was broken off for whole ones.
  if (!mark) emptyModules();
  rmSync(endMark, { force: true });
  // One that fails by itself, say without a network, leaves the packages as they were.
  const putBack = () => mark && program.exitCode && !program.killed && writeFileSync(endMark, mark);
  process.on('exit', putBack);
  // Older versions of npm would rewrite the lock file, and a machine may be set to production.
  const options = ['--no-save', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error'];
  await run('npm', ['install', ...options], { shell: isWindows });
  process.off('exit', putBack);
}
// An npm that runs no install scripts leaves the package without its binary.
if (!isWindows && !ownNodeRuns()) {
  await run(process.execPath, ['installArchSpecificPackage.js'], { cwd: 'node_modules/node' });
}
if (mode.length > 0) await run(ownNode, ['scripts/app.ts', ...mode]);
