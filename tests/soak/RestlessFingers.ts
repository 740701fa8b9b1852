import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Page } from 'playwright-core';

const PAUSE_MS = 120;
const WAITING_MS = 15_000;
const STEPS_HOME = 30;
const REMEMBERED = 12;
const MAIN_TABS = ['Home', 'Discover', 'Friends'];

interface Control {
  name: string;
  x: number;
  y: number;
  isInput: boolean;
}

/** Runs in the page: everything that a finger could tap right now. */
function controlsInView(): Control[] {
  const kinds =
    'a, input, textarea, [role=button], [role=tab], [role=link], [role=switch], [role=radio], [role=checkbox], [role=menuitem]';
  return [...document.querySelectorAll<HTMLElement>(kinds)].flatMap((view) => {
    const { x, y, width, height } = view.getBoundingClientRect();
    const middle = { x: x + width / 2, y: y + height / 2 };
    const top = document.elementFromPoint(middle.x, middle.y);
    if (!top || !(view.contains(top) || top.contains(view)) || view.closest('[inert]')) return [];
    const name = view.getAttribute('aria-label') ?? view.textContent?.slice(0, 40) ?? '';
    return [{ name, ...middle, isInput: view.matches('input, textarea') }];
  });
}

/** Runs in the page: something that waits, and can't tell for how long. */
function isWaiting() {
  return [...document.querySelectorAll('[role=progressbar]:not([aria-valuenow])')].some((view) => {
    const { x, y, width, height } = view.getBoundingClientRect();
    const top = document.elementFromPoint(x + width / 2, y + height / 2);
    return !!top && !view.closest('[inert]') && (view.contains(top) || top.contains(view));
  });
}

/** Somebody who taps, swipes, types and goes back without looking. */
export class RestlessFingers {
  readonly complaints: string[] = [];
  private readonly moves: string[] = [];
  private readonly page: Page;
  private readonly devTools: CDPSession;
  private readonly random: () => number;

  constructor(page: Page, devTools: CDPSession, random: () => number) {
    this.page = page;
    this.devTools = devTools;
    this.random = random;
    page.on('pageerror', (error) => void this.complain(`uncaught: ${error.stack ?? error}`));
    page.on('console', (message) => {
      if (message.text().startsWith('[Errors]')) void this.complain(message.text());
    });
    page.on('dialog', (dialog) => void dialog.accept().catch(() => {}));
    // Pages outside of the app open beside it, and are closed at once.
    page.on('popup', (popup) => void popup.close().catch(() => {}));
  }

  async complain(what: string): Promise<void> {
    const picture = `test-results/taps-${this.complaints.length}.png`;
    this.complaints.push(what);
    console.error(
      `\n${what}\n  after: ${this.moves.join(' > ')}\n  at ${this.page.url()}, ${picture}`,
    );
    await this.page.screenshot({ path: picture }).catch(() => {});
  }

  async open(): Promise<void> {
    await this.page.goto('/');
    await this.page.getByRole('navigation', { name: 'Main' }).waitFor();
  }

  async move(): Promise<void> {
    const kind = this.random();
    if (kind < 0.7) await this.tap();
    else if (kind < 0.8) await this.swipe(0, this.random() < 0.7 ? -400 : 400);
    else if (kind < 0.86) await this.swipe(this.random() < 0.5 ? -250 : 250, 0);
    else await this.back();
    await wait(PAUSE_MS);
  }

  /** Lets whatever loads come to its end, good or bad. */
  async seeWaitingEnd(): Promise<void> {
    const end = Date.now() + WAITING_MS;
    while (await this.page.evaluate(isWaiting).catch(() => false)) {
      if (Date.now() > end) return this.complain('Something waits without an end.');
      await wait(250);
    }
  }

  /** Goes back until the main page is there. Tells whether somebody is still signed in. */
  async home(): Promise<boolean> {
    for (let step = 0; step < STEPS_HOME; step++) {
      await wait(400);
      // Back from the main page closes the app.
      if (this.page.url() === 'about:blank') await this.open();
      const names = (await this.controls()).map(({ name }) => name);
      if (MAIN_TABS.every((tab) => names.some((name) => name.startsWith(tab)))) return true;
      if (names.includes('Login') || names.includes('Join Quorvel')) return false;
      const leave = this.page.getByRole('button', { name: 'Yes', exact: true });
      if (names.includes('Yes'))
        await leave
          .last()
          .click({ timeout: 1000 })
          .catch(() => {});
      else await this.back();
    }
    await this.complain('There is no way back to the main page.');
    await this.open();
    return true;
  }

  private note(move: string) {
    this.moves.push(move);
    if (this.moves.length > REMEMBERED) this.moves.shift();
  }

  private controls(): Promise<Control[]> {
    // None while the page goes away.
    return this.page.evaluate(controlsInView).catch(() => []);
  }

  private async tap() {
    const controls = await this.controls();
    const control = controls[Math.floor(this.random() * controls.length)];
    if (!control) return;
    this.note(control.name || 'something without a name');
    await this.page.touchscreen.tap(control.x, control.y);
    if (control.isInput) await this.page.keyboard.type('pixel');
  }

  private async swipe(dx: number, dy: number) {
    this.note(dx ? 'a swipe sideways' : dy < 0 ? 'a swipe up' : 'a swipe down');
    const touch = (type: 'touchStart' | 'touchMove', part: number) =>
      this.devTools.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: [{ x: 195 + dx * (part - 0.5), y: 420 + dy * (part - 0.5) }],
      });
    await touch('touchStart', 0);
    for (let step = 1; step <= 6; step++) await touch('touchMove', step / 6);
    await this.devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }

  private async back() {
    this.note('Back');
    await this.page.evaluate(() => history.back()).catch(() => {});
  }
}
