// Lets the live connection weather a storm for as long as asked: `npm run soak:socket -- 600`.
import { spawnSync } from 'node:child_process';

const seconds = process.argv[2] ?? '30';
const { status } = spawnSync('jest', ['Storm.test', '--forceExit'], {
  stdio: 'inherit',
  env: { ...process.env, SOAK_SECONDS: seconds },
});
process.exitCode = status ?? 1;
