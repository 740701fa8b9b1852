import { HttpError } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { getService, registerService } from '@/core/services';
import { siteAnswer } from '@/core/testing';
import { ModelService, QuestModel } from '@/models';
import { transport } from '@/platform/transport';
import { GridService } from '@/realtime/grid/service';
import { AccountService } from '../account/AccountService';
import { StickerService } from '../stickers/StickerService';
import { actOnQuest, type QuestAction } from './actOnQuest';
import { QuestService } from './QuestService';
import { groupQuests } from './questSections';

const HOUR = 3_600_000;
const media = { id: 1 };
const quest = (id: number, more: JsonMap = {}): JsonMap => ({
  id,
  title: `Quest ${id}`,
  status: 1,
  avatar: media,
  header: media,
  ...more,
});
const offered = { status: 2, is_new: true };
const earned = { has_activity: true, objectives: [{ status: 2, has_unclaimed_rewards: true }] };

type Answer = JsonMap | 'lost';
let asked: string[];

/** Answers each path with its next answer, and with its last one from then on. */
function answer(answers: Record<string, Answer[]>): void {
  asked = [];
  jest.mocked(transport).mockReset();
  jest.mocked(transport).mockImplementation(async ({ url }) => {
    const path = Object.keys(answers).find((it) => url.endsWith(it)) ?? '';
    asked.push(path);
    const [next, ...rest] = answers[path] ?? [];
    if (rest.length > 0) answers[path] = rest;
    if (next === 'lost' || !next) throw new HttpError('No connection');
    return siteAnswer(next);
  });
}

let service: QuestService;

beforeEach(() => {
  registerService(new ModelService());
  registerService(new AccountService());
  const grid = Object.create(GridService.prototype) as GridService;
  Object.assign(grid, {
    init() {},
    onBootstrap() {},
    onNotificationEvent() {},
    whenBootstrapped: async () => {},
  });
  registerService(grid);
  service = registerService(new QuestService());
});

test('quests stand in their sections, the earliest first', async () => {
  const long = Date.now() - 9 * HOUR;
  answer({
    '/mobile/quest': [
      {
        dailyQuests: [quest(1, { repeat_type: 'daily' })],
        quests: [
          quest(2, { repeat_type: 'daily' }),
          quest(3, { status: 0 }),
          quest(4, { completion_state: 2 }),
          quest(5, { completion_state: 2, has_activity: true, series: 'weekly-quest' }),
          quest(6, { started_on: Date.now(), ends_on: -62_135_596_800_000 }),
          quest(7, { started_on: long, ends_on: 0 }),
          quest(8, { ends_on: long }),
          quest(9, { status: 2 }),
          quest(10, offered),
          quest(11, { series: 'hello-world' }),
        ],
      },
    ],
  });
  await Promise.all([service.fetchQuests(), service.fetchQuests()]);
  expect(asked).toHaveLength(1);
  expect(service.dailyQuests.map(({ value }) => value.id)).toEqual([1]);
  const sections = groupQuests(service).map(({ type, quests }) => [
    type,
    ...quests.map(({ value }) => value.id),
  ]);
  expect(sections).toEqual([
    ['Intro Quests', 11],
    ['New Quests', 10],
    ['Weekly Quests', 5],
    ['Active Quests', 7, 6],
    ['Available Quests', 9],
    ['Expired Quests', 3, 8],
    ['Completed Quests', 4],
  ]);
});

test('an answer that is none empties no list', async () => {
  answer({ '/mobile/quest': [{ quests: [quest(1)] }, { success: false }, { quests: 'none' }] });
  await service.fetchQuests();
  // Both pages that wait for one read hear that it failed.
  const both = [service.fetchQuests(), service.fetchQuests()];
  for (const { status } of await Promise.allSettled(both)) expect(status).toBe('rejected');
  await expect(service.fetchQuests()).rejects.toThrow();
  expect(service.quests.value).toHaveLength(1);
  expect(service.isLoading.value).toBe(false);
});

test('a quest that is read before the live connection is there is no news', async () => {
  const waiting: (() => unknown)[] = [];
  const whenBootstrapped = async (task: () => unknown) => void waiting.push(task);
  Object.assign(getService(GridService), { whenBootstrapped });
  service.markQuestSeen(quest(1));
  service.newQuestIds.set(new Set([1, 2]));
  await Promise.allSettled(waiting.map((run) => run()));
  expect([...service.newQuestIds.peek()]).toEqual([2]);
});

const reward = { id: 1, type: 4, fallback_name: 'A hat', fallback_amount: 1 };

test.each<[string, QuestAction, JsonMap, Answer, JsonMap, unknown]>([
  [
    'a collected reward',
    'collect',
    earned,
    { quest: quest(1, { objectives: [] }), rewards: [reward] },
    {},
    [expect.objectContaining({ name: 'A hat', amount: 1 })],
  ],
  ['a reward without an answer', 'collect', earned, 'lost', { objectives: [] }, null],
  ['a reward that the site never heard of', 'collect', earned, 'lost', earned, 'failed'],
  ['a refused reward', 'collect', earned, { success: false }, earned, 'failed'],
  [
    'a reward that was asked for twice',
    'collect',
    earned,
    { success: false },
    { objectives: [] },
    null,
  ],
  ['a quest that is over', 'accept', offered, { success: false }, { status: 0 }, 'failed'],
  ['a quest taken on without an answer', 'accept', offered, 'lost', { status: 1 }, null],
  ['a quest that was not taken on', 'accept', offered, 'lost', offered, 'failed'],
])('%s', async (_name, action, before, reply, after, result) => {
  const held = QuestModel.register(quest(1, before));
  const path = action === 'accept' ? 'accept/1' : 'claim_all_rewards/1';
  answer({
    [path]: [reply],
    '/mobile/quest/1': [{ quest: quest(1, after) }],
    '/mobile/sticker': [{}],
    '/mobile/me': [{}],
  });
  const outcome = await actOnQuest(held, action).catch(() => 'failed');
  expect(outcome).toEqual(result);
  expect(asked.filter((it) => it === path)).toHaveLength(1);
  const { isOffered, hasUnclaimedRewards } = held.value;
  expect(action === 'accept' ? isOffered : hasUnclaimedRewards).toBe(after === before);
  // No answer has told of any.
  expect(StickerService.instance.knowsCharge.peek()).toBe(false);
});
