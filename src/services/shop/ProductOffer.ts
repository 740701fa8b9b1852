import { ErrorController } from '@/core/errors';
import { Ref } from '@/core/ref';
import type { User } from '@/models';
import { chargeRewardSources } from '@/models/collectible';
import { ShopProductType } from '@/models/shop';
import type { ShopProductId } from '@/models/shopProduct';
import { loadBalances } from '../account/balances';
import { fetchFeatureToggles } from '../config/featureToggles';
import { appGifting } from '../config/options';
import { StickerService } from '../stickers/StickerService';
import { fetchProduct, type ProductDetails } from './fetchProduct';

/** A product with what it costs, and who it is bought for. */
export class ProductOffer {
  /** Null until it is known. */
  readonly details = new Ref<ProductDetails | null>(null);
  readonly giftRecipient = new Ref<Ref<User> | null>(null);
  readonly errors = new ErrorController(() => this.load());

  constructor(readonly id: ShopProductId) {}

  /** The user who gets it as a gift; null when people buy for themselves. */
  get recipient(): Ref<User> | null {
    return appGifting.value ? this.giftRecipient.value : null;
  }

  async load(): Promise<void> {
    try {
      const [details] = await Promise.all([
        fetchProduct(this.id),
        loadBalances(),
        fetchFeatureToggles([appGifting], { replace: false }),
      ]);
      this.details.set(details);
    } catch (error) {
      this.errors.setFromError(error);
      return;
    }
    // Loads the user's stickers ahead, since buying a pack needs them.
    const stickers = StickerService.instance;
    if (this.id.kind === ShopProductType.stickerPack && !stickers.hasLoadedOwned.peek()) {
      stickers.loadOwned().catch(() => {});
    }
  }
}

interface ObtainHint {
  text: string;
  canGet?: boolean;
  /** On whose content a charged sticker brings it. */
  creator?: Ref<User> | null;
}

/** How the signed-in user can come by a product. */
export function obtainHint({ sale, acquisitions }: ProductDetails, selfId?: number): ObtainHint {
  if (sale) {
    const { isProductOwned, pricesByCurrency } = sale.value;
    if (isProductOwned) return { text: 'You already own this' };
    return pricesByCurrency.size > 0
      ? { text: 'Get this item', canGet: true }
      : { text: 'This is not available for purchase' };
  }
  const [reward] = chargeRewardSources(acquisitions);
  if (!reward) return { text: 'This is currently unobtainable' };
  const creator = reward.ownerUser;
  return creator && creator.value.id === selfId
    ? {
        text: 'Other users will get this when they place a charged sticker on your content',
        creator,
      }
    : {
        text: "You can obtain this by placing a charged sticker on this creator's content",
        creator,
      };
}
