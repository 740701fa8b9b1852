import { apiRequest } from '@/core/api';
import { ErrorController, showErrorGrowl } from '@/core/errors';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { InventoryShopGiftModel } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { AccountService, type PendingGift } from '../account/AccountService';
import { fetchFeatureToggles } from '../config/featureToggles';
import { appGifting } from '../config/options';
import { StickerService } from './StickerService';

/** Reads what is in the user's backpack. What is there already stays when that fails. */
export class BackpackLoader {
  readonly errors = new ErrorController(() => this.load());
  private readonly stickers = StickerService.instance;

  async load(): Promise<void> {
    try {
      await fetchFeatureToggles([appGifting], { replace: false });
      await Promise.all([
        this.stickers.loadOwned(),
        this.loadBalances(),
        appGifting.value && this.loadGifts(),
      ]);
    } catch (error) {
      if (this.stickers.hasLoadedOwned.peek()) showErrorGrowl(error);
      else this.errors.setFromError(error);
    }
  }

  private async loadBalances(): Promise<void> {
    const isSameSession = this.stickers.holdSession();
    const { coinBalance, buxBalance } = await apiRequest('/mobile/me', {
      data: { _fields: { coinBalance: true, buxBalance: true } },
    });
    if (!isSameSession()) return;
    const account = AccountService.instance;
    account.setCounter('coins', getIfType(coinBalance, payloadTypes.int));
    account.setCounter('veskbux', getIfType(buxBalance, payloadTypes.int));
  }

  private async loadGifts(): Promise<void> {
    const isSameSession = this.stickers.holdSession();
    const { gifts } = await apiRequest('/web/inventory/gift/received');
    if (!isSameSession()) return;
    const received = InventoryShopGiftModel.registerList(getPayloadList(gifts, payloadTypes.map));
    AccountService.instance.pendingGifts.set(
      received.peek().flatMap((gift): PendingGift[] => {
        const product = presentRef(gift.peek().product);
        return product ? [{ gift, product }] : [];
      }),
    );
  }
}
