import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import type { QuestService } from './QuestService';

enum QuestChunkType {
  intro = 'Intro Quests',
  newQuests = 'New Quests',
  weekly = 'Weekly Quests',
  active = 'Active Quests',
  available = 'Available Quests',
  completed = 'Completed Quests',
  expired = 'Expired Quests',
}

export interface QuestChunk {
  type: QuestChunkType;
  quests: Ref<QuestModel>[];
}

const { intro, newQuests, weekly, active, available, completed, expired } = QuestChunkType;

/** The order of the sections. Finished quests stay in the order in which the site lists them. */
const ranks: Record<QuestChunkType, number> = {
  [intro]: 1,
  [newQuests]: 2,
  [weekly]: 3,
  [active]: 4,
  [available]: 5,
  [completed]: 6,
  [expired]: 6,
};

const chunkTypesBySeries: Partial<Record<string, QuestChunkType>> = {
  'hello-world': intro,
  'weekly-quest': weekly,
};

function questChunkTypeOf(quest: QuestModel, newIds: ReadonlySet<number>): QuestChunkType {
  if (quest.isOffered) return newIds.has(quest.id) ? newQuests : available;
  // A quest with something left to collect stays in its section.
  if (quest.isComplete && !quest.hasActivity) return completed;
  if (quest.isExpired) return expired;
  return chunkTypesBySeries[quest.series] ?? active;
}

/** Earlier dates stand for none. */
const FIRST_START_MS = 172_800_000;

function compareQuestsInChunk(a: QuestModel, b: QuestModel): number {
  const [startA, startB] = [a.startedOn.getTime(), b.startedOn.getTime()];
  if (startA >= FIRST_START_MS && startB >= FIRST_START_MS) return startA - startB;
  if (a.endsOn && b.endsOn) return a.endsOn.getTime() - b.endsOn.getTime();
  return 0;
}

/** All but the daily quests, under the titles of their sections. A tracked read. */
export function groupQuests({
  quests,
  newAvailableQuestIds,
}: Pick<QuestService, 'quests' | 'newAvailableQuestIds'>): QuestChunk[] {
  const chunks = new Map<QuestChunkType, Ref<QuestModel>[]>();
  for (const quest of quests.value) {
    if (quest.value.isDaily) continue;
    const type = questChunkTypeOf(quest.value, newAvailableQuestIds.value);
    chunks.set(type, [...(chunks.get(type) ?? []), quest]);
  }
  return [...chunks]
    .map(([type, held]) => ({
      type,
      quests: held.sort((a, b) => compareQuestsInChunk(a.peek(), b.peek())),
    }))
    .sort((a, b) => ranks[a.type] - ranks[b.type]);
}
