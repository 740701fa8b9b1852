import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Comment, EmberlitPost, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { transport } from '@/platform/transport';
import { GridService } from '@/realtime/grid/service';
import { CommentStore } from './CommentStore';
import { mayModerateComments } from './commentRights';
import { removeComment, toggleFollowedThread, togglePinnedComment } from './manageComment';

const user = { id: 9 };
const root = (id: number, posted_on = id * 1000, more = {}) => ({ id, user, posted_on, ...more });
const reply = (id: number, parent_id: number) => ({ ...root(id), parent_id });

/** Answers every request with the entry for the end of its path. */
function siteWith(answers: Record<string, object>) {
  const asked: string[] = [];
  jest.mocked(transport).mockImplementation(async ({ url }) => {
    const path = url.replace(/^.*\/comments/, '');
    asked.push(path);
    const text = JSON.stringify({ payload: answers[path] ?? {} });
    return { status: 200, headers: { 'content-type': ['application/json'] }, text };
  });
  return asked;
}

function open(comment_count = 6, more = {}) {
  registerService(new ModelService());
  const post = EmberlitPost.register({ id: 1, user, communities: [], comment_count, ...more });
  return { post, store: new CommentStore(post) };
}

const settle = () => new Promise((done) => setTimeout(done, 0));

const idsOf = (comments: readonly { peek(): { id: number } }[]) =>
  comments.map((it) => it.peek().id);

test.each<[string, object[], string[]]>([
  [
    'the last one',
    [root(7), root(5)],
    ['/Emberlit_Post/1/new', '/Emberlit_Post/1/new?scroll_id=5000'],
  ],
  [
    'the last one that is not pinned',
    [root(7), root(2, 2000, { is_pinned: true })],
    ['/Emberlit_Post/1/new', '/Emberlit_Post/1/new?scroll_id=7000'],
  ],
])('the newest go on after %s', async (_, comments, paths) => {
  const asked = siteWith({ '/Emberlit_Post/1/new': { comments, count: 6 } });
  const { store } = open();
  await store.sortBy('new');
  await store.list.loadMore();
  expect(asked).toEqual(paths);
  expect(store.list.hasMore.peek()).toBe(false);
});

test.each([
  ['the game', { game: { id: 3, developer: user, perms: ['comments'] } }, [true, true]],
  [
    'a community',
    { communities: [{ id: 4, community: { id: 5, perms: ['community-comments'] } }] },
    [false, true],
  ],
  ['nothing', { game: { id: 3, developer: user, perms: ['devlogs'] } }, [false, false]],
])('who looks after %s of a post does so in a thread opened alone', (_, post, expected) => {
  const { store } = open(6, post);
  currentUserRef.set(User.register({ id: 7 }));
  const mayPin = mayModerateComments(store, ['comments']);
  const mayRemove = mayModerateComments(store, ['comments', 'community-comments']);
  expect([mayPin, mayRemove]).toEqual(expected);
});

test('authors look after the comments on a post also where only a thread was opened', () => {
  const { store } = open();
  const may = [7, user.id].map((id) => {
    currentUserRef.set(User.register({ id }));
    return mayModerateComments(store, ['comments']);
  });
  expect(may).toEqual([false, true]);
});

test('a removed comment takes its replies out of both counts', async () => {
  const comments = [root(1), root(2)];
  const childComments = [reply(3, 1), reply(4, 1), reply(5, 1)];
  siteWith({ '/Emberlit_Post/1/hot?page=1': { comments, childComments, count: 6 } });
  const { post, store } = open();
  await store.list.refresh();
  store.remove(Comment.register({ id: 1 }));
  expect([store.count.peek(), post.peek().commentCount]).toEqual([2, 2]);
  expect(idsOf(store.list.items.peek())).toEqual([2]);
});

test('an open thread keeps its rows while the list below it is read anew', async () => {
  siteWith({
    '/Emberlit_Post/1/hot?page=1': { comments: [root(1)], childComments: [reply(3, 1)], count: 6 },
    '/get-thread/1': { parent: root(1), children: [reply(3, 1), reply(4, 1)] },
  });
  const grid = { followComment() {}, unfollowComment() {}, onBootstrap: () => () => {} };
  const { store } = open();
  registerService(Object.assign(Object.create(GridService.prototype), grid));
  await store.list.refresh();
  const { replies } = store.threadOf(1);
  expect(idsOf(replies.items.peek())).toEqual([3]);
  const stop = store.attachView(1);
  await replies.refresh();
  await store.list.refresh();
  expect(idsOf(replies.items.peek())).toEqual([3, 4]);
  stop();
});

test('a comment hears when the reply of the owner is gone', async () => {
  const { store } = open();
  const above = Comment.register(root(1, 1000, { has_owner_reply: true }));
  store.threadOf(1, above);
  siteWith({ '/get-thread/1': { parent: root(1, 1000, { has_owner_reply: false }) } });
  store.remove(Comment.register(reply(3, 1)));
  await settle();
  expect(above.peek().hasOwnerReply).toBe(false);
});

test('late answers neither remove a new comment nor bring back a removed one', async () => {
  const children = [reply(3, 1), reply(4, 1)];
  const thread = { parent: root(1), children };
  siteWith({ '/get-thread/1': thread });
  const { post, store } = open();
  const { replies } = store.threadOf(1);
  await replies.refresh();
  const answer = jest.mocked(transport).getMockImplementation() as typeof transport;
  const letGo: (() => void)[] = [];
  jest.mocked(transport).mockImplementation(async (call) => {
    const held = await answer(call);
    await new Promise<void>((go) => letGo.push(go));
    return held;
  });

  const write = (id: number) => {
    children.push(reply(id, 1));
    store.add(Comment.register(reply(id, 1)));
  };
  write(5);
  await settle();
  write(6);
  children.splice(0, 1);
  store.remove(Comment.register({ id: 3 }));
  while (letGo.length > 0) {
    letGo.shift()?.();
    await settle();
  }
  expect(idsOf(replies.items.peek())).toEqual([4, 5, 6]);
  expect(post.peek().commentCount).toBe(7);
});

test.each([true, false])('what had no answer is looked up: the site did it: %s', async (isDone) => {
  open();
  const comment = Comment.register(root(1, 1000, { is_pinned: false }));
  const act = async (change: Promise<void>, now: object | null) => {
    answerPaths({ 'get-comment': { comment: now } });
    await (isDone ? change : expect(change).rejects.toThrow('offline'));
  };
  await act(togglePinnedComment(comment), root(1, 1000, { is_pinned: isDone }));
  expect(comment.peek().isPinned).toBe(isDone);
  const following = { subscription: { id: 4 } };
  await act(toggleFollowedThread(comment), root(1, 1000, isDone ? following : {}));
  Comment.register(root(1, 1000, following));
  await act(toggleFollowedThread(comment), root(1, 1000, isDone ? { subscription: null } : {}));
  expect(comment.peek().subscription.peek() === null).toBe(isDone);
  await act(removeComment(comment), isDone ? null : root(1));
});

test('a thread that is gone says so', async () => {
  siteWith({});
  const { replies } = open().store.threadOf(1);
  await replies.refresh();
  expect(replies.errors.issue.peek()).not.toBeNull();
});

test('a comment without replies stays where its thread cannot be read again', async () => {
  siteWith({ '/Emberlit_Post/1/hot?page=1': { comments: [root(1)], count: 1 } });
  const { store } = open();
  await store.list.refresh();
  const { replies } = store.threadOf(1);
  await replies.refresh();
  expect([replies.errors.issue.peek(), replies.hasFailedRefresh.peek()]).toEqual([null, true]);
});
