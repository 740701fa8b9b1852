import { AppIcon } from '@/ui/icons/AppIcon';
import type { ToastStack } from '@/ui/toast/ToastStack';

export const heartPink = '#f11a5c';
const SIZE = 45;
/** Turns its way from straight up towards the middle of the page, away from the buttons. */
const LEAN = -22.5;

/** The heart that flies up where something was liked. */
export const throwHeart = (stack: ToastStack, onGone?: () => void): void =>
  stack.show(<AppIcon name="heart-filled" size={SIZE} color={heartPink} />, {
    boxSize: SIZE,
    baseAngle: LEAN,
    onRemoved: onGone,
  });
