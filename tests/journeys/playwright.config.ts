import { defineConfig } from '@playwright/test';
import { findChromium } from '../../scripts/chromium.ts';
import { workers } from '../../scripts/workers.ts';
import type { JourneyOptions } from './journey.ts';

export default defineConfig<JourneyOptions>({
  testDir: '.',
  testMatch: '**/*.journey.ts',
  outputDir: '../../test-results',
  fullyParallel: true,
  workers: Number(process.env.JOURNEY_WORKERS ?? workers),
  retries: process.env.JOURNEY_REPORT ? 1 : 0,
  // These only end what hangs.
  timeout: 120_000,
  expect: { timeout: 30_000, toPass: { timeout: 30_000 } },
  reporter: process.env.JOURNEY_REPORT
    ? [['list'], ['json', { outputFile: process.env.JOURNEY_REPORT }]]
    : 'list',
  use: {
    launchOptions: { executablePath: findChromium() },
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'en-US',
    timezoneId: 'UTC',
    actionTimeout: 30_000,
    screenshot: 'only-on-failure',
  },
  projects: [
    { name: 'usual' },
    { name: 'second names', grep: /@names/, use: { usesSecondNames: true } },
  ],
});
