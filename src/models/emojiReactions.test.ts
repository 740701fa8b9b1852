import { applyRealtimeUpdate } from './emojiReactions';
import { PendingReactions, parseReactionCountDeltas, parseReactionCounts } from './reactions';

const ME = 1;

test.each<[string, number | null, [number[], number[]], string[]]>([
  ['somebody else reacts', null, [[2], []], ['7×3 mine']],
  ['somebody else reacts while my own is on its way', 1, [[2], []], ['7×3 mine']],
  ['my own comes back', 1, [[ME], []], ['7×2 mine']],
  ['my own comes back together with others', 1, [[ME, 2, 3], []], ['7×4 mine']],
  ['I took it back on another device', null, [[], [ME]], ['7×1']],
  ['all take it back', null, [[], [ME, 2]], []],
  ['some come and some go', null, [[3], [2]], ['7×2 mine']],
])('%s', (_, pending, [delta_inc, delta_dec], expected) => {
  const comment = {
    reactionCounts: parseReactionCounts([{ id: 7, count: 2, did_react: true }]),
    pendingReactions: new PendingReactions(pending === null ? [] : [[7, pending]]),
  };
  for (const delta of parseReactionCountDeltas([{ emoji_id: 7, delta_inc, delta_dec }])) {
    applyRealtimeUpdate(comment, delta, ME);
  }
  const shown = comment.reactionCounts
    .peek()
    .map((entry) => entry.peek())
    .map(({ id, count, didReact }) => `${id}×${count}${didReact ? ' mine' : ''}`);
  expect(shown).toEqual(expected);
});

test('an emoji that is new to a comment comes last, with its picture', () => {
  const comment = {
    reactionCounts: parseReactionCounts([{ id: 7, count: 2 }]),
    pendingReactions: new PendingReactions(),
  };
  const [delta] = parseReactionCountDeltas([
    { emoji_id: 9, emoji_img_url: 'https://a.test/9.png', delta_inc: [ME] },
  ]);
  if (delta) applyRealtimeUpdate(comment, delta, ME);
  expect(comment.reactionCounts.peek().at(-1)?.peek()).toMatchObject({
    id: 9,
    imgUrl: 'https://a.test/9.png',
    count: 1,
    didReact: true,
  });
});
