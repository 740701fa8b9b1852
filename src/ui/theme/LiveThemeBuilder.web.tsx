import { startTransition, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { Color } from '@/core/color';
import { Ref } from '@/core/ref';
import { ThemeService } from '@/services/ThemeService';
import { AppThemeBuilder, AppThemeScope, useThemeScope } from './AppThemeScope';
import type { LiveThemeProps } from './liveThemeProps';
import { type AppPalette, buildPalette, type PaletteColor } from './palette';

/** A finger that rests for so long looks at what it has found. */
const REST_MS = 150;

/**
 * Colors the views below it in a theme that changes under a finger. They are drawn with CSS
 * variables, which follow it by themselves. Only once it rests are they drawn anew, for those colors
 * that are worked out from others.
 */
export function LiveThemeBuilder({ themeRef, children }: LiveThemeProps) {
  const [settled] = useState(() => new Ref(themeRef.peek()));
  useEffect(() => {
    let rest: ReturnType<typeof setTimeout> | undefined;
    const settle = () => startTransition(() => void settled.update(() => themeRef.peek()));
    const stop = themeRef.addListener(() => {
      clearTimeout(rest);
      rest = setTimeout(settle, REST_MS);
    });
    return () => {
      clearTimeout(rest);
      stop();
    };
  }, [themeRef, settled]);
  return (
    <AppThemeBuilder themeRef={settled}>
      <LiveColors themeRef={themeRef}>{children}</LiveColors>
    </AppThemeBuilder>
  );
}

function LiveColors({ themeRef, children }: LiveThemeProps) {
  const scope = useThemeScope();
  const box = useRef<HTMLDivElement>(null);
  const { brightness } = scope.palette;
  useLayoutEffect(() => {
    const follow = () => {
      const theme = themeRef.peek() ?? ThemeService.instance.theme.peek();
      for (const [name, color] of colorsOf(buildPalette(theme, brightness))) {
        box.current?.style.setProperty(`--${name}`, color);
      }
    };
    follow();
    return themeRef.addListener(follow);
  }, [themeRef, brightness]);
  const live = useMemo(() => ({ ...scope, palette: variablesFor(scope.palette) }), [scope]);
  return (
    <AppThemeScope value={live}>
      <div ref={box} style={{ display: 'contents' }}>
        {children}
      </div>
    </AppThemeScope>
  );
}

const colorsOf = ({ brightness, ...colors }: AppPalette) =>
  Object.entries(colors) as [PaletteColor, Color][];

const variablesFor = (palette: AppPalette): AppPalette => ({
  ...palette,
  ...Object.fromEntries(
    colorsOf(palette).map(([name, color]) => [name, `var(--${name},${color})`]),
  ),
});
