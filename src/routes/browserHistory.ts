import { Computed } from '@/core/reactions';
import { AppPageRoute } from './AppRoute';
import { addressOf, pageFromAddress } from './addresses';
import { backIsTaken, requestBack, requestBackTo } from './back';
import { rootNavigator } from './RouteNavigator';

/** What an entry of the browser's history remembers. Place 0 is the floor below the first page. */
interface EntryState {
  place: number;
  /** Whether the entry belongs to a page, and not to something that lay over it. */
  isPage: boolean;
  /** The first page of the stack that the entry is part of. */
  stack: string;
}

const TRAVEL_LIMIT_MS = 1000;

const currentEntry = (): EntryState | null => history.state;
const currentPlace = (): number => currentEntry()?.place ?? 0;

/**
 * Keeps one entry of the browser's history for every open route, above a floor that catches a
 * Back from the first page. The stack leads: after each change the entries are brought in line,
 * one step at a time, since a browser moves through its history in its own time.
 */
class BrowserHistory {
  /** Ids of the routes that have an entry, from the one above the floor to the current one. */
  private readonly entries: string[];
  private arrive: (() => void) | null = null;
  private work: Promise<void> = Promise.resolve();

  constructor() {
    // After a reload the entries of the earlier run are still there; they get new owners.
    this.entries = Array.from({ length: currentPlace() }, () => 'earlier');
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

  /** One step after the other: a browser that is still travelling must not be given new entries. */
  private run(step: () => Promise<void>): void {
    this.work = this.work.then(step);
  }

  private readonly align = (): void => this.run(() => this.alignEntries());

  private async alignEntries(): Promise<void> {
    const routes = rootNavigator.peek();
    if (routes.length === 0) return;
    const shared = routes.findIndex((route, i) => route.id !== this.entries[i]);
    if (shared < 0) {
      await this.travelTo(routes.length);
      const address = addressOf(routes);
      if (address !== location.pathname + location.search) {
        history.replaceState(history.state, '', address);
      }
      return;
    }
    // The entry of a route that was replaced is rewritten in place.
    await this.travelTo(shared + 1);
    for (let i = shared; i < routes.length; i++) {
      const open = routes.slice(0, i + 1);
      const isPage = routes[i] instanceof AppPageRoute;
      const state: EntryState = { place: i + 1, isPage, stack: routes[0]?.id ?? '' };
      if (i < this.entries.length) history.replaceState(state, '', addressOf(open));
      else history.pushState(state, '', addressOf(open));
      this.entries[i] = routes[i]?.id ?? '';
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
   * A closed page comes back when its address says enough to open it. Sheets don't, nor does what
   * was open before the stack was replaced, as at a sign-out.
   */
  private async onForward(steps: number): Promise<void> {
    const entry = currentEntry();
    const canReturn = steps === 1 && entry?.isPage && entry.stack === rootNavigator.peek()[0]?.id;
    const page = canReturn ? pageFromAddress(location) : null;
    if (!page) return this.travel(-steps);
    this.entries.push(page.id);
    rootNavigator.push(page);
  }
}

export const followBrowserHistory = (): (() => void) => new BrowserHistory().follow();
