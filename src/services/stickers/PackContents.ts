import { apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import { checkPayloadSuccess, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { StickerModel } from '@/models';

/** Brings the stickers that a pack can give to a view; null until they are there. */
export class PackContents {
  readonly stickers = new Ref<readonly Ref<StickerModel>[] | null>(null);
  readonly errors = new ErrorController(() => this.load());

  constructor(private readonly packId: number) {}

  async load(): Promise<void> {
    try {
      const payload = await apiRequest('/mobile/sticker', {
        data: { _fields: { packContents: { packId: this.packId } } },
      });
      checkPayloadSuccess(payload);
      const stickers = getPayloadList(payload.packContents, payloadTypes.map);
      this.stickers.set(StickerModel.registerList(stickers).peek());
    } catch (error) {
      this.errors.setFromError(error);
    }
  }
}
