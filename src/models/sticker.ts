import { isMap } from '@/core/jsonTypes';
import type { Ref } from '@/core/ref';
import {
  type Field,
  flag,
  int,
  intOrNull,
  one,
  oneOrNull,
  real,
  text,
  textOrNull,
} from './store/fields';
import { isFilledMap, localRecord, readUntilBad } from './store/localRecord';
import { record } from './store/record';

export class StickerModel extends record(
  { kind: 'StickerModel', typeName: 'Sticker' },
  {
    /** The higher, the rarer. */
    rarity: int,
    imgUrl: text,
    isEvent: flag,
    isSecret: flag,
    name: textOrNull,
    artist: oneOrNull('User'),
    ownerUser: oneOrNull('User'),
    /** How far the signed-in user has mastered it, in percent; null where there is no mastering. */
    mastery: intOrNull,
  },
) {}

interface StickerPlacementTarget {
  hostUserId: number | null;
}

const placementTarget: Field<StickerPlacementTarget> = {
  accepts: () => true,
  read: (value) => ({ hostUserId: readUserId(isMap(value) ? value.host_user_id : null) }),
  empty: () => ({ hostUserId: null }),
};

function readUserId(value: unknown): number | null {
  if (Number.isInteger(value)) return value as number;
  return typeof value === 'string' && /^-?\d+$/.test(value) ? Number(value) : null;
}

/** A sticker on a piece of content. */
export class StickerPlacementModel extends record(
  { kind: 'StickerPlacementModel', typeName: 'Sticker_Placement' },
  {
    positionX: real,
    positionY: real,
    rotation: real,
    sticker: one('StickerModel'),
    targetData: placementTarget,
    /** A charged sticker also supports the one who made the content. */
    isCharged: flag,
  },
) {}

/** Some stickers of one kind among the rewards of a quest. */
export class StickerRewardModel extends localRecord('StickerRewardModel', {
  sticker: one('StickerModel'),
  amount: int,
}) {
  static listFromJson(value: readonly unknown[]): Ref<StickerRewardModel>[] {
    return readUntilBad(value.filter(isFilledMap), (map) => StickerRewardModel.fromJson(map));
  }
}
