// Installs what package-lock.json names and node_modules lacks. Runs on whatever Node the machine
// has, before any package is there; what comes after it runs on the Node that this installs.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';

const ownNode = 'node_modules/node/bin/node';

function readJson(file) {
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
}

function isMissing() {
  return Object.entries(readJson('package-lock.json').packages).some(
    ([path, wanted]) =>
      path !== '' &&
      !wanted.optional &&
      readJson(`${path}/package.json`).version !== wanted.version,
  );
}

function run(command, args, options) {
  const { status, error } = spawnSync(command, args, { stdio: 'inherit', ...options });
  if (error) throw error;
  if (status !== 0) process.exit(status ?? 1);
}

function ownNodeRuns() {
  try {
    return execFileSync(ownNode, ['--version'], { encoding: 'utf8' }).startsWith('v');
  } catch {
    return false;
  }
}

if (isMissing()) {
  console.log('Installing packages (a few minutes the first time) ...');
  const shell = process.platform === 'win32';
  run('npm', ['install', '--no-audit', '--no-fund', '--loglevel=error'], { shell });
}
// An npm that runs no install scripts leaves the package without its binary.
if (process.platform !== 'win32' && !ownNodeRuns()) {
  run(process.execPath, ['installArchSpecificPackage.js'], { cwd: 'node_modules/node' });
}
