/*
 * Views take their colors from `usePalette()` and their type from `AppText`; an
 * `AppThemeBuilder` shows what is below it in another theme or brightness, and a change recolors
 * views in place. A theme that changes under a finger goes into a `LiveThemeBuilder`: in browsers
 * the views below it are drawn with CSS variables, so that React draws nothing until the finger
 * rests. Colors can be reckoned with all the same, but `Animated` can't glide between them. A
 * page that begins with a picture stands in a `DarkHeaderFrame`, or says `useBarsOver`, so that
 * its bar and the system's can be read.
 */

import { createContext, type ReactNode, useContext, useRef } from 'react';
import type { Brightness } from '@/core/color';
import type { Ref } from '@/core/ref';
import { hasSameEntries } from '@/core/sameEntries';
import type { Theme } from '@/models/theme';
import { ThemeService } from '@/services/ThemeService';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { type AppPalette, buildPalette } from './palette';

interface ThemeScope {
  themeRef: Ref<Theme | null>;
  palette: AppPalette;
}

export const AppThemeScope = createContext<ThemeScope | null>(null);

/** The theme in force here and its colors; a view outside any scope is a mistake in the code. */
export function useThemeScope(): ThemeScope {
  const scope = useContext(AppThemeScope);
  if (!scope) throw new Error('No AppThemeBuilder above this view.');
  return scope;
}

/** The colors to draw with. */
export const usePalette = (): AppPalette => useThemeScope().palette;

interface AppThemeBuilderProps {
  /** The theme of a user or a game. Without one, or while it holds none, see below. */
  themeRef?: Ref<Theme | null> | null;
  /** Take the app's own theme, whatever page this stands on; else that page's theme goes on. */
  followAppTheme?: boolean;
  /** Forced, or the one that the user chose. */
  brightness?: Brightness;
  children: ReactNode;
}

/** Colors the views below it. They redraw in place when the theme or the brightness changes. */
export function AppThemeBuilder({
  themeRef,
  followAppTheme = false,
  brightness,
  children,
}: AppThemeBuilderProps) {
  const enclosing = useContext(AppThemeScope);
  const service = ThemeService.instance;
  const source = themeRef ?? (followAppTheme || !enclosing ? service.theme : enclosing.themeRef);
  const palette = useSameWhileEqual(
    useReactive(() =>
      buildPalette(source.value ?? service.theme.value, brightness ?? service.brightness.value),
    ),
  );
  const scope = useSameWhileEqual({ themeRef: source, palette });
  return <AppThemeScope value={scope}>{children}</AppThemeScope>;
}

/** For dialogs and sheets, which show the app's own theme whatever page opened them. */
export const AppThemed = ({ children }: { children: ReactNode }) => (
  <AppThemeBuilder followAppTheme>{children}</AppThemeBuilder>
);

/** Keeps the older of two records with the same entries, so that its readers aren't redrawn. */
function useSameWhileEqual<T extends object>(next: T): T {
  const last = useRef(next);
  if (!hasSameEntries(next, last.current)) last.current = next;
  return last.current;
}
