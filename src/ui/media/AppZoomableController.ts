import { createRef } from 'react';
import { defineHook } from '@/core/hook';
import { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import type { AppPane } from '@/routes/AppRoute';
import type { AppVideoController } from '@/ui/video/AppVideoController';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** A picture or video that can fill the whole screen. */
export type ZoomableMedia =
  | { picture: Ref<MediaItem>; video?: undefined }
  | { video: AppVideoController; picture?: undefined };

/** A page part that takes the lower part of the screen, below the enlarged picture or video. */
export type ViewerPane = Pick<AppPane, 'name' | 'render'>;

/** Shows it over the whole screen, or above a pane; resolves when that is closed. */
export const openMediaViewer =
  defineHook<(zoomable: AppZoomableController, pane?: ViewerPane) => Promise<unknown>>(
    'openMediaViewer',
  );

/** How far two fingers spread, in parts of where they began, before a picture opens. */
export const OPEN_SCALE = 1.2;

/** A picture or video in its place on a page, which leaves that to fill the screen, and comes back. */
export class AppZoomableController {
  /** The view to fly from. When it is gone the picture fades instead. */
  readonly place = createRef<ViewElement>();
  readonly isOpen = new Ref(false);
  /** It is drawn on its way, or over the whole screen, and not in its place. */
  readonly isAway = new Ref(false);

  constructor(public media: ZoomableMedia) {}

  async open(pane?: ViewerPane): Promise<void> {
    if (this.isOpen.peek()) return;
    this.isOpen.set(true);
    try {
      await openMediaViewer(this, pane);
    } finally {
      this.isOpen.set(false);
    }
  }
}
