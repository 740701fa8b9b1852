// Tells how long people wait for a page: from the tap that opens it to its content, on a browser
// slowed down to a modest phone, while the site answers at once.
import type { Locator, Page } from 'playwright-core';
import { openSlowBrowser, percentile, reportFigures, signIn } from './slowBrowser.ts';

const TIMES = 10;
const GOAL_MS = 600;

/**
 * What `timeOpening` needs to open one page again and again. `from` is loaded only once for all
 * the rounds, so the steps and the tap have to work from whatever state the round before left
 * behind.
 */
interface BenchedPage {
  /** The address of the page on which the tap is made. */
  from: string;
  /** Steps before that tap. */
  prepare?: (page: Page) => Promise<void>;
  /**
   * Only names the target. The click is left to `timeOpening`, which first waits for the target
   * and sets the clock.
   */
  tap: (page: Page) => Locator;
  /** It opens after a hold of so many milliseconds, in place of a tap. */
  hold?: number;
  /** A selector of what people came for. It matches nothing before. */
  content: string;
  /** Where it is no page of its own: what leads away from it again. */
  leave?: (page: Page) => Locator;
  /**
   * In milliseconds, for the median. Without it, `GOAL_MS` counts.
   */
  goal?: number;
}

async function openSampleEditor(page: Page) {
  await page.getByRole('button', { name: 'Editors' }).click();
  await page.frameLocator('iframe').first().getByRole('textbox').click();
}

/**
 * After going back, the trophies can still be open, and then there is nothing to do. `count`
 * doesn't wait, but the clicks do, so a page that is still loading is no problem for them.
 */
async function openTrophies(page: Page) {
  if (await page.getByRole('button', { name: /^Earned/ }).count()) return;
  await page.getByRole('button', { name: 'About' }).click();
  await page.getByRole('button', { name: 'Trophies' }).click();
}

const firstPost = (page: Page) => page.getByRole('toolbar', { name: 'Post' }).first();

const commentsButton = (page: Page) => firstPost(page).getByRole('button', { name: 'Comments' });
/**
 * Matches a label such as "+3 replies".
 */
const repliesButton = (page: Page) => page.getByRole('button', { name: /^\+\d+ replies/ }).first();

async function openDiscover(page: Page) {
  const tab = page.getByRole('navigation').getByRole('button', { name: 'Discover' });
  // Going back may end on Discover already, where another click isn't wanted.
  if ((await tab.getAttribute('aria-current')) !== 'page') await tab.click();
}

async function openMenu(page: Page) {
  const menu = page.getByRole('button', { name: 'Close menu' });
  // The button that closes the menu tells that it is open. In that case it is left as it is, since
  // the entries to tap are in it.
  if (!(await menu.isVisible())) await page.getByRole('button', { name: /^Open menu/ }).click();
}

/** A tab of what one search found, opened from another one. */
const foundOn = (tab: string, found: string): BenchedPage => ({
  from: '/',
  // Runs before each round, so every one starts from a new search for the same letter.
  prepare: async (page) => {
    await openDiscover(page);
    await page.getByRole('button', { name: 'Search', exact: true }).click();
    await page.getByLabel('Search...').fill('a');
    await page.keyboard.press('Enter');
    // Top has to be opened from another tab, or the tap would change nothing and its content would
    // be there beforehand.
    if (tab === 'Top') await page.getByRole('tab', { name: /^Games/ }).click();
  },
  // Tied to the start of the label only, so that more may follow the tab's name.
  tap: (page) => page.getByRole('tab', { name: new RegExp(`^${tab}`) }),
  content: `[aria-label="Results"] ~ * ${found}`,
});

const settingsPage = (entry: string, content: string): BenchedPage => ({
  from: '/settings',
  // Names match in part unless they are exact: "Profile" would fit "Share Profile" as well.
  tap: (page) => page.getByRole('button', { name: entry, exact: true }),
  content,
});

/** Every feature adds its pages here. */
const pages: Record<string, BenchedPage> = {
  post: {
    from: '/dev/styleguide/folding',
    tap: (page) => page.getByRole('tabpanel').getByRole('button', { name: 'The pond' }).first(),
    content: '[role=toolbar][aria-label=Post]',
  },
  profile: {
    from: '/post-feed?post=5100',
    tap: (page) => page.getByRole('button', { name: "A Tile a Day's profile" }).first(),
    content: '[aria-label$=" Followers"]',
  },
  'user sheet': {
    from: '/@creator',
    tap: (page) => page.getByRole('button', { name: /^@theo/ }),
    content: '[role=dialog] [aria-label="View profile"]',
  },
  game: {
    from: '/post-feed?post=5100',
    tap: (page) => page.getByRole('button', { name: 'Hexwright' }).first(),
    content: '[aria-label="Follow Hexwright"]',
  },
  trophy: {
    from: '/@creator',
    prepare: openTrophies,
    tap: (page) => page.getByRole('button', { name: 'Earned Kind Words' }),
    content: '[aria-label="@tofu_on_toast"]',
  },
  'post editor': {
    from: '/',
    tap: (page) => page.getByRole('button', { name: 'Post', exact: true }),
    content: '[aria-label="Add Image"]',
  },
  likers: {
    from: '/',
    tap: (page) => firstPost(page).getByRole('button', { name: /like/i }),
    hold: 500,
    content: '[role=dialog] [aria-label*="@"]',
  },
  comments: {
    from: '/',
    tap: commentsButton,
    content: '[role=dialog] [data-testid^=comment-]',
  },
  'a thread': {
    from: '/',
    // The comments may still be open from the round before. They are opened only if no button for
    // replies is in sight.
    prepare: async (page) => {
      if (!(await repliesButton(page).isVisible())) await commentsButton(page).click();
    },
    tap: repliesButton,
    content: '[aria-label="Leave a reply"]',
  },
  community: {
    from: '/my-communities',
    tap: (page) => page.getByRole('button', { name: 'Shader Wizards' }),
    content: '[role=tablist][aria-label^="Channels of"]',
  },
  channel: {
    from: '/c/show-your-work',
    tap: (page) => page.getByRole('tab', { name: 'devlogs' }),
    content: '[role=tabpanel][aria-label=devlogs] [role=button]',
    // Changing the channel is undone by changing back: on the front page the panel of devlogs is
    // hidden again, ready for the next round.
    leave: (page) => page.getByRole('tab', { name: 'Frontpage' }),
    goal: 300,
  },
  settings: {
    from: '/',
    prepare: openMenu,
    tap: (page) => page.getByRole('button', { name: 'Settings', exact: true }),
    content: '[aria-label="Share Profile"]',
  },
  'Edit Profile': settingsPage('Profile', '[aria-label="Display Name"]'),
  'the theme': settingsPage('Theme', '[role=radio][aria-label=Light]'),
  'blocked users': settingsPage('Blocked Users', '[aria-label^="Callum, @"]'),
  report: {
    from: '/',
    prepare: (page) => page.getByRole('button', { name: 'More options' }).first().click(),
    tap: (page) => page.getByRole('button', { name: /report/i }),
    content: '[role=radiogroup]',
  },
  emojis: {
    from: '/dev/styleguide',
    prepare: openSampleEditor,
    tap: (page) => page.getByRole('button', { name: 'Add an emoji' }),
    content: '[role=dialog] [aria-label^=":qv"]',
  },
  GIFs: {
    from: '/dev/styleguide',
    prepare: openSampleEditor,
    tap: (page) => page.getByRole('button', { name: 'Add a GIF' }),
    content: '[aria-label=coffee]',
  },
  Discover: {
    from: '/',
    tap: (page) => page.getByRole('navigation').getByRole('button', { name: 'Discover' }),
    content: '[aria-label="Cozy Games"]',
  },
  'a realm': {
    from: '/',
    prepare: openDiscover,
    tap: (page) => page.getByRole('button', { name: 'Cozy Games', exact: true }),
    content: '[aria-label*="follow Cozy Games" i]',
  },
  'the sheet with stickers': {
    from: '/',
    tap: (page) => firstPost(page).getByRole('button', { name: /^Place a sticker/ }),
    content: '[aria-label$=" left"]',
  },
  backpack: {
    from: '/',
    prepare: openMenu,
    tap: (page) => page.getByRole('button', { name: 'Backpack' }),
    content: '[aria-label$=" owned"]',
  },
  collection: {
    from: '/veskydex',
    tap: (page) => page.getByRole('button', { name: '@creator' }),
    content: '[aria-label^="Golden Hour"]',
  },
  shop: {
    from: '/backpack',
    tap: (page) => page.getByRole('button', { name: 'Open Shop' }),
    content: '[aria-label^="Avatar frame, "]',
  },
  'something for sale': {
    from: '/content-shop',
    tap: (page) => page.getByRole('button', { name: 'Sticker pack, Pond Life' }).first(),
    content: '[aria-label^="Buy for "]',
  },
  quests: {
    from: '/',
    prepare: openMenu,
    tap: (page) => page.getByRole('button', { name: /^Quests/ }),
    content: '[aria-label^="Your First Steps"]',
  },
  quest: {
    from: '/my-quests',
    tap: (page) => page.getByRole('button', { name: /^The Long Way Around/ }),
    content: '[aria-label="Accept quest"]',
  },
  'the top of a search': foundOn('Top', '[aria-label*=": "]'),
  // The third one, since the first two are also on top.
  'realms that were found': foundOn('Realms', '[aria-label="Space"]'),
  'people that were found': foundOn('Users', '[aria-label*=", @"]'),
  'communities that were found': foundOn('Communities', '[aria-label$=" Members"]'),
  'games that were found': foundOn('Games', '[aria-label*=", by "]'),
};

/** Runs in the page: resolves with the time from the next tap to the frame that shows the content. */
function watchForContent({ content, hold = 0 }: { content: string; hold?: number }) {
  const opening = new Promise<number>((shown) => {
    const begin = ({ timeStamp }: Event) => {
      const look = () => {
        // One visible match is enough. Matches that are in the document but hidden, such as those
        // of a page that is kept underneath, don't count.
        const isShown = [...document.querySelectorAll(content)].some((it) => it.checkVisibility());
        // The event's time stamp is on the same clock as `performance.now()`, so a delay before
        // this handler ran is included. The hold is taken off: content that shows 900 ms after the
        // press, with a hold of 500, took 400.
        if (isShown) shown(performance.now() - timeStamp - hold);
        else requestAnimationFrame(look);
      };
      // Looks at once, before the app has handled the tap. Content that already matched would
      // therefore be timed at about nothing.
      look();
    };
    // A click comes only when the finger is lifted, which is too late for what opens during a
    // hold.
    const event = hold ? 'pointerdown' : 'click';
    // `once` keeps the clock to this tap; the click that leaves the page again doesn't start
    // another.
    document.addEventListener(event, begin, { capture: true, once: true });
  });
  // Wrapped in an object, since `evaluateHandle` would otherwise wait for the promise and the tap
  // would never be made.
  return { opening };
}

/**
 * One round: prepare, set the clock, tap, wait for the content and leave again. It returns
 * milliseconds and ends with the content hidden, which the next round relies on.
 */
async function timeOpening(page: Page, { prepare, tap, hold, content, leave }: BenchedPage) {
  await prepare?.(page);
  const target = tap(page);
  // Waiting here keeps the loading of the page before out of the figure.
  await target.waitFor();
  // Give the last page time to finish its work.
  await page.waitForTimeout(500);
  // Has to be in place before the click, which it would miss otherwise.
  const watch = await page.evaluateHandle(watchForContent, { content, hold });
  // A hold of 500 is pressed for 600 ms, so that it is surely long enough. Without a hold the
  // delay is undefined, and this is a plain click.
  await target.click({ delay: hold && hold + 100 });
  const took = await watch.evaluate(({ opening }) => opening);
  await (leave ? leave(page).click() : page.goBack());
  // If the next round began while the old content was still visible, its first look would find
  // that and stop the clock.
  await page.locator(content).first().waitFor({ state: 'hidden' });
  return took;
}

// `npm run bench:pages -- post likers` measures these alone.
const wanted = process.argv.slice(2);
const browser = await openSlowBrowser();
for (const [name, benched] of Object.entries(pages)) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  // The pages under `/dev/` are opened with the staff account, the others with the demo one. The
  // account is set before the page is loaded.
  await signIn(browser.page, benched.from.startsWith('/dev/') ? 'staff' : 'demo');
  await browser.page.goto(benched.from);
  const times: number[] = [];
  // One after another, as they share a single browser page. The first round meets a freshly loaded
  // app and later ones find what it has already fetched, so the first is also told by itself,
  // without a goal.
  for (let i = 0; i < TIMES; i++) times.push(await timeOpening(browser.page, benched));
  reportFigures([
    { name: `${name}, the first time`, value: times[0] ?? Number.NaN },
    {
      name: `${name}, median of ${TIMES}`,
      value: percentile(times, 0.5),
      goal: benched.goal ?? GOAL_MS,
    },
  ]);
}
await browser.close();
