export interface MediaFrameShape {
  /** Width over height. */
  aspectRatio: number;
  maxWidth?: number;
  maxHeight?: number;
  /** How much may be cut off so that the frame fills its space, as fractions of it. */
  tolerance?: { x: number; y: number };
}

interface Size {
  width: number;
  height: number;
}

/** A gap this small is closed in any case. */
const SLACK = 2;

/** The largest frame of a shape that fits; with a tolerance it may grow, which crops its content. */
export function mediaFrameSize(
  { aspectRatio, maxWidth, maxHeight, tolerance }: MediaFrameShape,
  available: Size,
): Size {
  const width = Math.min(available.width, maxWidth ?? available.width);
  const height = maxHeight ?? available.height;
  const natural = Math.min(width, maxHeight === undefined ? width : maxHeight * aspectRatio);
  const size = { width: natural, height: natural / aspectRatio };
  if (!tolerance) return size;

  const gap = { x: width - size.width, y: height - size.height };
  const closesX = gap.x < width * tolerance.x + SLACK;
  const closesY = gap.y < height * tolerance.y + SLACK;
  if (closesX && !(closesY && gap.y > gap.x)) {
    return { width, height: width / aspectRatio };
  }
  return closesY ? { width: height * aspectRatio, height } : size;
}
