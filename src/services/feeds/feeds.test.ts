import { ErrorControllerIssue } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { EmberlitPost, ModelService } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { User } from '@/models/user';
import { transport } from '@/platform/transport';
import { removePost, togglePostPin } from '@/services/posts/managePost';
import { PostEventsService } from '@/services/posts/PostEventsService';
import { ProfileFeeds } from '@/services/profiles/ProfileFeeds';
import { FeedController } from './FeedController';
import { OpenedPostFeed } from './OpenedPostFeed';

const send = jest.mocked(transport);

const postMap = (id: number, more: object = {}) => ({
  id,
  user: { id: 7 },
  communities: [],
  post_to_user_profile: true,
  ...more,
});
const entry = (id: number, more: object = {}) => ({
  id: 1000 + id,
  type: 'post-add',
  scroll_id: `s${id}`,
  action_resource: 'Emberlit_Post',
  action_resource_id: id,
  action_resource_model: postMap(id, more),
});
const entries = (from: number, count: number) =>
  Array.from({ length: count }, (_, i) => entry(from + i));

/** The site answers in order; a number is a failure with that status, a promise is waited for. */
function answers(...list: (number | JsonMap | Promise<JsonMap>)[]) {
  for (const answer of list) {
    send.mockImplementationOnce(async () => ({
      status: typeof answer === 'number' ? answer : 200,
      headers: { 'content-type': ['application/json'] },
      text: JSON.stringify({ payload: typeof answer === 'number' ? {} : await answer }),
    }));
  }
}

const answersNothing = () => send.mockReset().mockRejectedValue(new Error('offline'));

/** The requests since the last call. */
const requests = () =>
  send.mock.calls
    .splice(0)
    .map(([{ url, body }]) => [
      url.replace(/^.*\/site-api/, ''),
      typeof body === 'string' ? JSON.parse(body) : null,
    ]);
const shown = (feed: FeedController) => feed.items.peek().map((it) => it.post.peek()?.peek().id);
const settled = () => new Promise((resolve) => setTimeout(resolve, 0));

async function opened(feed: FeedController) {
  while (feed.isRefreshing.peek()) await settled();
  return feed;
}

beforeEach(() => {
  registerService(new ModelService());
  answersNothing();
  FeedController.live.clear();
});

const sized = { perPage: 12 };
test.each<[string, () => FeedController, paths: string[], firstBody: JsonMap]>([
  ['for you', FeedController.forYou, ['/web/posts/for-you?exp-fyp=default'], { perPage: 6 }],
  [
    'following',
    FeedController.forActivity,
    ['/web/dash/activity/activity', '/web/dash/activity/more/activity'],
    { perPage: 6 },
  ],
  ['game', () => FeedController.forGame(5), ['/web/posts/fetch/game/5?tab=active'], sized],
  ['user', () => FeedController.forUserPosts(5), ['/web/posts/fetch/user/5?tab=active'], sized],
  ['drafts', () => FeedController.forUserDrafts(5), ['/web/posts/fetch/user/5?tab=draft'], sized],
  [
    'likes',
    () => FeedController.forUserLikes(5),
    ['/web/posts/fetch/user-likes/5?tab=active'],
    sized,
  ],
  [
    'search',
    () => FeedController.forSearch('cats & dogs/?'),
    ['/web/posts/fetch/search/cats%20%26%20dogs%2F%3F?post-feed-use-offset=1'],
    { perPage: 12, scrollId: 0 },
  ],
  [
    'community',
    () => FeedController.forCommunity('frogs', 'q&a', { sort: 'new', extraQuery: { a: 'b c' } }),
    ['/web/posts/fetch/community/frogs?channels[]=new&channels[]=q%26a&a=b%20c'],
    sized,
  ],
  [
    'realm',
    () => FeedController.forRealm('sci-fi'),
    ['/web/posts/fetch/realm/sci-fi'],
    { perPage: 6 },
  ],
])('the %s feed asks for its pages', async (_, make, [first, further = first], firstBody) => {
  const size = Number(firstBody.perPage);
  answers({ items: entries(1, size) }, { items: [] });
  const feed = await opened(make());
  expect(feed.hasReachedEnd).toBe(false);
  await feed.loadMore();
  expect(feed.hasReachedEnd).toBe(true);
  expect(requests()).toEqual([
    [first, firstBody],
    [further, { perPage: 12, scrollId: `s${size}` }],
  ]);
});

test('an opened post is fetched, and others like it follow, then those for the user', async () => {
  answers({ post: postMap(3) }, { items: [] }, { items: entries(20, 2) });
  const page = new OpenedPostFeed({ postHash: 'aB1' });
  await page.load();
  const feed = page.feed.peek() as FeedController;
  expect(shown(feed)).toEqual([3]);
  await opened(feed);
  await settled();
  expect([shown(feed), feed.hasReachedEnd]).toEqual([[3, 20, 21], false]);
  expect(requests().slice(0, 3)).toEqual([
    ['/mobile/post/@aB1', { _fields: { post: true } }],
    ['/web/posts/recommendations/3', null],
    ['/web/posts/for-you', { perPage: 12, scrollId: null }],
  ]);
});

test('a post that is gone opens no feed, and a retry fetches it again', async () => {
  answers(500, {}, { post: postMap(3) }, { items: [] });
  const page = new OpenedPostFeed({ postId: 3 });
  await page.load();
  expect(page.errors.issue.peek()).toBe(ErrorControllerIssue.generalConnection);
  await page.load();
  expect([page.errors.issue.peek(), page.feed.peek()]).toEqual([
    ErrorControllerIssue.notFound,
    null,
  ]);
  await page.errors.retry();
  expect([page.errors.issue.peek(), shown(page.feed.peek() as FeedController)]).toEqual([
    null,
    [3],
  ]);
});

test.each<[string, JsonMap, ids: number[], ended: boolean]>([
  ['a short page is the last', { items: entries(1, 5) }, [1, 2, 3, 4, 5], true],
  ['nothing at all', { items: [] }, [], true],
  [
    'a pinned post comes first, and once',
    { posts: [postMap(6, { is_pinned: true })], items: entries(1, 6) },
    [6, 1, 2, 3, 4, 5],
    false,
  ],
  [
    'entries that are no posts count but are not shown',
    { items: [{}, 7, { type: 'unheard-of', id: 1 }, ...entries(1, 5)] },
    [1, 2, 3, 4, 5],
    false,
  ],
  [
    'a damaged post is left out',
    { posts: [{ id: 8 }], items: [entry(9, { like_count: 'many' }), ...entries(1, 5)] },
    [1, 2, 3, 4, 5],
    false,
  ],
])('first page: %s', async (_, answer, ids, ended) => {
  answers(answer, { items: [] });
  const feed = await opened(FeedController.forYou());
  expect([shown(feed), feed.hasReachedEnd]).toEqual([ids, ended]);
});

test('the first page tells which post is pinned, or that none is any more', async () => {
  const pinned = { posts: [postMap(6, { is_pinned: true })], items: entries(1, 6) };
  answers(pinned, { items: entries(7, 3) }, { items: [] }, { items: entries(1, 5) });
  const feed = await opened(FeedController.forYou());
  await feed.loadMore();
  expect(feed.pinnedPost.peek()?.peek().id).toBe(6);
  await feed.reload();
  await feed.reload();
  expect(feed.pinnedPost.peek()).toBeNull();
});

test('an answer that is no page is asked for again, where the feed was', async () => {
  const said = jest.spyOn(console, 'error').mockImplementation(() => {});
  answers({ items: entries(1, 6) }, {}, { items: entries(7, 1) });
  const feed = await opened(FeedController.forYou());
  await feed.loadMore();
  expect([feed.hasReachedEnd, feed.canLoadMore]).toEqual([false, true]);
  expect(said).toHaveBeenCalled();
  await feed.loadMore();
  expect([shown(feed).length, requests().at(-1)?.[1].scrollId]).toEqual([7, 's6']);
});

test('pages without anything new are passed over, three times, and never end the feed', async () => {
  const empty = { items: [{ type: 'unheard-of', scroll_id: 'x' }] };
  answers({ items: entries(1, 6) }, empty, { items: [{ type: 'unheard-of' }] }, empty, empty);
  const feed = await opened(FeedController.forYou());
  await feed.loadMore();
  expect(requests().map(([, body]) => body.scrollId)).toEqual([undefined, 's6', 'x', 'x', 'x']);
  expect([shown(feed).length, feed.hasReachedEnd, feed.canLoadMore]).toEqual([6, false, true]);
});

test('the same post on two pages is shown twice', async () => {
  answers({ items: entries(1, 6) }, { items: entries(6, 3) });
  const feed = await opened(FeedController.forYou());
  await feed.loadMore();
  expect(shown(feed)).toEqual([1, 2, 3, 4, 5, 6, 6, 7, 8]);
});

test('a reload keeps the pages of the posts that it brings again', async () => {
  answers({ items: entries(1, 6) }, { items: entries(6, 3) }, { items: entries(0, 6) });
  const feed = await opened(FeedController.forYou());
  await feed.loadMore();
  const pages = feed.items.peek();
  feed.activeIndex.set(1);
  await feed.reload();
  expect(feed.items.peek().slice(1)).toEqual(pages.slice(0, 5));
});

test('a reload from the top shows what has come above the post that was there', async () => {
  answers({ items: entries(1, 6) }, { items: entries(1, 6) }, { items: entries(0, 6) });
  const feed = await opened(FeedController.forYou());
  const [top] = feed.items.peek();
  await feed.reload();
  expect(feed.items.peek()[0]).toBe(top);
  // The view stays with the page that it shows, as long as there is one.
  await feed.reload();
  expect(feed.items.peek()).not.toContain(top);
  expect(shown(feed)).toEqual([0, 1, 2, 3, 4, 5]);
});

test('a page that an earlier feed asked for does not reach the reloaded one', async () => {
  let answerLate: (answer: JsonMap) => void = () => {};
  const late = new Promise<JsonMap>((resolve) => {
    answerLate = resolve;
  });
  answers({ items: entries(1, 6) }, late, { items: entries(50, 6) });
  const feed = await opened(FeedController.forYou());
  const more = feed.loadMore();
  await feed.reload();
  answerLate({ items: entries(7, 3) });
  await more;
  expect(shown(feed)).toEqual([50, 51, 52, 53, 54, 55]);
});

test('a reload that fails leaves what was there, and how it goes on', async () => {
  answers({ items: entries(1, 6) }, 500, { items: entries(7, 1) });
  const feed = await opened(FeedController.forYou());
  await feed.reload();
  expect([shown(feed).length, feed.errors.issue.peek()]).toEqual([6, null]);
  await feed.loadMore();
  expect(requests().at(-1)?.[1]).toEqual({ perPage: 12, scrollId: 's6' });
});

test('the next page is asked for before the last post is reached', async () => {
  answers({ items: entries(1, 6) }, { items: entries(7, 12) });
  const feed = await opened(FeedController.forYou());
  for (const index of [1, 2, 3, 4]) feed.onPageChanged(index);
  expect(requests()).toHaveLength(1);
  feed.onPageChanged(5);
  await settled();
  expect([requests().length, shown(feed).length]).toEqual([1, 18]);
});

describe('removing a post', () => {
  const open = async (isOwn: boolean) => {
    currentUserRef.set(User.register({ id: isOwn ? 7 : 8 }));
    answers({ items: entries(1, 3) }, { items: entries(2, 3) });
    return [await opened(FeedController.forYou()), await opened(FeedController.forActivity())];
  };
  const post2 = () => EmberlitPost.register(postMap(2));

  test('takes it out of every open feed, and the post in focus stays', async () => {
    const [a, b] = (await open(true)) as [FeedController, FeedController];
    a.onPageChanged(2);
    const inFocus = a.activeItem.peek();
    answers({ items: entries(2, 2) });
    const closed = await opened(FeedController.forRealm('frogs'));
    closed.detach();
    answers({ success: true });
    await removePost(post2());
    expect([a, b, closed].map(shown)).toEqual([
      [1, 3],
      [3, 4],
      [2, 3],
    ]);
    expect([a.activeItem.peek(), a.activeIndex.peek()]).toEqual([inFocus, 1]);
  });

  test('leads back from the last one', async () => {
    const [, feed] = (await open(true)) as [FeedController, FeedController];
    feed.onPageChanged(2);
    answers({ success: true });
    await removePost(EmberlitPost.register(postMap(4)));
    expect([shown(feed), feed.activeIndex.peek()]).toEqual([[2, 3], 1]);
  });

  test('keeps the one away that its feed began with', async () => {
    currentUserRef.set(User.register({ id: 7 }));
    const others = { items: entries(20, 3) };
    answers({ post: postMap(3) }, others, { success: true }, others);
    const page = new OpenedPostFeed({ postId: 3 });
    await page.load();
    const feed = await opened(page.feed.peek() as FeedController);
    await removePost(EmberlitPost.register(postMap(3)));
    await feed.reload();
    expect(shown(feed)).toEqual([20, 21, 22]);
  });

  test('changes nothing where the site or the rules refuse it', async () => {
    const [a] = (await open(true)) as [FeedController];
    answers({ success: false });
    await expect(removePost(post2())).rejects.toThrow();
    currentUserRef.set(User.register({ id: 8 }));
    requests();
    await expect(removePost(post2())).rejects.toThrow("Tried editing a post they can't edit.");
    expect([shown(a), requests()]).toEqual([[1, 2, 3], []]);
  });
});

test('a post is pinned where the feed belongs to somebody, and nowhere else', async () => {
  const said = jest.spyOn(console, 'error').mockImplementation(() => {});
  const game = { id: 4, developer: { id: 7 } };
  const communities = [
    { id: 9, community: { id: 2, path: 'frogs' }, channel: { id: 31, title: 'art' } },
    { id: 8, community: { id: 3, path: 'cats' } },
  ];
  const post = EmberlitPost.register(postMap(1, { game, communities }));
  const places: [FeedController, string | null][] = [
    [FeedController.forGame(4), '/Game/4'],
    [FeedController.forGame(5), null],
    [FeedController.forCommunity('frogs', 'art'), '/Community_Channel/31'],
    [FeedController.forCommunity('cats', 'all'), null],
    [FeedController.forUserPosts(7), '/User/7'],
    [FeedController.forYou(), null],
  ];
  for (const [feed, path] of places) {
    await opened(feed);
    requests();
    answers({}, {});
    const outcome = [await togglePostPin(post, feed), feed.pinnedPost.peek() === post];
    expect([feed.context.key, ...outcome]).toEqual([
      feed.context.key,
      path !== null,
      path !== null,
    ]);
    expect(requests()).toEqual(path ? [[`/web/posts/manage/toggle-pin/1${path}`, {}]] : []);
    if (path) await togglePostPin(post, feed);
    expect(feed.pinnedPost.peek()).toBeNull();
    answersNothing();
  }
  expect(said).toHaveBeenCalledTimes(places.filter(([, path]) => path === null).length);
});

test.each([
  ['with an answer', [{}]],
  ['though the answer got lost', [500, { items: [entry(1, { is_pinned: true })] }]],
])('a page that is open twice shows in both places what was pinned, %s', async (_case, list) => {
  answers({ items: [] }, { items: [] }, ...list);
  const below = await opened(FeedController.forGame(4));
  const feed = await opened(FeedController.forGame(4));
  const post = EmberlitPost.register(postMap(1, { game: { id: 4, developer: { id: 7 } } }));
  await togglePostPin(post, feed);
  await opened(feed);
  expect(below.pinnedPost.peek()).toBe(post);
});

test('a published post shows first where it stands, below what is pinned, and moves no reader', async () => {
  answers(
    { items: entries(1, 2) },
    { items: entries(1, 2) },
    { items: [entry(5, { is_pinned: true })] },
    { items: entries(1, 1) },
  );
  const [devlog, elsewhere, realm, author] = [
    FeedController.forCommunity('frogs', 'devlog'),
    FeedController.forCommunity('frogs', 'art'),
    FeedController.forRealm('ponds'),
    FeedController.forUserPosts(7),
  ];
  for (const feed of [devlog, elsewhere, realm, author]) await opened(feed);
  devlog.onPageChanged(1);
  const post = EmberlitPost.register({
    ...postMap(9),
    communities: [
      {
        id: 1,
        community: { id: 1, path: 'frogs' },
        channel: { id: 2, title: 'devlog' },
      },
    ],
    realms: [{ id: 1, realm: { id: 1, path: 'ponds' } }],
  });
  FeedController.addToFeeds(post);
  FeedController.addToFeeds(post);
  FeedController.addToFeeds(EmberlitPost.register(postMap(8, { post_to_user_profile: false })));
  expect([devlog, elsewhere, realm, author].map(shown)).toEqual([
    [9, 1, 2],
    [1, 2],
    [5, 9],
    [9, 1],
  ]);
  expect(devlog.activeItem.peek()?.post.peek()?.peek().id).toBe(2);
});

test('a post that is published to a feed that failed has it read again, and never stands there alone', async () => {
  const feed = await opened(FeedController.forUserPosts(7));
  const publish = async () => {
    FeedController.addToFeeds(EmberlitPost.register(postMap(9)));
    await opened(feed);
    await settled();
    return [feed.errors.issue.peek(), shown(feed)];
  };
  expect(await publish()).toEqual([ErrorControllerIssue.generalConnection, []]);
  answers({ items: entries(1, 3) });
  expect(await publish()).toEqual([null, [9, 1, 2, 3]]);
});

test('a post that was moved to a feed does not come again further down, until that is read anew', async () => {
  const pages = [{ items: entries(1, 12) }, { items: entries(13, 4) }];
  answers(...pages, ...pages);
  const feed = await opened(FeedController.forCommunity('frogs', 'devlog'));
  FeedController.addToFeeds(EmberlitPost.register(postMap(14)), feed.context);
  await feed.loadMore();
  expect(shown(feed).filter((id) => id === 14)).toHaveLength(1);
  await feed.reload();
  await feed.loadMore();
  expect(shown(feed).indexOf(14)).toBe(13);
});

test('whoever saves, schedules and publishes drafts far down in their list stays there', async () => {
  registerService(new PostEventsService());
  const author = User.register({ id: 7 });
  currentUserRef.set(author);
  answers({ items: [] }, { items: entries(1, 12) }, { items: entries(13, 4) });
  const feeds = new ProfileFeeds(author);
  feeds.open('drafts');
  const drafts = await opened(feeds.drafts.peek() as FeedController);
  await drafts.loadMore();
  drafts.onPageChanged(14);
  const focused = () => drafts.activeItem.peek()?.post.peek()?.peek().id;
  const { postScheduled, postDraftSaved, postPublished } = PostEventsService.instance;
  postScheduled.emit(EmberlitPost.register(postMap(15)));
  postDraftSaved.emit(EmberlitPost.register(postMap(20)));
  postPublished.emit(EmberlitPost.register(postMap(2)));
  await settled();
  expect([focused(), shown(drafts).slice(0, 3), shown(drafts).length]).toEqual([
    15,
    [20, 1, 3],
    16,
  ]);
  feeds.dispose();
  currentUserRef.set(null);
});
