import { registerService } from '@/core/services';
import { ModelService } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { AccountService } from '../account/AccountService';
import { SessionGridService } from './SessionGridService';

test('there is a live connection from sign-in to sign-out, but not in a time-out', () => {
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
  account.clearSession();

  expect(history).toEqual(['connect', 'disconnect', 'connect', 'disconnect']);
});
