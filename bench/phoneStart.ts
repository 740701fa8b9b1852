// How much a phone runs before people see what they came for: the production bundle for Android,
// started in Node over a device that is played. `-- modules` only counts the modules that run, which
// is the same on every machine; otherwise also the time that scripts take, beside an empty app's.
import { execFile } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { startSite } from '../demo-site/testClient.ts';
import type { PhoneStart } from './phone/run.ts';
import { type Figure, percentile, reportFigures } from './slowBrowser.ts';

const ROUNDS = 7;
const run = promisify(execFile);
const folder = mkdtempSync(join(tmpdir(), 'quorvel-phone-'));
const site = await startSite();

async function buildBundle(name: string, entry: string): Promise<string> {
  const file = join(folder, `${name}.js`);
  await run(
    process.execPath,
    [
      ...['node_modules/expo/bin/cli', 'export:embed', '--platform', 'android', '--dev', 'false'],
      ...['--entry-file', entry, '--bundle-output', file, '--assets-dest', join(folder, name)],
    ],
    {
      env: {
        ...process.env,
        EXPO_OFFLINE: '1',
        EXPO_NO_TELEMETRY: '1',
        // The device sends every request to the demo site, whatever its port.
        EXPO_PUBLIC_SITE_URL: 'http://site.example',
      },
    },
  );
  return file;
}

/** A phone with the app on it. Its first start isn't measured: the next ones know where it led. */
async function preparePhone(name: string, bundle: string, wanted: string, device = {}) {
  const home = join(folder, `${name}-phone`);
  mkdirSync(home);
  writeFileSync(join(home, 'device.json'), JSON.stringify({ storage: {}, secrets: {}, ...device }));
  const start = async (): Promise<PhoneStart> => {
    // The engine of phones compiles nothing while it runs either.
    const flags = ['--no-opt', '--no-maglev', '--no-sparkplug'];
    const args = [...flags, 'bench/phone/run.ts', bundle, home, wanted, String(site.port)];
    return JSON.parse((await run(process.execPath, args)).stdout);
  };
  await start();
  return start;
}

/** The device of somebody who is signed in, as an earlier visit left it. */
async function signedInDevice() {
  const { headers } = await site.signIn('demo');
  const [, token] = /frontend=([^;]+)/.exec(headers['set-cookie']?.[0] ?? '') ?? [];
  const secrets = { 'auth-token': JSON.stringify(token), 'device-token': '"phone"' };
  return { secrets, storage: { 'secret/auth-token': 'kept', 'secret/device-token': 'kept' } };
}

async function countModules(): Promise<Figure[]> {
  const [toLanding, toPost] = [await startLanding(), await startFeed()];
  const unit = 'modules';
  return [
    { name: 'landing page', value: toLanding.modules, unit, goal: 800 },
    { name: "a member's first request", value: toPost.modulesToRequest ?? 0, unit, goal: 450 },
    { name: "a member's first post", value: toPost.modules, unit, goal: 1250 },
  ];
}

async function measureTimes(): Promise<Figure[]> {
  const empty = await buildBundle('empty', 'bench/empty/index.js');
  const starts = {
    'empty app': await preparePhone('empty', empty, 'Empty'),
    'landing page': startLanding,
    "a member's first post": startFeed,
  };
  const times = Object.entries(starts).map(([name, start]) => ({
    name,
    start,
    all: [] as number[],
  }));
  // Side by side, so that whatever else the machine does slows all of them.
  for (let round = 0; round < ROUNDS; round++) {
    for (const { start, all } of times) all.push((await start()).scriptMs);
  }
  return times.map(({ name, all }) => ({ name: `${name}, scripts`, value: percentile(all, 0.5) }));
}

const bundle = await buildBundle('app', 'src/main.tsx');
const startLanding = await preparePhone('landing', bundle, 'Log in');
const startFeed = await preparePhone('feed', bundle, 'Like, ', await signedInDevice());
const figures = await countModules();
if (!process.argv.includes('modules')) figures.push(...(await measureTimes()));
reportFigures(figures);
await site.close();
rmSync(folder, { recursive: true });
