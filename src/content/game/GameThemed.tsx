import type { ReactNode } from 'react';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';

/** Shows what belongs to a game in the theme that its makers chose. */
export function GameThemed({ game, children }: { game: Ref<Game>; children: ReactNode }) {
  const theme = useReactive(() => game.value.theme);
  return <AppThemeBuilder themeRef={theme}>{children}</AppThemeBuilder>;
}
