import { OutdatedAppError } from '@/core/failures';
import { AppService, registerService, serviceMap } from '@/core/services';
import { ModelService } from '@/models';
import { rootNavigator } from '@/routes/RouteNavigator';
import { AccountService } from '@/services/account/AccountService';
import { RemoteConfigService } from '@/services/config/RemoteConfigService';
import { AppLinksService } from '@/services/device/AppLinksService';
import { FeedbackService } from '@/services/feedback/FeedbackService';
import { AppStart } from './AppStart';

const settle = () => new Promise((resolve) => setTimeout(resolve, 0));
const shown = () => rootNavigator.peek().map(({ name }) => name);
let account: AccountService;

beforeEach(() => {
  serviceMap.clear();
  registerService(new ModelService());
  account = registerService(new AccountService());
  registerService(new RemoteConfigService());
  registerService(new FeedbackService());
  registerService(new AppLinksService());
});
afterEach(() => jest.restoreAllMocks());

const user = { id: 1, username: 'ada' };

const timedOut = (left: number) => ({
  ...user,
  timeout: { id: 4, expires_on: Date.now() + left },
});

test.each<[string, unknown, Error | null, string, string[]]>([
  ['nobody', null, null, 'open', ['auth']],
  ['someone', user, null, 'open', ['/']],
  ['someone in time-out', timedOut(60_000), null, 'open', ['timeout']],
  ['someone whose time-out is over', timedOut(-1), null, 'open', ['/']],
  ['an outdated app', user, new OutdatedAppError(), 'open', ['outdated']],
])('%s starts on the screen that fits', async (_who, payload, failure, state, stack) => {
  const start = new AppStart(async () => {
    account.applyUserPayload(payload as null);
    if (failure) throw failure;
  });
  await settle();
  expect([start.state.peek(), shown()]).toEqual([state, stack]);
});

test('a retry shows at once that it was heard, and asks once in five seconds', async () => {
  jest.useFakeTimers();
  const load = jest
    .spyOn(RemoteConfigService.instance, 'loadAll')
    .mockRejectedValueOnce(new Error('still gone'))
    .mockResolvedValue();
  const start = new AppStart(() => Promise.reject(new Error('gone')));
  const states: [string, number][] = [];
  const look = () => states.push([start.state.peek(), load.mock.calls.length]);
  await jest.advanceTimersByTimeAsync(0);
  start.retry();
  start.retry();
  await jest.advanceTimersByTimeAsync(100);
  look();
  await jest.advanceTimersByTimeAsync(900);
  look();
  // A clock that was ahead is a usual reason, and people set it right.
  jest.setSystemTime(Date.now() - 3_600_000);
  start.retry();
  await jest.advanceTimersByTimeAsync(3000);
  look();
  await jest.advanceTimersByTimeAsync(1000);
  look();
  expect(states).toEqual([
    ['loading', 1],
    ['offline', 1],
    ['loading', 1],
    ['open', 2],
  ]);
  jest.useRealTimers();
});

test('the services hear once that the first screen stands, and a failing one stops no other', async () => {
  const heard: string[] = [];
  class Failing extends AppService {
    static override readonly serviceName = 'Failing';
    override async onAppStarted() {
      heard.push('failing');
      throw new Error('not today');
    }
  }
  class Fine extends AppService {
    static override readonly serviceName = 'Fine';
    override onAppStarted() {
      heard.push('fine');
    }
  }
  registerService(new Failing());
  registerService(new Fine());
  const start = new AppStart(async () => {});
  start.onFirstScreen();
  expect(heard).toEqual([]);
  await settle();
  start.onFirstScreen();
  start.onFirstScreen();
  expect(heard).toEqual(['failing', 'fine']);
});
