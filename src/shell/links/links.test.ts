/*
 * Follows links through the real router and table, with the browser, the opening of outside
 * addresses and the reading of redirects mocked. `follow` puts the resulting pages, hook calls and
 * messages into one line of text, which the tests compare. What hooks and browser report gathers
 * in `opened`, which has to be emptied between two links in one test, as do the pages and the
 * growl.
 */
import { attachLogPrinter, type LogRecord } from '@/core/logger';
import { registerService, serviceMap } from '@/core/services';
import { ModelService } from '@/models';
import { showInAppBrowser } from '@/platform/inAppBrowser';
import { openAddress } from '@/platform/openAddress';
import { readRedirect } from '@/platform/redirects';
import { AppPageRoute } from '@/routes/AppRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { AccountService } from '@/services/account/AccountService';
import { currentGrowl } from '@/ui/growl/showGrowlSnackbar';
import { openLink } from '@/ui/links/openLink';
import { handleLink, openAddressedLink } from './handleLink';
import { claimKey, openLinkedCommentSheet } from './linkHooks';

jest.mock('@/platform/inAppBrowser', () => ({
  showInAppBrowser: jest.fn(async () => {}),
  closeInAppBrowser: async () => {},
}));
jest.mock('@/platform/openAddress', () => ({ openAddress: jest.fn(async () => {}) }));
// With `canReadRedirects` false, `followRedirect` would hand each link to the browser and never
// ask for its target.
jest.mock('@/platform/redirects', () => ({ canReadRedirects: true, readRedirect: jest.fn() }));

const SITE = 'https://www.quorvel.example';
const browser = jest.mocked(showInAppBrowser);
let account: AccountService;
let opened: string[];

beforeEach(async () => {
  serviceMap.clear();
  registerService(new ModelService());
  account = registerService(new AccountService());
  account.currentUserRef.set(null);
  currentGrowl.set(null);
  void replaceWithRootRoute();
  // The callbacks below look up the variable when they run, so a test may put a new array in its
  // place.
  opened = [];
  openLinkedCommentSheet.fill((id, owner) =>
    opened.push(`comment ${id} of ${JSON.stringify(owner)}`),
  );
  claimKey.fill((code, { wasDeferred }) => opened.push(`key ${code} ${wasDeferred}`));
  // Leads back into `handleLink`, which closes the loop that the test for circles depends on.
  openLink.fill((link) => handleLink(new URL(link)));
  browser.mockReset();
  // The reset has removed the implementation too, so it is set anew. Only the https address of the
  // site is cut off: an http link that was not upgraded would show up in full.
  browser.mockImplementation(async (link) => void opened.push(`browser ${link.replace(SITE, '')}`));
});

/** Follows a link, and puts into words what that has opened. */
async function follow(link: string): Promise<string> {
  // Paths are resolved against the site, full addresses stay as they are. A failure becomes part
  // of the text instead of ending the test.
  await handleLink(new URL(link, SITE)).catch((error) => opened.push(`failed: ${error.message}`));
  // Pages come from the lowest to the topmost, each as its name and arguments. The main page is
  // left out, and so are empty arguments: a community without a channel reads `community
  // pixel-art`.
  const pages = rootNavigator.peek().flatMap((route) => {
    if (!(route instanceof AppPageRoute) || route.name === '/') return [];
    return [[route.name, ...Object.values(route.args ?? {}).filter((it) => it != null)].join(' ')];
  });
  return [...pages, ...opened, ...(currentGrowl.peek() ? ['growl'] : [])].join(', ');
}

const nothing = '';
const inBrowser = (path: string) => `browser ${path}`;

// Each row holds a link, what it opens for the user `ada`, and what it opens for a guest.
// `nothing` means that an entry took the link without opening a page, while a link that no entry
// takes shows up as `browser`.
test.each<[link: string, signedIn: string, signedOut: string]>([
  ['/', nothing, nothing],
  ['/dashboard', nothing, nothing],
  ['/#shop', 'content-shop shell-route', nothing],
  ['/#Quest-12', 'my-quests, quest 12', nothing],
  ['/#quest-0', 'my-quests', nothing],
  ['/#veskydex-4', 'veskydex, veskydex/collection 4', nothing],
  ['/?intent=approve_login', 'growl', 'growl'],
  [
    '/dashboard/email-preferences',
    'settings/email-preferences',
    inBrowser('/dashboard/email-preferences'),
  ],
  [
    '/dashboard/email-preferences?intent=unsubscribe',
    'growl',
    inBrowser('/dashboard/email-preferences?intent=unsubscribe'),
  ],
  ['/dashboard/account', 'settings', nothing],
  ['/dashboard/profile', 'settings, settings/profile', nothing],
  ['/dashboards', inBrowser('/dashboards'), inBrowser('/dashboards')],
  ['/discover/games', nothing, nothing],
  ['/@mila-fox', 'profile mila-fox', inBrowser('/@mila-fox')],
  ['/@mila/shop', 'content-shop profile-link mila', inBrowser('/@mila/shop')],
  ['/c/pixel-art/', 'community pixel-art', inBrowser('/c/pixel-art/')],
  ['/c/pixel-art/wips', 'community pixel-art wips', inBrowser('/c/pixel-art/wips')],
  ['/realm/horror', 'realm horror', inBrowser('/realm/horror')],
  ['/games/owl-post/77', 'game 77', inBrowser('/games/owl-post/77')],
  ['/games/owl-post/x7', inBrowser('/games/owl-post/x7'), inBrowser('/games/owl-post/x7')],
  ['/p/my-great-post-abc12', 'post-feed abc12', inBrowser('/p/my-great-post-abc12')],
  ['/quests/0', 'my-quests, quest 0', inBrowser('/quests/0')],
  ['/quests/all', 'my-quests', inBrowser('/quests/all')],
  ['/reset-password/5/k3y', inBrowser('/reset-password/5/k3y'), 'auth, auth/reset-password 5 k3y'],
  [
    '/authorize/5/c0de/join',
    inBrowser('/authorize/5/c0de/join'),
    'auth/authorization-loader 5 c0de join',
  ],
  ['/invite/ada', nothing, 'invite-loader ada'],
  ['/invite/bob', 'invite-loader bob', 'invite-loader bob'],
  ['/x/claim/W1N', 'key W1N false', nothing],
  ['/qr?ac=fair', nothing, nothing],
  ['/press', inBrowser('/press'), inBrowser('/press')],
  ['http://www.quorvel.example/press', inBrowser('/press'), inBrowser('/press')],
  ['http://www.quorvel.example/realm/horror', 'realm horror', inBrowser('/realm/horror')],
  [
    '/reset-password/me/k3y',
    inBrowser('/reset-password/me/k3y'),
    inBrowser('/reset-password/me/k3y'),
  ],
])('%s', async (link, signedIn, signedOut) => {
  // The guest goes first, since `beforeEach` leaves nobody signed in. Pages, growl and `opened`
  // are then cleared, or the second result would contain the first.
  const asGuest = await follow(link);
  void replaceWithRootRoute();
  currentGrowl.set(null);
  opened = [];
  account.applyUserPayload({ id: 1, username: 'ada' });
  expect([await follow(link), asGuest]).toEqual([signedIn, signedOut]);
});

test('an address for guests alone is never opened again, but says what to do', async () => {
  const link = new URL('/authorize/5/c0de/join', SITE);
  account.applyUserPayload({ id: 1, username: 'ada' });
  // The path is known but not allowed for a user, so the growl appears in place of the browser
  // that `handleLink` would open.
  await openAddressedLink(link);
  expect(browser).not.toHaveBeenCalled();
  expect(currentGrowl.peek()?.message).toMatch(/log out/);
});

test('a link that leads on is followed to its end, but not in circles', async () => {
  account.applyUserPayload({ id: 1, username: 'ada' });
  const redirect = jest.mocked(readRedirect);
  // A relative target, which goes by way of `openLink` to the profile.
  redirect.mockResolvedValueOnce('/@bob');
  expect(await follow('/x/intent/abc')).toBe('profile bob');
  void replaceWithRootRoute();
  // The comment wins over the page it is on: the sheet opens and no profile does.
  redirect.mockResolvedValueOnce('/@mila-fox#comment-9');
  expect(await follow('/x/permalink/abc')).toBe('comment 9 of {"user":"mila-fox"}');
  // `follow` reports all that has gathered, so the comment from before has to go.
  opened = [];
  // No owner can be read from `/jams/3`, so the whole address goes to the browser, by now as
  // https.
  redirect.mockResolvedValueOnce('http://www.quorvel.example/jams/3#comment-9');
  expect(await follow('http://www.quorvel.example/x/permalink/abc')).toBe(
    'browser /jams/3#comment-9',
  );
  // The http link was made https before its redirect was read, and the app's headers went along.
  expect(redirect.mock.lastCall).toEqual([
    `${SITE}/x/permalink/abc`,
    expect.objectContaining({ 'user-agent': 'QVApp', 'x-qv-app-version': expect.any(String) }),
  ]);
  opened = [];
  // Forgets the earlier calls, so that the count below starts at 0.
  redirect.mockClear();
  // Each answer leads to another such link. The sixth call finds five under way and returns
  // without reading.
  redirect.mockResolvedValue('/x/intent/again');
  await follow('/x/intent/abc');
  expect(redirect).toHaveBeenCalledTimes(5);
});

test.each([
  'javascript:alert(1)',
  'data:text/html,x',
  'file:///etc/passwd',
  'intent://x',
  'content://x',
  'blob:https://x/1',
])('%s never opens', async (link) => {
  // `beforeEach` resets only the browser mock, so calls from earlier tests would still count here.
  jest.mocked(openAddress).mockClear();
  // Without the question to confirm, a missing call can't be due to a dialog that still waits for
  // its answer.
  await handleLink(new URL(link), { confirm: false });
  expect(jest.mocked(openAddress)).not.toHaveBeenCalled();
  expect(browser).not.toHaveBeenCalled();
});

test('tokens and codes are masked in logs', async () => {
  const records: LogRecord[] = [];
  attachLogPrinter((record) => records.push(record));
  for (const link of ['/reset-password/5/s3cret', '/authorize/5/s3cret/join', '/x/claim/s3cret']) {
    await follow(link);
  }
  // Detached before the checks, so that it doesn't stay on for later tests if one of them fails.
  attachLogPrinter(null);
  // An empty list would pass the check below without proving anything.
  expect(records.length).toBeGreaterThan(2);
  expect(JSON.stringify(records)).not.toContain('s3cret');
});
