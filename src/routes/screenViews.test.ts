/*
 * Checks which screen names are reported as routes open and close over the settings page. Each
 * test first resets the shared navigator to the root page with settings above it, and subscribes
 * only then, so that these steps leave nothing in `seen`.
 */
import { type AppPageRoute, ModalRoute } from './AppRoute';
import { defineRoute } from './defineRoute';
import { popAppRoute, pushBuiltRoute, pushRoute } from './pushRoute';
import { rootNavigator } from './RouteNavigator';
import { reportScreenViews } from './screenViews';
import { replaceWithRootRoute } from './startRoutes';

const settings = defineRoute('settings');
const modal = (kind: 'sheet' | 'dialog', name?: string) =>
  new ModalRoute({ kind, name }, () => null);

/** The screens reported while something opens over the settings page, and closes again. */
const cases: [string, () => unknown, string][] = [
  ['a page', () => pushRoute(defineRoute('profile')), 'profile settings'],
  ['a named sheet', () => pushBuiltRoute(modal('sheet', 'about')), 'Modal::about settings'],
  ['a nameless sheet', () => pushBuiltRoute(modal('sheet')), ''],
  ['a dialog', () => pushBuiltRoute(modal('dialog', 'sure')), ''],
];

test.each(cases)('%s is reported as a place, if it is one', (_, open, expected) => {
  // The promise resolves when the route leaves the stack, so awaiting it here would hang the test.
  void replaceWithRootRoute();
  void pushRoute(settings);
  const seen: string[] = [];
  const stop = reportScreenViews({
    report: (name) => seen.push(name),
    rootScreenName: () => 'home',
  });
  open();
  popAppRoute();
  // For the page, the push reports "profile" and the pop reports "settings" below it. A dialog
  // adds nothing either way, which joins to an empty string.
  expect(seen.join(' ')).toBe(expected);
  popAppRoute();
  // The root route goes by what `rootScreenName` returns, not by its own "/".
  expect(seen.at(-1)).toBe('home');
  stop();
});

test('a page that shows a pane is reported by the name of the pane', () => {
  void replaceWithRootRoute();
  void pushRoute(settings);
  const page = rootNavigator.peek()[1] as AppPageRoute;
  page.openPanes.set([{ id: 1, name: 'SplitNav::comments', render: () => null, backRules: [] }]);
  const seen: string[] = [];
  const stop = reportScreenViews({
    report: (name) => seen.push(name),
    rootScreenName: () => 'home',
  });
  void pushRoute(defineRoute('profile'));
  popAppRoute();
  // On the way back the pane's name stands in for "settings".
  expect(seen).toEqual(['profile', 'SplitNav::comments']);
  stop();
});
