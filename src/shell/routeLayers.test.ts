/*
 * Checks which routes RouteLayers draws while the stack changes and once the motion is over. The
 * cases in the table start with the pages a and b at rest, act on the navigator, and compare the
 * names drawn at once with those left two seconds later. Fake timers let the transitions run just
 * as far as a test advances them.
 */
import { AppPageRoute, type AppRoute, ModalRoute } from '@/routes/AppRoute';
import { RouteNavigator } from '@/routes/RouteNavigator';
import { RouteLayers } from './routeLayers';

const page = (name: string, duration = 300) =>
  new AppPageRoute({ name }, undefined, { duration }) as AppRoute;
const sheet = () => new ModalRoute({ kind: 'sheet', name: 'sheet' }, () => null) as AppRoute;

/**
 * Without follow() the layers would keep the stack they were built from, and drawn() would stay
 * empty.
 */
const setUp = () => {
  const navigator = new RouteNavigator();
  const layers = new RouteLayers(navigator);
  layers.follow();
  const drawn = () => layers.layers.peek().map(({ route }) => route.name);
  return { navigator, drawn, layers };
};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const cases: [
  name: string,
  act: (navigator: RouteNavigator) => void,
  during: string,
  after: string,
][] = [
  ['a closed page is drawn until it has left', (it) => it.pop(), 'a b', 'a'],
  ['only the top one of many leaves slowly', (it) => it.popTo(1), 'a b', 'a'],
  [
    'a replaced stack lies below until the new page is there',
    (it) => it.replaceAll(page('c')),
    'b c',
    'c',
  ],
  [
    'a page without a transition takes the place at once',
    (it) => it.replaceAll(page('c', 0)),
    'c',
    'c',
  ],
  ['a page removed from below goes unseen', (it) => it.remove(it.peek()[0] as AppRoute), 'b', 'b'],
  [
    'a route closed while it still comes in leaves nothing behind',
    (it) => {
      // No time passes between these steps: b and c leave as they are replaced, d as it is popped,
      // so all three still lie below e.
      it.replaceAll(page('c'));
      it.push(page('d'));
      it.pop();
      it.replaceAll(page('e'));
    },
    'b c d e',
    'e',
  ],
];

test.each(cases)('%s', (_, act, during, after) => {
  const { navigator, drawn } = setUp();
  navigator.push(page('a'));
  navigator.push(page('b'));
  jest.advanceTimersByTime(1000);
  act(navigator);
  expect(drawn().join(' ')).toBe(during);
  jest.advanceTimersByTime(2000);
  expect(drawn().join(' ')).toBe(after);
});

test('a page hides what is below once it has arrived, a sheet never does', () => {
  const { navigator, layers } = setUp();
  const hiding = () => layers.layers.peek().map((layer) => layer.hidesBelow);
  navigator.push(page('a'));
  navigator.push(page('b'));
  expect(hiding()).toEqual([false, false]);
  jest.advanceTimersByTime(1000);
  navigator.push(sheet());
  jest.advanceTimersByTime(1000);
  expect(hiding()).toEqual([true, true, false]);
  // The sheet was on top and is still leaving, while b goes at once: the two values are those of a
  // and the sheet.
  navigator.popTo(1);
  expect(hiding()).toEqual([true, false]);
});
