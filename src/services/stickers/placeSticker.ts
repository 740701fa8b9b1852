import { trackStickerPlace } from '@/core/analytics';
import { apiRequest } from '@/core/api';
import { attempt } from '@/core/attempt';
import { PayloadError } from '@/core/failures';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import type { StickerModel, StickerPlacementModel } from '@/models';
import { StickerCountModel } from '@/models/stickerCount';
import { registerModel } from '@/models/store/modelService';
import type { RecordClass } from '@/models/store/storeModel';
import { StickerService } from './StickerService';
import type { Stickerable, StickerTargetController } from './StickerTargetController';

const logger = new AppLogger('StickerTarget');

/** Puts one of the user's stickers on a target, and takes in what the site says of it then. */
export async function placeSticker(
  target: StickerTargetController,
  placement: Ref<StickerPlacementModel>,
): Promise<void> {
  const service = StickerService.instance;
  const isSameSession = service.holdSession();
  const { typeName, id } = target.model.peek();
  const { sticker, positionX, positionY, rotation, isCharged } = placement.peek();
  const stickerId = sticker.peek().id;
  const data = {
    stickerId,
    positionY,
    positionX,
    rotation,
    resource: typeName,
    resourceId: id,
    isCharged,
  };
  let answer: JsonMap = {};
  await target.place(placement, () =>
    service.change(async () => {
      answer = await apiRequest('/web/stickers/place', { data });
      if (answer.success === false) throw new PayloadError('Something went wrong.');
    }),
  );
  trackStickerPlace(typeName, 'fullscreenFeed');
  if (!isSameSession()) return;
  service.takeSticker(stickerId);
  if (isCharged) {
    const { currentCharge, chargeCost } = service;
    service.updateCharge({ current: Math.max(currentCharge.peek() - chargeCost.peek(), 0) });
  }
  // The sticker lies there, whatever becomes of the rest.
  await attempt(logger, 'take in a target with its new sticker', () => {
    update(target.model, answer.resource);
    if (target.parent) update(target.parent.model, answer.parent);
  });
}

function update(model: Ref<Stickerable>, map: unknown): void {
  if (isMap(map)) registerModel(model.peek().constructor as RecordClass<Stickerable>, map);
}

/** Counts what no answer has counted. */
function countSticker(model: Stickerable, { id, imgUrl }: StickerModel): void {
  if (!('stickerCounts' in model)) return;
  model.stickerCounts.update((counts) => {
    const known = counts.find((count) => count.peek().stickerId === id);
    known?.update((count) => Object.assign(count, { count: count.count + 1 }));
    const first = { sticker_id: id, img_url: imgUrl, count: 1, charged_count: 0 };
    return known ? counts : [...counts, new Ref(StickerCountModel.fromJson(first))];
  });
}

/** Whether a sticker lies on its target, where no answer has told. The site is asked for everything. */
export async function wasStickerPlaced(
  target: StickerTargetController,
  placement: Ref<StickerPlacementModel>,
): Promise<boolean> {
  const { typeName, id } = target.model.peek();
  await Promise.all([target.reload(), StickerService.instance.fetchPlaceable(typeName, id)]);
  const isThere = target.holds(placement.peek());
  if (isThere) countSticker(target.model.peek(), placement.peek().sticker.peek());
  return isThere;
}
