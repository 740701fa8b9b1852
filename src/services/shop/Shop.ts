/*
 * Loads a shop's products and arranges them as shelves. `load` first settles whose shop it is,
 * counts the opening once, then fetches the sales together with the user's balances. Only the
 * newest load may write its result or its error, so calls may overlap. The result lands in `owner`
 * and `content`, which `readShelves` fills by matching the sale ids of each section with the sales
 * received.
 */
import { type ShopOpenLocation, trackEvent } from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import {
  InventoryShopProductSaleModel,
  InventoryShopSectionModel,
  StickerPackModel,
  User,
} from '@/models';
import { loadBalances } from '../account/balances';
import { fetchUser } from '../profiles/fetchUser';

const logger = new AppLogger('ContentShopScreen');

interface ShopOwner {
  location: ShopOpenLocation;
  user?: Ref<User>;
  userId?: number;
  username?: string;
}

export interface ShopShelf {
  id: number;
  title: string;
  description: string;
  sales: readonly Ref<InventoryShopProductSaleModel>[];
}

interface ShopContent {
  shelves: readonly ShopShelf[];
  /** The pack that the owner gives for a charged sticker on their content. */
  rewardPack: Ref<StickerPackModel> | null;
}

/** The products on sale in the site's own shop, or in a creator's. */
export class Shop {
  /** Null until it is known. */
  readonly content = new Ref<ShopContent | null>(null);
  readonly owner: Ref<Ref<User> | null>;
  readonly errors = new ErrorController(() => this.load());
  /**
   * The number of the newest load. If load 1 answers after load 2 has begun, 1 no longer equals 2,
   * and both its products and its error are dropped.
   */
  private loads = 0;
  private isTracked = false;

  constructor(private readonly named: ShopOwner) {
    this.owner = new Ref(named.user ?? null);
  }

  /** Loads the shop. If that fails, products already shown stay. */
  async load(): Promise<void> {
    const load = ++this.loads;
    try {
      const ownerId = await this.resolveShopOwnerId();
      this.trackShopOpen(ownerId);
      // If either request fails, the load as a whole fails, and sales that did arrive are not
      // applied.
      const [payload] = await Promise.all([fetchSales(ownerId), loadBalances()]);
      if (load === this.loads) this.applyShopSales(payload);
    } catch (error) {
      if (load === this.loads) this.errors.setUnlessLoaded(error, this.content.peek() !== null);
    }
  }

  private async resolveShopOwnerId(): Promise<number | null> {
    const { user, userId, username } = this.named;
    // A given user goes before `userId`. The test is for undefined, so an id of 0 still counts as
    // an id.
    const id = user?.peek().id ?? userId;
    if (id !== undefined || !username) return id ?? null;
    // Without an owner this would be the site's own shop.
    return (await fetchUser({ username })).peek().id;
  }

  private trackShopOpen(ownerId: number | null): void {
    if (this.isTracked) return;
    // Set before the event is sent, so that loading again doesn't count another opening. If
    // looking up the username fails, this isn't reached, and a later load counts it.
    this.isTracked = true;
    trackEvent('shop_open', { location: this.named.location, userId: ownerId });
  }

  private applyShopSales({ chargeRewardPack, sales, sections, shopOwner }: JsonMap): void {
    this.owner.set(User.registerNullable(shopOwner));
    this.content.set({
      shelves: readShelves(sales, sections),
      rewardPack: StickerPackModel.registerNullable(chargeRewardPack),
    });
  }
}

const fetchSales = (ownerId: number | null): Promise<JsonMap> =>
  apiRequest(
    ownerId === null
      ? '/web/inventory/shop/sales?include_unpurchasable=true'
      : apiPath`/web/inventory/shop/sales?include_unpurchasable=true&userId=${ownerId}`,
  );

/** The sections in their order, each with what it sells; those without anything are left out. */
function readShelves(sales: unknown, sections: unknown): ShopShelf[] {
  const received = InventoryShopProductSaleModel.registerList(
    getPayloadList(sales, payloadTypes.map),
  ).peek();
  // A sale without a registered product is left out and the others stay. One log entry covers the
  // whole list.
  const known = received.filter((sale) => sale.peek().product.peek());
  if (known.length < received.length) {
    logger.severe(
      'Encountered [InventoryShopProductSaleModel]s with an unhandled product model',
      new Error('Unhandled product model'),
    );
  }
  const byId = new Map(known.map((sale) => [sale.peek().id, sale]));
  // Sorting works on the new array that `map` made, so the registered list keeps its order. A
  // section with sale ids 5 and 9, where only 5 was received, shows just 5.
  return InventoryShopSectionModel.registerList(getPayloadList(sections, payloadTypes.map))
    .peek()
    .map((section) => section.peek())
    .sort((a, b) => a.sort - b.sort)
    .map(({ id, title, description, itemList }) => ({
      id,
      title,
      description,
      sales: (itemList.peek()?.saleIds ?? []).flatMap((saleId) => byId.get(saleId) ?? []),
    }))
    .filter((shelf) => shelf.sales.length > 0);
}
