// Runs the journeys against a fresh production build: `npm run journeys -- NAME` runs some of them.
import { spawnSync } from 'node:child_process';
import { buildApp, isBuildStale } from './builtApp.ts';
import { ensureChromium } from './chromium.ts';

await ensureChromium();
if (isBuildStale()) buildApp();
const { status } = spawnSync(
  'playwright',
  ['test', '--config', 'tests/journeys', ...process.argv.slice(2)],
  { stdio: 'inherit' },
);
process.exitCode = status ?? 1;
