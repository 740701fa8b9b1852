/*
 * Everything that a person does to close something goes through here: `requestBack` for Android's
 * Back, the browser's Back, Escape (for what lies over a page, or says `closesOnEscape`) and the
 * arrow in a page's bar; `requestClose` for a tap beside a sheet, a pull or a swipe. A view that
 * must be asked first says so with `useBackRule`, and is asked before anything closes. Nobody is
 * asked when the app closes something by itself (`popAppRoute`, `closeRoute`, a replaced stack).
 */

import { createContext, useContext, useEffect, useRef } from 'react';
import type { ViewProps } from 'react-native';
import {
  type AppPageRoute,
  type AppPane,
  type AppRoute,
  type BackRule,
  ModalRoute,
} from './AppRoute';
import { closePanes, closeTopPane, goesWithPanes, panesOf } from './panes';
import { rootNavigator } from './RouteNavigator';

/** A route or a pane. */
interface Closable {
  readonly backRules: readonly BackRule[];
}

/** The rules that apply now, the one mounted last first. */
const rulesOf = (part: Closable): BackRule[] =>
  part.backRules.filter((rule) => rule.applies()).reverse();

const objectionsOf = (parts: readonly Closable[]): BackRule[] =>
  parts.flatMap((part) => rulesOf(part).filter((rule) => !rule.isStep));

/** Everything that closes together with a route. */
const wholeOf = (route: AppRoute): Closable[] => [
  ...panesOf(route),
  ...(goesWithPanes(route) ? [route] : []),
];

function ask([rule, ...others]: BackRule[], goOn: () => void): void {
  if (rule) rule.run(() => ask(others, goOn));
  else goOn();
}

/** The rules that Back asks before it closes the top pane of a route, or the route itself. */
function rulesForBack(route: AppRoute): BackRule[] {
  const [pane, ...otherPanes] = panesOf(route);
  if (!pane) return rulesOf(route);
  const goesAlone = otherPanes.length > 0 || !goesWithPanes(route);
  return [...rulesOf(pane), ...(goesAlone ? [] : objectionsOf([route]))];
}

/** Does what Back does, without asking. False: there is nothing to go back to. */
function goBack(route: AppRoute, result?: unknown): boolean {
  if (panesOf(route).length === 0) return rootNavigator.remove(route, result);
  closeTopPane(route as AppPageRoute);
  return true;
}

/**
 * The one way back. The system's Back, the browser's Back, Escape and the arrow in a page's bar
 * all come through here, so that whoever must be asked first is asked whichever was used.
 * False: there is nothing to go back to.
 */
export function requestBack(): boolean {
  const top = rootNavigator.peek().at(-1);
  if (!top) return false;
  const rules = rulesForBack(top);
  if (rules.length === 0) return goBack(top);
  ask(rules, () => goBack(top));
  return true;
}

/** Whether Back does anything else than to close the top route. */
export function backIsTaken(): boolean {
  const top = rootNavigator.peek().at(-1);
  return top !== undefined && (panesOf(top).length > 0 || rulesForBack(top).length > 0);
}

/** Escape closes what lies over a page, never the page itself, nor does it lead to another one. */
export function requestEscape(): void {
  const top = rootNavigator.peek().at(-1);
  if (!top) return;
  const leadsAway = rulesForBack(top)[0]?.leadsAway?.();
  if (liesOverPage(top) || (backIsTaken() && !leadsAway)) requestBack();
}

const liesOverPage = (route: AppRoute): boolean =>
  route instanceof ModalRoute || (route as AppPageRoute).definition.closesOnEscape === true;

/** Whether somebody has to be asked before a route closes with all that it has open. */
export const isObjected = (route: AppRoute): boolean => objectionsOf(wholeOf(route)).length > 0;

/**
 * Closes a route with all that it has open, as a tap beside a sheet, a pull and a swipe do.
 * False while somebody is asked; it may close later.
 */
export function requestClose(route: AppRoute): boolean {
  // A tap can still reach a route that is already on its way out.
  if (!rootNavigator.find(route.id)) return true;
  const close = () =>
    goesWithPanes(route) ? rootNavigator.remove(route) : closePanes(route as AppPageRoute);
  const objections = objectionsOf(wholeOf(route));
  ask(objections, close);
  return objections.length === 0;
}

/** Closes all but the lowest `count` routes, from the top, and stops where somebody objects. */
export function requestBackTo(count: number): void {
  const objecting = rootNavigator.peek().slice(count).findLast(isObjected);
  if (!objecting) {
    rootNavigator.popTo(count);
    return;
  }
  rootNavigator.popUntil((route) => route === objecting);
  ask(objectionsOf(wholeOf(objecting)), () => {
    rootNavigator.remove(objecting);
    requestBackTo(count);
  });
}

/** Whether something would be lost if the app were closed now. */
export const someoneObjects = (): boolean =>
  rootNavigator.peek().some((route) => objectionsOf([...panesOf(route), route]).length > 0);

export const RouteContext = createContext<AppRoute | null>(null);
export const PaneContext = createContext<AppPane | null>(null);
/** The touch handlers that a pane gives to its head, by which it is pulled down. */
export const PaneDragContext = createContext<ViewProps>({});

/** False in a main tab that is kept while another one is shown. */
export const TabInViewContext = createContext(true);

/** The route that the calling view belongs to. */
export function useRoute(): AppRoute {
  const route = useContext(RouteContext);
  if (!route) throw new Error('This view is not part of a route');
  return route;
}

/** Whether the page, sheet or pane of the calling view lies on top. */
export function useIsOnTop(): () => boolean {
  const route = useRoute();
  const pane = useContext(PaneContext) ?? undefined;
  return () => rootNavigator.peek().at(-1) === route && panesOf(route)[0] === pane;
}

/**
 * The page, sheet or pane that the calling view belongs to: closes it without asking. False where it
 * isn't on top any more, and a late answer has nobody to lead on.
 */
export function useCloser(): (result?: unknown) => boolean {
  const route = useRoute();
  const isOnTop = useIsOnTop();
  return (result) => isOnTop() && goBack(route, result);
}

/** Whether the page or sheet of the calling view is still open: late answers ask before they lead away. */
export function useIsOpen(): () => boolean {
  const { id } = useRoute();
  return () => rootNavigator.find(id) !== undefined;
}

/**
 * Lets a view take the Back request for its page or pane while `applies` holds: to close something
 * first, or to ask about unsaved changes. The view mounted last is asked first.
 */
export function useBackRule(rule: BackRule): void {
  const route = useRoute();
  const pane = useContext(PaneContext);
  const { backRules } = pane ?? route;
  const isInView = useContext(TabInViewContext);
  const latest = useRef(rule);
  useEffect(() => {
    latest.current = isInView ? rule : { ...rule, applies: () => false };
  });
  useEffect(() => {
    const entry: BackRule = {
      applies: () => latest.current.applies(),
      run: (goOn) => latest.current.run(goOn),
      get isStep() {
        return latest.current.isStep;
      },
      leadsAway: () => latest.current.leadsAway?.() ?? false,
    };
    backRules.push(entry);
    return () => {
      backRules.splice(backRules.indexOf(entry), 1);
    };
  }, [backRules]);
}
