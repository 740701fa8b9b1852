/*
 * Works out a button's padding, which shrinks as the text scale grows. Only the kind `solid` has
 * vertical padding: 8 up to scale 1, 4 at 1.5, none from 2 on.
 */
import type { ViewStyle } from 'react-native';
import type { AppButtonVariant } from './buttonColors';

export type AppButtonPadding = 'normal' | 'outline' | 'solid';

/** Room inside a button at text scales 1, 2 and 3: large texts need the width themselves. */
const horizontal = { outline: [16, 8, 4], solid: [8, 4, 4] } as const;

export function buttonPadding(
  kind: AppButtonPadding = 'normal',
  variant: AppButtonVariant | undefined,
  textScale: number,
): ViewStyle {
  // `normal` takes the wider row for either variant and the narrower one for bare text.
  const scales = horizontal[kind === 'normal' ? (variant ? 'outline' : 'solid') : kind];
  return {
    paddingHorizontal: atScale(scales, textScale),
    paddingVertical: kind === 'solid' ? Math.max(0, 8 * (2 - Math.max(textScale, 1))) : 0,
  };
}

/**
 * Linear between the three values: 16, 8, 4 at scale 1.5 gives 16 + (8 - 16) * 0.5 = 12. Beyond 3
 * the last value stays.
 */
function atScale([one, two, three]: readonly [number, number, number], scale: number): number {
  if (scale <= 1) return one;
  if (scale <= 2) return one + (two - one) * (scale - 1);
  return two + (three - two) * Math.min(scale - 2, 1);
}
