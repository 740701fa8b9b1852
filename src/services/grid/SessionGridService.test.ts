/*
 * Checks when the session's grid service tells its connection of a new network, and when it
 * connects or disconnects as the account changes. The services are real; the methods they would
 * call are replaced by recorders that write to a history. Taking the history with splice(0)
 * empties it, so an expectation sees just what happened since the one before.
 */
import { registerService } from '@/core/services';
import { ModelService } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { connectivity } from '@/platform/connectivity';
import { AccountService } from '../account/AccountService';
import { ConnectivityService } from '../device/ConnectivityService';
import { SessionGridService } from './SessionGridService';

/**
 * The spy lets the call through and keeps its arguments, so a test can play the device by calling
 * the listener itself.
 */
const follow = jest.spyOn(connectivity, 'onChange');

function startService() {
  // This ref outlives a test, and a user left in it would count as signed in from the start.
  currentUserRef.set(null);
  registerService(new ConnectivityService());
  registerService(new ModelService());
  const account = registerService(new AccountService());
  const grid = registerService(new SessionGridService());
  return { account, grid };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('another network, or one again, is news to the connection; views hear only of the latter', () => {
  const { grid } = startService();
  const history: string[] = [];
  grid.connection.onNetworkChanged = () => void history.push('connection');
  ConnectivityService.instance.whenBackOnline(() => history.push('views'));
  grid.onAppStarted();
  const heard = (network: string | null) => {
    follow.mock.lastCall?.[0](network);
    return history.splice(0);
  };
  // The answer is dropped: this first report just sets the network that the next ones are compared
  // with.
  heard('WIFI');
  expect([heard('WIFI'), heard('CELLULAR')]).toEqual([[], ['connection']]);
  // The network is CELLULAR before and after the gap, yet the connection must hear of it, as the
  // null in between counts as a change.
  expect([heard(null), heard('CELLULAR')]).toEqual([[], ['views', 'connection']]);
});

test('there is a live connection from sign-in to sign-out, but not in a time-out', () => {
  const { account, grid } = startService();
  const history: string[] = [];
  grid.createClients = () => void history.push('connect');
  grid.teardown = () => void history.push('disconnect');
  grid.onAppStarted();

  const timeout = (left: number) => ({ id: 4, expires_on: Date.now() + left });
  account.applyUserPayload({ id: 1 });
  account.applyUserPayload({ id: 1, timeout: timeout(60_000) });
  account.applyUserPayload({ id: 1, timeout: timeout(30_000) });
  account.applyUserPayload({ id: 1, timeout: timeout(-1) });
  // The time-out of 30 seconds adds nothing, as the connection is down already; the one that ended
  // a millisecond ago brings it back.
  expect(history.splice(0)).toEqual(['connect', 'disconnect', 'connect']);

  // The site goes on with a time-out that is over.
  const old = timeout(30_000);
  account.applyUserPayload({ id: 1, timeout: old });
  jest.advanceTimersByTime(29_000);
  expect(history.splice(0)).toEqual(['disconnect']);
  // Now 31 seconds have passed, so the service's look, repeated every second, finds the time-out
  // over without any new payload.
  jest.advanceTimersByTime(2000);
  account.applyUserPayload({ id: 1, timeout: old });
  expect(history.splice(0)).toEqual(['connect']);

  account.clearSession();
  expect([history, jest.getTimerCount()]).toEqual([['disconnect'], 0]);
});
