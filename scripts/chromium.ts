/*
 * Finds a Chromium on this machine and installs one if there is none. The ways to install are
 * tried in turn until one succeeds: the system's packages, Playwright's own download, then an npm
 * package. None of them hands back a path; the search simply runs again afterwards and must find
 * what was installed.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, mkdtempSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright-core';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const macApps = ['/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'];

/** The browser that `CHROMIUM` names, else one on the path, else the one that Playwright keeps. */
export function findChromium(): string | undefined {
  const folders: string[] = (process.env.PATH ?? '').split(delimiter);
  const onPath = folders.flatMap((folder) => names.map((name) => join(folder, name)));
  // The order is the preference. A `CHROMIUM` that names no existing file is skipped without a
  // word, and the search goes on.
  const candidates = [process.env.CHROMIUM, ...onPath, ...macApps, chromium.executablePath()];
  return candidates.find((path) => path && existsSync(path));
}

/**
 * A command that doesn't exist gives a null status, so this returns false instead of throwing and
 * the next way gets its turn.
 */
function runs(command: string, ...args: string[]) {
  console.log(`> ${command} ${args.join(' ')}`);
  return spawnSync(command, args, { stdio: 'inherit' }).status === 0;
}

function installWithApt() {
  // Installing with apt needs root. Windows has no `getuid`, hence the optional call.
  if (process.platform !== 'linux' || process.getuid?.() !== 0) return false;
  process.env.DEBIAN_FRONTEND = 'noninteractive';
  return runs('apt-get', 'update') && runs('apt-get', 'install', '-y', 'chromium');
}

/** An npm package that ships the binary itself: for machines that reach nothing but a registry. */
async function installFromPackage() {
  const folder = mkdtempSync(join(tmpdir(), 'chromium-'));
  const name = '@sparticuz/chromium';
  const options = ['--no-audit', '--no-fund', '--prefix', folder];
  if (!runs('npm', 'install', ...options, `${name}@158`)) return;
  // Resolves the package from the temporary folder, where this project's own `node_modules` plays
  // no part. The slash at the end marks the path as a folder.
  const { default: packaged } = createRequire(join(folder, '/'))(name);
  // This is how the second search in `ensureChromium` learns of the binary, which lies in none of
  // the usual places.
  process.env.CHROMIUM = await packaged.executablePath();
}

export async function ensureChromium(): Promise<string> {
  if (!findChromium()) {
    console.log('No Chromium found: installing one ...');
    if (!installWithApt() && !runs('playwright', 'install', 'chromium')) await installFromPackage();
  }
  const path = findChromium();
  if (!path)
    throw new Error('No Chromium could be installed. Install one, or set CHROMIUM to its path.');
  return path;
}
