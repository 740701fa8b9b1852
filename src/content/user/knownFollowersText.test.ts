/*
 * Runs a table of cases through `knownFollowersText`, each giving the type, how many names are
 * passed, the total count and the expected sentence.
 */
import { knownFollowersText } from './knownFollowersText';

/**
 * The second column takes this many names from the front, so a row can name five people at most.
 */
const names = ['Ada', 'Kit', 'Noor', 'Sam', 'Lee'];

test.each([
  ['follows', 0, 0, 'Not followed by anyone you follow'],
  ['follows', 1, 1, 'Followed by Ada'],
  ['follows', 2, 2, 'Followed by Ada and Kit'],
  ['follows', 3, 3, 'Followed by Ada, Kit and Noor'],
  ['follows', 3, 4, 'Followed by Ada, Kit, Noor and 1 other you follow'],
  // The count can be older than the list.
  ['follows', 5, 2, 'Followed by Ada, Kit, Noor and 2 others you follow'],
  ['follows', 0, 7, ''],
  ['quest', 0, 0, 'None of your friends have started this quest'],
  ['quest', 1, 9, 'Ada has started this quest!'],
  ['quest', 4, 4, 'Ada, Kit, Noor and 1 other friend have started this quest!'],
  ['quest', 3, 10, 'Ada, Kit, Noor and 7 other friends have started this quest!'],
] as const)('%s: %d named of %d', (type, named, count, text) => {
  // With 5 names and a count of 2, the larger number wins: three are named and 2 are left over.
  expect(knownFollowersText(type, names.slice(0, named), count)).toBe(text);
});
