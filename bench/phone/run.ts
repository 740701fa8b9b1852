// Starts a bundle in a world of its own, over a device that is played, until the wanted text is
// drawn. Says what that took as JSON. What the device remembers is kept in the folder.
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { text as readText } from 'node:stream/consumers';
import { createContext, constants as realms, runInContext, Script } from 'node:vm';
import { playDevice } from './device.js';

export interface PhoneStart {
  /** Modules that ran before the first request was sent. */
  modulesToRequest: number | null;
  /** Modules that ran before the text was drawn. */
  modules: number;
  scriptMs: number;
}

interface View {
  props: { text?: string; accessibilityLabel?: string } | null;
  children: View[];
}

interface Call {
  method: string;
  url: string;
  headers: [string, string][];
  body?: string;
}

type Job = () => unknown;

const PATIENCE_MS = 60_000;
const [file = '', folder = '', wanted = '', port = ''] = process.argv.slice(2);
const memory = `${folder}/device.json`;
const compiled = `${folder}/compiled`;
const { storage, secrets } = JSON.parse(readFileSync(memory, 'utf8'));

const world = createContext(realms.DONT_CONTEXTIFY, { microtaskMode: 'afterEvaluate' });
const runJob = new Script('job()');
let scriptMs = 0;
let turnBegan: number | null = null;

/**
 * Runs a call into the app, and adds its time to that of the scripts. Jobs of the app's own
 * promises belong to the same turn.
 */
function turn(job: Job): void {
  if (turnBegan !== null) return void job();
  turnBegan = performance.now();
  world.job = job;
  runJob.runInContext(world);
  scriptMs += performance.now() - turnBegan;
  turnBegan = null;
}

let modules = 0;
let modulesToRequest: number | null = null;

function isDrawn(views: View[]): boolean {
  return views.some(
    ({ props, children }) =>
      [props?.text, props?.accessibilityLabel].some((text) => text?.includes(wanted)) ||
      isDrawn(children),
  );
}

const host = {
  storage,
  secrets,
  open: (() => {}) as Job,
  now: () => performance.now(),
  schedule: (job: Job) => void setImmediate(() => turn(job)),
  fail,
  request({ method, url, headers, body }: Call, answer: (...parts: unknown[]) => void) {
    modulesToRequest ??= modules;
    const { pathname, search } = new URL(url);
    const call = request({ port, path: pathname + search, method });
    for (const [name, value] of headers) call.setHeader(name, value);
    call.on('error', (error) => fail(error.message));
    call.on('response', async (response) => {
      const told = Object.entries(response.headers).map(([name, value]) => [name, String(value)]);
      const content = await readText(response);
      turn(() => answer(response.statusCode, Object.fromEntries(told), content));
    });
    call.end(body);
  },
  draw(views: View[]) {
    if (!isDrawn(views)) return;
    scriptMs += performance.now() - (turnBegan ?? 0);
    const result: PhoneStart = { modulesToRequest, modules, scriptMs };
    writeFileSync(memory, JSON.stringify({ storage, secrets }));
    if (!existsSync(compiled)) writeFileSync(compiled, bundle.createCachedData());
    console.log(JSON.stringify(result));
    process.exit();
  },
};

/** An app that gets over an error would run other modules than on a phone. */
function fail(message: string): void {
  console.error(message);
  process.exit(1);
}

const timer =
  (set: typeof setTimeout | typeof setInterval) =>
  (job: (...args: unknown[]) => void, ms?: number, ...args: unknown[]) =>
    set(() => turn(() => job(...args)), ms);

Object.assign(world, {
  console: { ...console, log() {}, info() {}, debug() {}, warn() {} },
  setTimeout: timer(setTimeout),
  setInterval: timer(setInterval),
  clearTimeout,
  clearInterval,
  requestAnimationFrame: (job: (now: number) => void) =>
    setTimeout(() => turn(() => job(performance.now())), 16),
  cancelAnimationFrame: clearTimeout,
  performance: { now: () => performance.now() },
  nativePerformanceNow: () => performance.now(),
  atob,
  btoa,
  TextEncoder,
});
runInContext(`(${playDevice})`, world)(host);

// Metro's `__d` defines a module and is given its function, which runs once.
let define: (run: (...parts: unknown[]) => void, ...rest: unknown[]) => void;
Object.defineProperty(world, '__d', {
  set: (given) => {
    define = given;
  },
  get:
    () =>
    (run: (...parts: unknown[]) => void, ...rest: unknown[]) =>
      define(
        (...parts) => {
          modules += 1;
          run(...parts);
        },
        ...rest,
      ),
});

// Phones get the bundle compiled. Here the first start does that for those that follow.
const bundle = new Script(readFileSync(file, 'utf8'), {
  cachedData: existsSync(compiled) ? readFileSync(compiled) : undefined,
});
turn(() => bundle.runInContext(world));
turn(() => host.open());
setTimeout(() => fail(`Nothing said "${wanted}".`), PATIENCE_MS);
