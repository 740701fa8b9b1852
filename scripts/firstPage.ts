import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, parse } from 'node:path';

const LANDING = 'src/screens/auth/landing.html';
const LOADER = /<script src="([^"]+__expo-metro-runtime-[^"]+)" defer><\/script>/;

/** Puts into the page what strangers see until the app is there, and the loader of its scripts. */
export function completeFirstPage(folder: string): void {
  const path = join(folder, 'index.html');
  const page = readFileSync(path, 'utf8');
  const [tag, loader] = page.match(LOADER) ?? [];
  if (!tag || !loader) throw new Error('The page no longer names the loader of its scripts.');
  const landing = readFileSync(LANDING, 'utf8').replace(/assets\/[\w/-]+\.\w+/g, (asset) =>
    addressOf(asset, folder),
  );
  const whole = page
    .replace(tag, () => `<script>${readFileSync(join(folder, loader), 'utf8')}</script>`)
    .replace('<template id="landing">', (start) => start + landing);
  writeFileSync(path, whole);
}

/** Where the build has put an asset, under a name with its hash. */
function addressOf(asset: string, folder: string): string {
  const { dir, name, ext } = parse(asset);
  const files = readdirSync(join(folder, 'assets', dir));
  const file = files.find((it) => it.startsWith(`${name}.`) && it.endsWith(ext));
  if (!file) throw new Error(`The app has no ${asset}.`);
  return `/assets/${dir}/${file}`;
}
