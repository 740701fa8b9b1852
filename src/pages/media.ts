import type { ReactNode } from 'react';
import { defineRoute, type RouteOptions, type ToCome } from '@/routes/defineRoute';
import { buildPageRoute } from '@/routes/pushRoute';
import type { TenorGif } from '@/services/gifs/TenorGif';

export const cropperRoute = defineRoute<ToCome>('cropper', { transition: 'fadeIn' });

interface FullscreenArgs {
  render: () => ReactNode;
}
/** Something that fills the whole screen: a picture to look at closely, a video. */
export const fullscreenRoute = defineRoute<FullscreenArgs>('fullscreen');

interface FullscreenLook {
  /** A video or a picture that comes into view by itself. */
  fades?: boolean;
  instant?: boolean;
}
export function buildFullscreenVideoRoute(
  render: () => ReactNode,
  { fades = false, instant = true }: FullscreenLook = {},
) {
  const options: RouteOptions = {
    transition: fades ? 'fadeIn' : instant ? 'noTransition' : 'topLevel',
  };
  return buildPageRoute(fullscreenRoute, { render }, options);
}

/** Hands back the GIF that was picked. */
export const gifSearchRoute = defineRoute<undefined, TenorGif>('tenor-gif');
