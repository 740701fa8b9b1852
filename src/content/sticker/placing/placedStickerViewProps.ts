import type { StickerPlacementModel } from '@/models';

export interface PlacedStickerViewProps {
  placement: StickerPlacementModel;
  /** In milliseconds; null for one that lies there from the first. */
  popsInAfter: number | null;
}

export const POP_MS = 500;
export const POP_DROP = 15;
/** From the middle of a sticker to its edge, as every client lays them. */
export const HALF = 28.5;

/** How far a sticker leans, in degrees: up to 45 to either side. */
export const leanOf = (rotation: number): number => rotation * 90 - 45;
