/*
 * Plays random mixtures of taps, lost requests, late answers and realtime events between the app
 * and a simulated site, then checks that both agree. Requests wait in `sent` until the site
 * handles them, and their answers wait in `handled`, while changed reactions queue in `events`.
 * Steps drawn from a seeded `dice` move requests and answers on in random order, but events in
 * their own. A smaller test covers taking back a dislike.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Comment, EmberlitPost, ModelService, User } from '@/models';
import { DISLIKE, type Vote } from '@/models/comment';
import { currentUserRef } from '@/models/currentUser';
import { applyRealtimeUpdate } from '@/models/emojiReactions';
import { parseReactionCountDeltas } from '@/models/reactions';
import { type HttpAnswer, type HttpCall, transport } from '@/platform/transport';
import { toggleReaction } from '../reactions/toggleReaction';
import { toggleCommentVote } from './toggleCommentVote';

const ME = 1;
const OTHERS = [2, 3, 4];
const EMOJIS = [7, 8];

/** The same numbers for the same seed. */
function dice(seed: number) {
  // Seed 0 must not start at state 0, which every multiplication would leave at 0.
  let state = seed + 1;
  return (sides: number) => {
    state = (state * 48271) % 2147483647;
    return state % sides;
  };
}

interface Request {
  call: HttpCall;
  answer: (answer: HttpAnswer) => void;
  fail: () => void;
}

const answerOf = (payload: JsonMap, status = 200): HttpAnswer => ({
  status,
  headers: { 'content-type': ['application/json'] },
  text: JSON.stringify({ payload }),
});

/** A comment on the site, with the wires between it and this device. */
class Site {
  readonly reactions = new Map(EMOJIS.map((id) => [id, new Set<number>([2])]));
  /**
   * Votes of others. The user's own like comes on top in `json`: vote 1 gives 4, while vote 0 or
   * none gives 3.
   */
  likes = 3;
  vote: number | null = null;
  sent: Request[] = [];
  handled: (() => void)[] = [];
  events: JsonMap[] = [];
  isOutOfTouch = false;
  /**
   * For each subject, such as `vote` or `emoji 7`, the send time of the newest request that was
   * taken in.
   */
  private readonly newest = new Map<string, number>();

  get json(): JsonMap {
    const counts = [...this.reactions].filter(([, users]) => users.size > 0);
    return {
      id: 5,
      user: { id: 9 },
      votes: this.likes + Number(this.vote === 1),
      user_vote: this.vote === null ? null : { id: 1, comment_id: 5, vote: this.vote },
      reaction_counts: counts.map(([id, users]) => ({
        id,
        count: users.size,
        did_react: users.has(ME),
      })),
    };
  }

  react(userId: number, emojiId: number, wanted: boolean): void {
    const users = this.reactions.get(emojiId);
    // A repeated wish changes nothing and so must not queue an event, or the app would count the
    // same user twice.
    if (!users || users.has(userId) === wanted) return;
    if (wanted) users.add(userId);
    else users.delete(userId);
    const change = wanted ? 'delta_inc' : 'delta_dec';
    this.events.push({ emoji_id: emojiId, [change]: [userId] });
  }

  /** Requests overtake each other on their way; the site goes by when they were sent. */
  handle({ call }: Request): JsonMap {
    const { pathname } = new URL(call.url, 'https://site.test');
    const body = JSON.parse(String(call.body)) as { emojiId?: number; timestamp: number };
    const subject = body.emojiId === undefined ? 'vote' : `emoji ${body.emojiId}`;
    // If a vote sent at 9 was handled, one sent at 5 is turned away when it arrives later. Emojis
    // have times of their own, so a late reaction isn't held back by a newer vote.
    if (body.timestamp < (this.newest.get(subject) ?? 0)) return { notProcessed: true };
    this.newest.set(subject, body.timestamp);
    if (body.emojiId !== undefined) {
      this.react(ME, body.emojiId, pathname.endsWith('/react'));
      return { success: true };
    }
    // The vote is the last character of the path: `/comments/votes/add/5/1` gives 1.
    this.vote = pathname.includes('/add/') ? Number(pathname.at(-1)) : null;
    return { success: true };
  }

  tellNext(): void {
    const comment = Comment.register({ id: 5 }).peek();
    const event = this.events.shift();
    for (const delta of parseReactionCountDeltas(event ? [event] : [])) {
      applyRealtimeUpdate(comment, delta, ME);
    }
  }

  tellAll(): void {
    while (this.events.length > 0) this.tellNext();
  }
}

/**
 * The screen's state as plain values. Reactions are sorted, so their order doesn't count in the
 * comparison.
 */
const shown = () => {
  const { votes, userVote, reactionCounts } = Comment.register({ id: 5 }).peek();
  return {
    votes,
    vote: userVote.peek()?.vote ?? null,
    reactions: reactionCounts
      .peek()
      .map((it) => it.peek())
      .map(({ id, count, didReact }) => `${id}×${count} ${didReact}`)
      .sort(),
  };
};

/**
 * Lets pending promise chains run on without a timer, since the timers are faked. A chain longer
 * than twenty turns would not be finished here.
 */
const settle = async () => {
  for (let turn = 0; turn < 20; turn++) await Promise.resolve();
};

async function play(seed: number): Promise<void> {
  registerService(new ModelService());
  currentUserRef.set(User.register({ id: ME }));
  const roll = dice(seed);
  const site = new Site();
  const post = EmberlitPost.register({ id: 1, user: { id: 9 }, communities: [] });
  const comment = Comment.register(site.json);
  jest.mocked(transport).mockImplementation(
    (call) =>
      new Promise((answer, reject) => {
        site.sent.push({ call, answer, fail: () => reject(new TypeError('Network error')) });
      }),
  );
  // Removes a random entry, which is how requests and answers overtake each other. An empty list
  // still uses up a roll and gives undefined.
  const take = <T>(list: T[]): T | undefined => list.splice(roll(list.length || 1), 1)[0];
  const anyEmoji = () => EMOJIS[roll(EMOJIS.length)] ?? 7;
  const arrive = (request = take(site.sent)) => {
    if (!request) return;
    if (request.call.method === 'GET') {
      // A read tells the present state, after all events until now.
      site.tellAll();
      return request.answer(answerOf({ comment: site.json }));
    }
    const payload = site.handle(request);
    // In one of six cases the site has made the change but the app only sees a network error.
    site.handled.push(roll(6) === 0 ? request.fail : () => request.answer(answerOf(payload)));
  };
  // Here the request never reaches `site.handle`, so the site stays as it was.
  const refuse = (how: (request: Request) => void) => {
    const request = take(site.sent);
    if (!request) return;
    // Without this answer, the result of an earlier request isn't known either.
    if (request.call.method === 'GET') site.isOutOfTouch = true;
    how(request);
  };
  // Handling a request and delivering an answer stand here twice, so each is drawn twice as often
  // as any other step.
  const steps = [
    () => void toggleReaction(comment, { id: anyEmoji(), imgUrl: '', prefix: '', shortName: '' }),
    () => void toggleCommentVote(comment, post, roll(2) as Vote).catch(() => {}),
    arrive,
    arrive,
    () => take(site.handled)?.(),
    () => take(site.handled)?.(),
    () => refuse((request) => request.fail()),
    () => refuse((request) => request.answer(answerOf({ success: false }, 500))),
    () => site.tellNext(),
    () => {
      const user = OTHERS[roll(OTHERS.length)] ?? 2;
      site.react(user, anyEmoji(), roll(2) === 0);
    },
    // Another device of mine.
    () => site.sent.length + site.handled.length === 0 && site.react(ME, anyEmoji(), roll(2) === 0),
    () => {
      if (roll(4) > 0) return;
      // Dropped events don't come again, so only a full read can bring the app up to date.
      site.events = [];
      site.isOutOfTouch = true;
    },
    () => {
      site.tellAll();
      Comment.register(site.json);
      site.isOutOfTouch = false;
    },
  ];
  for (let step = 0; step < 40; step++) {
    // Moves the faked clock, so that requests made in different steps carry different timestamps
    // and the site can order them.
    jest.advanceTimersByTime(1);
    steps[roll(steps.length)]?.();
    await settle();
  }
  // An answer may set off another request, so both lists are looked at again after each round.
  while (site.sent.length + site.handled.length > 0) {
    arrive();
    take(site.handled)?.();
    await settle();
  }
  site.tellAll();
  // After a lost connection the app reads the comment again.
  if (site.isOutOfTouch) Comment.register(site.json);
  // Has to be taken before the site's full state is registered, which makes the second `shown()`
  // the measure. The seed stands in both objects, so a mismatch names the run to repeat.
  const seen = shown();
  Comment.register(site.json);
  expect({ seed, ...seen }).toEqual({ seed, ...shown() });
}

test('whatever happens on the way, the screen ends with what the site has', async () => {
  jest.useFakeTimers();
  for (let seed = 0; seed < 400; seed++) await play(seed);
  jest.useRealTimers();
});

// The model keeps the raw number, while `toggleCommentVote` compares `kind`. Both numbers must
// therefore lead to one removal request and leave no vote.
test.each([0, -1])('a dislike that the site wrote as %d is taken back', async (vote) => {
  registerService(new ModelService());
  const user = { id: 1 };
  const comment = Comment.register({ id: 5, user, user_vote: { id: 6, vote } });
  expect(comment.value.userVote.value?.vote).toBe(vote);
  const asked = answerPaths({ 'votes/remove': { success: true } });
  await toggleCommentVote(comment, User.register(user), DISLIKE);
  expect([asked.length, comment.value.userVote.value]).toEqual([1, null]);
});
