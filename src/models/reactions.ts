import { AppLogger } from '@/core/logger';
import { getIfType, getPayloadList, getPayloadMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { type Field, flag, int, text } from './store/fields';
import { isFilledMap, localRecord } from './store/localRecord';

const logger = new AppLogger('ReactionCount');

/** How many people gave one emoji to a comment or a chat message. Its id is the emoji's. */
export class ReactionCount extends localRecord('ReactionCount', {
  imgUrl: text,
  prefix: text,
  shortName: text,
  count: int,
  didReact: flag,
}) {}

export type ReactionCounts = Ref<Ref<ReactionCount>[]>;

export function parseReactionCounts(value: readonly unknown[] | null): ReactionCounts {
  const counts: Ref<ReactionCount>[] = [];
  for (const entry of value ?? []) {
    if (!isFilledMap(entry)) continue;
    try {
      counts.push(new Ref(ReactionCount.fromJson(entry)));
    } catch (error) {
      logger.severe('Skipped a reaction that does not parse.', error);
    }
  }
  return new Ref(counts);
}

export const reactionCounts: Field<ReactionCounts> = {
  accepts: Array.isArray,
  read: (value) => parseReactionCounts(value as unknown[]),
  empty: () => new Ref([]),
};

export interface EmojiDescription {
  id: number;
  imgUrl: string;
  prefix: string;
  shortName: string;
}

/** A live event about one emoji: who gave it, and who took it back. */
export interface ReactionCountDelta {
  emoji: EmojiDescription;
  addedBy: number[];
  removedBy: number[];
}

export function parseReactionCountDeltas(list: readonly unknown[]): ReactionCountDelta[] {
  const readText = (value: unknown) => getIfType(value, payloadTypes.text) ?? '';
  return list
    .map((entry) => getPayloadMap(entry))
    .map((delta) => ({
      emoji: {
        id: getIfType(delta.emoji_id, payloadTypes.int) ?? -1,
        imgUrl: readText(delta.emoji_img_url),
        prefix: readText(delta.emoji_prefix),
        shortName: readText(delta.emoji_short_name),
      },
      addedBy: getPayloadList(delta.delta_inc, payloadTypes.int),
      removedBy: getPayloadList(delta.delta_dec, payloadTypes.int),
    }))
    .filter(({ emoji }) => emoji.id > 0);
}
