import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { alsoCalled, int, readLate, text } from './store/fields';
import { record } from './store/record';

const logger = new AppLogger('StickerCountModel');

/** How often one sticker was placed on something. Belongs to that thing, not to the store. */
export class StickerCountModel extends record('StickerCountModel', {
  stickerId: alsoCalled(int, 'stickerId', 'id'),
  imgUrl: alsoCalled(text, 'img'),
  count: alsoCalled(int, 'num'),
  chargedCount: alsoCalled(int, 'cnum'),
}) {
  static override readId(): number {
    return 0;
  }

  /** Reads a list of maps. What comes before a broken one is kept. */
  static listFromJson(value: unknown): Ref<StickerCountModel>[] {
    const counts: Ref<StickerCountModel>[] = [];
    try {
      for (const entry of value as unknown[]) counts.push(countRef(entry));
    } catch (error) {
      logger.severe('Error constructing sticker counts.', error);
    }
    return counts;
  }

  /** Reads the JSON text that posts, comments and media carry. One broken entry leaves it empty. */
  static listFromJsonText(source: string | null): Ref<Ref<StickerCountModel>[]> {
    if (!source) return new Ref([]);
    try {
      return new Ref(Object.entries(JSON.parse(source)).map(compactCountRef));
    } catch (error) {
      logger.severe('Error parsing counts from data.', error);
      return new Ref([]);
    }
  }
}

function compactCountRef([id, entry]: [string, unknown]): Ref<StickerCountModel> {
  const { img, num, cnum } = isMap(entry) ? entry : {};
  if (!/^\d+$/.test(id) || img == null || num == null || cnum == null) {
    throw new TypeError('A sticker count is incomplete.');
  }
  return countRef({ sticker_id: Number(id), img, num, cnum });
}

function countRef(entry: unknown): Ref<StickerCountModel> {
  if (!isMap(entry)) throw new TypeError('A sticker count is no map.');
  return new Ref(StickerCountModel.fromJson(entry));
}

/** The field of a record that stickers are placed on. */
export const stickerCounts = readLate<Ref<Ref<StickerCountModel>[]>>({
  accepts: (value) => typeof value === 'string',
  read: (value) => StickerCountModel.listFromJsonText(value as string),
  empty: () => new Ref([]),
});
