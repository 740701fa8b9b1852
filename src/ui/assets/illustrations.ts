/*
 * Pairs bundled pictures with the measurements that a view needs to reserve their space. The
 * entries are built by one small helper that fills in the scale, so that a caller reads source,
 * width, height and scale from a single object and needn't measure the file.
 */
import type { AssetSource } from './assetSource';

/**
 * A picture with the size that it is laid out at: `width` and `height` over `scale`. The files
 * themselves hold more pixels, enough for the sharpest screen.
 */
export interface Illustration {
  source: AssetSource;
  /**
   * Still undivided: whoever lays the picture out has to divide this and `height` by `scale`.
   */
  width: number;
  height: number;
  scale: number;
}

/**
 * The scale is stored, not applied. `noCommentsSmall` keeps 185 × 111 with a scale of 2 and is
 * laid out at 92.5 × 55.5, while an entry without a scale gets 1 and keeps its numbers.
 */
function illustration(source: AssetSource, width: number, height: number, scale = 1): Illustration {
  return { source, width, height, scale };
}

/**
 * `satisfies` checks each entry but keeps the keys, so a misspelt name fails to compile.
 */
export const illustrations = {
  noComments: illustration(require('../../../assets/ill/no-comments.png'), 150, 183),
  noCommentsSmall: illustration(require('../../../assets/ill/no-comments-small.png'), 185, 111, 2),
  endOfFeed: illustration(require('../../../assets/ill/end-of-feed.png'), 297, 120),
  extremeSadness: illustration(require('../../../assets/ill/extreme-sadness.png'), 166, 179),
  error: illustration(require('../../../assets/ill/error.png'), 229, 179),
  timeOut: illustration(require('../../../assets/ill/time-out.png'), 155, 184),
  highFive: illustration(require('../../../assets/ill/high-five.png'), 289, 127),
  pointyThing: illustration(require('../../../assets/ill/pointy-thing.png'), 193, 141),
  maintenance: illustration(require('../../../assets/ill/maintenance.png'), 194, 182),
  noChat: illustration(require('../../../assets/ill/no-chat.png'), 293, 182),
  mobileSurvey: illustration(require('../../../assets/ill/mobile-survey.png'), 168, 183),
  veskydexBrowse: illustration(require('../../../assets/ill/veskydex-browse.png'), 196, 156),
  backpackOpen: illustration(require('../../../assets/ill/backpack-open.svg'), 512, 512),
  backpackClosed: illustration(require('../../../assets/ill/backpack-closed.svg'), 512, 512),
  coins: illustration(require('../../../assets/ill/coins.png'), 500, 500),
  coinsSmall: illustration(require('../../../assets/ill/coins-small.png'), 64, 64),
  veskbux: illustration(require('../../../assets/ill/veskbux.png'), 435, 345),
  shopkeeper: illustration(require('../../../assets/ill/vance.png'), 1000, 250),
  mascotPuzzled: illustration(require('../../../assets/mascot/puzzled.png'), 150, 160),
  mascotRandomize: illustration(require('../../../assets/mascot/randomize.png'), 72, 32),
} as const satisfies Record<string, Illustration>;

/** The busy indicator, in a box 28 high. */
export const loadingMascot = {
  animated: illustration(require('../../../assets/loading/loading.gif'), 87.5, 28),
  stationary: illustration(require('../../../assets/loading/loading-stationary.gif'), 92, 28),
};
