import { useEffect, useState, useTransition } from 'react';
import { Ref } from '@/core/ref';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppThemeBuilder } from './AppThemeScope';
import type { LiveThemeProps } from './liveThemeProps';

/**
 * Colors the views below it in a theme that changes under a finger. Every one has to be drawn for a
 * new color, so the last color is finished first, and the finger goes before both.
 */
export function LiveThemeBuilder({ themeRef, children }: LiveThemeProps) {
  const theme = useRefValue(themeRef);
  const [worn] = useState(() => new Ref(theme));
  const [isTurning, startTurning] = useTransition();
  useEffect(() => {
    if (!isTurning && worn.peek() !== theme) startTurning(() => worn.set(theme));
  }, [isTurning, theme, worn]);
  return <AppThemeBuilder themeRef={worn}>{children}</AppThemeBuilder>;
}
