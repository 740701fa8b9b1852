/*
 * Checks `apiRequest` from the call down to the transport, which is a mock here. `answerWith`
 * queues what the site replies, and `sentCall` reads what was sent, so tests compare headers,
 * bodies, stored session and logs without a network. Session, device token and server clock are
 * shared by the tests: only the session is emptied before each one, and what a test changes beyond
 * that it sets up or puts back by itself.
 */
import { transport } from '@/platform/transport';
import {
  afterSuccess,
  answerSteps,
  apiPath,
  apiRequest,
  beginSessionEpoch,
  secretSegment,
} from './api';
import { mayHaveWorked } from './failures';
import { attachLogPrinter, type LogRecord } from './logger';
import { serverNow } from './serverTime';
import { authTokenPref, deviceTokenPref, timeZoneOffset } from './session';

const send = jest.mocked(transport);

interface Answer {
  status?: number;
  body?: unknown;
  cookie?: string;
}

/**
 * The body is always written as JSON, so 'gone' arrives as a valid JSON string that is no map.
 * Several cookies come as one header text, joined by commas.
 */
function answer({ status = 200, body = {}, cookie }: Answer) {
  return {
    status,
    headers: {
      'content-type': ['application/json'],
      ...(cookie ? { 'set-cookie': [cookie] } : {}),
    },
    text: JSON.stringify(body),
  };
}

/**
 * Each queued answer serves one request, in the order of queueing.
 */
const answerWith = (next: Answer) => send.mockResolvedValueOnce(answer(next));
const sentCall = (index = 0) => send.mock.calls[index]?.[0];

beforeEach(async () => {
  // Also drops queued answers that no request has used, and the recorded calls, so that
  // `sentCall()` means the first call of the current test.
  send.mockReset();
  await authTokenPref.set('');
});
afterEach(() => jest.restoreAllMocks());

test('every answer, also a refused one, passes the same steps in the same order', async () => {
  const order: string[] = [];
  // The steps are replaced in the shared object itself, because `ask` reads it at every answer.
  // This copy keeps the real ones; assigning to existing keys leaves their order as it was.
  const steps = { ...answerSteps };
  for (const name of Object.keys(steps) as (keyof typeof steps)[]) {
    answerSteps[name] = () => void order.push(name);
  }
  afterSuccess.fill((path) => order.push(path));
  answerWith({});
  await apiRequest('/mobile/me');
  answerWith({ status: 500, body: { errors: {} } });
  await expect(apiRequest('/mobile/me')).rejects.toMatchObject({ response: { status: 500 } });
  const all = ['session', 'outdated', 'user', 'serverTime', 'actions'];
  // The path stands there once: `afterSuccess` runs after the steps of the first request and not
  // at all for the refused one.
  expect(order).toEqual([...all, '/mobile/me', ...all]);
  // `restoreAllMocks` knows nothing of steps assigned by hand.
  Object.assign(answerSteps, steps);
  afterSuccess.fill(() => {});
});

// The last column is the returned payload or, for a failure, the name of the error. In the
// outdated case the status first raises an `HttpError`; the steps then run on its body, and the
// error that `checkOutdated` throws takes its place.
test.each<[string, Answer, unknown]>([
  ['no payload', { body: { success: true } }, {}],
  ['a payload', { body: { payload: { a: 1 } } }, { a: 1 }],
  [
    'an outdated app behind a failure',
    { status: 500, body: { outdated: true } },
    'OutdatedAppError',
  ],
  ['a list in place of a map', { body: [] }, 'HttpError'],
  ['a failure without a body', { status: 404, body: 'gone' }, 'HttpError'],
])('an answer with %s', async (_what, given, expected) => {
  answerWith(given);
  const outcome = await apiRequest('/mobile/me').catch((error: Error) => error.name);
  expect(outcome).toEqual(expected);
});

test('an answer that can not be read leaves open whether the site did what it was asked', async () => {
  // Status 200 with a list: the site has answered, but the body isn't the map that `apiRequest`
  // expects.
  answerWith({ body: [] });
  const error = await apiRequest('/web/auth/join-mobile', { data: {} }).catch((it) => it);
  expect(mayHaveWorked(error)).toBe(true);
});

test('the session that an answer hands out goes along with the next request', async () => {
  answerWith({ cookie: 'frontend=abc%3D1; Path=/; HttpOnly' });
  await apiRequest('/mobile/login', { data: {} });
  expect(sentCall()).toMatchObject({ method: 'POST', body: '{}' });
  expect(sentCall()?.headers).toMatchObject({
    accept: 'image/webp,application/json',
    'content-type': 'application/json',
    'user-agent': 'QVApp',
  });
  // With an empty session there is no cookie header at all, not even for the time zone.
  expect(sentCall()?.headers.cookie).toBeUndefined();

  // JavaScript counts minutes behind UTC, so -330 is UTC+5:30; the cookie below has it as seconds
  // ahead, 330 * 60 = 19800.
  jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-330);
  answerWith({});
  await apiRequest('/mobile/me');
  expect(sentCall(1)).toMatchObject({ method: 'GET', body: null, timeoutMs: 60_000 });
  expect(sentCall(1)?.headers.cookie).toBe('frontend=abc%3D1; qvtz=19800;');
  expect(sentCall(1)?.headers['x-qv-app-device-token']).toMatch(/^[A-Za-z0-9]{128}$/);
});

/**
 * Has commas both in its value and in its date, so cutting the header at every comma would tear it
 * apart.
 */
const balancer = 'lb=a,b; Expires=Tue, 05 Jan 2038 10:00:00 GMT; Path=/';
const removed = 'frontend=deleted; expires=Thu, 01-Jan-1970 00:00:01 GMT; Max-Age=0; path=/';

// Every row starts with the session 'old'. An empty result thus proves that it was cleared, and
// 'old' in the last row that similar names, or `frontend` as a mere attribute of another cookie,
// leave it alone.
test.each([
  ['another cookie before it', `${balancer}, frontend=new; Path=/`, 'new'],
  ['others around it', `${balancer}, frontend=new, ${balancer}`, 'new'],
  ['no blank between them', `${balancer},frontend=new; Path=/,x=1; Max-Age=0`, 'new'],
  ['a comma in it', `frontend=a,b==; Expires=Tue, 05 Jan 2038 10:00:00 GMT, ${balancer}`, 'a,b=='],
  ['its end', removed, ''],
  ['its end by date alone', 'frontend=old; Expires=Thu, 01 Jan 1970 00:00:00 GMT', ''],
  ['a new one, and the end of the last', `frontend=new; Max-Age=600, ${removed}`, 'new'],
  ['other cookies alone', `${balancer}, other_frontend=x; Max-Age=0, x=1; frontend=2`, 'old'],
])('a session is found in an answer with %s', async (_, cookie, session) => {
  await authTokenPref.set('old');
  answerWith({ cookie });
  await apiRequest('/mobile/me');
  expect(await authTokenPref.get()).toBe(session);
});

test('a session handed out to a request from before a sign-out is not kept', async () => {
  send.mockImplementationOnce(async () => {
    // The epoch moves on while the request is under way, so the 'session' step skips its cookie.
    beginSessionEpoch();
    return answer({ cookie: 'frontend=late' });
  });
  await apiRequest('/mobile/me');
  expect(await authTokenPref.get()).toBe('');
});

test('first requests that start together share one new device token', async () => {
  // Without a stored token both requests need a new one, and `Promise.all` starts the second
  // before the first is done.
  await deviceTokenPref.set('');
  await authTokenPref.set('token');
  send.mockResolvedValue(answer({}));
  await Promise.all([apiRequest('/mobile/a'), apiRequest('/mobile/b')]);
  const tokens = send.mock.calls.map(([call]) => call.headers['x-qv-app-device-token']);
  expect(new Set(tokens).size).toBe(1);
});

test('an upload goes out as a form that names its own type', async () => {
  answerWith({});
  const file = { name: 'cat.png', uri: 'file:///cat.png' };
  await apiRequest('/web/upload', { data: { kind: 'x' }, uploadFile: file });
  expect(sentCall()).toMatchObject({ body: { fields: { kind: 'x' }, file }, timeoutMs: null });
  // The type of a multipart form includes a boundary, which is known only where the form is
  // encoded.
  expect(sentCall()?.headers['content-type']).toBeUndefined();
});

test('logs of failures hold no query, no secrets, no headers', async () => {
  const records: LogRecord[] = [];
  attachLogPrinter((record) => records.push(record));
  answerWith({ status: 500, body: { token: 'hidden-body' } });
  // The slash in the secret matters: `secretSegment` remembers the encoded form, `k3y%2F9`, since
  // that is what stands in the address when it is masked.
  const path = `${apiPath`/auth/reset/${secretSegment('k3y/9')}`}?mail=hidden-query`;
  await apiRequest(path, { data: { password: 'hidden' } }).catch(() => {});
  attachLogPrinter(null);
  expect(records).toHaveLength(1);
  expect(records[0]?.data).toMatchObject({ method: 'POST', status: 500 });
  expect(records[0]?.data.url).toMatch(/\/auth\/reset\/\*\*\*$/);
  // The word is in the query, in the data sent and in the body of the answer.
  expect(JSON.stringify(records)).not.toContain('hidden');
});

test('values stay one segment of an address', () => {
  expect(apiPath`/web/user/${'a/../b?x=1'}/posts/${7}`).toBe(
    '/web/user/a%2F..%2Fb%3Fx%3D1/posts/7',
  );
  expect(() => apiPath`/web/user/${'..'}`).toThrow();
});

test('the server clock is followed from a difference of a second', async () => {
  const now = 1_700_000_000_000;
  jest.spyOn(Date, 'now').mockReturnValue(now);
  // The rows build on each other: a time that is no number changes nothing, so 'text' still
  // expects the second that the row before it set. The last row brings the clock back to that of
  // the device.
  for (const [serverTime, expected] of [
    [now - 999, now],
    [now - 1000, now - 1000],
    ['text', now - 1000],
    [now + 5000, now + 5000],
    [now, now],
  ]) {
    answerWith({ body: { payload: { serverTime } } });
    await apiRequest('/mobile/me');
    expect(serverNow().getTime()).toBe(expected);
  }
  expect(timeZoneOffset()).toBe(-new Date().getTimezoneOffset() * 60);
});
