import { createRequire } from 'node:module';
import type { Page } from '@playwright/test';
import { addressedPages, type Visitor } from './addressedPages.ts';
import { expect, mainTab, openFeedOf, signIn, startWriting, test, textInView } from './journey.ts';

const axeFile = createRequire(import.meta.url).resolve('axe-core/axe.min.js');

/** What axe finds fault with and may stay, with the reason. */
const allowed: Record<string, string> = {
  'page-has-heading-one': 'It overlooks an h1 whose role is written out, as all headings are here.',
  'heading-order': 'Labels of inputs are of the third level, also where a form has no sections.',
  'scrollable-region-focusable':
    'Chrome and Firefox give a scroller the focus where nothing inside of it takes any.',
  'label-content-name-mismatch':
    'Tiles begin with what one would call them, and say the rest in an order made for ears.',
  'link-in-text-block': "Links in texts have the theme's color, and begin as links do: @, #, http.",
};

/** Colors of texts that the look of the app fixes, though axe wants more between them. */
const fixedColours = [
  // The grays of secondary texts, which each theme tints.
  /^#[78].7.[78]. on #(?!2)/,
  /^#a.a.a. on #[34]/,
  // Whatever is urgent, or removes something.
  /^#ffffff on #(ff5f6f|f11a5c)$/,
  // Labels in the colors of a member's theme.
  /^#7fe0ff on #1f5f9a$/,
  // Google's own blue.
  /^#ffffff on #4285f4$/,
];

const allRules = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa', 'best-practice'];

interface Finding {
  id: string;
  help: string;
  nodes: {
    html: string;
    failureSummary?: string;
    any: { data?: { fgColor?: string; bgColor?: string } | null }[];
  }[];
}

/** A page with a video may never stop asking. */
const settle = (page: Page) =>
  page.waitForLoadState('networkidle', { timeout: 5000 }).catch(() => {});

/** Runs in the page. */
const readColours = () =>
  [...document.querySelectorAll('main *')]
    .map((element) => getComputedStyle(element))
    .map(({ color, backgroundColor }) => color + backgroundColor)
    .join();

/** Waits until the page has taken on its new colors, which are the old ones where it is always dark. */
async function settleColours(page: Page) {
  let colours = '';
  const isSettled = async () => {
    const before = colours;
    colours = await page.evaluate(readColours);
    return colours === before;
  };
  await expect.poll(isSettled, { intervals: [300] }).toBe(true);
}

/** What keeps people out of the page as it stands, under both brightnesses. */
async function findObstacles(page: Page, place: string): Promise<string[]> {
  await page.addScriptTag({ path: axeFile });
  const found = new Set<string>();
  for (const colorScheme of ['dark', 'light'] as const) {
    await page.emulateMedia({ colorScheme });
    await settleColours(page);
    const findings = await page.evaluate(
      async ([rules, runOnly]) => {
        const { axe } = window as unknown as {
          axe: { run(options: object): Promise<{ violations: Finding[] }> };
        };
        // Axe judges no color below these, though nothing is in them.
        const isEmptyLayer = (layer: HTMLElement) =>
          !layer.textContent && getComputedStyle(layer).pointerEvents === 'none';
        const layers = [...document.querySelectorAll<HTMLElement>('main > *')].filter(isEmptyLayer);
        for (const layer of layers) layer.style.display = 'none';
        const off = Object.fromEntries(rules.map((rule) => [rule, { enabled: false }]));
        const options = { runOnly, rules: off, resultTypes: ['violations'], iframes: false };
        const { violations } = await axe.run(options);
        for (const layer of layers) layer.style.display = '';
        return violations;
      },
      [Object.keys(allowed), colorScheme === 'dark' ? allRules : ['color-contrast']] as const,
    );
    for (const { id, help, nodes } of findings) {
      for (const { html, failureSummary, any } of nodes) {
        const { fgColor, bgColor } = any[0]?.data ?? {};
        if (fixedColours.some((pair) => pair.test(`${fgColor} on ${bgColor}`))) continue;
        found.add(`${place}, ${colorScheme}: ${id} (${help})\n${html}\n${failureSummary}`);
      }
    }
  }
  return [...found];
}

test.beforeEach(async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce', colorScheme: 'dark' });
  // The brightness that the browser asks for. The editor's page has no storage.
  await page.addInitScript(() => {
    if (window === window.top) localStorage.setItem('quorvel.theme-mode', '0');
  });
});

test('a text that can hardly be read is found, where only one brightness shows it', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/settings');
  await page
    .getByRole('heading', { level: 2 })
    .first()
    .evaluate((text) => {
      text.insertAdjacentHTML('beforebegin', '<p style="color: #dddd99">Pale</p>');
    });
  expect(await findObstacles(page, 'settings')).toEqual([
    expect.stringContaining('settings, light: color-contrast'),
  ]);
});

const pages = Object.entries(addressedPages);
/** So many in one go that journeys beside them end at about the same time. */
const AT_ONCE = 6;

for (let first = 0; first < pages.length; first += AT_ONCE) {
  const some = pages.slice(first, first + AT_ONCE);
  const names = some.map(([name]) => name).join(', ');
  test(`nothing keeps people out of ${names}`, async ({ page, gateway }) => {
    let last: Visitor = 'nobody';
    for (const [name, [address, visitor = 'demo']] of some) {
      if (visitor !== last && visitor !== 'nobody') await signIn(page, visitor);
      last = visitor;
      const { world } = gateway.demoSite.site;
      await page.goto(typeof address === 'string' ? address : address(world));
      // It has a name of its own as soon as there is something to see.
      await expect(page, name).toHaveTitle(/. · Quorvel$/);
      await settle(page);
      expect.soft(await findObstacles(page, name)).toEqual([]);
    }
  });
}

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first();

test('nothing keeps people out of the main tabs and what opens over them', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  const look = async (place: string) => {
    await settle(page);
    expect.soft(await findObstacles(page, place)).toEqual([]);
  };
  await expect(button(page, /^Comments/)).toBeVisible();
  await look('Home');
  const sheet = page.getByRole('dialog');
  for (const opener of ['Open menu', /^Comments/, /^Place a sticker/, 'More options']) {
    await button(page, opener).click();
    await expect(sheet).toBeVisible();
    await look(String(opener));
    await page.keyboard.press('Escape');
    await expect(sheet).toHaveCount(0);
  }
  for (const name of ['Discover', 'Friends', 'Notifications']) {
    await mainTab(page, name).click();
    await expect(page).toHaveTitle(`${name} · Quorvel`);
    await look(name);
  }
});

test('who goes by roles and names alone reads on, and follows an author', async ({ page }) => {
  await openFeedOf(page, (post) => post.media.length > 1);
  const next = button(page, 'Next post');
  await expect(button(page, /^Comments/)).toBeVisible();
  await expect(button(page, 'Previous post')).toBeDisabled();
  for (const place of ['second', 'third']) {
    const before = await textInView(page);
    await next.click();
    await expect.poll(() => textInView(page), place).not.toBe(before);
  }
  // Who reads stays there, hears of the post, and goes on with what it consists of.
  await expect(next).toBeFocused();
  await expect(page.getByText(/^Post by /)).toHaveCount(1);
  await expect(page.getByRole('img', { name: 'Picture 1' })).toBeVisible();
  await button(page, 'Next picture').click();
  await expect(page.getByRole('img', { name: 'Picture 2' })).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(button(page, 'Previous picture')).not.toBeFocused();

  await button(page, /^Follow /).click();
  await expect(button(page, /^Follow /)).toHaveCount(0);
  await button(page, /'s profile$/).click();
  await expect(button(page, /^Following, unfollow /)).toBeVisible();
});

test('who goes by roles and names alone edits the first of two messages', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await mainTab(page, /^Friends/).click();
  await button(page, /^Frog facts/).click();
  const text = page.frameLocator('iframe').getByRole('textbox');
  const message = (words: string) => page.getByRole('article', { name: `: ${words}` });
  for (const words of ['Frogs sing', 'Newts dance']) {
    await startWriting(text);
    await page.keyboard.type(words);
    await button(page, 'Send message').click();
    await expect(message(words)).toBeVisible();
  }
  await message('Frogs sing')
    .getByRole('button', { name: /, actions$/ })
    .press('Enter');
  await button(page, 'Edit Message').click();
  await expect(text).toHaveText('Frogs sing');
  await text.fill('Toads sing');
  await button(page, 'Save message').click();
  await expect(message('Toads sing')).toBeVisible();
  await expect(message('Newts dance')).toBeVisible();
});

test('what opens says its name, and a question what it asks', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  const opened = page.getByRole('dialog').last();
  await button(page, /^Place a sticker/).click();
  await expect(opened).toHaveAccessibleName('Stickers');
  await page.goto('/backpack');
  await button(page, 'Pond Life').click();
  await expect(opened).toHaveAccessibleName('Pond Life');
  await button(page, 'Open pack').click();
  await expect(page.getByText(/^You got /)).toHaveCount(1);
  await page.goto('/c/shaders');
  await button(page, 'Sorted by Hot').click();
  // Its choices have names of their own.
  await expect(opened).toHaveAccessibleName('Options');
  await page.goto('/settings');
  await button(page, 'Logout').click();
  await expect(opened).toHaveAccessibleName('Logout?');
  await expect(opened).toHaveAccessibleDescription('Are you seriously going to leave us?');
});

test('nothing keeps people out of writing', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await mainTab(page, 'Post').click();
  await expect(button(page, 'Add Image')).toBeVisible();
  expect.soft(await findObstacles(page, 'a new post')).toEqual([]);
  await startWriting(page.frameLocator('iframe').getByRole('textbox'));
  await button(page, 'Add an emoji').click();
  await expect(button(page, /^:/)).toBeVisible();
  expect.soft(await findObstacles(page, 'emojis')).toEqual([]);
});

test('who has chosen the colors of all pages still sees what is chosen', async ({ page }) => {
  await signIn(page, 'demo');
  await page.emulateMedia({ forcedColors: 'active' });
  await page.goto('/settings/theme');
  const mode = (name: string) => page.getByRole('radio', { name });
  await mode('Light').click();
  await expect(mode('Light')).toHaveCSS('outline-style', 'solid');
  await expect(mode('Dark')).toHaveCSS('outline-style', 'none');
});
