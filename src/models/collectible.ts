import type { Ref } from '@/core/ref';
import type { StickerPackModel } from './stickerPack';
import { presentRef } from './store/asRefOf';
import {
  flag,
  int,
  intOrNull,
  many,
  named,
  oneOrNull,
  plainField,
  required,
  text,
} from './store/fields';
import { memberOrNull } from './store/memberOf';
import { findRef } from './store/modelService';
import type { StoreModel } from './store/storeModel';
import { textIdRecord } from './store/textIdRecord';
import type { User } from './user';

/** The kinds of items that are collected, by the names that the site has for them. */
export enum CollectibleType {
  avatarFrame = 'Avatar_Frame',
  background = 'Background',
  sticker = 'Sticker',
}

export const collectibleTypeLabels: Record<CollectibleType, string> = {
  [CollectibleType.avatarFrame]: 'Avatar frame',
  [CollectibleType.background]: 'Background',
  [CollectibleType.sticker]: 'Sticker',
};

export enum AcquisitionMethod {
  packOpen = 'pack-open',
  shopPurchase = 'shop-purchase',
  chargeReward = 'charge-reward',
}

const flagOrNull = plainField<boolean | null>((value) => typeof value === 'boolean', null);

/** A way to come by an item. */
export class AcquisitionModel extends textIdRecord(
  { kind: 'AcquisitionModel', typeName: 'Acquisition' },
  {
    method: required(memberOrNull(AcquisitionMethod)),
    stickerPackId: intOrNull,
    stickerPackIsPremium: flagOrNull,
    stickerPackIsChargeReward: flagOrNull,
    ownerUserId: intOrNull,
    ownerUser: oneOrNull('User'),
    saleId: intOrNull,
    sale: oneOrNull('InventoryShopProductSaleModel'),
  },
) {
  /** The pack that the item comes out of, when enough is told about it. */
  get sourcePackId(): number | null {
    const isToldAbout =
      this.stickerPackIsPremium !== null && this.stickerPackIsChargeReward !== null;
    return isToldAbout ? this.stickerPackId : null;
  }
}

/** An item to collect, as one user sees it. Its text id is the item's own type and id. */
export class Collectible extends textIdRecord('Collectible', {
  inventoryCollectionId: text,
  type: required(memberOrNull(CollectibleType)),
  name: text,
  rarity: int,
  imageUrl: text,
  description: text,
  artistUser: oneOrNull('User'),
  isSecret: flag,
  isUnlocked: flag,
  stickerMastery: intOrNull,
  acquisitions: named('acquisition', many('AcquisitionModel')),
}) {
  /** Someone has come by the item; whoever shows its collectible learns of it. */
  static markUnlocked(item: StoreModel): void {
    findRef(Collectible, `${item.typeName}:${item.id}`)?.updateWithChange((collectible) => {
      const wasLocked = !collectible.isUnlocked;
      collectible.isUnlocked = true;
      return [collectible, wasLocked];
    });
  }
}

export interface PackOpenSource {
  packId: number;
}

/** The sticker packs that an item can come out of. */
export function packOpenSources(acquisitions: readonly Ref<AcquisitionModel>[]): PackOpenSource[] {
  return acquisitions.flatMap(({ value: { method, sourcePackId } }) =>
    method === AcquisitionMethod.packOpen && sourcePackId !== null
      ? [{ packId: sourcePackId }]
      : [],
  );
}

export interface ChargeRewardSource {
  packId: number;
  ownerUser: Ref<User> | null;
}

/** The packs with the item that creators give for a charged sticker on their content. */
export function chargeRewardSources(
  acquisitions: readonly Ref<AcquisitionModel>[],
): ChargeRewardSource[] {
  return acquisitions.flatMap(({ value: { method, sourcePackId, ownerUserId, ownerUser } }) =>
    method === AcquisitionMethod.chargeReward && sourcePackId !== null && ownerUserId !== null
      ? [{ packId: sourcePackId, ownerUser: presentRef(ownerUser) }]
      : [],
  );
}

/** A sticker pack that an item can come out of, once it is loaded. */
export interface PackSlot {
  isLoading: boolean;
  pack: Ref<StickerPackModel> | null;
}

/** The packs that an item can come out of, as far as they are known or on their way. */
export function packEntriesForSources(
  { acquisitions }: Collectible,
  packs: ReadonlyMap<number, Ref<PackSlot>>,
): Ref<PackSlot>[] {
  return packOpenSources(acquisitions.value)
    .map(({ packId }) => packs.get(packId))
    .filter((entry) => entry !== undefined)
    .filter(({ value: { isLoading, pack } }) => isLoading || pack !== null);
}
