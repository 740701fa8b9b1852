import { apiPath, apiRequest } from '@/core/api';
import { HttpError, mayHaveWorked } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { checkPayloadSuccess, getPayloadList, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { untilAnswered } from '@/core/untilAnswered';
import { type QuestModel, QuestObjectiveRewardModel } from '@/models';
import { holdUser } from '@/models/currentUser';
import { QuestRewardType } from '@/models/quest';
import { changeBalances, loadBalances } from '../account/balances';
import { StickerService } from '../stickers/StickerService';
import { QuestService } from './QuestService';
import { type QuestRewardEntry, receivedRewards } from './questRewards';

const logger = new AppLogger('QuestScreen');

export type QuestAction = 'accept' | 'collect';

const paths: Record<QuestAction, (id: number) => ReturnType<typeof apiPath>> = {
  accept: (id) => apiPath`/web/dash/quests/accept/${id}`,
  collect: (id) => apiPath`/web/dash/quests/claim_all_rewards/${id}`,
};

/**
 * Takes on a quest, or collects all that it has earned. Resolves with what that brought, or with
 * null where the site did as it was told but its answer got lost.
 */
export async function actOnQuest(
  quest: Ref<QuestModel>,
  action: QuestAction,
): Promise<QuestRewardEntry[] | null> {
  const { id } = quest.peek();
  const service = QuestService.instance;
  // Started before the rewards arrive, so that it knows the charge from before.
  const stickers = StickerService.instance;
  const isSameUser = holdUser();
  try {
    const payload = await service.change(() =>
      stickers.change(() => changeBalances(() => apiRequest(paths[action](id), { data: {} }))),
    );
    checkPayloadSuccess(payload);
    if (!isSameUser()) return [];
    service.markQuestSeen(payload.quest);
    readAnew(stickers, isSameUser);
    return takeInRewards(payload, stickers);
  } catch (error) {
    if (!isSameUser()) throw error;
    // Any failure can mean that the screen is out of date. Even a refusal can: a browser may have
    // asked twice, and this is the second answer.
    await untilAnswered(() => rereadQuest(id, isSameUser), isSameUser);
    const isRefused = error instanceof HttpError && !mayHaveWorked(error);
    if (isRefused || !isDone(quest.peek(), action)) throw error;
    readAnew(stickers, isSameUser);
    return null;
  }
}

/** Reads the user's balances and stickers anew. */
function readAnew(stickers: StickerService, isWanted: () => boolean): void {
  untilAnswered(loadBalances, isWanted).catch(() => {});
  if (stickers.hasLoadedOwned.peek()) stickers.loadOwned().catch(() => {});
}

const isDone = (quest: QuestModel, action: QuestAction): boolean =>
  action === 'accept' ? !quest.isOffered && !quest.isExpired : !quest.hasUnclaimedRewards;

async function rereadQuest(id: number, isSameUser: () => boolean): Promise<void> {
  const service = QuestService.instance;
  const payload = await service.read(() =>
    apiRequest(apiPath`/mobile/quest/${id}`, { data: { _fields: { quest: true } } }),
  );
  if (isSameUser()) service.markQuestSeen(payload.quest);
}

function takeInRewards({ rewards }: JsonMap, stickers: StickerService): QuestRewardEntry[] {
  try {
    const list = getPayloadList(rewards, payloadTypes.map);
    const received = receivedRewards(QuestObjectiveRewardModel.registerList(list).peek());
    const charge = received.find(({ type }) => type === QuestRewardType.userCharge)?.amount ?? 0;
    const { currentCharge, knowsCharge, maxCharge } = stickers;
    if (charge > 0 && knowsCharge.peek())
      stickers.updateCharge({ current: Math.min(currentCharge.peek() + charge, maxCharge.peek()) });
    return received;
  } catch (error) {
    // The user has the rewards, even if they can't be shown.
    logger.severe('Something went wrong while parsing quest rewards', error);
    return [];
  }
}
