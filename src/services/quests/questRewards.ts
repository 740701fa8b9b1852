import type { Ref } from '@/core/ref';
import type { MediaItem, QuestModel, QuestObjectiveRewardModel } from '@/models';
import { QuestRewardType } from '@/models/quest';

/** Something that was received, as often as it was. */
export interface QuestRewardEntry {
  key: string;
  type: QuestRewardType;
  name: string;
  amount: number;
  imageUrl: string | null;
}

/** The rewards that were received, each thing once. */
export function receivedRewards(
  rewards: readonly Ref<QuestObjectiveRewardModel>[],
): QuestRewardEntry[] {
  const entries = new Map<string, QuestRewardEntry>();
  for (const entry of rewards.flatMap((reward) => entriesOf(reward.peek()))) {
    const known = entries.get(entry.key);
    if (known) known.amount += entry.amount;
    else entries.set(entry.key, entry);
  }
  return [...entries.values()];
}

function entriesOf(reward: QuestObjectiveRewardModel): QuestRewardEntry[] {
  const { id, type, fallbackName, fallbackAmount, fallbackMedia } = reward;
  const usual = {
    key: `unknown-${type}-${id}`,
    type,
    name: fallbackName,
    amount: fallbackAmount,
    imageUrl: fallbackMedia.peek()?.mediaserverUrl ?? null,
  };
  const [trophy, background] = [reward.trophy.peek(), reward.background.peek()];
  switch (type) {
    case QuestRewardType.sticker:
    case QuestRewardType.randomSticker:
      return reward.stickers.peek().map((given) => {
        const { sticker, amount } = given.peek();
        const { id, imgUrl, name } = sticker.peek();
        return { key: `sticker-${id}`, type, name: name ?? fallbackName, amount, imageUrl: imgUrl };
      });
    case QuestRewardType.siteTrophy:
      if (!trophy) return [usual];
      return [
        {
          key: `trophy-${trophy.id}`,
          type,
          name: trophy.title,
          amount: 1,
          imageUrl: trophy.imgThumbnail,
        },
      ];
    case QuestRewardType.background:
      if (!background) return [usual];
      return [
        {
          key: `background-${background.id}`,
          type,
          name: background.name ?? fallbackName,
          amount: 1,
          imageUrl: background.mediaItem.peek().mediaserverUrl,
        },
      ];
    case QuestRewardType.userCharge:
      return [{ ...usual, key: 'charge' }];
    case QuestRewardType.coin:
      return [{ ...usual, key: 'coin' }];
    default:
      return [usual];
  }
}

export interface PromisedReward extends QuestRewardEntry {
  isSecret: boolean;
}

/** The rewards that a quest promises, equal ones together. A tracked read. */
export function mergedRewards(quest: QuestModel): PromisedReward[] {
  const merged = new Map<string, PromisedReward>();
  for (const { value } of quest.rewards.value) {
    const { type, name, amount, isSecret } = value;
    const media: MediaItem | null = value.media.value;
    const key = [type, name, media?.id].join('-');
    const known = merged.get(key);
    if (known) known.amount += amount;
    else {
      const imageUrl = media?.mediaserverUrl ?? null;
      merged.set(key, { key, type, name, amount, isSecret, imageUrl });
    }
  }
  return [...merged.values()];
}
