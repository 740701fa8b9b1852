/** From -1 (left, top) to 1 (right, bottom); 0 is the middle. */
export interface BadgeAlignment {
  x: number;
  y: number;
}

export interface BadgePlace {
  left?: number;
  top?: number;
  right?: number;
  bottom?: number;
}

const share = 0.2;

export const badgeSizeIn = (width: number, minSize: number): number =>
  Math.max(minSize, share * width);

/**
 * Puts a badge astride the outline of a round child: half of it outside at an edge, and at a corner
 * where the circle passes at 45 degrees.
 */
export function placeBadge(
  { x, y }: BadgeAlignment,
  size: number,
  child: { width: number; height: number },
): BadgePlace {
  const isCorner = Math.abs(x) >= 1 && Math.abs(y) >= 1;
  const side = (child.width + child.height) / 2;
  const inset = isCorner ? (side / 2) * (Math.SQRT2 - 1) - Math.sqrt(2 * size ** 2) / 2 : -size / 2;
  return {
    ...along(x, inset, (child.width - size) / 2, 'left', 'right'),
    ...along(y, inset, (child.height - size) / 2, 'top', 'bottom'),
  };
}

function along(
  place: number,
  inset: number,
  middle: number,
  start: keyof BadgePlace,
  end: keyof BadgePlace,
): BadgePlace {
  if (place <= -1) return { [start]: inset };
  return place >= 1 ? { [end]: inset } : { [start]: middle };
}
