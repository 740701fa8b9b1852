import { flag, int, oneOrNull, text, timeOrNull } from './store/fields';
import { record } from './store/record';

export class StickerPackModel extends record(
  { kind: 'StickerPackModel', typeName: 'Sticker_Pack' },
  {
    name: text,
    /** How many stickers come out of it. */
    payoutStickerNum: int,
    costCoins: int,
    startsOn: timeOrNull,
    endsOn: timeOrNull,
    isActive: flag,
    mediaItem: oneOrNull('MediaItem'),
  },
) {}
