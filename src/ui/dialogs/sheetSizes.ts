/** Room above a sheet's surface for its handle. */
export const HANDLE_SPACE = 24;

/** The most that a sheet which fits its content may take of a screen. */
export function scrollableSheetLimit(height: number, topInset: number, fraction = 0.75): number {
  return Math.min(height * fraction + HANDLE_SPACE + 12, height - topInset);
}

export interface DraggableSheetSizes {
  initial: number;
  smallest: number;
  largest: number;
}

/** How much of the screen a sheet takes that can be dragged open, as fractions of its height. */
export function draggableSheetSizes(height: number, topInset: number): DraggableSheetSizes {
  const whole = (height - (topInset + HANDLE_SPACE + 16)) / height;
  const initial = 0.6 * whole;
  return { initial, smallest: initial - 0.025, largest: Math.min(Math.max(whole, initial), 1) };
}
