import { readFileSync } from 'node:fs';

interface Worklet {
  __closure: unknown[];
  __initData?: { code: string; location?: string };
}

const worklets = new Set<Worklet>();

/** Keeps every worklet that the app makes, with what it takes along to the thread of animations. */
export function noteWorklets(): void {
  Object.defineProperty(Function.prototype, '__closure', {
    configurable: true,
    get: () => undefined,
    set(this: Worklet, value: unknown[]) {
      worklets.add(this);
      Object.defineProperty(this, '__closure', { value, writable: true, configurable: true });
    },
  });
}

const isOurs = (file: string) => file.includes('/src/') && !file.includes('node_modules');

/** Gestures that say so stay on React's thread, though their callbacks are made into worklets. */
const staysWithReact = (file: string) => readFileSync(file, 'utf8').includes('runOnJS: true');

/** Calls of functions that only React's thread has: phones end the app there, tests run them all. */
export function findWorkletFaults(): string[] {
  const provided = require('react-native-worklets');
  const faults = new Set<string>();
  for (const { __closure: taken, __initData: source } of worklets) {
    const { code = '', location: file = '' } = source ?? {};
    if (!isOurs(file) || staysWithReact(file)) continue;
    const names = /\[([^\]]*)\] ?= ?this\.__closure/.exec(code)?.[1]?.split(',') ?? [];
    names.forEach((name, i) => {
      const value = taken[i];
      const isPlain = typeof value === 'function' && !('__workletHash' in value);
      if (isPlain && !(name in provided) && new RegExp(`(?<![.\\w])${name}\\(`).test(code))
        faults.add(`${file.replace(/.*\/src\//, 'src/')} calls ${name}`);
    });
  }
  return [...faults];
}
