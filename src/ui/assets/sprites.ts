/*
 * Lists the numbered pictures of the charge orb, by season, and of the lightning effects. Each
 * list runs in the order of its file numbers, so an index of 0 stands for the file numbered 1. The
 * lists hold only pictures: timing, and the choice of a season, are up to the code that draws
 * them. Every path is written out in full because the bundler resolves `require` while building
 * and can't follow a path that is put together at run time.
 */
import type { AssetSource } from './assetSource';

/**
 * The pictures of one season. The two lists are independent and needn't be equally long, so each
 * has to be stepped through by its own length.
 */
interface OrbImages {
  empty: AssetSource;
  /** The orb itself. */
  bottom: AssetSource[];
  /** The layers that play around the orb. */
  top: AssetSource[];
}

/**
 * The keys of `chargeOrbImages`. Adding a season here makes the table below fail to compile until
 * it has pictures for it.
 */
export type OrbSeason = 'base' | 'october' | 'december';

/**
 * In `base` the top list has four pictures and the bottom list five; in `october` and `december`
 * both have five. An index that is wrapped at five for both lists would read `undefined` from the
 * top list of `base` at index 4, so wrap with the length of the list at hand, as in 4 % 4 = 0.
 */
export const chargeOrbImages: Record<OrbSeason, OrbImages> = {
  base: {
    empty: require('../../../assets/animation/charge_orb/base/empty.png'),
    bottom: [
      require('../../../assets/animation/charge_orb/base/bottom/1.png'),
      require('../../../assets/animation/charge_orb/base/bottom/2.png'),
      require('../../../assets/animation/charge_orb/base/bottom/3.png'),
      require('../../../assets/animation/charge_orb/base/bottom/4.png'),
      require('../../../assets/animation/charge_orb/base/bottom/5.png'),
    ],
    top: [
      require('../../../assets/animation/charge_orb/base/top/1.png'),
      require('../../../assets/animation/charge_orb/base/top/2.png'),
      require('../../../assets/animation/charge_orb/base/top/3.png'),
      require('../../../assets/animation/charge_orb/base/top/4.png'),
    ],
  },
  october: {
    empty: require('../../../assets/animation/charge_orb/october/empty.png'),
    bottom: [
      require('../../../assets/animation/charge_orb/october/bottom/1.png'),
      require('../../../assets/animation/charge_orb/october/bottom/2.png'),
      require('../../../assets/animation/charge_orb/october/bottom/3.png'),
      require('../../../assets/animation/charge_orb/october/bottom/4.png'),
      require('../../../assets/animation/charge_orb/october/bottom/5.png'),
    ],
    top: [
      require('../../../assets/animation/charge_orb/october/top/1.png'),
      require('../../../assets/animation/charge_orb/october/top/2.png'),
      require('../../../assets/animation/charge_orb/october/top/3.png'),
      require('../../../assets/animation/charge_orb/october/top/4.png'),
      require('../../../assets/animation/charge_orb/october/top/5.png'),
    ],
  },
  december: {
    empty: require('../../../assets/animation/charge_orb/december/empty.png'),
    bottom: [
      require('../../../assets/animation/charge_orb/december/bottom/1.png'),
      require('../../../assets/animation/charge_orb/december/bottom/2.png'),
      require('../../../assets/animation/charge_orb/december/bottom/3.png'),
      require('../../../assets/animation/charge_orb/december/bottom/4.png'),
      require('../../../assets/animation/charge_orb/december/bottom/5.png'),
    ],
    top: [
      require('../../../assets/animation/charge_orb/december/top/1.png'),
      require('../../../assets/animation/charge_orb/december/top/2.png'),
      require('../../../assets/animation/charge_orb/december/top/3.png'),
      require('../../../assets/animation/charge_orb/december/top/4.png'),
      require('../../../assets/animation/charge_orb/december/top/5.png'),
    ],
  },
};

/** Lightning: around a square, and along the lower left and upper right edge of a wide box. */
export const shockImages = {
  square: [
    require('../../../assets/animation/shock_sticker/1.png'),
    require('../../../assets/animation/shock_sticker/2.png'),
    require('../../../assets/animation/shock_sticker/3.png'),
    require('../../../assets/animation/shock_sticker/4.png'),
    require('../../../assets/animation/shock_sticker/5.png'),
  ],
  rectBottom: [
    require('../../../assets/animation/shock_rect/bottom_1.png'),
    require('../../../assets/animation/shock_rect/bottom_2.png'),
    require('../../../assets/animation/shock_rect/bottom_3.png'),
    require('../../../assets/animation/shock_rect/bottom_4.png'),
    require('../../../assets/animation/shock_rect/bottom_5.png'),
  ],
  rectTop: [
    require('../../../assets/animation/shock_rect/top_1.png'),
    require('../../../assets/animation/shock_rect/top_2.png'),
    require('../../../assets/animation/shock_rect/top_3.png'),
    require('../../../assets/animation/shock_rect/top_4.png'),
    require('../../../assets/animation/shock_rect/top_5.png'),
  ],
} satisfies Record<string, AssetSource[]>;
