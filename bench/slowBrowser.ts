import { chromium, type Page } from 'playwright-core';
import { buildApp, isBuildStale, serveBuiltApp } from '../scripts/builtApp.ts';
import { ensureChromium } from '../scripts/chromium.ts';
import { type AppSource, startGateway } from '../scripts/gateway.ts';

interface BrowserOptions {
  slowdown?: number;
  account?: string;
  app?: AppSource;
}

/** The production build, or what `app` serves, in a phone-sized Chromium on a slowed processor. */
export async function openSlowBrowser({ slowdown = 4, account = '', app }: BrowserOptions = {}) {
  const executablePath = await ensureChromium();
  if (!app && isBuildStale()) buildApp();
  const gateway = await startGateway(app ?? serveBuiltApp());
  const browser = await chromium.launch({ executablePath });
  const page = await browser.newPage({
    baseURL: gateway.url,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  });
  if (account) await signIn(page, account);
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  return {
    page,
    devTools,
    slowdown,
    gateway,
    async close() {
      await browser.close();
      gateway.close();
    },
  };
}

/** The pages opened from then on are this person's. */
export const signIn = (page: Page, account: string) =>
  page.request.post('/site-api/web/auth/login', {
    data: { username: account, password: `${account}-pass` },
  });

/** How long each frame took, in milliseconds, while `action` ran. */
export async function recordFrames(page: Page, action: () => Promise<void>): Promise<number[]> {
  const recording = await page.evaluateHandle(() => {
    const times: number[] = [];
    let handle = requestAnimationFrame(function note(time) {
      times.push(time);
      handle = requestAnimationFrame(note);
    });
    return {
      stop() {
        cancelAnimationFrame(handle);
        return times;
      },
    };
  });
  await action();
  const times = await recording.evaluate((running) => running.stop());
  return times.slice(1).map((time, i) => time - (times[i] ?? time));
}

/** Runs in the page: notes in `waits` how long after each key its letter was painted. */
export const watchKeys = () => {
  const waits: number[] = [];
  Object.assign(window, { waits });
  addEventListener(
    'keydown',
    ({ timeStamp }) =>
      requestAnimationFrame(() => {
        // A message comes right after the paint that follows.
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => waits.push(performance.now() - timeStamp);
        port2.postMessage(null);
      }),
    { capture: true },
  );
};

/** The value that this share of all values does not exceed: 0.5 gives the median. */
export function percentile(values: number[], share: number): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.max(0, Math.ceil(sorted.length * share) - 1)] ?? Number.NaN;
}

export interface Figure {
  name: string;
  value: number;
  unit?: string;
  /** The most that is good enough; a figure without a goal is only told. */
  goal?: number;
}

/** Prints the figures and lets the process end with 1 when one misses its goal. */
export function reportFigures(figures: Figure[]) {
  for (const { name, value, unit = 'ms', goal } of figures) {
    const missed = goal !== undefined && !(value <= goal);
    if (missed) process.exitCode = 1;
    const limit = goal === undefined ? '' : `  (at most ${goal})${missed ? '  MISSED' : ''}`;
    console.log(`${name}: ${value.toFixed(1)} ${unit}${limit}`);
  }
}
