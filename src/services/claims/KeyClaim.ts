import { apiPath, apiRequest, secretSegment } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { mayHaveWorked } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getIfType, getPayloadMap, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { untilAnswered } from '@/core/untilAnswered';
import { AvatarFrameModel } from '@/models/avatarFrame';
import { BackgroundModel } from '@/models/background';
import { holdUser } from '@/models/currentUser';
import type { ShopProduct } from '@/models/shopProduct';
import { StickerPackModel } from '@/models/stickerPack';
import { findMember } from '@/models/store/memberOf';
import { UserAvatarFrame, UserStickerPack } from '@/models/userPossessions';
import { isOwned, watchForProduct } from '../shop/watchForProduct';
import { StickerService } from '../stickers/StickerService';

const logger = new AppLogger('PromoKeys');

export enum KeyClaimStatus {
  unclaimed = 'unclaimed',
  claimed = 'claimed',
  cannotClaim = 'cannot-claim',
  invalidKey = 'invalid-key',
  failed = 'failed',
}

/**
 * The item that the user got, by the site's name for its kind; null where the site's answer got
 * lost.
 */
export interface ClaimedItem {
  typeName: string;
  map: JsonMap;
}

type ClaimItem = Ref<ShopProduct> | null;

const readText = (value: unknown) => getIfType(value, payloadTypes.text) ?? '';
const statusOf = (text: unknown) =>
  findMember(KeyClaimStatus, readText(text)) ?? KeyClaimStatus.failed;

/** A key or promo code, with the item that it gives. The site tells that before the code is claimed. */
export class KeyClaim {
  readonly isLoading = new Ref(true);
  readonly isClaiming = new Ref(false);
  readonly status = new Ref<KeyClaimStatus | null>(null);
  readonly item = new Ref<ClaimItem>(null);
  /** The result of the last claim, also for those who have left the page meanwhile. */
  outcome: Promise<ClaimedItem | null> = Promise.resolve(null);
  /** Asks whether the item has arrived; null where nobody can tell. */
  private findTaken: Promise<(() => Promise<unknown>) | null> = Promise.resolve(null);

  constructor(readonly key: string) {}

  async load(): Promise<void> {
    this.isLoading.set(true);
    try {
      this.status.set(this.read(await this.ask()));
      this.findTaken = watchFor(this.item.peek()).catch(() => null);
    } catch (error) {
      logger.severe('Error fetching promo code data.', error);
    } finally {
      this.isLoading.set(false);
    }
  }

  /** Resolves with what the user has got; with null where the key gave nothing. */
  claim(): Promise<ClaimedItem | null> {
    const isFree = !this.isClaiming.peek() && this.status.peek() === KeyClaimStatus.unclaimed;
    if (isFree) this.outcome = this.take();
    return isFree ? this.outcome : Promise.resolve(null);
  }

  private async take(): Promise<ClaimedItem | null> {
    this.isClaiming.set(true);
    try {
      const answer = await this.send();
      const status = statusOf(answer.claim_result);
      if (status !== KeyClaimStatus.claimed) {
        this.status.set(status);
        return null;
      }
      return { typeName: readText(answer.item_type), map: getPayloadMap(answer.item) };
    } catch (error) {
      showErrorGrowl(error);
      // A request that never arrived has left the key as it was.
      if (!mayHaveWorked(error)) this.status.set(KeyClaimStatus.failed);
      return null;
    } finally {
      this.isClaiming.set(false);
    }
  }

  private ask(): Promise<JsonMap> {
    const { key } = this;
    return apiRequest('/mobile/inventory-claim', {
      data: { _fields: { keyClaimStatus: key, keyItemType: key, keyItem: key } },
    });
  }

  /**
   * Sends the claim. If its answer gets lost, the key tells whether it worked: it was free a moment
   * ago.
   */
  private async send(): Promise<JsonMap> {
    const isSameUser = holdUser();
    const findTaken = await this.findTaken;
    try {
      const answer = await StickerService.instance.change(() =>
        apiRequest(apiPath`/web/inventory/claim/${secretSegment(this.key)}`, { data: {} }),
      );
      // A browser may have asked twice, and this is the second answer.
      const isRefused = statusOf(answer.claim_result) === KeyClaimStatus.cannotClaim;
      const isTaken = isRefused && findTaken && (await untilAnswered(findTaken, isSameUser));
      return isTaken ? { claim_result: KeyClaimStatus.claimed } : answer;
    } catch (error) {
      if (!mayHaveWorked(error)) throw error;
      const { keyClaimStatus } = await untilAnswered(() => this.ask(), isSameUser);
      if (statusOf(keyClaimStatus) === KeyClaimStatus.unclaimed) throw error;
      return { claim_result: keyClaimStatus };
    }
  }

  private read(payload: JsonMap): KeyClaimStatus {
    const claimResult = readText(payload.keyClaimStatus);
    const status = statusOf(claimResult);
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

async function watchFor(item: ClaimItem): Promise<(() => Promise<unknown>) | null> {
  if (!item) return null;
  const model = item.peek();
  // An item that the user has already can't tell whether the claim worked.
  const hadIt = !(model instanceof StickerPackModel) && (await isOwned(model));
  return hadIt ? null : watchForProduct(item);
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
