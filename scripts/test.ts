// Everything that proves the app sound, from types to journeys in a browser. Prints the whole output
// of what failed, and at last one line over all of it.
import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ensureChromium } from './chromium.ts';
import { workers } from './workers.ts';

interface Count {
  passed: number;
  failed: number;
  /** Passed only when tried again. */
  unsteady?: number;
}

interface Step {
  name: string;
  command: string[];
  env?: Record<string, string>;
  /** Reads a test runner's report: its tests count one by one, any other step as one. */
  readReport?(): Count;
}

const reports = mkdtempSync(join(tmpdir(), 'quorvel-test-'));
const expo = ['node', 'node_modules/expo/bin/cli'];

const types: Step = { name: 'types', command: ['tsc', '--pretty', 'false'] };
const lint: Step = { name: 'lint', command: ['biome', 'check', '--max-diagnostics=50'] };

function jestStep(name: string, ...args: string[]): Step {
  const file = join(reports, `${name}.json`);
  return {
    name,
    command: ['jest', '--ci', `--maxWorkers=${workers}`, '--json', `--outputFile=${file}`, ...args],
    readReport() {
      const report = JSON.parse(readFileSync(file, 'utf8'));
      return {
        passed: report.numPassedTests,
        failed: report.numFailedTests + report.numRuntimeErrorTestSuites,
      };
    },
  };
}

const unitTests = jestStep(
  'unit tests and the app on phones',
  '--testPathIgnorePatterns',
  'tests/soak',
);
const storms = jestStep('storms', '--selectProjects', 'unit', '--', 'tests/soak');

const browserBuild: Step = { name: 'build for browsers', command: ['node', 'scripts/build.ts'] };
const firstLoad: Step = { name: 'first load', command: ['node', 'scripts/firstLoad.ts'] };
const phoneFiles = join(reports, 'phones');
const phoneBuild: Step = {
  name: 'build for Android and iOS',
  command: [
    ...[...expo, 'export', '--platform', 'android', '--platform', 'ios'],
    ...['--output-dir', phoneFiles, '--source-maps', '--max-workers', String(workers)],
  ],
  env: { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
};
const licenses: Step = {
  name: 'list of licenses',
  command: ['node', 'scripts/licenses.ts', phoneFiles],
};
const phoneStart: Step = {
  name: 'what phones run before the first screen',
  command: ['node', 'bench/phoneStart.ts', 'modules'],
};
const nativeProjects: Step = {
  name: 'native projects',
  command: ['node', 'scripts/nativeProjects.ts'],
};
const modelsBench: Step = {
  name: 'start of the bench for records',
  command: ['npm', 'run', '-s', 'bench:models', '--', '--trial'],
};

const journeyReport = join(reports, 'journeys.json');
const journeys: Step = {
  name: 'journeys',
  command: ['playwright', 'test', '--config', 'tests/journeys'],
  env: { JOURNEY_REPORT: journeyReport },
  readReport() {
    const { stats, errors } = JSON.parse(readFileSync(journeyReport, 'utf8'));
    return {
      passed: stats.expected + stats.flaky,
      failed: stats.unexpected + errors.length,
      unsteady: stats.flaky,
    };
  },
};

function run({ command: [program = '', ...args], env }: Step) {
  return new Promise<{ ok: boolean; output: string }>((done) => {
    const child = spawn(program, args, {
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...process.env, ...env },
    });
    let output = '';
    const collect = (part: string) => {
      output += part;
    };
    child.stdout.setEncoding('utf8').on('data', collect);
    child.stderr.setEncoding('utf8').on('data', collect);
    child.on('error', (error) => done({ ok: false, output: String(error) }));
    child.on('close', (code, signal) => {
      if (signal) output += `\nended by ${signal}`;
      done({ ok: code === 0, output });
    });
  });
}

function countResults(step: Step, ok: boolean): Count {
  try {
    const count = step.readReport?.() ?? { passed: Number(ok), failed: 0 };
    return { ...count, failed: ok ? count.failed : Math.max(count.failed, 1) };
  } catch {
    // A runner that broke off has written no report.
    return { passed: 0, failed: 1 };
  }
}

const total: Count = { passed: 0, failed: 0 };

async function runInTurn(steps: Step[]) {
  for (const step of steps) {
    const started = Date.now();
    const { ok, output } = await run(step);
    const { passed, failed, unsteady } = countResults(step, ok);
    total.passed += passed;
    total.failed += failed;
    const seconds = Math.round((Date.now() - started) / 1000);
    const lastLine = output.trim().split('\n').at(-1);
    const detail =
      step === firstLoad ? `: ${lastLine}` : step.readReport ? `: ${passed} passed` : '';
    if (!ok) console.log(`\n──── ${step.name} ────\n${output.trim()}\n────`);
    if (unsteady)
      console.log(`${unsteady} of the ${step.name} passed only on the second try:\n${output}`);
    console.log(`${ok ? 'ok     ' : 'FAILED '} ${step.name}${detail} (${seconds} s)`);
  }
}

await ensureChromium();
await Promise.all([
  runInTurn([types, lint, unitTests]),
  runInTurn([
    browserBuild,
    firstLoad,
    phoneBuild,
    licenses,
    phoneStart,
    nativeProjects,
    modelsBench,
  ]),
]);
// Alone, since a busy machine makes a site and a browser late.
await runInTurn([storms, journeys]);
rmSync(reports, { recursive: true, force: true });

console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed > 0 ? 1 : 0;
