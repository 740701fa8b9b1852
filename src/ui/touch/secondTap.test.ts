/*
 * Checks which second press `isMeant` lets through, by place, time, thing and look. It remembers
 * the last press that counted even between tests, so each one moves the shared clock on before it
 * presses.
 */
import { BACK, isMeant } from './secondTap';
import { TapRecognizer } from './TapRecognizer';

const [button, other] = [{}, {}];
const tap = { pageX: 50, pageY: 50 };
const mouse = { ...tap, pointerType: 'mouse' };
let now = 0;

/** Presses one thing, and a little later what lies there by then. */
function secondCounts(
  first: [thing: object, name: string, isOn?: boolean],
  second: [thing: object, name: string, isOn?: boolean],
  { after = 200, event = tap as object } = {},
): boolean {
  // Far beyond the 500 of a pair, so that the press of an earlier case can't make this first one a
  // second.
  now += 10_000;
  const press = ([currentTarget, ...look]: typeof first, timestamp: number) =>
    isMeant({ currentTarget, nativeEvent: { ...event, timestamp } }, ...look);
  expect(press(first, now)).toBe(true);
  return press(second, now + after);
}

// Digits are left out of the look, so 9 and 10 are the same. `BACK` counts as one thing on all
// pages, and 500 is just too late for a pair.
test.each<[what: string, ...Parameters<typeof secondCounts>]>([
  ['the same button', [button, 'Smile'], [button, 'Smile']],
  ['a counter', [button, 'Add one, 9'], [button, 'Add one, 10']],
  ['Back on the next page', [button, BACK], [other, BACK]],
  ['a later tap', [button, 'Follow'], [button, 'Following'], { after: 500 }],
  ['keys', [button, 'Follow'], [button, 'Following'], { event: {} }],
  ['two clicks', [button, 'Buy'], [other, 'Close'], { event: { ...mouse, detail: 1 } }],
])('the second press counts: %s', (_what, ...presses) => {
  expect(secondCounts(...presses)).toBe(true);
});

// Without their digits both likes read the same; it is the state, from false to true, that tells
// them apart.
test.each<[what: string, ...Parameters<typeof secondCounts>]>([
  ['what has opened', [button, 'Shop'], [other, 'Buy']],
  ['another of the same name', [button, 'Remove'], [other, 'Remove']],
  ['a name that has changed', [button, 'Follow'], [button, 'Following']],
  ['what was turned on', [button, 'Like, 3', false], [button, 'Like, 4', true]],
  ['a double click', [button, 'Shop'], [other, 'Buy'], { event: { ...mouse, detail: 2 } }],
])('the second press does not count: %s', (_what, ...presses) => {
  expect(secondCounts(...presses)).toBe(false);
});

// The refused press at 300 is not remembered. The one at 550 is therefore measured from the first
// and is late enough, and the last one lies 90 away.
test('a tap elsewhere counts at once, and so does the third one in a place after a while', () => {
  const press = (currentTarget: object, pageX: number, timestamp: number) =>
    isMeant({ currentTarget, nativeEvent: { pageX, pageY: 0, timestamp } });
  now += 10_000;
  expect(press(button, 0, now)).toBe(true);
  expect(press(other, 0, now + 300)).toBe(false);
  expect(press(other, 0, now + 550)).toBe(true);
  expect(press(button, 90, now + 600)).toBe(true);
});

// The recognizer asks `isMeant` itself when its window ends, and so leaves the film as the first
// tap. It passes the time of the landing, so the button's press comes 300 after it, at the same
// place but on another thing.
test('what a tap on a film brings up is not pressed by the second one', () => {
  jest.useFakeTimers();
  const film = new TapRecognizer();
  film.listeners.onTap = jest.fn();
  now += 10_000;
  film.down({ x: 50, y: 50, time: now });
  film.up();
  jest.runAllTimers();
  jest.useRealTimers();
  expect(film.listeners.onTap).toHaveBeenCalled();
  const press = { currentTarget: button, nativeEvent: { ...tap, timestamp: now + 300 } };
  expect(isMeant(press, 'Pause')).toBe(false);
});
