// Scrolls long lists in a browser that is slowed down to a modest phone, and tells how long their
// frames take.
import { chromium } from 'playwright-core';
import { buildApp, isBuildStale, serveBuiltApp } from '../scripts/builtApp.ts';
import { ensureChromium } from '../scripts/chromium.ts';
import { startGateway } from '../scripts/gateway.ts';
import { signIn } from './slowBrowser.ts';

const CPU_SLOWDOWN = 4;
/**
 * With a step every 16 ms this comes to 3,750 px a second, or about 56,000 px in the 15 seconds.
 */
const STEP_PX = 60;
const STEP_MS = 16;
const SECONDS = 15;

interface LongList {
  path: string;
  /** Texts of an early row and of the end. */
  first: string;
  /**
   * This is searched for in the text of the whole page, so one that is there from the start, such
   * as `Notifications`, ends the loading at once. Such a list needs an `open` that has its rows
   * ready.
   */
  last: string;
  /** Opens what is no page of its own. */
  open?: () => Promise<void>;
  /**
   * Without one, pages under `/dev/` are opened as `staff` and others as `demo`.
   */
  account?: string;
}

/**
 * The `open` functions are declared further down, which works because function declarations are
 * hoisted. They use `page` only when `measure` calls them, and by then it is set.
 */
const lists: Record<string, LongList> = {
  '2,000 mixed rows': { path: '/dev/styleguide/list', first: 'Player 3', last: 'Player 1999' },
  '100 comments with emojis and mentions': {
    path: '/dev/styleguide/comments',
    first: 'Player 3',
    last: 'Player 99',
  },
  '300 post tiles under a header that folds away': {
    path: '/dev/styleguide/folding',
    first: 'The pond at night',
    last: "You've found a clearing at the end of this feed.",
  },
  'the comments on a post that 250 people talk about': {
    path: '/',
    first: 'View Post',
    last: 'Leave a comment',
    open: openLongestThread,
  },
  '300 notifications': {
    path: '/',
    first: 'Notifications',
    last: 'Notifications',
    open: openNews,
    account: 'staff',
  },
  'a game with 100 posts, from its top': {
    path: '/games/hexwright/512',
    first: 'Hexwright',
    last: "You've found a clearing at the end of this feed.",
  },
  'a profile with 100 posts, from its top': {
    path: '/@a_tile_a_day',
    first: 'A Tile a Day',
    last: "You've found a clearing at the end of this feed.",
  },
  '1,500 emojis': {
    path: '/dev/styleguide',
    first: 'The Old Guard',
    last: 'Roguelikes',
    open: openEmojis,
  },
  'a shop of 200 offers with running clocks': {
    path: '/content-shop',
    first: 'left to purchase',
    last: 'The Last Offer',
    open: fillShop,
  },
  '2,000 pictures to choose from': {
    path: '/dev/styleguide',
    first: 'Recent',
    last: 'Recent',
    open: openAlbum,
  },
};

/** In milliseconds; the longest frame counts after the first second. */
const limits = { median: 17, '99 of 100': 50, longest: 100 };

interface Scrolling {
  px: number;
  ms: number;
  seconds: number;
  /** A text of the last row. */
  last: string;
}

/** Runs in the page. */
async function scrollAndMeasure({ px, ms, seconds, last: lastRow }: Scrolling) {
  // The list is taken to be the tallest of the elements that can scroll, so a smaller scrolling
  // box on the page isn't measured by mistake.
  const list = [...document.querySelectorAll('*')]
    .filter((element) => /auto|scroll/.test(getComputedStyle(element).overflowY))
    .sort((a, b) => b.scrollHeight - a.scrollHeight)[0];
  if (!list) throw new Error('No list to scroll');
  // All its rows are there before the clock starts.
  while (!document.body.textContent?.includes(lastRow)) {
    // Jumping to the end makes the list load more, again every 100 ms until the text of the last
    // row is in the page. The loop has no other way out, so `last` must be a text that does
    // appear.
    list.scrollTop = list.scrollHeight;
    await new Promise((later) => setTimeout(later, 100));
  }
  list.scrollTop = 0;
  await new Promise((later) => setTimeout(later, 1000));
  const frames: { at: number; took: number }[] = [];
  const start = performance.now();
  let scrolled = 0;
  let step = px;
  // A step near either end moves the list by less, or by nothing. When it doesn't move, the
  // direction turns and the next step goes back. `scrolled` adds up what was really covered: with
  // 25 px left, a step of 60 counts as 25.
  const scrolling = setInterval(() => {
    const before = list.scrollTop;
    list.scrollTop += step;
    if (list.scrollTop === before) step = -step;
    scrolled += Math.abs(list.scrollTop - before);
  }, ms);
  let last = start;
  while (last - start < seconds * 1000) {
    // A frame's time is the distance between the stamps of two successive animation frames. The
    // first is measured from `start`, which is no frame, and is therefore left out of the result.
    const now = await new Promise<number>((drawn) => requestAnimationFrame(drawn));
    frames.push({ at: now - start, took: now - last });
    last = now;
  }
  clearInterval(scrolling);
  return { frames: frames.slice(1), scrolled };
}

const executablePath = await ensureChromium();
if (isBuildStale()) buildApp();
const gateway = await startGateway(serveBuiltApp());
const browser = await chromium.launch({ executablePath });
const page = await browser.newPage({ viewport: { width: 390, height: 844 }, baseURL: gateway.url });
const session = await page.context().newCDPSession(page);

async function openEmojis() {
  await page.getByRole('button', { name: 'Editors' }).click();
  await page.frameLocator('iframe').first().getByRole('textbox').click();
  await page.getByRole('button', { name: 'Add an emoji' }).click();
  await page.getByRole('tab', { name: 'The Old Guard' }).click();
}

/** The shelves hold what is sold anyway, again and again, each for another while. */
async function fillShop() {
  await page.route('**/shop/sales*', async (route) => {
    const response = await route.fetch();
    const answer = await response.json();
    const { sales, sections } = answer.payload;
    // Sales are repeated by index, under ids of their own that the shelf's `sale_ids` refer to.
    // The first ends in 3 minutes and the last in 202, a minute apart, so each clock shows another
    // time.
    const offers = Array.from({ length: 200 }, (_, index) => {
      const sale = sales[index % sales.length];
      const id = 900_000 + index;
      const name = index === 199 ? 'The Last Offer' : sale.product.name;
      const ends_on = Date.now() + (index + 3) * 60_000;
      return {
        ...sale,
        id,
        ends_on,
        is_product_owned: false,
        product: { ...sale.product, id, name },
      };
    });
    const item_list = { id: 1, sale_ids: offers.map(({ id }) => id) };
    answer.payload.sales = offers;
    answer.payload.sections = [{ ...sections[0], item_list }];
    await route.fulfill({ response, json: answer });
  });
  // A reload while the app still writes its first entries of the history leads out of it.
  await page.getByRole('button', { name: 'Scan a QR code' }).waitFor();
  // The page was first loaded before the route was in place; the reload asks for the sales again
  // and gets these offers.
  await page.reload();
}

async function openAlbum() {
  await page.getByRole('button', { name: 'Media', exact: true }).click();
  await page.getByRole('button', { name: 'One picture' }).waitFor();
  await page.getByRole('button', { name: 'Pictures', exact: true }).last().click();
  await page.getByText('Recent').waitFor();
  // Half open, it grows before it scrolls.
  const bar = await page.getByRole('button', { name: 'Close', exact: true }).last().boundingBox();
  if (!bar) throw new Error('There is no sheet.');
  await page.mouse.move(195, bar.y - 20);
  await page.mouse.down();
  await page.mouse.move(195, 40, { steps: 5 });
  await page.mouse.up();
  await page.waitForTimeout(500);
}

async function openLongestThread() {
  const answer = await page.request.post('/site-api/web/posts/for-you', { data: { perPage: 500 } });
  const { items } = (await answer.json()).payload;
  const posts: { id: number; comment_count: number }[] = items.map(
    (it: { action_resource_model: object }) => it.action_resource_model,
  );
  const [most] = posts.sort((a, b) => b.comment_count - a.comment_count);
  await page.goto(`/post-feed?post=${most?.id}`);
  await page.getByRole('button', { name: 'Comments' }).first().click();
  await scrollToEnd(/^comment-/);
}

async function openNews() {
  await page
    .getByRole('navigation')
    .getByRole('button', { name: /^Notifications/ })
    .click();
  await scrollToEnd(/^notification-/);
}

/** Where the site says nowhere which row is the last: nothing more comes. */
async function scrollToEnd(row: RegExp) {
  // The wheel turns what is below the mouse, so the mouse has to be over a row first.
  await page.getByTestId(row).first().hover();
  // No real height is -1, so there are at least two rounds. Heights of 4,000, 9,000 and 9,000 end
  // it in the third: nothing has grown for 2.5 seconds.
  for (let height = -1; ; ) {
    await page.mouse.wheel(0, 100_000);
    await page.waitForTimeout(2500);
    const now = await page.evaluate(() =>
      Math.max(...[...document.querySelectorAll('*')].map((it) => it.scrollHeight)),
    );
    if (now === height) return;
    height = now;
  }
}

async function measure({ path, first, last, open, account }: LongList) {
  // The lists share one page, which is still slowed down from the one before. Full speed returns
  // for signing in and loading; the slowdown comes back just before the measurement.
  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await signIn(page, account ?? (path.startsWith('/dev/') ? 'staff' : 'demo'));
  await page.goto(path);
  await open?.();
  await page.getByText(first).first().waitFor();
  await page.waitForLoadState('networkidle');
  // A finger hovers over nothing: each row that passed below the mouse would be lit.
  await page.mouse.move(-1, -1);
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
  // Playwright sends the function to the page as text, so it can use only its argument and what
  // the page has.
  return page.evaluate(scrollAndMeasure, { px: STEP_PX, ms: STEP_MS, seconds: SECONDS, last });
}

let isSmooth = true;
/** A part of a name measures that list alone: `npm run bench:scroll -- emojis`. */
const wanted = process.argv[2] ?? '';
for (const [name, list] of Object.entries(lists)) {
  if (!name.includes(wanted)) continue;
  const { frames, scrolled } = await measure(list);
  const times = frames.map((frame) => frame.took).sort((a, b) => a - b);
  // With 901 frames, the part 0.99 gives the time at index 891 of the sorted ones, so at most nine
  // are slower.
  const share = (part: number) => times[Math.floor((times.length - 1) * part)] ?? 0;
  const settled = frames.filter((frame) => frame.at > 1000).map((frame) => frame.took);
  const measured = { median: share(0.5), '99 of 100': share(0.99), longest: Math.max(...settled) };

  console.log(`${name}: ${frames.length} frames over ${scrolled} px, ${CPU_SLOWDOWN} times slower`);
  for (const [figure, limit] of Object.entries(limits)) {
    const took = measured[figure as keyof typeof limits];
    const ok = took <= limit;
    // One failure keeps this false for good, but the remaining figures and lists are still
    // measured. It only decides the exit code at the end.
    isSmooth &&= ok;
    console.log(
      `${ok ? 'ok     ' : 'FAILED '} ${figure}: ${took.toFixed(1)} ms of at most ${limit} ms`,
    );
  }
}
await browser.close();
gateway.close();
process.exitCode = isSmooth ? 0 : 1;
