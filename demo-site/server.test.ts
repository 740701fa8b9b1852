/** @jest-environment node */
import { startSite } from './testClient.ts';

/**
 * One running site serves all the tests, so each must begin from the reset below and not from what
 * an earlier one left behind.
 */
let site: Awaited<ReturnType<typeof startSite>>;

beforeAll(async () => {
  site = await startSite();
});

afterAll(() => site.close());

// Returning the promise makes Jest wait for the reset before the test starts.
beforeEach(() => site.send('/demo/reset', {}));

test('the session lasts from sign-in to sign-out', async () => {
  const before = await site.send('/site-api/mobile/feature', {});
  expect(before.body.user).toBeNull();

  const refused = await site.signIn('demo', 'wrong');
  expect(refused.body.payload).toMatchObject({ success: false, reason: 'invalid-login' });

  await site.signIn('demo', 'demo-pass');
  const during = await site.send('/site-api/mobile/feature', {});
  expect(during.body.user.username).toBe('demo');
  // Both times are in milliseconds, so the server's clock may differ by less than five seconds.
  expect(Math.abs(during.body.payload.serverTime - Date.now())).toBeLessThan(5000);

  const end = await site.send('/site-api/web/dash/account/logout', {});
  expect(end.body.user).toBeNull();
  expect((await site.send('/site-api/mobile/feature', {})).body.user).toBeNull();
});

test('faults answer in place of the site, as often as they were asked to', async () => {
  // The first fault is used up after one answer. The second has no count and lasts until the list
  // is replaced; its status 0 makes the request itself fail instead of bringing an answer.
  await site.send('/demo/faults', [
    { match: '/feature', status: 500, body: { outdated: true }, times: 1 },
    { match: '/auth/login', status: 0 },
  ]);
  expect(await site.send('/site-api/mobile/feature', {})).toMatchObject({
    status: 500,
    body: { outdated: true },
  });
  expect((await site.send('/site-api/mobile/feature', {})).status).toBe(200);
  await expect(site.send('/site-api/web/auth/login')).rejects.toThrow();
  // Sending an empty list takes away the fault that is still active.
  await site.send('/demo/faults', []);
  expect((await site.send('/site-api/web/auth/login')).status).toBe(200);
});

test('the record holds what was asked since the last reset, in order', async () => {
  await site.send('/site-api/web/auth/login');
  await site.signIn('demo');
  await site.send('/site-api/mobile/feature', { _fields: { app_gifting: true } });
  const { body } = await site.send('/demo/requests');
  // Arrays must match in length, so this also proves that the reset and the reading of the record
  // are not recorded themselves.
  expect(body).toMatchObject([
    { method: 'GET', path: '/site-api/web/auth/login' },
    { method: 'POST', path: '/site-api/web/auth/login' },
    { method: 'POST', path: '/site-api/mobile/feature', body: { _fields: { app_gifting: true } } },
  ]);
  // Stricter than the match above: any further defined field in the recorded body would fail here.
  expect(body[1].body).toEqual({ username: 'demo' });
});

test('creators hear of charged stickers, and authors of posts that were moved', async () => {
  const [fan, moderator, author] = [1, 2, 3];
  // Signs in as the creator and leaves that session open. The supporters request below depends on
  // it, and later steps for others must sign in again.
  const told = async (type: string) => {
    await site.signIn('creator', 'creator-pass');
    const path = '/site-api/web/dash/activity/notifications';
    const { body } = await site.send(path, { notificationTypes: [type] });
    return body.payload.items[0];
  };
  // The test shares the server's live objects, so it can pick suitable records and change them
  // without a request.
  const { world } = site.site;
  const post = [...world.posts.values()].find(
    ({ user_id, communities }) => user_id === author && communities.length > 0,
  );
  const [placement] = post?.communities ?? [];
  // Looks for another channel of the same community, so that the move really changes something.
  const channel = [...world.channels.values()].find(
    ({ community_id, id }) =>
      community_id === placement?.community_id && id !== placement?.channel_id,
  );

  await site.signIn('demo', 'demo-pass');
  // Takes a sticker of which the fan has some in stock, since one is about to be placed.
  const sticker = [...world.stickers.values()].find(({ id }) => world.stickerStock.get(fan, id));
  const at = { resource: 'Emberlit_Post', resourceId: post?.id, stickerId: sticker?.id };
  await site.send('/site-api/web/stickers/place', { ...at, isCharged: true });
  expect(await told('charged-sticker')).toMatchObject({ from_resource_id: fan });
  const supporters = '/site-api/mobile/dash/creators/supporters';
  const { body } = await site.send(supporters, { _fields: { actions: true } });
  expect(body.payload.actions[0]).toMatchObject({ user: { id: fan }, resource: { id: post?.id } });

  const community = world.communities.get(placement?.community_id ?? 0);
  // Changes the owner directly in the world, before the staff account asks for the move.
  if (community) community.owner_id = moderator;
  await site.signIn('staff', 'staff-pass');
  const move = `/site-api/web/communities/manage/move-post/${placement?.id}/${channel?.id}`;
  await site.send(move, { notifyUser: true, reasonType: 'other', reason: 'Frogs live here' });
  expect(await told('community-user-notification')).toMatchObject({
    action_resource_model: { type: 'posts/move', reason: 'Frogs live here' },
  });
});
