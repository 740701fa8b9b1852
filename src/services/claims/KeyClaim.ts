import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getIfType, getPayloadMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { AvatarFrameModel } from '@/models/avatarFrame';
import { BackgroundModel } from '@/models/background';
import type { ShopProduct } from '@/models/shopProduct';
import { StickerPackModel } from '@/models/stickerPack';
import { findMember } from '@/models/store/memberOf';
import { UserAvatarFrame, UserStickerPack } from '@/models/userPossessions';

const logger = new AppLogger('PromoKeys');

export enum KeyClaimStatus {
  unclaimed = 'unclaimed',
  claimed = 'claimed',
  cannotClaim = 'cannot-claim',
  invalidKey = 'invalid-key',
  failed = 'failed',
}

type ClaimItem = Ref<ShopProduct> | null;

const readText = (value: unknown) => getIfType(value, payloadTypes.text) ?? '';

/** What a key or promo code gives, as the site tells before it is claimed. */
export class KeyClaim {
  readonly isLoading = new Ref(false);
  readonly status = new Ref<KeyClaimStatus | null>(null);
  readonly item = new Ref<ClaimItem>(null);

  constructor(readonly key: string) {}

  async load(): Promise<void> {
    this.isLoading.set(true);
    try {
      const { key } = this;
      const payload = await apiRequest('/mobile/inventory-claim', {
        data: { _fields: { keyClaimStatus: key, keyItemType: key, keyItem: key } },
      });
      this.status.set(this.read(payload));
    } catch (error) {
      logger.severe('Error fetching promo code data.', error);
    } finally {
      this.isLoading.set(false);
    }
  }

  private read(payload: JsonMap): KeyClaimStatus {
    const claimResult = readText(payload.keyClaimStatus);
    const status = findMember(KeyClaimStatus, claimResult) ?? KeyClaimStatus.failed;
    if (status !== KeyClaimStatus.unclaimed) return status;

    const itemType = readText(payload.keyItemType);
    const map = getPayloadMap(payload.keyItem);
    const register = claimables[itemType];
    if (register) {
      this.item.set(register(map));
      return status;
    }
    const hasItem = map.id != null;
    logger.severe(
      'No model found when fetching claimable product',
      new Error('No product model found'),
      { claim_result: claimResult, item_type: itemType, has_item: hasItem },
    );
    return hasItem ? status : KeyClaimStatus.invalidKey;
  }
}

/** The product in what the site says is claimed, by its name for that. */
const claimables: Partial<Record<string, (map: JsonMap) => ClaimItem>> = {
  User_StickerPack: (map) =>
    (UserStickerPack.registerNullable(map)?.peek()?.stickerPack as ClaimItem) ?? null,
  Sticker_Pack: (map) => StickerPackModel.registerNullable(map) as ClaimItem,
  User_AvatarFrame: (map) =>
    (UserAvatarFrame.registerNullable(map)?.peek()?.avatarFrame as ClaimItem) ?? null,
  Avatar_Frame: (map) => AvatarFrameModel.registerNullable(map) as ClaimItem,
  Background: (map) => BackgroundModel.registerNullable(map) as ClaimItem,
};
