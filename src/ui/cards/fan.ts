import type { ScreenSize } from '@/ui/layout/screenSize';

const WIDEST_SPREAD = 120;
const EDGE = 64;

const clamp = (value: number, least: number, most: number) =>
  Math.min(Math.max(value, least), most);

/** The side of a card. */
export const fanCardSize = ({ width }: ScreenSize): number => clamp(width * 0.2, 64, 128);

/** How far a card is turned, in degrees: together they fill the width of the screen. */
export function fanAngle(index: number, count: number, { width, height }: ScreenSize): number {
  const above = height / 4;
  const half = Math.max(width - EDGE, 0) / 2;
  const spread = (2 * Math.asin(half / Math.hypot(above, half)) * 180) / Math.PI;
  const used = Math.min(spread, WIDEST_SPREAD);
  return count > 1 ? -used / 2 + (index * used) / (count - 1) : -used / 2;
}

/** How far a card flies from the middle: the outer ones further, so that they stand in a bow. */
export const fanDistance = (angle: number, { height }: ScreenSize): number =>
  Math.max(height * 0.15, (height * 0.25 * Math.abs(angle)) / 60);
