import { ErrorController } from '@/core/errors';
import { Ref } from '@/core/ref';
import { loadBalances } from '../account/balances';
import { fetchFeatureToggles } from '../config/featureToggles';
import { appGifting } from '../config/options';
import { loadGifts } from '../shop/gifts';
import { StickerService } from './StickerService';

/** Reads what is in the user's backpack. What is there already stays when that fails. */
export class BackpackLoader {
  readonly errors = new ErrorController(() => this.load());
  private readonly stickers = StickerService.instance;
  /** Gifts that came after the stickers would move them. */
  readonly hasTriedGifts = new Ref(this.stickers.hasLoadedOwned.peek());

  async load(): Promise<void> {
    const others = Promise.all([loadBalances(), this.loadGifts()]);
    // If these fail, that is told below, and the stickers are shown all the same.
    others.catch(() => {});
    try {
      await this.stickers.loadOwned();
      await others;
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.stickers.hasLoadedOwned.peek());
    }
  }

  private async loadGifts(): Promise<void> {
    try {
      await fetchFeatureToggles([appGifting], { replace: false });
      if (appGifting.value) await loadGifts();
    } finally {
      this.hasTriedGifts.set(true);
    }
  }
}
