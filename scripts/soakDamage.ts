// Draws damaged texts and posts, and looks whether anything around them suffers. Another run with the
// seed that it prints draws the same ones: `npm run soak:damage -- 100000 [SEED]`.
import { spawnSync } from 'node:child_process';

const [count = '2000', seed = ''] = process.argv.slice(2);
const { status } = spawnSync(
  'jest',
  ['--selectProjects', 'unit', '--forceExit', 'tests/soak/damage'],
  {
    stdio: 'inherit',
    env: { ...process.env, SOAK_COUNT: count, ...(seed && { SOAK_SEED: seed }) },
  },
);
process.exitCode = status ?? 1;
