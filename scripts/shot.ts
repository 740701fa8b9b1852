// Takes a picture of the running app (`PORT` says where):
//   npm run shot -- /search picture.png --as demo --width 390 --height 844 --wait 1500
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { ensureChromium } from './chromium.ts';

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    width: { type: 'string', default: '390' },
    height: { type: 'string', default: '844' },
    /** Milliseconds to let things settle once the network is quiet. */
    wait: { type: 'string', default: '800' },
  },
});
const [path = '/', file = 'shot.png'] = positionals;
const { as: account, width, height, wait } = values;

const browser = await chromium.launch({ executablePath: await ensureChromium() });
try {
  const page = await browser.newPage({
    baseURL: `http://localhost:${process.env.PORT ?? 8080}`,
    viewport: { width: Number(width), height: Number(height) },
    hasTouch: true,
    isMobile: Number(width) < 600,
  });
  page.on('pageerror', (error) => console.error('uncaught:', error.message));
  page.on('console', (message) => {
    if (message.type() === 'error') console.error('console:', message.text());
  });
  if (account) {
    const answer = await page.request.post('/site-api/web/auth/login', {
      data: { username: account, password: `${account}-pass` },
    });
    if (!(await answer.json()).payload?.success) throw new Error(`${account} couldn't log in.`);
  }
  await page.goto(path);
  // A page that keeps asking is pictured all the same.
  await page.waitForLoadState('networkidle', { timeout: 8000 }).catch(() => {});
  await page.waitForTimeout(Number(wait));
  await page.screenshot({ path: file });
  console.log(file);
} finally {
  await browser.close();
}
