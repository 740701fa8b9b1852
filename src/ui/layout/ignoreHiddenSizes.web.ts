import { UIManager } from 'react-native';

type Measure = (view: Element, tell: (...layout: number[]) => void) => void;

/**
 * Browsers say that what isn't displayed, such as a covered page, measures 0. No `onLayout` hears of
 * that, or lists would lose their rows, and their place with them.
 */
export function ignoreHiddenSizes(): void {
  // Safari can't say so before version 17.4.
  Element.prototype.checkVisibility ??= function () {
    return this.getClientRects().length > 0;
  };
  const measure = UIManager.measure as unknown as Measure;
  const measureShown: Measure = (view, tell) =>
    measure(view, (...layout) => view.checkVisibility() && tell(...layout));
  Object.assign(UIManager, { measure: measureShown });
}
