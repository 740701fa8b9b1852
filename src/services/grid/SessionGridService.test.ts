import { registerService } from '@/core/services';
import { ModelService } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { AccountService } from '../account/AccountService';
import { SessionGridService } from './SessionGridService';

test('there is a live connection from sign-in to sign-out, but not in a time-out', () => {
  jest.useFakeTimers();
  currentUserRef.set(null);
  registerService(new ModelService());
  const account = registerService(new AccountService());
  const grid = registerService(new SessionGridService());
  const history: string[] = [];
  grid.createClients = () => void history.push('connect');
  grid.teardown = () => void history.push('disconnect');
  grid.onAppStarted();

  const timeout = (left: number) => ({ id: 4, expires_on: Date.now() + left });
  account.applyUserPayload({ id: 1 });
  account.applyUserPayload({ id: 1, timeout: timeout(60_000) });
  account.applyUserPayload({ id: 1, timeout: timeout(30_000) });
  account.applyUserPayload({ id: 1, timeout: timeout(-1) });
  expect(history.splice(0)).toEqual(['connect', 'disconnect', 'connect']);

  // The site goes on with a time-out that is over.
  const old = timeout(30_000);
  account.applyUserPayload({ id: 1, timeout: old });
  jest.advanceTimersByTime(29_000);
  expect(history.splice(0)).toEqual(['disconnect']);
  jest.advanceTimersByTime(2000);
  account.applyUserPayload({ id: 1, timeout: old });
  expect(history.splice(0)).toEqual(['connect']);

  account.clearSession();
  expect([history, jest.getTimerCount()]).toEqual([['disconnect'], 0]);
  jest.useRealTimers();
});
