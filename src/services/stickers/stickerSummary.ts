import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import type { StickerCountModel } from '@/models/stickerCount';
import type { StickerTargetController } from './StickerTargetController';

export interface StickerTargetSummary {
  /** The most frequent first. */
  counts: readonly CountedSticker[];
  supporters: readonly Ref<User>[];
  total: number;
}

type CountedSticker = Pick<StickerCountModel, 'stickerId' | 'imgUrl' | 'count'>;

/** The stickers on a target and its parts, and the users who put charged ones there. A tracked read. */
export function stickerSummary(target: StickerTargetController): StickerTargetSummary {
  const counts = new Map<number, CountedSticker>();
  const supporters = new Set<Ref<User>>();
  for (const { model } of [target, ...target.parts.value]) {
    const held = model.value;
    if ('supporters' in held) for (const user of held.supporters.value) supporters.add(user);
    if (!('stickerCounts' in held)) continue;
    for (const { value } of held.stickerCounts.value) {
      const { stickerId, imgUrl, count } = value;
      const before = counts.get(stickerId)?.count ?? 0;
      counts.set(stickerId, { stickerId, imgUrl, count: before + count });
    }
  }
  const sorted = [...counts.values()].sort((a, b) => b.count - a.count);
  return {
    counts: sorted,
    supporters: [...supporters],
    total: sorted.reduce((sum, { count }) => sum + count, 0),
  };
}
