import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { mayHaveWorked, PayloadError } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getPayloadList, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Collectible, StickerModel } from '@/models';
import { holdUser } from '@/models/currentUser';
import { allStickers, stickersWon } from './placeableStickers';
import { StickerService } from './StickerService';

const logger = new AppLogger('AppStickerPack');

const FAILED = 'Something went wrong opening this pack. Try again later.';

/** Why a pack can't be opened any more. */
const REASONS: Partial<Record<string, string>> = {
  'already-opened': "You've already opened this pack.",
  'pack-expired': 'This pack has already expired.',
  'pack-inactive': 'This pack is inactive and cannot be opened.',
};

/** Opens one of the user's packs. Null when that failed, which the user was told. */
export async function openPack(packId: number): Promise<Ref<StickerModel>[] | null> {
  const isSameUser = holdUser();
  try {
    const won = await sendOpening(packId, isSameUser);
    if (!isSameUser()) return null;
    for (const sticker of won) Collectible.markUnlocked(sticker.peek());
    return won;
  } catch (error) {
    if (error instanceof PayloadError) {
      logger.warning('Encountered error while opening pack.', { message: error.message });
    } else logger.severe('Error while opening pack.', error);
    const message = error instanceof PayloadError ? error.message : FAILED;
    if (isSameUser()) showErrorGrowl(error, { message });
    return null;
  }
}

async function sendOpening(
  packId: number,
  isSameUser: () => boolean,
): Promise<Ref<StickerModel>[]> {
  const service = StickerService.instance;
  const before = { packs: service.userPacks.peek(), stickers: service.stickers.peek() };
  try {
    return await service.change(async () => {
      const payload = await apiRequest(apiPath`/web/stickers/open-pack/${packId}`, { data: {} });
      return isSameUser() ? takeIn(packId, payload) : [];
    });
  } catch (error) {
    // A browser that asked twice hears that the pack has been opened, and not what was in it.
    const isOpened = error instanceof PayloadError && error.message === REASONS['already-opened'];
    if (!(isOpened || mayHaveWorked(error)) || !isSameUser()) throw error;
    await service.loadOwned().catch(() => {
      throw error;
    });
    const isThere = service.userPacks.peek().some((pack) => pack.peek().id === packId);
    const won = stickersWon(allStickers(before.stickers), allStickers(service.stickers.peek()));
    // Only with the packs and stickers from before can one tell what came out of the pack.
    const isKnown = before.packs.some((pack) => pack.peek().id === packId);
    if (isThere) throw error;
    if (!isKnown || won.length === 0) throw new PayloadError(REASONS['already-opened']);
    return won;
  }
}

function takeIn(packId: number, { success, reason, stickers }: JsonMap): Ref<StickerModel>[] {
  const service = StickerService.instance;
  if (success === false) {
    const text = REASONS[String(reason)];
    if (text) service.removePack(packId);
    throw new PayloadError(text ?? FAILED);
  }
  service.removePack(packId);
  const won = StickerModel.registerList(getPayloadList(stickers, payloadTypes.map)).peek();
  if (won.length === 0) throw new Error('Got no stickers returned when opening pack.');
  service.addOpenedStickers(won);
  return [...won];
}
