import type { Page, Route } from '@playwright/test';
import { type Account, expect, faults, mainBar, signIn, siteRequests, test } from './journey.ts';

const START = '/mobile/feature';

test('someone signed in opens on the main page, without a glimpse of the landing page', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.addInitScript(() => {
    new MutationObserver(() => {
      if (document.body?.textContent?.includes('Already have an account')) {
        (window as unknown as { sawLanding: boolean }).sawLanding = true;
      }
    }).observe(document, { childList: true, subtree: true });
  });
  await faults(page, { match: START, delayMs: 800 });
  await page.goto('/');
  await expect(page.getByLabel('Loading')).toBeVisible();
  await expect(mainBar(page)).toBeVisible();
  expect(await page.evaluate(() => 'sawLanding' in window)).toBe(false);

  await page.reload();
  await expect(mainBar(page)).toBeVisible();
});

test('a stranger who comes back sees the landing page before the app is there, and can tap', async ({
  page,
}) => {
  await page.goto('/');
  await expect(page.getByText('Already have an account?')).toBeVisible();

  const sendScripts = await reloadWithoutScripts(page);
  await expect(page.getByText('Already have an account?')).toBeVisible();
  const drawnByPage = await landingPlaces(page);
  sendScripts();
  await expect(page.locator('main.landing')).toHaveCount(0);
  expect(await landingPlaces(page)).toEqual(drawnByPage);

  const sendAgain = await reloadWithoutScripts(page);
  await page.getByRole('button', { name: 'Log in' }).click();
  sendAgain();
  await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();
});

test('who likes it light starts on a light page', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/search');
  await expect(page.getByRole('textbox')).toBeVisible();
  await page.evaluate(() => localStorage.setItem('quorvel.theme-mode', '2'));
  await reloadWithoutScripts(page);
  await expect(page.getByLabel('Loading')).toHaveCSS('background-color', 'rgb(255, 255, 255)');
});

/** The app comes once what this gives back is called. */
async function reloadWithoutScripts(page: Page): Promise<() => void> {
  const { promise: wanted, resolve: send } = Promise.withResolvers<void>();
  const hold = async (route: Route) => {
    await wanted;
    await route.continue();
  };
  await page.route(/\/main-.*\.js/, hold, { times: 1 });
  await page.reload({ waitUntil: 'commit' });
  return send;
}

/** Where each text and picture of the landing page stands, and what color the texts have. */
async function landingPlaces(page: Page): Promise<string[]> {
  await page.evaluate(() => document.fonts.ready);
  return page.locator('#root').evaluate((root) => {
    const found = document.createNodeIterator(root);
    const places: string[] = [];
    for (let node = found.nextNode(); node; node = found.nextNode()) {
      const { parentElement: box, textContent } = node;
      const text = node.nodeType === Node.TEXT_NODE && textContent?.trim();
      if (!box || box.tagName === 'STYLE' || !(text || node.nodeName === 'IMG')) continue;
      const range = document.createRange();
      range.selectNode(node);
      const { x, y } = range.getBoundingClientRect();
      const look = text ? `${text}, ${getComputedStyle(box).color}` : 'picture';
      places.push(`${Math.round(x)} ${Math.round(y)} ${look}`);
    }
    return places;
  });
}

test('without the site there is a retry, which asks once however often it is tapped', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await expect(mainBar(page)).toBeVisible();
  await faults(page, { match: START, status: 429, body: {} });
  await page.reload();
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(page.getByText(/^Quorvel is having problems/)).toBeVisible();
  await faults(page, { match: START, status: 0 });
  await page.reload();
  await expect(page.getByText("Couldn't connect to Quorvel.")).toBeVisible();
  const asked = async () =>
    (await siteRequests(page)).filter(({ path }) => path.includes(START)).length;
  const before = await asked();
  await retry.click();
  await expect(page.getByRole('progressbar', { name: 'Loading' })).toBeVisible();
  await retry.click();
  await page.waitForTimeout(500);
  expect((await asked()) - before).toBe(1);

  // The second retry waits until five seconds have passed.
  await faults(page);
  await expect(mainBar(page)).toBeVisible();
});

test('a refused start lets strangers in, and whoever the refusal names', async ({ page }) => {
  await faults(page, { match: START, status: 500, body: {} });
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Log in' })).toBeVisible();
  await signIn(page, 'demo');
  await faults(page);
  const { user } = await (await page.request.post(`/site-api${START}`, { data: {} })).json();
  await faults(page, { match: START, status: 429, body: { user } });
  await page.reload();
  await expect(mainBar(page)).toBeVisible();
});

test('an outdated app says so, at the start and later', async ({ page }) => {
  await faults(page, { match: START, status: 500, body: { outdated: true } });
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Get the app update' })).toBeVisible();

  await faults(page);
  await page.goto('/');
  await faults(page, { match: '/web/auth/login', body: { outdated: true } });
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(page.getByRole('button', { name: 'Get the app update' })).toBeVisible();
});

test('someone in time-out reads why, removes what caused it, and goes on', async ({ page }) => {
  await signIn(page, 'demo');
  const timeout = {
    id: 4,
    expires_on: Date.now() - 1000,
    reason: 'Please be kind.',
    resource_content: 'You all play badly.',
  };
  await faults(page, { match: START, body: { user: { id: 1, username: 'demo', timeout } } });
  await page.goto('/');
  await expect(page.getByText("You've been put in time-out.")).toBeVisible();
  await expect(page.getByText('Please be kind.')).toBeVisible();
  await page.getByRole('button', { name: 'Remove Content' }).click();
  await page.getByRole('button', { name: 'Go to Quorvel' }).click();
  await expect(mainBar(page)).toBeVisible();
});

/** The requests for the home feed, with their user and time zone. */
async function feedRequests(page: Page) {
  const asked = await siteRequests(page);
  return asked
    .filter(({ path }) => path.includes('/web/posts/for-you'))
    .map(({ method, path, body, headers }) => ({
      ...{ method, path, body },
      device: headers['x-qv-app-device-token'],
      version: headers['x-qv-app-version'],
      accept: headers.accept,
      timeZone: headers.cookie?.match(/qvtz=[^;]*/)?.[0],
    }));
}

async function logIn(page: Page, account: Account) {
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByLabel('Username').fill(account);
  await page.getByLabel('Password', { exact: true }).fill(`${account}-pass`);
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await expect(page.getByRole('toolbar', { name: 'Post' }).first()).toBeVisible();
}

test('a member who comes back is served before the code is there, and nobody else gets that', async ({
  page,
}) => {
  await page.goto('/');
  await logIn(page, 'demo');
  const [usual] = await feedRequests(page);

  let isAskedByPage = false;
  await page.route(/\/main-\w+\.js$/, async (route) => {
    await expect.poll(async () => (await feedRequests(page)).length).toBe(2);
    isAskedByPage = true;
    await route.continue();
  });
  const files: string[] = [];
  page.on('request', (request) => files.push(request.url()));
  await page.reload();
  await expect(page.getByRole('toolbar', { name: 'Post' }).first()).toBeVisible();
  expect(isAskedByPage).toBe(true);
  // One file has all code of the main page.
  expect(files.filter((file) => /\/(home|AppShell|HomeFeedScreen)-/.test(file))).toHaveLength(1);
  expect(await feedRequests(page)).toEqual([usual, usual]);
  await page.unrouteAll();

  // The session has ended, and somebody else signs in.
  await page.context().clearCookies();
  await page.reload();
  await expect(page.getByText('Already have an account?')).toBeVisible();
  await logIn(page, 'creator');
  expect(await feedRequests(page)).toHaveLength(4);
});
