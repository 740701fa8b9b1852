import type { Color } from '@/core/color';
import { type GameTrophy, type SiteTrophy, TrophyType } from '@/models/trophy';
import type { AssetSource } from '@/ui/assets/assetSource';
import { trophyImages } from '@/ui/assets/badges';

export type Trophy = GameTrophy | SiteTrophy;

interface Difficulty {
  label: string;
  image: 'bronze' | 'silver' | 'gold' | 'platinum' | null;
  frame: Color;
  text: Color;
}

const difficulties: Record<number, Difficulty> = {
  1: { label: 'Bronze', image: 'bronze', frame: '#925f2c', text: '#ffffff' },
  2: { label: 'Silver', image: 'silver', frame: '#7e8386', text: '#ffffff' },
  3: { label: 'Gold', image: 'gold', frame: '#bda250', text: '#ffffff' },
  4: { label: 'Platinum', image: 'platinum', frame: '#cdd0d2', text: '#000000' },
};
const unknown: Difficulty = { label: 'Unknown', image: null, frame: '#000000', text: '#ffffff' };

/** Games' trophies are told from those of the site by their frame, which is always black. */
export function trophyLook(trophy: Trophy | null): Pick<Difficulty, 'label' | 'frame' | 'text'> {
  const difficulty = (trophy && difficulties[trophy.difficulty]) ?? unknown;
  if (trophy?.type !== TrophyType.game) return difficulty;
  return { label: difficulty.label, frame: unknown.frame, text: unknown.text };
}

/** The metal that a trophy is made of, whoever gives it. */
export const trophyMetal = (trophy: Trophy | null): Color =>
  difficulties[trophy?.difficulty ?? 0]?.frame ?? '#7e8386';

/** Its own picture, or the one of its difficulty; a secret shows itself to who may know it. */
export function trophyPicture(
  trophy: Trophy | null,
): { url: string } | { asset: AssetSource } | null {
  if (!trophy) return null;
  const isHidden = trophy.secret && !trophy.isAchieved && !trophy.hasPerms;
  if (trophy.hasThumbnail && !isHidden) return { url: trophy.imgThumbnail };
  const image = difficulties[trophy.difficulty]?.image;
  if (!image) return null;
  return { asset: trophyImages[isHidden ? (`${image}-secret` as const) : image] };
}
