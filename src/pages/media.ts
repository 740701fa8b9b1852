import type { ReactNode } from 'react';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import type { CropRect } from '@/models/mediaItem';
import { defineRoute, type Transition } from '@/routes/defineRoute';
import { buildPageRoute, pushRoute } from '@/routes/pushRoute';
import type { TenorGif } from '@/services/gifs/TenorGif';

export interface CropperArgs {
  /** Gets what was chosen, in pixels of the picture, once the page is closed. */
  onCrop: (crop: CropRect) => void;
  image: Ref<MediaItem>;
  /** Width over height. */
  aspectRatio: number;
  /** In pixels of the picture. */
  minWidth?: number;
  minHeight?: number;
}
/** Lets people choose which part of a picture is shown. */
export const cropperRoute = defineRoute<CropperArgs>('cropper', {
  transition: 'fadeIn',
  closesOnEscape: true,
});
export const openCropperPage = (args: CropperArgs) => pushRoute(cropperRoute, args);

export interface FullscreenArgs {
  render: () => ReactNode;
}
/** Something that fills the whole screen: a picture to look at closely, a video. */
export const fullscreenRoute = defineRoute<FullscreenArgs>('fullscreen', { closesOnEscape: true });

export const buildFullscreenVideoRoute = (render: () => ReactNode, transition: Transition) =>
  buildPageRoute(fullscreenRoute, { render }, { transition });

export const gifSearchRoute = defineRoute<undefined, TenorGif>('tenor-gif');
/** Resolves with the GIF that was picked, or with nothing when the user left. */
export const openGifSearchPage = () => pushRoute(gifSearchRoute);
