/*
 * Checks how reaction events from the site are merged into what a comment shows, above all when
 * they concern the user's own reaction. A plain object with the two members of a Reactable stands
 * for the comment, and its state is compared as short strings such as "7×2 mine".
 */
import { changeOptimistically } from '@/core/optimisticChange';
import { applyRealtimeUpdate, reactionAspect, showOwnReaction } from './emojiReactions';
import { parseReactionCountDeltas, parseReactionCounts } from './reactions';

const ME = 1;

/** A comment with two reactions, one of them mine, and what it shows. */
function commentWith(...counts: object[]) {
  const comment = { reactionCounts: parseReactionCounts(counts), reactionChanges: {} };
  const shown = () =>
    comment.reactionCounts
      .peek()
      .map((entry) => entry.peek())
      .map(({ id, count, didReact }) => `${id}×${count}${didReact ? ' mine' : ''}`);
  // The delta is spread last, so a test can replace emoji 7 by another one.
  const hear = (delta: object) => {
    for (const it of parseReactionCountDeltas([{ emoji_id: 7, ...delta }])) {
      applyRealtimeUpdate(comment, it, ME);
    }
  };
  return { comment, shown, hear };
}

// Own ids set the state and are not added again: with [ME, 2, 3] the two others raise 2 to 4, and
// ME changes nothing because the reaction is shown already.
test.each<[string, [number[], number[]], string[]]>([
  ['somebody else reacts', [[2], []], ['7×3 mine']],
  ['my own comes back, which is shown already', [[ME], []], ['7×2 mine']],
  ['my own comes back together with others', [[ME, 2, 3], []], ['7×4 mine']],
  ['I took it back on another device', [[], [ME]], ['7×1']],
  ['all take it back', [[], [ME, 2]], []],
  ['some come and some go', [[3], [2]], ['7×2 mine']],
])('%s', (_, [delta_inc, delta_dec], expected) => {
  const { shown, hear } = commentWith({ id: 7, count: 2, did_react: true });
  hear({ delta_inc, delta_dec });
  expect(shown()).toEqual(expected);
});

test('an echo of an earlier tap leaves a newer one alone, and is what a failure goes back to', async () => {
  const { comment, shown, hear } = commentWith({ id: 7, count: 1 });
  const emoji = { id: 7, imgUrl: '', prefix: '', shortName: '' };
  const doesReact = () => comment.reactionCounts.peek()[0]?.peek().didReact ?? false;
  let fail = () => {};
  const change = changeOptimistically(comment.reactionChanges, reactionAspect(emoji), {
    read: doesReact,
    to: false,
    show: (reacts) => showOwnReaction(comment, emoji, reacts),
    send: () =>
      new Promise<boolean>((_, reject) => {
        // Lets the test refuse the request when it likes; send must have run before fail() is
        // called, or the promise stays open.
        fail = () => reject(new Error('refused'));
      }),
  });
  // The echo would show "7×2 mine", but the open change to false is put back on top, which leaves
  // 7×1 until the request fails.
  hear({ delta_inc: [ME] });
  expect(shown()).toEqual(['7×1']);
  fail();
  await expect(change).rejects.toThrow('refused');
  expect(shown()).toEqual(['7×2 mine']);
});

test('an emoji that is new to a comment comes last, with its picture', () => {
  const { comment, hear } = commentWith({ id: 5, count: 2 });
  hear({ emoji_img_url: 'https://a.test/9.png', delta_inc: [ME] });
  expect(comment.reactionCounts.peek().at(-1)?.peek()).toMatchObject({
    id: 7,
    imgUrl: 'https://a.test/9.png',
    count: 1,
    didReact: true,
  });
});
