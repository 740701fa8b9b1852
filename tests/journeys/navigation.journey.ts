import type { Page } from '@playwright/test';
import { expect, restingPlace, signIn, test } from './journey.ts';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

async function openPages(page: Page) {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide/pages?number=1');
  await expect(heading(page, 'Page 1')).toBeVisible();
}

async function openOverlays(page: Page) {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide');
  await button(page, 'Overlays').click();
}

test('a page hands back its result, and the focus returns to what opened it', async ({ page }) => {
  await openPages(page);
  await button(page, 'topLevel').click();
  await expect(heading(page, 'Page 2')).toBeVisible();
  await button(page, 'Close with a result').click();
  await expect(page.getByText('Last result: page 2')).toBeVisible();
  await expect(button(page, 'topLevel')).toBeFocused();
});

test("the browser's Back closes pages, Forward opens them again, a reload keeps the last", async ({
  page,
}) => {
  await openPages(page);
  await button(page, 'fadeIn').click();
  await expect(heading(page, 'Page 2')).toBeVisible();
  await page.goBack();
  await expect(heading(page, 'Page 1')).toBeVisible();
  await page.goForward();
  await expect(heading(page, 'Page 2')).toBeVisible();
  await page.reload();
  await expect(heading(page, 'Page 2')).toBeVisible();
});

test('unsaved changes are asked about before the browser has gone back', async ({ page }) => {
  await openPages(page);
  await button(page, 'topLevel').click();
  await expect(heading(page, 'Page 2')).toBeVisible();
  await button(page, 'Guard this page').click();
  await page.goBack();
  await expect(page.getByText('Last result: a question')).toBeVisible();
  await expect(heading(page, 'Page 2')).toBeVisible();
  await page.goBack();
  await expect(heading(page, 'Page 1')).toBeVisible();
});

test('no Back reaches a page of a stack that was replaced', async ({ page }) => {
  await openPages(page);
  await button(page, 'topLevel').click();
  await expect(heading(page, 'Page 2')).toBeVisible();
  await button(page, 'Start over').click();
  await expect(heading(page, 'Page 0')).toBeVisible();
  await button(page, 'Guard this page').click();
  await page.goBack();
  await expect(page.getByText('Last result: a question')).toBeVisible();
  await page.goForward();
  await expect(heading(page, 'Page 0')).toBeVisible();
  await expect(page.getByRole('heading', { name: /^Page [12]/ })).toHaveCount(0);
});

test('a page opened from a sheet covers it, and Back returns to the sheet', async ({ page }) => {
  await openOverlays(page);
  await button(page, 'Sheet').click();
  await expect(page.getByText('Line 1', { exact: true })).toBeVisible();
  await button(page, 'Open a page').click();
  await expect(heading(page, 'Page 1')).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Choose')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Sheet: dismissed')).toBeVisible();
  await expect(button(page, 'Choose')).toHaveCount(0);
  await expect(button(page, 'Sheet')).toBeFocused();
});

test('Escape and Back close only what lies on top', async ({ page }) => {
  await openOverlays(page);
  await button(page, 'Actions').click();
  await button(page, 'Remove Post').click();
  await expect(button(page, 'Yes')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Yes')).toHaveCount(0);
  await expect(button(page, 'Cancel')).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Cancel')).toHaveCount(0);
  await expect(button(page, 'Actions')).toBeVisible();
});

test('a tap beside a dialog gives no answer, and a second growl replaces the first', async ({
  page,
}) => {
  await openOverlays(page);
  await button(page, 'Success').click();
  await button(page, 'Confirm').click();
  await expect(button(page, 'Yes')).toBeVisible();
  await page.touchscreen.tap(200, 60);
  await expect(page.getByText('Answer: dismissed')).toBeVisible();
  await expect(page.getByText('Task succeeded')).toHaveCount(0);
});

test('a tap that closes a sheet presses nothing that lies behind it', async ({ page }) => {
  await openOverlays(page);
  const behind = await restingPlace(button(page, 'Confirm'));
  await button(page, 'Actions').click();
  await restingPlace(button(page, 'Cancel'));
  await page.touchscreen.tap(behind.x + 10, behind.y + 10);
  await expect(button(page, 'Cancel')).toHaveCount(0);
  await page.waitForTimeout(300);
  await expect(button(page, 'Yes')).toHaveCount(0);
});

const question = (page: Page) =>
  page.getByText('Are you sure you want to discard your unsaved changes?');

/** Drags up or down from a point, as a finger does. */
async function drag(page: Page, x: number, y: number, distance: number, pause = 0) {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', at?: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: at === undefined ? [] : [{ x, y: at }],
    });
  await touch('touchStart', y);
  for (let part = 1; part <= 10; part++) {
    await touch('touchMove', y + (distance * part) / 10);
    await page.waitForTimeout(pause);
  }
  await touch('touchEnd');
}

test('a low sheet closes when it is slowly pulled down by half of its height', async ({ page }) => {
  await openOverlays(page);
  await button(page, 'Actions').click();
  const cancel = button(page, 'Cancel');
  const { y: top } = await restingPlace(page.getByRole('dialog').getByRole('button').nth(1));
  const { height } = page.viewportSize() ?? { height: 0 };
  await drag(page, 200, top - 12, (height - top) / 2, 40);
  await expect(cancel).toHaveCount(0);
});

test('a sheet that is flicked open stays at its top, and hears the next tap', async ({ page }) => {
  await openOverlays(page);
  await button(page, 'Details').click();
  await expect(button(page, 'Choose')).toBeInViewport();
  await page.waitForTimeout(500);
  await drag(page, 300, 700, -350);
  const { y } = await restingPlace(button(page, 'Choose'));
  await page.touchscreen.tap(100, y + 10);
  await expect(page.getByText('Details: chosen')).toBeVisible();
});

test('whatever closes a sheet or the tab, unsaved changes are asked about', async ({ page }) => {
  await openPages(page);
  await button(page, 'topLevel').click();
  await button(page, 'topLevel').last().click();
  await expect(heading(page, 'Page 3')).toBeVisible();
  await button(page, 'In a sheet').click();
  const note = page.getByLabel('Note');
  await note.fill('half a thought');
  const { y: top } = await restingPlace(note);
  const grip = await page.getByRole('dialog').boundingBox();
  const ways = {
    'a tap beside it': () => page.touchscreen.tap(200, 100),
    'a pull': () => drag(page, (grip?.width ?? 0) / 2, top - 25, 400),
    'Escape in an input': () => note.press('Escape'),
    'several entries back at once': () => page.evaluate(() => history.go(-3)),
  };
  for (const [way, leave] of Object.entries(ways)) {
    await leave();
    await expect(question(page), way).toHaveCount(1);
    await button(page, 'No').click();
    await expect(question(page)).toHaveCount(0);
    await expect(note).toHaveValue('half a thought');
    await expect.poll(async () => (await note.boundingBox())?.y).toBe(top);
  }

  const asked = page.waitForEvent('dialog');
  const closed = page.close({ runBeforeUnload: true });
  expect((await asked).type()).toBe('beforeunload');
  await (await asked).dismiss();
  await closed;

  await page.evaluate(() => history.go(-3));
  await button(page, 'Yes').click();
  await expect(heading(page, 'Page 1')).toBeVisible();
});

test('a pane closes with its arrow, with Escape and with a pull on its page', async ({ page }) => {
  await openPages(page);
  await button(page, 'Start over').click();
  await expect(heading(page, 'Page 0')).toBeVisible();
  const pane = heading(page, 'Pane');
  const ways = {
    arrow: () => button(page, 'Back').click(),
    escape: () => page.getByLabel('Note').press('Escape'),
    pull: () => drag(page, 200, 30, 500),
  };
  for (const [way, leave] of Object.entries(ways)) {
    await button(page, 'In a pane').click();
    await expect(page.getByRole('dialog', { name: 'Pane' })).toBeFocused();
    await page.getByLabel('Note').fill('half a thought');
    await page.waitForTimeout(500);
    await leave();
    await expect(question(page), way).toHaveCount(1);
    await button(page, 'Yes').click();
    await expect(pane).toHaveCount(0);
    await expect(heading(page, 'Page 0')).toBeVisible();
    // A pull has put the focus elsewhere.
    if (way !== 'pull') await expect(button(page, 'In a pane')).toBeFocused();
  }
});

const transitions = [
  'fadeIn',
  'fade',
  'cupertino',
  'native',
  'leftToRight',
  'rightToLeft',
  'leftToRightWithFade',
  'rightToLeftWithFade',
  'downToUp',
  'upToDown',
  'zoom',
  'size',
  'topLevel',
];

/** Whether a page looked different from one frame to another while it came in. */
function seesPageMove(number: number) {
  const looks = new Set<string>();
  const end = performance.now() + 5000;
  return new Promise<boolean>((done) => {
    const look = () => {
      const title = [...document.querySelectorAll('[role=heading], h1')].find(
        (element) => element.textContent === `Page ${number}`,
      );
      let drawn = '';
      for (let element = title; element; element = element.parentElement ?? undefined) {
        const { opacity, transform } = getComputedStyle(element);
        drawn += `${opacity} ${transform};`;
      }
      if (title) looks.add(drawn);
      if (looks.size > 1) done(true);
      else if (performance.now() < end) requestAnimationFrame(look);
      else done(false);
    };
    look();
  });
}

test('every transition is drawn', async ({ page }) => {
  await openPages(page);
  for (const [i, transition] of transitions.entries()) {
    const moves = page.evaluate(seesPageMove, i + 2);
    await button(page, transition).click();
    expect(await moves, transition).toBe(true);
  }
});
