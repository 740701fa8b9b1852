// Draws damaged texts and posts, and looks whether anything around them suffers. Another run with the
// seed that it prints draws the same ones: `npm run soak:damage -- 100000 [SEED]`.
import { spawnSync } from 'node:child_process';

/** One process can't hold what a test runner remembers of more. */
const AT_ONCE = 10_000;

const count = Number(process.argv[2] ?? 2000);
const seed = Number(process.argv[3] ?? Math.floor(Math.random() * 1e9));
const command = ['--selectProjects', 'unit', '--forceExit', 'tests/soak/damage'];
console.log(`Seed ${seed}`);
for (let drawn = 0; drawn < count && !process.exitCode; drawn += AT_ONCE) {
  const part = { SOAK_COUNT: `${Math.min(AT_ONCE, count - drawn)}`, SOAK_SEED: `${seed + drawn}` };
  const { status } = spawnSync('jest', command, {
    stdio: 'inherit',
    env: { ...process.env, ...part },
  });
  process.exitCode = status ?? 1;
}
