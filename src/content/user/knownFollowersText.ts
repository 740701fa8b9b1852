import { countOf } from '@/ui/format/counts';

/** The thing that the known users did: follow something, join a community, or start a quest. */
export type KnownFollowersType = 'follows' | 'members' | 'quest';

const wordings: Record<
  KnownFollowersType,
  { nobody: string; some: (who: string) => string; others: (count: number) => string }
> = {
  follows: {
    nobody: 'Not followed by anyone you follow',
    some: (who) => `Followed by ${who}`,
    others: (count) => `${countOf(count, 'other')} you follow`,
  },
  members: {
    nobody: 'Nobody you follow is a member',
    some: (who) => `Joined by ${who}`,
    others: (count) => `${countOf(count, 'other')} you follow`,
  },
  quest: {
    nobody: 'None of your friends have started this quest',
    some: (who) => `${who} have started this quest!`,
    others: (count) => countOf(count, 'other friend'),
  },
};

/** Names up to three of them and counts the rest; `count` is how many there are in all. */
export function knownFollowersText(
  type: KnownFollowersType,
  names: readonly string[],
  count: number,
): string {
  const { nobody, some, others } = wordings[type];
  const total = Math.max(count, names.length);
  const [first, second] = names;
  if (total <= 0) return nobody;
  if (first === undefined) return '';
  if (second === undefined) {
    return type === 'quest' ? `${first} has started this quest!` : some(first);
  }
  if (names.length === 2) return some(`${first} and ${second}`);
  const third = names[2];
  if (total === 3) return some(`${first}, ${second} and ${third}`);
  return some(`${first}, ${second}, ${third} and ${others(total - 3)}`);
}
