import { Computed } from '@/core/reactions';
import type { AppPageRoute, AppRoute } from './AppRoute';
import { addressOf, ownAddressOf, pageFromAddress } from './addresses';
import { backIsTaken, requestBack, requestBackTo } from './back';
import { rootNavigator } from './RouteNavigator';

/** One of the routes that were open when an entry was written. */
interface OpenedRoute {
  entry: string;
  /** None for what can't be opened again, as a sheet. */
  address: string | null;
}

/** The state of an entry in the browser's history: all that was open, from the first page up. */
interface EntryState {
  open: readonly OpenedRoute[];
}

const TRAVEL_LIMIT_MS = 1000;

/** Empty on the floor below the first page, and where a browser has come from outside. */
const openedHere = (): readonly OpenedRoute[] => (history.state as EntryState | null)?.open ?? [];
const currentPlace = (): number => openedHere().length;

const stateFor = (routes: readonly AppRoute[]): EntryState => ({
  open: routes.map((route) => ({ entry: route.entry, address: ownAddressOf(route) })),
});

function openAgain({ entry, address }: OpenedRoute): AppPageRoute | null {
  const page = address && pageFromAddress(new URL(address, location.origin));
  if (!page) return null;
  page.entry = entry;
  return page;
}

/**
 * The pages that were open before a reload, as far as they can be opened again, or the one that the
 * address names.
 */
export function pagesBeforeReload(): AppPageRoute[] {
  const opened = openedHere();
  const pages = opened.length > 0 ? opened.map(openAgain) : [pageFromAddress(location)];
  return pages.filter((page) => page !== null);
}

/**
 * Keeps one entry of the browser's history for every open route, above a floor that catches a
 * Back from the first page. The stack leads: after each change the entries are brought in line,
 * one step at a time, since a browser moves through its history in its own time.
 */
class BrowserHistory {
  /** Those that belong to open routes, from the one above the floor to the current one. */
  private readonly entries: string[];
  private arrive: (() => void) | null = null;
  private work: Promise<void> = Promise.resolve();

  constructor() {
    // After a reload they are still there, and most of their pages are open again.
    this.entries = openedHere().map(({ entry }) => entry);
    if (this.entries.length === 0) history.replaceState(null, '');
  }

  follow(): () => void {
    window.addEventListener('popstate', this.onPopState);
    const stop = rootNavigator.addListener(this.align);
    // A page may go on to show something else, as the one of a chat does.
    const address = new Computed(() => addressOf(rootNavigator.routes));
    address.addListener(this.align);
    this.align();
    return () => {
      window.removeEventListener('popstate', this.onPopState);
      stop();
      address.dispose();
    };
  }

  /**
   * One step after the other: a browser that is still traveling must not be given new entries. One
   * that it refuses, as after very many, holds up no other.
   */
  private run(step: () => Promise<void>): void {
    this.work = this.work.then(step, step);
  }

  private readonly align = (): void => this.run(() => this.alignEntries());

  private async alignEntries(): Promise<void> {
    const routes = rootNavigator.peek();
    if (routes.length === 0) return;
    const shared = routes.findIndex((route, i) => route.entry !== this.entries[i]);
    if (shared < 0) {
      await this.travelTo(routes.length);
      const address = addressOf(routes);
      if (address !== location.pathname + location.search) {
        history.replaceState(stateFor(routes), '', address);
      }
      return;
    }
    // The entry of a route that was replaced is rewritten in place.
    await this.travelTo(shared + 1);
    for (let i = shared; i < routes.length; i++) {
      const open = routes.slice(0, i + 1);
      if (i < this.entries.length) history.replaceState(stateFor(open), '', addressOf(open));
      else history.pushState(stateFor(open), '', addressOf(open));
      this.entries[i] = routes[i]?.entry ?? '';
    }
  }

  /** Goes down to a place, or stays when the browser is not above it. */
  private async travelTo(place: number): Promise<void> {
    if (this.entries.length <= place) return;
    await this.travel(place - this.entries.length);
    this.entries.length = Math.min(currentPlace(), place);
  }

  private travel(by: number): Promise<void> {
    return new Promise((resolve) => {
      const arrive = () => {
        clearTimeout(limit);
        this.arrive = null;
        resolve();
      };
      // A browser that has dropped its oldest entries doesn't say that it went nowhere.
      const limit = setTimeout(arrive, TRAVEL_LIMIT_MS);
      this.arrive = arrive;
      history.go(by);
    });
  }

  private readonly onPopState = (): void => {
    if (this.arrive) this.arrive();
    else this.run(() => this.onUserMove());
  };

  private async onUserMove(): Promise<void> {
    const place = currentPlace();
    const moved = place - this.entries.length;
    if (moved > 0) await this.onForward(moved);
    else if (moved < 0) await this.onBack(place, -moved);
  }

  private async onBack(place: number, steps: number): Promise<void> {
    const routes = rootNavigator.peek();
    if (steps > 1 || backIsTaken()) {
      // The browser has moved before anybody could object: it returns first, then they are asked.
      await this.travel(steps);
      if (steps > 1) requestBackTo(Math.max(place, 1));
      else requestBack();
      return;
    }
    // From the floor below a lone page the way leads out; when there is no way out, the page stays.
    if (place === 0 && routes.length === 1) await this.travel(-1);
    this.entries.length = place;
    rootNavigator.popTo(Math.max(place, 1));
    this.align();
  }

  /**
   * A closed page comes back when its address says enough to open it, and it lay over the one that
   * is open now. Sheets don't, nor does what was open before a sign-out.
   */
  private async onForward(steps: number): Promise<void> {
    const [below, closed] = openedHere().slice(-2);
    const canReturn = steps === 1 && below?.entry === rootNavigator.peek().at(-1)?.entry;
    const page = canReturn && closed ? openAgain(closed) : null;
    if (!page) return this.travel(-steps);
    this.entries.push(page.entry);
    rootNavigator.push(page);
    this.align();
  }
}

export const followBrowserHistory = (): (() => void) => new BrowserHistory().follow();
