import { registerService } from '@/core/services';
import { EmberlitPost, ModelService, Poll, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { transport } from '@/platform/transport';
import { PollVoting } from './PollVoting';

const send = jest.mocked(transport);
const close = jest.fn();
const MINUTE = 60_000;

function answer(payload: object, status = 200) {
  send.mockResolvedValueOnce({
    status,
    headers: { 'content-type': ['application/json'] },
    text: JSON.stringify({ payload }),
  });
}
const paths = () => send.mock.calls.map(([{ url }]) => url.replace(/^.*\/site-api/, ''));

function open({ poll = {}, post = {} }: { poll?: object; post?: object } = {}) {
  const items = [
    { id: 1, text: 'Yes', vote_count: 1 },
    { id: 2, text: 'No', vote_count: 2 },
  ];
  const pollMap = { id: 5, end_time: Date.now() + MINUTE, vote_count: 3, items, ...poll };
  const postRef = EmberlitPost.register({
    id: 9,
    user: { id: 7 },
    communities: [],
    poll: pollMap,
    ...post,
  });
  return new PollVoting(postRef, Poll.register(pollMap), close);
}

beforeEach(() => {
  jest.useFakeTimers();
  registerService(new ModelService());
  currentUserRef.set(User.register({ id: 1 }));
  send.mockReset();
  close.mockClear();
});
afterEach(() => jest.useRealTimers());

test.each<[string, object, boolean]>([
  ['a running one keeps its votes to itself', {}, false],
  ['one that has ended tells them', { poll: { end_time: Date.now() - 1 } }, true],
  ['a draft tells them', { poll: { end_time: null } }, true],
  ['who voted sees them', { poll: { items: [{ id: 1, text: 'Yes', is_voted: true }] } }, true],
  ['its author sees them', { post: { user: { id: 1 } } }, true],
  [
    "the game's people see them",
    { post: { game: { id: 3, developer: { id: 7 }, perms: ['devlogs'] } } },
    true,
  ],
])('%s', (_name, parts, expected) => {
  expect(open(parts).showsResults).toBe(expected);
});

test.each([true, false])('a vote without an answer is looked up: it counts: %s', async (counts) => {
  const voting = open();
  send.mockRejectedValueOnce(new Error('The connection was lost'));
  answer({ poll: { id: 5, items: [{ id: 1, text: 'Yes', is_voted: counts }] } });
  voting.vote(1);
  await jest.advanceTimersByTimeAsync(0);
  expect(paths()).toEqual(['/web/polls/vote/5', '/web/polls/refresh/5']);
  expect([voting.showsResults, voting.form.dirty.peek()]).toEqual([counts, !counts]);
});

test('a poll that ends while it is shown asks once for the last counts', async () => {
  const voting = open();
  voting.start();
  await jest.advanceTimersByTimeAsync(MINUTE - 1000);
  expect([voting.isRunning.peek(), paths()]).toEqual([true, []]);
  answer({ poll: { id: 5, vote_count: 30 } });
  await jest.advanceTimersByTimeAsync(10_000);
  expect([voting.isRunning.peek(), voting.showsResults]).toEqual([false, true]);
  expect(paths()).toEqual(['/web/polls/refresh/5']);
  expect(Poll.register({ id: 5 }).peek().voteCount).toBe(30);
  expect(close).not.toHaveBeenCalled();
});

test('without an answer the page of the poll closes, and nothing is told', async () => {
  const voting = open();
  voting.start();
  answer({}, 500);
  await jest.advanceTimersByTimeAsync(MINUTE + 2000);
  expect([voting.showsResults, close.mock.calls.length]).toEqual([false, 1]);
});

const voted = { id: 5, vote_count: 4, items: [{ id: 1, text: 'Yes', is_voted: true }] };
test.each<[string, object, closes: boolean]>([
  ['an ordinary vote stays and shows the results', { poll: voted }, false],
  ['a post that has another poll by now closes', { poll: { id: 6 } }, true],
  ['so does one that got a video', { poll: voted, videos: [{ id: 1 }] }, true],
])('%s', async (_name, post, closes) => {
  const voting = open();
  answer({
    success: true,
    poll: voted,
    parent_resource: 'Emberlit_Post',
    parent_resource_model: { id: 9, ...post },
  });
  voting.vote(1);
  voting.vote(2);
  await jest.advanceTimersByTimeAsync(0);
  expect(send).toHaveBeenCalledTimes(1);
  expect(JSON.parse(String(send.mock.calls[0]?.[0].body))).toEqual({ item_id: 1 });
  expect([voting.showsResults, close.mock.calls.length]).toEqual([true, Number(closes)]);
});

test('a refused vote changes nothing and can be tried again', async () => {
  const voting = open();
  answer({ success: false });
  voting.vote(1);
  await jest.advanceTimersByTimeAsync(0);
  expect([voting.showsResults, voting.form.submitting.peek()]).toEqual([false, false]);
});
