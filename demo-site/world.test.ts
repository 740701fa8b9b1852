/** @jest-environment node */
import type { JsonMap } from './site/requests.ts';
import { startSite } from './testClient.ts';

let site: Awaited<ReturnType<typeof startSite>>;
/**
 * Milliseconds that the site's clock runs ahead of the real one; raising it lets time pass without
 * waiting.
 */
let waited = 0;

beforeAll(async () => {
  site = await startSite({ now: () => Date.now() + waited });
});

afterAll(() => site.close());

beforeEach(async () => {
  // Set back before the reset, so the new world doesn't start at the shifted time of the previous
  // test.
  waited = 0;
  await site.send('/demo/reset', {});
  await site.signIn('demo');
});

const post = async (id: number) =>
  (await site.api(`/mobile/post/${id}`, { _fields: { post: true } })).post;

/**
 * Reads the world directly and takes the first active post that fits. If none does, the id becomes
 * NaN.
 */
const somePost = (test: (row: JsonMap) => unknown) => {
  const rows = [...site.site.world.posts.values()] as unknown as JsonMap[];
  return Number(rows.find((row) => row.status === 'active' && test(row))?.id);
};

test('a like shows in the post, among its likers, and to its author', async () => {
  // User 3 is the creator, who signs in below to look for the notification.
  const id = somePost(({ user_id }) => user_id === 3);
  const before = await post(id);
  // The seeded post may already be liked by the demo account, so the test flips whichever state it
  // finds and expects the count to move by one in that direction.
  await site.api(`/web/posts/${before.user_like ? 'unlike' : 'like'}/${id}`, { timestamp: 1 });
  const after = await post(id);
  expect(after.like_count).toBe(before.like_count + (before.user_like ? -1 : 1));
  expect(Boolean(after.user_like)).toBe(!before.user_like);

  // Whatever the flip did, the post is liked after this, as the list of likers and the
  // notification require.
  await site.api(`/web/posts/like/${id}`, { timestamp: 2 });
  const { users } = await site.api(`/web/posts/likers/${id}?page=1`);
  expect(users[0].username).toBe('demo');
  await site.signIn('creator');
  const { items } = await site.api('/web/dash/activity/notifications', {});
  expect(items[0]).toMatchObject({ type: 'post-like', to_resource_id: id });
});

test('a vote counts once', async () => {
  // Leaves out posts of user 1, the account that votes.
  const id = somePost((row) => row.poll && row.user_id !== 1);
  const { poll } = await post(id);
  const choice = { item_id: poll.items[1].id };
  const answer = await site.api(`/web/polls/vote/${poll.id}`, choice);
  expect(answer.poll).toMatchObject({ vote_count: poll.vote_count + 1 });
  expect(answer.poll.items[1].is_voted).toBe(true);
  // The same choice a second time is answered with a failure.
  expect((await site.api(`/web/polls/vote/${poll.id}`, choice)).success).toBe(false);
});

test('a new comment below a post is there for the next reader', async () => {
  const id = somePost(({ user_id }) => user_id === 3);
  const { comment_count } = await post(id);
  const content = { version: '1.0.0', createdOn: 1, context: 'emberlit-post-comment' };
  const words = [{ type: 'paragraph', content: [{ type: 'text', text: 'Hello, gulls.' }] }];
  const { comment } = await site.api('/comments/save', {
    resource: 'Emberlit_Post',
    resource_id: id,
    comment_content: JSON.stringify({ ...content, content: words }),
  });
  // Reading as somebody else shows that the comment is stored for everyone and not only echoed to
  // its writer.
  await site.signIn('creator');
  const { comments } = await site.api(`/comments/Emberlit_Post/${id}/new`);
  expect(comments.map((row: JsonMap) => row.id)).toContain(comment.id);
  expect((await post(id)).comment_count).toBe(comment_count + 1);
});

test('time publishes what was scheduled and finishes what was being prepared', async () => {
  // Asks the server each time, because the list is expected to shrink as the clock moves on.
  const drafts = async () =>
    (await site.api('/web/posts/fetch/user/1?tab=draft', {})).items as JsonMap[];
  const before = (await drafts()).length;
  const film = [...site.site.world.posts.values()].find(
    (row) => row.preparing && row.user_id === 1,
  );
  const progress = `/web/posts/manage/save-post-progress/${film?.id}`;
  // The film's preparation has no start time in the seeded world, so the first look finds it at 0.
  expect(await site.api(progress)).toMatchObject({ status: 'progress', progress: 0 });
  // Thirty hours is past the 26 hours for which one seeded draft is scheduled, and long enough for
  // the film to be finished.
  waited = 30 * 3600_000;
  expect(await site.api(progress)).toMatchObject({ post: { is_processing: false } });
  // Only the scheduled draft leaves the list; the two without a date remain.
  expect(await drafts()).toHaveLength(before - 1);
});

test.each([
  '/web/posts/for-you',
  '/web/dash/activity/activity',
  '/web/posts/fetch/community/pixel-art?channels[]=new&channels[]=all',
])('%s goes on page by page, without repeats, and ends', async (path) => {
  const seen: number[] = [];
  // Undefined for the first page, and so left out of the JSON body.
  let scrollId: unknown;
  // Sixty pages of 12 allow 720 items; a feed that repeats itself would otherwise loop forever.
  for (let page = 0; page < 60; page++) {
    const { items } = await site.api(path, { perPage: 12, scrollId });
    if (items.length === 0) {
      // More than 12 items prove that at least a second page was read, without which the check for
      // repeats would say little.
      expect(seen.length).toBeGreaterThan(12);
      expect(new Set(seen).size).toBe(seen.length);
      return;
    }
    seen.push(...items.map((item: JsonMap) => item.id));
    // The last item of a page is the cursor for the next one.
    scrollId = items.at(-1).scroll_id;
  }
  throw new Error('The feed never ends.');
});

test('a daily quest that has ended begins anew, with nothing done', async () => {
  const [before] = (await site.api('/mobile/quest', { _fields: { dailyQuests: true } }))
    .dailyQuests;
  // Fifty hours are two days and two hours, so the quest has ended by then.
  waited = 50 * 3_600_000;
  const [after] = (await site.api('/mobile/quest', { _fields: { dailyQuests: true } })).dailyQuests;
  expect(before.progress_percent).toBeGreaterThan(0);
  expect(after).toMatchObject({ id: before.id, status: 1, progress_percent: 0 });
  // The end moves by whole days, here 2 × 86,400,000 ms, and not to a day after the moment of
  // asking.
  expect(after.ends_on).toBe(before.ends_on + 2 * 86_400_000);
});

test('films are sent in parts, and nothing outside the folder is sent at all', async () => {
  // The range includes both ends, so 10-19 asks for ten bytes, and 206 marks a partial answer.
  const film = await site.send('/media/films/hay-drift.mp4', undefined, { range: 'bytes=10-19' });
  expect(film.status).toBe(206);
  expect(film.headers['content-range']).toMatch(/^bytes 10-19\//);
  const sized = await site.send('/media/1100x2400/shots/campfire.webp');
  expect(sized.headers['content-type']).toBe('image/webp');
  // The slash is encoded, so the path climbs out of the folder only once it has been decoded.
  expect((await site.send('/media/..%2fcatalog.json')).status).toBe(404);
  // Node's request sends the path as written, so the dots reach the server without being resolved
  // first.
  expect((await site.send('/media/films/hay-drift.mp4/../../../catalog.json')).status).toBe(404);
});

test('who is blocked stays away, until the block is lifted', async () => {
  const { world } = site.site;
  const [demo, creator] = [1, 3];
  expect(world.friendshipOf(demo, creator)).toBe(3);
  const { block } = await site.api('/web/dash/blocks/add', { username: 'creator' });
  expect(world.friendshipOf(demo, creator)).toBe(0);

  // Takes the text first and then the user on whose page it goes. Every text carries a mention of
  // the demo account, whatever its words are.
  const shout = (text: string) => {
    const marks = [{ type: 'mention', attrs: { username: 'demo' } }];
    const words = [{ type: 'paragraph', content: [{ type: 'text', text, marks }] }];
    const comment_content = JSON.stringify({ version: '1.0.0', createdOn: 1, content: words });
    return (resource_id: number) =>
      site.api('/comments/save', { resource: 'User', resource_id, comment_content });
  };
  // Counts the demo account's mentions in the world itself, so that it works whoever is signed in.
  const mentions = () =>
    [...world.notifications.values()].filter((row) => row.type === 'mention' && row.user_id === 1);
  const before = mentions().length;
  await site.signIn('creator');
  expect(await site.api('/web/dash/friends/requests/add/1', {})).toMatchObject({ success: false });
  expect(await shout('hello')(demo)).toMatchObject({ success: false });
  // On their own page the creator may still write, but the mention must not reach the one who
  // blocked them.
  expect(await shout('@demo')(creator)).toMatchObject({ success: true });
  expect(mentions()).toHaveLength(before);

  await site.signIn('demo');
  await site.api(`/web/dash/blocks/remove/${block.id}`, {});
  await site.signIn('creator');
  expect(await shout('hello again')(demo)).toMatchObject({ success: true });
  // Just one more: neither of the two comments tried during the block is made up for later.
  expect(mentions()).toHaveLength(before + 1);
});

test('a charged sticker brings its reward pack', async () => {
  const id = somePost(({ user_id }) => user_id === 3);
  const { stickers } = await site.api(`/web/stickers/placeable/Emberlit_Post/${id}`);
  const sticker = { stickerId: stickers[0].id, resource: 'Emberlit_Post', resourceId: id };
  // Uses send instead of api, because the actions stand beside the payload and api would drop
  // them.
  const { body } = await site.send('/site-api/web/stickers/place', { ...sticker, isCharged: true });
  expect(body.actions).toContainEqual(expect.objectContaining({ type: 'unlock-sticker-pack' }));
});
