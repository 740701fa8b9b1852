import { apiRequest } from '@/core/api';
import { registerService } from '@/core/services';
import { authTokenPref } from '@/core/session';
import { ModelService, User } from '@/models';
import { currentUserRef, isCurrentUser, isStaffUser } from '@/models/currentUser';
import { transport } from '@/platform/transport';
import { AccountService, logout } from './AccountService';
import { SessionBoundService } from './SessionBoundService';

const send = jest.mocked(transport);
const ada = { id: 1, username: 'ada', permission_level: 3 };

let history: string[];
let store: ModelService;
let account: AccountService;

class Follower extends SessionBoundService {
  constructor(private readonly name: string) {
    super();
  }

  override onSignedIn(): void {
    history.push(`${this.name} in`);
  }

  override onSignedOut(): void {
    history.push(`${this.name} out`);
  }
}

/** Asks the site something; the answer comes when `user` (and a session) is given. */
function ask(path = '/web/auth/login') {
  let reply: (user: unknown, cookie?: string) => void = () => {};
  send.mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        reply = (user, cookie) =>
          resolve({
            status: 200,
            headers: {
              'content-type': ['application/json'],
              ...(cookie === undefined ? {} : { 'set-cookie': [`frontend=${cookie}; Path=/`] }),
            },
            text: JSON.stringify({ user }),
          });
      }),
  );
  const request = path === 'logout' ? logout() : apiRequest(path);
  return async (user: unknown, cookie?: string) => {
    await settle();
    reply(user, cookie);
    await request;
    await settle();
  };
}

const settle = () => new Promise((resolve) => setTimeout(resolve, 0));

beforeEach(() => {
  history = [];
  currentUserRef.set(null);
  store = registerService(new ModelService());
  account = registerService(new AccountService());
  account.navigation = {
    showMain: () => history.push('main'),
    showLanding: () => history.push(store.find(User, 1) ? 'landing' : 'landing, too late'),
    showTimeout: () => history.push('timeout'),
  };
  registerService(new Follower('first'));
  registerService(new Follower('second'));
  account.signInPreparations.push(async () => void history.push('prepared'));
});

test('listeners hear of the start and end of a session, in order', async () => {
  await ask()(ada, 'ada-token');
  expect(history).toEqual(['prepared', 'first in', 'second in']);
  expect(isCurrentUser({ id: 1 })).toBe(true);
  expect([isStaffUser(), isStaffUser({ allow: true })]).toEqual([false, true]);

  await ask()({ ...ada, username: 'ada2' });
  expect(account.userRef.value?.username).toBe('ada2');

  history = [];
  await ask('logout')(null);
  expect(history).toEqual(['landing', 'first out', 'second out']);
  expect(store.find(User, 1)).toBeNull();
  expect(await authTokenPref.get()).toBe('');
  expect(account.userRef).toBe(account.userRef);
});

test('an answer from before a sign-out brings nobody back', async () => {
  await ask()(ada, 'ada-token');
  const late = ask();
  await settle();
  await ask('logout')(null, 'guest-token');

  await late(ada, 'ada-token');

  expect(account.isLoggedIn).toBe(false);
  expect(await authTokenPref.get()).toBe('guest-token');

  User.register({ id: 3, is_following: true });
  await ask()({ id: 2, username: 'bob' });
  expect(store.find(User, 3)).toBeNull();
});

test('a sign-in in another tab of the browser counts here too', async () => {
  await ask('/mobile/feature')(ada);
  expect(history).toContain('main');
  history = [];
  await ask('/mobile/feature')({ ...ada, username: 'ada2' });
  expect(history).toEqual([]);
  await ask('/mobile/feature')({ id: 2, username: 'bob' });
  expect(history.filter((step) => /main|landing/.test(step))).toEqual(['landing', 'main']);
});

test('nobody is told of a user who has left before all was ready', async () => {
  let ready = () => {};
  account.signInPreparations.push(() => new Promise<void>((resolve) => (ready = resolve)));
  await ask()(ada);
  await ask('logout')(null);
  ready();
  await settle();

  expect(history).not.toContain('first in');
});

test('another user in the same browser inherits nothing', async () => {
  await ask()({ ...ada, timeout: { id: 4, expires_on: Date.now() - 1 } });
  expect(history).not.toContain('timeout');
  await ask()({ ...ada, timeout: { id: 5, expires_on: Date.now() + 60_000 } });
  expect(history).toContain('timeout');
  account.setCounter('coins', 70);
  account.setCounter('veskbux', -5);
  expect([account.coinBalance.value, account.veskbuxBalance.value]).toEqual([70, 0]);

  await ask()({ id: 2, username: 'bob' });

  expect(account.coinBalance.value).toBe(0);
  expect(account.userRef.value?.username).toBe('bob');
  expect(store.find(User, 1)).toBeNull();
});
