/*
 * Tries how the app answers to fingers: drags that push things away or pull them in, hurried
 * second taps, and a message held down. Touches are sent as raw events to points in the window, by
 * push for a drag and tapTwice for two taps, and the tests then look at what is visible or was
 * requested. Many points are fixed numbers that fit only the expected window size. Where the
 * layout moves, restingPlace measures first.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, mainBar, mainTab, restingPlace, signIn, siteRequests, test } from './journey.ts';

type Point = [x: number, y: number];

/**
 * One finger goes down at from, moves evenly to to in six steps, and lifts. The steps follow each
 * other without a pause, so this is a fast push.
 */
async function push(page: Page, from: Point, to: Point) {
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: Point[]) =>
    finger.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: points.map(([x, y]) => ({ x, y })),
    });
  await touch('touchStart', from);
  for (let part = 1; part <= 6; part++) {
    // From x 4 to 280 each step is 46 pixels: 50, 96 and so on. The sixth lands exactly on the
    // target.
    const at = (axis: 0 | 1) => from[axis] + ((to[axis] - from[axis]) * part) / 6;
    await touch('touchMove', [at(0), at(1)]);
  }
  await touch('touchEnd');
}

test('a finger pushes away what lies over a page', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await page.getByRole('button', { name: 'Open menu' }).click();
  const menu = page.getByRole('dialog', { name: 'Your menu' });
  await menu.getByRole('button', { name: /copy username/ }).click();
  const growl = page.getByText('Copied username to clipboard.');
  // Fully in view first, as a box measured while it still slides in would put the finger beside
  // it.
  await expect(growl).toBeInViewport({ ratio: 1 });
  const box = await growl.boundingBox();
  if (!box) throw new Error('The growl is not in view.');
  await push(page, [box.x + 20, box.y + 5], [box.x + 20, box.y + 90]);
  await expect(growl).toHaveCount(0, { timeout: 1500 });
  // Ten pixels are too little to close the menu, and it has to come back. The 190 pixels of the
  // next push are enough.
  await push(page, [250, 700], [240, 700]);
  await expect(menu).toBeVisible();
  await push(page, [250, 700], [60, 700]);
  await expect(menu).toHaveCount(0);
  // Starts 4 pixels from the left edge, where the menu can be pulled in again.
  await push(page, [4, 400], [280, 400]);
  await expect(menu.getByRole('button', { name: /copy username/ })).toBeInViewport({
    ratio: 1,
  });
});

test('the own menu is pulled in over every tab, also in a window that became wider', async ({
  page,
}) => {
  await signIn(page, 'demo');
  const settings = page.getByRole('dialog').getByRole('button', { name: 'Settings' });
  // Something that each tab shows once its content is there, so that the pull does not happen over
  // a page still loading.
  const seenFirst = {
    home: /^Like/,
    discover: /^Search/,
    chat: /@toadmin/,
    notifications: /incoming friend requests/,
  };
  for (const [tab, name] of Object.entries(seenFirst)) {
    await page.goto(`/?tab=${tab}`);
    await expect(page.getByRole('button', { name }).first()).toBeVisible();
    await push(page, [4, 400], [280, 400]);
    await expect(settings).toBeInViewport({ ratio: 1 });
  }
  // The page is loaded at 900 pixels and then widened without a reload, so it has to follow the
  // new size by itself.
  await page.setViewportSize({ width: 900, height: 844 });
  await page.goto('/');
  await expect(page.getByRole('button', { name: /^Like/ }).first()).toBeVisible();
  await page.setViewportSize({ width: 1300, height: 844 });
  // In a wide window the app need not begin at the window's left edge, so the pull starts 4 pixels
  // inside the measured frame.
  const frame = await restingPlace(mainBar(page));
  await push(page, [frame.x + 4, 400], [frame.x + 280, 400]);
  await expect(settings).toBeInViewport({ ratio: 1 });
});

test('main tabs scroll from their left edge too', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await page.getByRole('button', { name: 'Like' }).first().waitFor();
  // Starts in the strip where the menu is pulled in, but goes straight up, so it has to scroll the
  // page instead.
  await push(page, [4, 600], [4, 150]);
  await expect(page.getByText(/^Post by .+: ./)).toHaveCount(1);
  await mainTab(page, 'Discover').click();
  const creators = page.getByRole('heading', { name: 'Creators' });
  await expect(creators).toBeInViewport();
  await push(page, [4, 700], [4, 80]);
  await expect(creators).not.toBeInViewport();
  // None of the pushes along the edge may have opened the menu.
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('pages say their names, and posts who made them', async ({ page }) => {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide/list');
  await expect(page).toHaveTitle('Long list · Quorvel');
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Open menu' })).toBeVisible();
  await expect(page).toHaveTitle('Quorvel');
  await page.getByRole('button', { name: 'Like' }).first().waitFor();
  // Moves on by one post. Exactly one text may then say who made the post, not one for each of the
  // neighbors as well.
  await page.keyboard.press('ArrowDown');
  await expect(page.getByText(/^Post by .+: ./)).toHaveCount(1);
});

/** As many people tap everything. The second tap meets whatever the first one has brought there. */
async function tapTwice(view: Locator) {
  // Measured once, for both taps. The second goes to the same point and not to the same element,
  // which may be gone by then.
  const { x, y, width, height } = await restingPlace(view);
  const touch = await view.page().context().newCDPSession(view.page());
  const finger = { x: x + width / 2, y: y + height / 2 };
  // The time is given in seconds and sent along with the touch, so the page sees the taps 0.2
  // seconds apart.
  const send = (
    type: 'touchStart' | 'touchEnd',
    timestamp: number,
    ...touchPoints: (typeof finger)[]
  ) => touch.send('Input.dispatchTouchEvent', { type, timestamp, touchPoints });
  const tap = async (at: number) => {
    await send('touchStart', at, finger);
    await send('touchEnd', at);
  };
  // However long a busy machine takes for it.
  const now = Date.now() / 1000;
  await tap(now);
  await view.page().waitForTimeout(200);
  await tap(now + 0.2);
}

test('who taps everything twice gets what one tap gives', async ({ page }) => {
  // The last match in the document, for when a page beneath has a button of the same name.
  const button = (name: string | RegExp) => page.getByRole('button', { name }).last();
  await signIn(page, 'demo');
  await page.goto('/content-shop');
  // The first tap opens the item, and the second must not press whatever has appeared under the
  // finger. The button to buy is still there, so nothing was bought.
  await tapTwice(button(/^Avatar frame, Golden Hour/));
  await expect(button('Buy for 550 Coins')).toBeVisible();

  await page.goto('/profile/follows?id=3&tab=followers');
  await tapTwice(button(/^Esmé, @esme/));
  // Here the second tap meets the button that the first one has changed, and must not undo the
  // follow.
  await tapTwice(button('Follow Esmé'));
  await expect(button('Following, unfollow Esmé')).toBeEnabled();

  await page.goto('/');
  await tapTwice(button('More options'));
  await expect(button('Block Author')).toBeVisible();
  await page.keyboard.press('Escape');
  await tapTwice(button(/^Place a sticker/));
  await tapTwice(page.getByRole('button', { name: / left$/ }).first());
  await expect(button('Place sticker')).toBeVisible();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await button(/^Comments/).click();
  await tapTwice(page.getByRole('button', { name: 'Add a reaction' }).first());
  await expect(page.getByRole('button', { name: ':qvbee:' })).toBeVisible();

  // As phones' browsers answer while their sheet is open.
  await page.addInitScript(() => {
    // The first call stays pending for good, like a sheet that nobody closes, and a second one is
    // rejected. If both taps called it, the error could show up as an alert.
    let isOpen = false;
    navigator.share = () => {
      if (isOpen) return Promise.reject(new DOMException('Not yet.', 'InvalidStateError'));
      isOpen = true;
      return new Promise(() => {});
    };
  });
  // The init script above takes effect only with this new load.
  await page.goto('/settings');
  await tapTwice(button('Share Profile'));
  // Time for an alert to appear, since its absence would be true at once.
  await page.waitForTimeout(300);
  await expect(page.getByRole('alert')).toHaveCount(0);

  await page.goto('/');
  await button('Post').click();
  await button('Add Realm').click();
  await tapTwice(button('Pixel Art'));
  // One Realm chosen. A second tap that counted would have taken the choice back.
  await expect(page.getByText('1/5')).toBeVisible();
  await expect(button('Pixel Art')).toHaveAttribute('aria-pressed', 'true');

  const asked = (await siteRequests(page)).map(({ path }) => path);
  // No second tap may have bought, unfollowed, placed or reacted. The last two words must end the
  // path, so other requests that merely contain them do not count.
  expect(asked.filter((path) => /purchase|unfollow|place$|react$/.test(path))).toEqual([]);
});

test('the menu of a held message stays where the browser makes a mouse of the lifted finger', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/?tab=chat');
  await page.getByRole('button', { name: /^Frog facts/ }).click();
  const { x, y } = await restingPlace(page.getByText(/Wood frogs freeze/));
  const finger = await page.context().newCDPSession(page);
  const touchPoints = [{ x: x + 20, y: y + 10 }];
  // No touchEnd is sent until the menu is there, so the finger counts as held.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  const entry = page.getByRole('button', { name: 'Add reaction' });
  await expect(entry).toBeInViewport({ ratio: 1 });
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  // iPhones do this.
  await page.evaluate(
    ([clientX, clientY]) => {
      const at = { clientX, clientY, detail: 1, bubbles: true, cancelable: true };
      // The element is looked up anew for each event, so the click goes to whatever lies at that
      // point by then, perhaps the menu itself.
      for (const type of ['mousedown', 'mouseup', 'click'])
        document.elementFromPoint(clientX, clientY)?.dispatchEvent(new MouseEvent(type, at));
    },
    [x + 20, y + 10] as const,
  );
  await page.waitForTimeout(500);
  await expect(entry).toBeInViewport({ ratio: 1 });
  // A real tap elsewhere still closes the menu, so it does not stay by ignoring everything.
  await page.touchscreen.tap(200, 60);
  await expect(entry).toHaveCount(0);
});
