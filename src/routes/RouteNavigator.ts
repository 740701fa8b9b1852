/*
 * Pages, sheets and dialogs are routes of one list, changed at once and in one place. A result is
 * handed back when its route leaves the list, however it leaves. A page opened from a sheet
 * covers it, and Back returns to it. Only growls, notices and toasts are drawn above the stack;
 * side panes are drawn inside their page. No native modals. A sheet whose choice shows on the
 * page leaves it bright (`leavesPageBright`).
 */

import { EventEmitter } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { AppPageRoute, type AppRoute, ModalRoute } from './AppRoute';

type RouteAction = 'push' | 'pop' | 'remove';

export interface RouteChange {
  action: RouteAction;
  route: AppRoute;
  /** The route below the one that changed. */
  previous: AppRoute | undefined;
}

interface NavigatorState {
  routes: readonly AppRoute[];
  lastChangeWasPop: boolean;
}

/**
 * The stack of all that is open, from the root page up to the top sheet or dialog. The views that
 * draw the stack and the browser's history follow this list; it never waits for them.
 */
export class RouteNavigator {
  readonly changes = new EventEmitter<RouteChange>();
  private readonly state = new Ref<NavigatorState>({ routes: [], lastChangeWasPop: false });

  /** A tracked read. */
  get routes(): readonly AppRoute[] {
    return this.state.value.routes;
  }

  /** A tracked read. */
  get current(): AppRoute | undefined {
    return this.routes.at(-1);
  }

  /** A tracked read. */
  get lastChangeWasPop(): boolean {
    return this.state.value.lastChangeWasPop;
  }

  peek(): readonly AppRoute[] {
    return this.state.peek().routes;
  }

  find(id: string): AppRoute | undefined {
    return this.peek().find((route) => route.id === id);
  }

  addListener(listener: () => void): () => void {
    return this.state.addListener(listener);
  }

  /**
   * Opens a route. A second tap while the same route is still coming in opens nothing, and has no
   * result once that closes: what people choose there counts for the first tap alone.
   */
  push(route: AppRoute): void {
    const before = this.peek();
    const top = before.at(-1);
    if (top && !top.hasArrived && top.isLike(route)) {
      void top.popped.then(() => route.complete());
      return;
    }
    const leaving =
      route instanceof AppPageRoute
        ? before.filter((other) => other instanceof ModalRoute && other.closesOnNavigation)
        : [];
    this.change(
      [...before.filter((other) => !leaving.includes(other)), route],
      [{ action: 'push', route, previous: top }],
      leaving,
    );
  }

  /** Puts one route in place of the whole stack. */
  replaceAll(route: AppRoute): void {
    const before = this.peek();
    this.change([route], [{ action: 'push', route, previous: before.at(-1) }], before);
  }

  /** Closes the top route, but never the last page. */
  pop(result?: unknown): boolean {
    const routes = this.peek();
    const top = routes.at(-1);
    if (!top || routes.length < 2) return false;
    this.popTo(routes.length - 1, new Map([[top, result]]));
    return true;
  }

  popUntil(accepts: (route: AppRoute) => boolean): void {
    const kept = this.peek().findLastIndex(accepts) + 1;
    this.popTo(Math.max(kept, 1));
  }

  /** Leaves the lowest `count` routes. */
  popTo(count: number, results: ReadonlyMap<AppRoute, unknown> = new Map()): void {
    const before = this.peek();
    if (count < 1 || count >= before.length) return;
    const popped = before.slice(count).reverse();
    const changes = popped.map((route, i): RouteChange => {
      return { action: 'pop', route, previous: before[before.length - 2 - i] };
    });
    this.change(before.slice(0, count), changes, [], results);
  }

  /** Takes a route out from wherever it lies, leaving what is above it; the last page stays. */
  remove(route: AppRoute, result?: unknown): boolean {
    const before = this.peek();
    if (before.at(-1) === route) return this.pop(result);
    if (!before.includes(route)) return false;
    const kept = before.filter((other) => other !== route);
    this.change(kept, [], [route], new Map([[route, result]]));
    return true;
  }

  private change(
    routes: readonly AppRoute[],
    changes: RouteChange[],
    removed: readonly AppRoute[],
    results: ReadonlyMap<AppRoute, unknown> = new Map(),
  ): void {
    const before = this.peek();
    for (const route of removed) {
      changes.push({ action: 'remove', route, previous: before[before.indexOf(route) - 1] });
    }
    this.state.set({ routes, lastChangeWasPop: changes.at(0)?.action === 'pop' });
    for (const change of changes) {
      this.changes.emit(change);
      if (change.action !== 'push') change.route.complete(results.get(change.route));
    }
  }
}

export const rootNavigator = new RouteNavigator();
