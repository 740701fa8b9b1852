/*
 * Checks that reloading keeps a person where they were, with the history around them intact. walk
 * does most of this: it opens a list of places one from another, then goes back and forward
 * through them and reloads at each stop. The last test plays a new build arriving while a tab is
 * open, by answering the page's requests itself.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, mainTab, signIn, startWriting, test } from './journey.ts';

/**
 * Takes the last match, since a page lying below may hold a button of the same name.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' }).last();
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name }).last();
/**
 * Matches only while the tab is selected, so finding it shows that its page is open.
 */
const tab = (page: Page, name: string) =>
  page.getByRole('tab', { name, exact: true, selected: true });

/** A page, by what is to be seen only there, and whether it can be opened by an address. */
interface Place {
  /**
   * Expects the place before it in the list to be on the screen.
   */
  open: () => Promise<void>;
  sign: Locator;
  /**
   * Left out, it counts as true.
   */
  isKept?: boolean;
}

/** Reloads on every page on the way back and, where Forward leads, up again. */
async function walk(page: Page, places: Place[]) {
  // Goes all the way up first, so that the history is complete before the rounds begin.
  for (const { open, sign } of places) {
    await open();
    await expect(sign).toBeInViewport();
  }
  const kept = places.filter(({ isKept = true }) => isKept);
  // Looks before the reload as well as after it, which tells a wrong step in the history from a
  // wrong reload.
  const stay = async ({ sign }: Place) => {
    await expect(sign).toBeInViewport();
    await page.reload();
    await expect(sign).toBeInViewport();
  };
  // If the top place is not kept, this reload must land on the one below, where the first stay
  // then looks.
  await page.reload();
  // With six kept places a round makes five steps back, five forward and eleven reloads. It ends
  // at the top, where the next round starts.
  for (let round = 0; round < 2; round++) {
    const down = [...kept].reverse();
    for (const [i, place] of down.entries()) {
      // The first place is already open, so no step is taken for it.
      if (i > 0) await page.goBack();
      await stay(place);
    }
    for (const place of kept.slice(1)) {
      await page.goForward();
      await stay(place);
    }
  }
}

test('a reload stays on the page, and keeps what lay below and above it', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await walk(page, [
    {
      open: () => mainTab(page, 'Discover').click(),
      sign: mainTab(page, 'Discover').and(page.locator('[aria-current=page]')),
    },
    {
      open: async () => {
        await button(page, /^Search/).click();
        await page.getByLabel('Search...').last().fill('lampwick');
        await page.keyboard.press('Enter');
      },
      sign: page.getByRole('tab', { name: 'Games, 1' }),
    },
    {
      open: async () => {
        await page.getByRole('tab', { name: 'Games, 1' }).click();
        await button(page, /^Lampwick Point/).click();
      },
      sign: button(page, 'Follow Lampwick Point'),
    },
    { open: () => button(page, /Followers$/).click(), sign: heading(page, 'Followers') },
    {
      open: () => button(page, /^Delphine Marchetti,/).click(),
      sign: heading(page, 'Delphine Marchetti'),
    },
    { open: () => button(page, 'About').click(), sign: heading(page, /^About/) },
  ]);
  // Three steps down from About: the profile, the followers, and then the game.
  await page.goBack();
  await page.goBack();
  await page.goBack();
  await expect(page).toHaveURL(/\/games\/lampwick-point\/501$/);
});

test('a reload on a page that has no address leads to the one below it', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/c/show-your-work');
  await walk(page, [
    {
      open: () => page.getByRole('tab', { name: 'devlogs' }).click(),
      sign: tab(page, 'devlogs'),
    },
    {
      open: () =>
        page.getByRole('tabpanel', { name: 'devlogs' }).getByRole('button').first().click(),
      sign: page.getByRole('toolbar', { name: 'Post' }).last(),
    },
    {
      open: () =>
        page
          .getByRole('toolbar', { name: 'Post' })
          .last()
          .getByRole('button', { name: /comment/i })
          .click(),
      sign: heading(page, 'Comments'),
      isKept: false,
    },
  ]);
});

test('a tab that was open while a new build came goes on with that, once nobody writes', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await mainTab(page, 'Post').click();
  const text = page.frameLocator('iframe').getByRole('textbox');
  await startWriting(text);
  await page.keyboard.type('Half a thought');

  const firstFile = /main-\w+\.js/;
  // While this is true, files under /_expo/ answer 404, as if the old build had been removed.
  let isGone = true;
  await page.route('**/*', async (route) => {
    const request = route.request();
    const { pathname } = new URL(request.url());
    // Comes before the check below, so that the main file itself is let through and the files
    // after it as well.
    if (firstFile.test(pathname)) isGone = false;
    if (pathname.startsWith('/_expo/') && isGone) return route.fulfill({ status: 404 });
    // Only a fetch of the current address gets the changed name. A real navigation has the type
    // document and falls through, so a reload finds a main file that exists. The address is read
    // anew each time, because it changes during the test.
    if (pathname !== new URL(page.url()).pathname || request.resourceType() !== 'fetch') {
      return route.fallback();
    }
    const response = await route.fetch();
    const body = (await response.text()).replace(firstFile, 'main-next.js');
    return route.fulfill({ response, body });
  });
  await button(page, 'Poll').click();
  await expect(button(page, 'Retry')).toBeVisible();
  await page.goBack();
  // The draft is still there, so the tab has not reloaded under the writer.
  await expect(text).toHaveText('Half a thought');
  await text.fill('');
  // The editor tells of its text a moment later, and Back would ask about it.
  await expect(button(page, 'Save draft')).toBeDisabled();
  await page.goBack();
  await mainTab(page, 'Notifications').click();
  await expect(heading(page, 'Notifications')).toBeVisible();
  // This turns false only when a main file is requested, which proves that the tab did load again.
  expect(isGone).toBe(false);
});
