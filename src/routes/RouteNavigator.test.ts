/*
 * Opens and closes routes through the helper functions and checks the shared stack in
 * `rootNavigator`, along with the results that the opening calls promise. The stack outlives a
 * single test, so each one starts by putting the root page back alone. It changes at once, so only
 * results are awaited. No view draws the routes here, so `hasArrived` stays false unless a test
 * sets it.
 */
import { AppPageRoute, type AppRoute, ModalRoute } from './AppRoute';
import { requestBack } from './back';
import { defineRoute } from './defineRoute';
import {
  buildPageRoute,
  closeRoute,
  navigatorPopUntil,
  popAppRoute,
  popToRootRoute,
  popUntilRoot,
  pushBuiltRoute,
  pushRoute,
  replaceStackWithRoute,
} from './pushRoute';
import { rootNavigator } from './RouteNavigator';
import { isRouteInStack, RouteTracker } from './RouteTracker';
import { redirectToAuth, replaceWithRootRoute } from './startRoutes';

const settings = defineRoute<undefined, string>('settings');
const profile = defineRoute('profile');

const modal = (kind: 'sheet' | 'dialog', name?: string, closesOnNavigation = false) =>
  new ModalRoute<string>({ kind, name, closesOnNavigation }, () => null);

const twice = <T>(act: T): [T, T] => [act, act];

const openNames = () => rootNavigator.peek().map((route) => route.name);
const top = () => rootNavigator.peek().at(-1) as AppRoute;

// The void keeps the returned value from Jest, which would wait for a promise handed back by a
// hook.
beforeEach(() => void replaceWithRootRoute());

describe('a page and the sheet over it hand back their results when', () => {
  const page = () => rootNavigator.peek()[1] as AppRoute;
  const sheet = () => rootNavigator.peek()[2] as AppRoute;
  // Expected results stand by owner, page before sheet. Two pops give 'a' to the sheet, since it
  // lies on top, and 'b' to the page, hence ['b', 'a']. An entry left out is undefined, as is the
  // result of a route closed without one.
  test.each<[string, () => void, [page?: string, sheet?: string]]>([
    ['both are popped', () => [popAppRoute('a'), popAppRoute('b')], ['b', 'a']],
    ['Back closes both', () => [requestBack(), requestBack()], []],
    ['the whole stack is replaced', redirectToAuth, []],
    ['everything above the root closes', popUntilRoot, []],
    [
      'the sheet is taken out with a result',
      () => [closeRoute(sheet(), 'a'), popAppRoute('b')],
      ['b', 'a'],
    ],
    ['the page is taken out first', () => [closeRoute(page()), popAppRoute('a')], [undefined, 'a']],
  ])('%s', async (_, close, [pageResult, sheetResult]) => {
    const results = [pushRoute(settings), pushBuiltRoute(modal('sheet'))];
    close();
    // A route that left the stack without being completed would keep this waiting until the test
    // times out.
    await expect(Promise.all(results)).resolves.toEqual([pageResult, sheetResult]);
  });
});

test('the last page is never closed', () => {
  const root = top();
  expect([popAppRoute('x'), requestBack(), closeRoute(root)]).toEqual([false, false, false]);
  // No route is accepted, so the count to keep comes out as 0 and is raised to 1, which leaves the
  // root.
  navigatorPopUntil(() => false);
  expect(rootNavigator.peek()).toEqual([root]);
});

test('a page opened from a sheet lies over it, and Back returns to the sheet', () => {
  const sheet = modal('sheet', 'members');
  void pushBuiltRoute(sheet);
  void pushRoute(profile);
  requestBack();
  expect(top()).toBe(sheet);
});

test('a sheet that closes on navigation leaves when a page opens, not when a dialog does', () => {
  void pushBuiltRoute(modal('sheet', 'picker', true));
  const dialog = modal('dialog');
  void pushBuiltRoute(dialog);
  expect(openNames()).toEqual(['/', 'Modal::picker', null]);
  // Opening a page takes out the picker even though the dialog lies between them.
  void pushRoute(profile);
  expect(openNames()).toEqual(['/', null, 'profile']);
  closeRoute(dialog);
  expect(openNames()).toEqual(['/', 'profile']);
});

describe('where the user is', () => {
  // The search from the top passes over the dialog and finds 'settings'. The nameless sheet is
  // found too, but its null name reads as ''.
  const cases: [string, () => void, string][] = [
    ['a page', () => pushRoute(settings), 'settings'],
    [
      'a page under a dialog',
      () => void [pushRoute(settings), pushBuiltRoute(modal('dialog'))],
      'settings',
    ],
    ['a named sheet', () => pushBuiltRoute(modal('sheet', 'x')), 'Modal::x'],
    ['a nameless sheet', () => pushBuiltRoute(modal('sheet')), ''],
  ];
  test.each(cases)('%s', (_, open, name) => {
    open();
    expect(isRouteInStack(name)).toBe(true);
    expect(RouteTracker.lastChangeWasPop).toBe(false);
    popUntilRoot();
    expect([RouteTracker.routeStack, RouteTracker.lastChangeWasPop]).toEqual(['/', true]);
  });

  test('back to the root page leaves a dialog over it, but no sheet', () => {
    void pushBuiltRoute(modal('dialog'));
    popToRootRoute();
    expect(openNames()).toEqual(['/', null]);
    void pushBuiltRoute(modal('sheet', 'x'));
    // Before this call the stack is root, dialog, sheet, and only the sheet goes.
    popToRootRoute();
    expect(openNames()).toEqual(['/', null]);
  });
});

test('Back asks whoever wants to be asked, and only on the top route', () => {
  void pushRoute(settings);
  // The mock never calls `goOn`, so the page stays open after being asked.
  const ask = jest.fn();
  const page = top();
  page.backRules.push({ applies: () => true, run: ask });
  requestBack();
  expect(ask).toHaveBeenCalledTimes(1);
  void pushBuiltRoute(modal('sheet'));
  requestBack();
  // The second Back closed the sheet, which has no rules, without consulting the page below.
  expect([ask.mock.calls.length, top()]).toEqual([1, page]);
});

describe('how long a page moves', () => {
  // The duration of 500 counts in the third row but gives way to 0 in the last, because
  // 'noTransition' is checked first.
  test.each([
    [{}, 'topLevel', 300],
    [{ transition: 'fadeIn' }, 'fadeIn', 300],
    [{ duration: 500 }, 'topLevel', 500],
    [{ transition: 'noTransition', duration: 500 }, 'noTransition', 0],
  ] as const)('%j', (options, transition, duration) => {
    const route = buildPageRoute(settings, undefined, options);
    expect(route).toBeInstanceOf(AppPageRoute);
    expect([route.transition, route.duration]).toEqual([transition, duration]);
    expect(rootNavigator.peek()).not.toContain(route);
  });
});

describe('a second tap, while the first one is still answered,', () => {
  const game = defineRoute<object, string>('game-test');
  const pixels = { tags: ['pixels'], onClosed: () => {} };
  const page = (args: object) => () => pushRoute(game, args);
  const menu = () => pushBuiltRoute(modal('sheet'));
  // The number counts the routes opened above the root. Fresh functions and equal tags pass as the
  // same arguments, while 'owls' or an extra `id` makes another page. Two nameless sheets are
  // alike, two nameless dialogs are not.
  test.each<[string, () => Promise<unknown>, () => Promise<unknown>, number]>([
    ['opens a page once', page(pixels), page({ tags: ['pixels'], onClosed: () => {} }), 1],
    ['opens a page about something else', page(pixels), page({ ...pixels, tags: ['owls'] }), 2],
    ['opens a page that is told more', page(pixels), page({ ...pixels, id: 1 }), 2],
    ['opens a menu once', menu, menu, 1],
    ['opens another sheet', menu, () => pushBuiltRoute(modal('sheet', 'members')), 2],
    ['asks another question', ...twice(() => pushBuiltRoute(modal('dialog'))), 2],
  ])('%s', async (_, first, second, count) => {
    const results = [first(), second()];
    expect(rootNavigator.peek()).toHaveLength(1 + count);
    popAppRoute('done');
    popAppRoute('done');
    // What was chosen is there for one of them, or it would be done twice.
    const expected = count === 1 ? ['done', undefined] : ['done', 'done'];
    await expect(Promise.all(results)).resolves.toEqual(expected);
  });

  test('and only then: what has arrived can be opened again', () => {
    void menu();
    // Marks the arrival by hand; without it the second menu would be dropped as a repeated tap.
    top().hasArrived = true;
    void menu();
    expect(rootNavigator.peek()).toHaveLength(3);
  });
});

test('a replaced stack holds the new page alone', () => {
  void pushRoute(settings);
  void replaceStackWithRoute(profile);
  expect(openNames()).toEqual(['profile']);
});
