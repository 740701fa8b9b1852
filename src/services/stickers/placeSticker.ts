import { trackStickerPlace } from '@/core/analytics';
import { apiRequest } from '@/core/api';
import { attempt } from '@/core/attempt';
import { showErrorGrowl } from '@/core/errors';
import { PayloadError } from '@/core/failures';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { untilAnswered } from '@/core/untilAnswered';
import type { StickerModel, StickerPlacementModel } from '@/models';
import { holdUser } from '@/models/currentUser';
import { StickerCountModel } from '@/models/stickerCount';
import { registerModel } from '@/models/store/modelService';
import type { RecordClass } from '@/models/store/storeModel';
import { repeatsRequests } from '@/platform/repeatsRequests';
import { StickerService } from './StickerService';
import type { Stickerable, StickerTargetController } from './StickerTargetController';

const logger = new AppLogger('StickerTarget');

const TWICE = 'Your sticker may have been placed twice because the connection dropped.';

/** Puts one of the user's stickers on a target, and takes in what the site says of it then. */
export async function placeSticker(
  target: StickerTargetController,
  placement: Ref<StickerPlacementModel>,
): Promise<void> {
  const service = StickerService.instance;
  const isSameUser = holdUser();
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
  if (!isSameUser()) return;
  service.takeSticker(stickerId);
  if (isCharged) {
    const { currentCharge, chargeCost } = service;
    service.updateCharge({ current: Math.max(currentCharge.peek() - chargeCost.peek(), 0) });
  }
  // From here on the sticker is placed, so a failure is only logged.
  await attempt(logger, 'take in a target with its new sticker', () => {
    update(target.model, answer.resource);
    if (target.parent) update(target.parent.model, answer.parent);
  });
  if (repeatsRequests) {
    untilAnswered(() => lookForSticker(target, placement), isSameUser).catch(() => {});
  }
}

function update(model: Ref<Stickerable>, map: unknown): void {
  if (isMap(map)) registerModel(model.peek().constructor as RecordClass<Stickerable>, map);
}

/** Counts the new sticker here, since no answer of the site has done so. */
function countSticker(model: Stickerable, { id, imgUrl }: StickerModel): void {
  if (!('stickerCounts' in model)) return;
  model.stickerCounts.update((counts) => {
    const known = counts.find((count) => count.peek().stickerId === id);
    known?.update((count) => Object.assign(count, { count: count.count + 1 }));
    const first = { sticker_id: id, img_url: imgUrl, count: 1, charged_count: 0 };
    return known ? counts : [...counts, new Ref(StickerCountModel.fromJson(first))];
  });
}

/** Asks the site for all stickers there, whether this one is among them, and what the user has left. */
async function lookForSticker(
  target: StickerTargetController,
  placement: Ref<StickerPlacementModel>,
): Promise<boolean> {
  const { typeName, id } = target.model.peek();
  await Promise.all([target.reload(), StickerService.instance.fetchPlaceable(typeName, id)]);
  const count = target.countArrived(placement);
  if (count > 1) showErrorGrowl(null, { message: TWICE });
  return count > 0;
}

/** Whether a sticker lies on its target, where no answer has told. */
export async function wasStickerPlaced(
  target: StickerTargetController,
  placement: Ref<StickerPlacementModel>,
): Promise<boolean> {
  const isThere = await lookForSticker(target, placement);
  if (isThere) countSticker(target.model.peek(), placement.peek().sticker.peek());
  return isThere;
}
