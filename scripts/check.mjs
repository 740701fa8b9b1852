// Types, lint and tests side by side: what every change must pass before it is shared.
import { spawn } from 'node:child_process';

const checks = {
  types: 'tsc --pretty false',
  lint: 'biome check --max-diagnostics=50',
  // The storms of tests/soak take their time; `npm test` runs them.
  tests: 'jest --maxWorkers=3 --passWithNoTests --testPathIgnorePatterns tests/soak',
};

function run(name, command) {
  const started = Date.now();
  return new Promise((done) => {
    const child = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'] });
    const output = [];
    child.stdout.on('data', (part) => output.push(part));
    child.stderr.on('data', (part) => output.push(part));
    child.on('close', (code) => {
      const seconds = ((Date.now() - started) / 1000).toFixed(1);
      if (code !== 0) process.stdout.write(`\n${Buffer.concat(output)}\n`);
      console.log(`${code === 0 ? 'passed' : 'FAILED'}  ${name}  (${seconds} s)`);
      done(code === 0);
    });
  });
}

const results = await Promise.all(Object.entries(checks).map(([name, line]) => run(name, line)));
process.exitCode = results.every(Boolean) ? 0 : 1;
