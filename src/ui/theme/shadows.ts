/** Shadows that fall above their box, for bars that stand at the bottom of a page. */
export const elevation4Shadows =
  '0 -2px 4px -1px rgba(0,0,0,0.2), 0 -4px 5px 0 rgba(0,0,0,0.14), 0 -1px 10px 0 rgba(0,0,0,0.12)';

/** Shadows that fall below, for things that float over other content. */
export const floatingShadows = '0 5px 5px -3px rgba(0,0,0,0.2), 0 8px 10px 1px rgba(0,0,0,0.14)';
export const pressedFloatingShadows =
  '0 3px 1px -2px rgba(0,0,0,0.2), 0 2px 2px 0 rgba(0,0,0,0.14)';

/** For a card on the page. */
export const cardShadows = '0 2px 4px -1px rgba(0,0,0,0.2), 0 4px 5px 0 rgba(0,0,0,0.14)';

/** For boxes just above the page, such as the bubbles of a conversation. */
export const lowShadows =
  '0 2px 1px -1px rgba(0,0,0,0.2), 0 1px 1px 0 rgba(0,0,0,0.14), 0 1px 3px 0 rgba(0,0,0,0.12)';
