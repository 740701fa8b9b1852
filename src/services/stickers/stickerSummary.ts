import type { Ref } from '@/core/ref';
import { EmberlitPost, type User } from '@/models';
import type { StickerCountModel } from '@/models/stickerCount';
import type { Stickerable, StickerTargetController } from './StickerTargetController';

export interface StickerTargetSummary {
  /** The most frequent first. */
  counts: readonly CountedSticker[];
  supporters: readonly Ref<User>[];
  total: number;
}

type CountedSticker = Pick<StickerCountModel, 'stickerId' | 'imgUrl' | 'count'>;

/** A post counts the stickers on all of its pictures, also on those that were never swiped to. */
const withPictures = (held: Stickerable): Stickerable[] =>
  held instanceof EmberlitPost ? [held, ...held.media.value.map(({ value }) => value)] : [held];

/** The stickers on a target, and the users who put charged ones there. A tracked read. */
export function stickerSummary(target: StickerTargetController): StickerTargetSummary {
  const counts = new Map<number, CountedSticker>();
  const supporters = new Set<Ref<User>>();
  for (const held of withPictures(target.model.value)) {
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
