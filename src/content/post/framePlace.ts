/** The height of the bar over the top of every feed page. */
export const TOP_BAR = 56;

/**
 * Where a picture stands on its page: in the middle of what the bar above and the information below
 * leave free, and the less it fits in there, the nearer to the middle of the page.
 */
export function topInFrame(page: number, infoHeight: number, content: number): number {
  const free = page - (infoHeight + TOP_BAR);
  const middleOfFree = page / 2 + TOP_BAR / 2 - infoHeight / 2;
  const overlap = Math.min(Math.max((content - free) / (page - free), 0), 1);
  const middle = middleOfFree + (page / 2 - middleOfFree) * overlap;
  return middle - content / 2;
}
