import {
  type APIRequestContext,
  test as base,
  type ElementHandle,
  expect,
  type Locator,
  type Page,
  type Route,
  request,
} from '@playwright/test';
import { serveBuiltApp } from '../../scripts/builtApp.ts';
import { startGateway } from '../../scripts/gateway.ts';

export { expect };

type Gateway = Awaited<ReturnType<typeof startGateway>>;

export interface JourneyOptions {
  /** The site says the second name of all that it may call in two ways. */
  usesSecondNames: boolean;
}

/**
 * `test` of Playwright with a site of its own for every worker. Each journey starts with the world
 * as it was at the start, and fails when the page meets an error that nobody expected.
 */
export const test = base.extend<JourneyOptions, { gateway: Gateway }>({
  usesSecondNames: [false, { option: true }],

  gateway: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the wanted fixtures from here
    async ({}, use) => {
      const gateway = await startGateway(serveBuiltApp());
      await use(gateway);
      gateway.close();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ gateway }, use) => use(gateway.url),

  page: async ({ page, gateway, usesSecondNames }, use) => {
    gateway.demoSite.reset();
    gateway.demoSite.site.usesSecondNames = usesSecondNames;
    const unexpected: (Error | string)[] = [];
    page.on('pageerror', (error) => unexpected.push(error));
    page.on('console', (message) => {
      if (message.text().startsWith('[Errors]')) unexpected.push(message.text());
    });
    await use(page);
    expect(unexpected, 'errors that nobody expected').toEqual([]);
  },
});

export type Account = 'demo' | 'staff' | 'creator';

/** Signs in through the API; the pages opened from then on are this person's. */
export const signIn = (page: Page, account: Account) => enter(page.request, account);

/** Somebody else, who acts on the site without a browser. */
export async function signInElsewhere(baseURL: string | undefined, account: Account) {
  const member = await request.newContext({ baseURL });
  await enter(member, account);
  return member;
}

async function enter(requests: APIRequestContext, account: Account) {
  const answer = await requests.post('/site-api/web/auth/login', {
    data: { username: account, password: `${account}-pass` },
  });
  expect((await answer.json()).payload).toMatchObject({ success: true });
}

export interface Fault {
  /** Text in the path of the requests that it strikes. */
  match: string;
  /** 0 drops the connection. */
  status?: number;
  body?: unknown;
  delayMs?: number;
  /** The site does what it was asked, but its answer is lost. */
  losesAnswer?: boolean;
  /** Strikes only where the browser then sends again by itself. */
  onUsedConnection?: boolean;
  /** Strikes live connections in place of requests. */
  socket?: 'cut' | 'silence';
  times?: number;
}

/** The connection closes once the site has done what it was asked, and the browser asks again. */
export const sentTwice = (page: Page, match: string) =>
  faults(page, { match, losesAnswer: true, onUsedConnection: true, times: 1 });

/** For `page.route`: the site does what it is asked, its answer is lost, and nothing is sent again. */
export async function loseAnswer(route: Route) {
  await route.fetch();
  await route.abort();
}

/** Makes the site misbehave; without a fault it is well again. */
export async function faults(page: Page, ...list: Fault[]) {
  await page.request.post('/demo/faults', { data: list });
}

export interface SiteRequest {
  method: string;
  path: string;
  headers: Record<string, string>;
  body: unknown;
}

/** The requests that the app has sent to the site since the last reset. */
export async function siteRequests(page: Page): Promise<SiteRequest[]> {
  return (await page.request.get('/demo/requests')).json();
}

export type Json = Record<string, unknown>;
interface FeedEntry {
  id: number;
  scroll_id: string;
  action_resource_model: {
    id: number;
    leadStr: string;
    media: unknown[];
    videos: unknown[];
    poll: Json | null;
  };
}

/** Opens a home feed of the posts that `wanted` picks from the demo site's, changed by `change`. */
export async function openFeedOf(
  page: Page,
  wanted: (post: FeedEntry['action_resource_model']) => unknown,
  change: Json = {},
) {
  await signIn(page, 'demo');
  await faults(page);
  const posts: FeedEntry[] = [];
  for (let scrollId: string | undefined; posts.length < 300; scrollId = posts.at(-1)?.scroll_id) {
    const data = { perPage: 50, scrollId };
    const answer = await page.request.post('/site-api/web/posts/for-you', { data });
    posts.push(...(await answer.json()).payload.items);
  }
  const items = posts.filter((entry) => wanted(entry.action_resource_model));
  for (const { action_resource_model: post } of items) Object.assign(post, change);
  await faults(page, { match: 'for-you', body: { payload: { items } } });
  await page.goto('/');
  return items.map((entry) => entry.action_resource_model);
}

/** What the post in view says, without its age and its counts, which go on. */
export const textInView = (page: Page) =>
  page.evaluate(() => {
    const posts = [...document.querySelectorAll<HTMLElement>('[role=toolbar][aria-label=Post]')];
    const text = posts.find((post) => !post.closest('[inert]'))?.parentElement?.textContent ?? '';
    return text.replace(/\d+/g, '');
  });

/** The bar below the main page, and one of its buttons. */
export const mainBar = (page: Page) => page.getByRole('navigation', { name: 'Main' });
export const mainTab = (page: Page, name: string | RegExp) =>
  mainBar(page).getByRole('button', { name });

/** Chooses a picture of the device, by whatever opens the choice. */
export async function pickPicture(page: Page, open: () => Promise<void>, file = 'gull-trouble') {
  const choice = page.waitForEvent('filechooser');
  await open();
  await (await choice).setFiles(`demo-site/media/files/desk/${file}.webp`);
  await page.getByRole('button', { name: '1 Confirm' }).click();
}

/** Holds back the answers to requests with `part` in their address, until it is told to let them go. */
export async function holdAnswers(page: Page, part: string): Promise<() => void> {
  let letGo = () => {};
  const free = new Promise<void>((done) => {
    letGo = done;
  });
  await page.route(`**${part}**`, async (route) => {
    await free;
    await route.fallback();
  });
  return letGo;
}

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Runs in the page. Nothing is told of what still moves, or lies under something. */
const findRestingPlace = (element: Element) =>
  new Promise<Box | null>((tell) => {
    const before = element.getBoundingClientRect();
    requestAnimationFrame(() =>
      requestAnimationFrame(() => {
        const { x, y, width, height } = element.getBoundingClientRect();
        const isStill = x === before.x && y === before.y && height === before.height;
        const top = document.elementFromPoint(x + width / 2, y + height / 2);
        tell(isStill && element.contains(top) ? { x, y, width, height } : null);
      }),
    );
  });

/**
 * Where something stands once it has come to rest, and nothing lies over it. Playwright's own
 * checks scroll the page when something does.
 */
export async function restingPlace(view: Locator): Promise<Box> {
  await view.scrollIntoViewIfNeeded();
  const places: (Box | null)[] = [];
  await expect
    .poll(async () => places.unshift(await view.evaluate(findRestingPlace)) && places[0])
    .not.toBeNull();
  return places[0] as Box;
}

/** Taps a text of the editor; what is typed from then on goes there. */
export async function startWriting(text: Locator) {
  // Its frame may be further down, still come in with a page, or lie under one that leaves.
  await expect(async () => {
    const frame = await (await text.elementHandle())?.ownerFrame();
    const element = (await frame?.frameElement()) as ElementHandle<Element> | undefined;
    await element?.scrollIntoViewIfNeeded();
    expect(await element?.evaluate(findRestingPlace)).toBeTruthy();
  }).toPass();
  await text.click();
  await expect(text).toBeFocused();
}

/** A price that has been on the screen for a moment: one that has only just appeared takes no press. */
export async function seenPrice(page: Page, name: string | RegExp): Promise<Locator> {
  const price = page.getByRole('button', { name }).last();
  await price.waitFor();
  await page.waitForTimeout(600);
  return price;
}
