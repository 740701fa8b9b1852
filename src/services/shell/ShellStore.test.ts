/*
 * Runs the shell store through Back presses, repeated taps on a tab, changes of the community list
 * and the handover between two stores. Fake timers let the tests cross the time limit for a second
 * Back press without waiting, and services are registered anew before each test because the store
 * reaches for the bar's service when the shown community changes.
 */
import { registerService } from '@/core/services';
import { Community, ModelService } from '@/models';
import { membershipChanges } from '@/services/communities/membership';
import { OpenCommunity } from '@/services/communities/OpenCommunity';
import { showCommunity } from '@/services/communities/shownCommunity';
import { CbarService } from './CbarService';
import { currentShellStore, ShellStore } from './ShellStore';

beforeEach(() => {
  jest.useFakeTimers();
  registerService(new ModelService());
  registerService(new CbarService());
});
afterEach(() => jest.useRealTimers());

test('Back leads to home, to the first feed, and after a warning out of the app', () => {
  const store = new ShellStore();
  store.selectTab('chat');
  store.homeFeedTab.set('following');
  // The entries are evaluated from left to right, so the tab and the feed are read after the step
  // was taken.
  const steps = () => [store.stepBack(), store.selectedTab.peek(), store.homeFeedTab.peek()];
  expect(steps()).toEqual([true, 'home', 'following']);
  expect(steps()).toEqual([true, 'home', 'recommended']);
  // Nothing is left to step back to, so this press changes neither tab nor feed and only starts
  // the timer.
  expect(steps()).toEqual([true, 'home', 'recommended']);
  expect(store.backPressTimer.peek()).not.toBeNull();
  expect(store.stepBack()).toBe(false);
  // Once the 1500 ms have run out the timer is null again, and the next press warns anew instead
  // of returning false.
  jest.advanceTimersByTime(1500);
  expect(store.stepBack()).toBe(true);
  // Changing tabs ends the wait that the last press began. Without that, the next press would
  // return false although the user had moved on.
  store.selectTab('discover');
  store.selectTab('home');
  expect(store.stepBack()).toBe(true);
  store.dispose();
});

test('a tab that is shown already is refreshed', () => {
  const store = new ShellStore();
  const refresh = jest.fn();
  store.onReselect.set('discover', refresh);
  store.selectTab('discover');
  expect(refresh).not.toHaveBeenCalled();
  store.selectTab('discover');
  expect(refresh).toHaveBeenCalledTimes(1);
});

test('the community on screen moves to the front, and nowhere else', () => {
  const [a, b, c] = [1, 2, 3].map((id) => Community.register({ id, path: `c${id}` }));
  if (!a || !b || !c) throw new Error('Three were registered.');
  const store = new ShellStore();
  store.communities.set([a, b]);
  const ids = () => store.communities.peek().map((it) => it.peek().id);
  const selected = () => store.selectedCommunity.peek()?.peek().id;
  const closeB = showCommunity(new OpenCommunity(b));
  expect([ids(), selected()]).toEqual([[2, 1], 2]);
  const closeC = showCommunity(new OpenCommunity(c));
  // Community 3 isn't in the list, so it is selected without being added, and the order stays 2,
  // 1.
  expect([ids(), selected()]).toEqual([[2, 1], 3]);
  closeC();
  // Closing the page on top brings back the selection of the one below it.
  expect(selected()).toBe(2);
  closeB();
  expect(selected()).toBeUndefined();
  store.addCommunity(a);
  store.removeCommunity(b);
  expect(ids()).toEqual([1]);
});

test('communities that were joined are listed first, those left are gone', () => {
  const [a, b] = [1, 2].map((id) =>
    Community.register({ id, path: `c${id}`, is_member: id === 2 }),
  );
  if (!a || !b) throw new Error('Two were registered.');
  const store = new ShellStore();
  store.communities.set([a]);
  membershipChanges.emit(b);
  expect(store.communities.peek()).toEqual([b, a]);
  // Community 1 was registered without membership, so its change counts as leaving and takes it
  // out.
  membershipChanges.emit(a);
  expect(store.communities.peek()).toEqual([b]);
  store.dispose();
});

test('an old main page takes only itself away', () => {
  const old = new ShellStore();
  const current = new ShellStore();
  old.dispose();
  // The newer store has already taken the place, and disposing the old one must not clear it.
  expect(currentShellStore.peek()).toBe(current);
  current.dispose();
  expect(currentShellStore.peek()).toBeNull();
});
