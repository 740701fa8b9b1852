import type { ReactNode } from 'react';
import { defineRoute, type RouteOptions } from './defineRoute';
import { buildPageRoute, pushRoute } from './pushRoute';

interface CropperArgs {
  image: unknown;
  settings: unknown;
  aspectRatio: number;
  onCrop: (result: unknown) => void;
}
export const cropperRoute = defineRoute<CropperArgs>('cropper', { transition: 'fadeIn' });
export const openCropperPage = (args: CropperArgs) => pushRoute(cropperRoute, args);

interface FullscreenArgs {
  render: () => ReactNode;
}
/** Something that fills the whole screen: a picture to look at closely, a film. */
export const fullscreenRoute = defineRoute<FullscreenArgs>('fullscreen');

interface FullscreenLook {
  /** A film or a picture that comes into view by itself. */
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

export const gifSearchRoute = defineRoute<undefined, unknown>('tenor-gif');
export const openGifSearchPage = () => pushRoute(gifSearchRoute);
