import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { GradientBanner } from '@/ui/image/GradientBanner';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';

/** The wide picture of a game, or a glow in its colors. */
export function GameHeaderPicture({ game }: { game: Ref<Game> }) {
  const { backlight } = usePalette();
  const item = useReactive(() => game.value.headerMediaItem);
  return <GradientBanner item={item} color={backlight} hasBottomShade />;
}
