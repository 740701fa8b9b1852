/*
 * Checks when RewardsShow lets its rewards fly and when it closes, and how wide the flights
 * spread. watch plays a show on fake timers and returns the times relative to the first flight, so
 * the lead-in before it does not count.
 */
import { QuestRewardType } from '@/models/quest';
import type { QuestRewardEntry } from '@/services/quests/questRewards';
import { RewardsShow, spreadFor } from './RewardsShow';

const reward = (type: QuestRewardType, amount: number): QuestRewardEntry => ({
  key: `${type}`,
  type,
  name: '',
  amount,
  imageUrl: null,
});
const { sticker, coin, custom } = QuestRewardType;

/** When each thing flew, and when it was over, in milliseconds since the first flight. */
async function watch(rewards: QuestRewardEntry[], tapAfter = Number.POSITIVE_INFINITY) {
  jest.useFakeTimers();
  const flights: number[] = [];
  let closed: number | null = null;
  let now = 0;
  const show = new RewardsShow(rewards, {
    draw: () => flights.push(now),
    spread: 24,
    onTick: () => {},
    onClose: () => {
      closed = now;
    },
  });
  show.start();
  // Time moves in steps of 10, and each step is awaited so that the promises between two waits of
  // the show can go on. The limit of 20 seconds ends the loop for a show that was stopped and thus
  // never closes.
  for (; now < 20_000 && closed === null; now += 10) {
    if (flights.length > 0 && now - (flights[0] ?? 0) >= tapAfter) show.end();
    await jest.advanceTimersByTimeAsync(10);
  }
  const start = flights[0] ?? 0;
  return {
    flights: flights.map((at) => at - start),
    closed: closed === null ? null : closed - start,
  };
}

// The gap starts at 800 and shrinks by 150 after each flight, down to 200: 800, 650, 500, 350 and
// 200 add up to 2500 for the sixth.
test.each<[string, QuestRewardEntry[], number[]]>([
  ['three stickers one by one', [reward(sticker, 3)], [0, 800, 1450]],
  ['coins as one', [reward(coin, 250)], [0]],
  ['more and more quickly', [reward(custom, 6)], [0, 800, 1450, 1950, 2300, 2500]],
])('rewards fly: %s', async (_name, rewards, expected) => {
  const { flights, closed } = await watch(rewards);
  expect(flights).toHaveLength(expected.length);
  flights.forEach((at, index) => {
    expect(Math.abs(at - (expected[index] ?? 0))).toBeLessThanOrEqual(30);
  });
  // After the last flight come 2250 of waiting and 1000 for the curtain to go, so a single coin
  // closes at about 3250.
  expect(Math.abs((closed ?? 0) - ((expected.at(-1) ?? 0) + 2250 + 1000))).toBeLessThanOrEqual(50);
});

// The third flight would be due at 1450. Ending the show at 900 stops the whole sequence, onClose
// included, hence the null.
test('after a tap nothing more flies', async () => {
  expect(await watch([reward(sticker, 5)], 900)).toEqual({ flights: [0, 800], closed: null });
});

// A third of 360 is 120 and 0.7 of 800 is 560; the angle between them is about 12.1 degrees, and
// the cone is twice that.
test('everything lands in the middle third of the screen', () => {
  expect(spreadFor({ width: 360, height: 800 })).toBeCloseTo(24.2, 1);
});
