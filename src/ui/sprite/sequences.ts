import { chargeOrbImages, type OrbSeason, shockImages } from '@/ui/assets/sprites';
import type { SpriteSequence } from './SpritePlayer';

export const shockSequences = {
  square: { frames: shockImages.square, fps: 6 },
  rectBottom: { frames: shockImages.rectBottom, fps: 6 },
  rectTop: { frames: shockImages.rectTop, fps: 6 },
} satisfies Record<string, SpriteSequence>;

const seasons: Partial<Record<number, OrbSeason>> = { 9: 'october', 11: 'december' };

/** Orbs dress up for Halloween and for the holidays. */
function chargeOrbArt(month = new Date().getMonth()) {
  const season = seasons[month] ?? 'base';
  const images = chargeOrbImages[season];
  return {
    empty: images.empty,
    bottom: { frames: images.bottom, fps: 3 },
    top: { frames: images.top, fps: 6, pauseSlots: season === 'december' ? 0 : 2 },
  };
}

/** Read once, so that all orbs look alike. */
export const chargeOrb = chargeOrbArt();
