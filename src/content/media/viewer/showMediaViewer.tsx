import { Ref } from '@/core/ref';
import { buildFullscreenVideoRoute } from '@/pages/media';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';
import { OrientationService } from '@/services/device/OrientationService';
import { SystemNavigationService } from '@/services/shell/SystemNavigationService';
import { type Rect, screenRectOf } from '@/ui/layout/screenRectOf';
import { isScreenUpright, screenLeft } from '@/ui/layout/screenSize';
import type { AppZoomableController, ViewerPane } from '@/ui/media/AppZoomableController';
import { afterNextFrame } from '@/ui/motion/frames';
import type { AppVideoController } from '@/ui/video/AppVideoController';
import { MediaViewerPage } from './MediaViewerPage';

/** Lets a picture or video leave its place, and resolves as it turns back. */
export async function showMediaViewer(
  zoomable: AppZoomableController,
  pane?: ViewerPane,
): Promise<void> {
  const { media, isAway, isOpen } = zoomable;
  const from = new Ref(await placeOf(zoomable));
  const close = () => closeRoute(route);
  const route = buildFullscreenVideoRoute(
    () => <MediaViewerPage hasPane={!!pane} {...{ media, from, isAway, isOpen, close }} />,
    'flight',
  );
  await lent(media.video, () => {
    if (!pane) return turning(() => pushBuiltRoute(route));
    SystemNavigationService.instance.openSplitNavPane(pane.name, pane.render, { route });
    return route.popped;
  });
  void followPlace(zoomable, from);
}

/** Its place may have moved meanwhile, or be gone. */
async function followPlace(zoomable: AppZoomableController, from: Ref<Rect | null>) {
  const isBelow = zoomable.place.current !== null;
  let back = await placeOf(zoomable);
  if (!back && isBelow) {
    // A browser measures nothing of a page that it only begins to draw again.
    await afterNextFrame();
    back = await placeOf(zoomable);
  }
  if (back || !isBelow || !isScreenUpright()) from.set(back);
}

/** Shows a video across the screen for as long as the phone is held like that. */
export async function showVideoFullscreen(video: AppVideoController): Promise<void> {
  // This code may have come late: by now the phone may be upright again, or the feed covered.
  if (isScreenUpright() || !video.isActive.peek() || video.isFullscreen.peek()) return;
  const [from, isOpen] = [new Ref(null), new Ref(true)];
  const close = () => closeRoute(route);
  const route = buildFullscreenVideoRoute(
    () => <MediaViewerPage followsDevice media={{ video }} {...{ from, isOpen, close }} />,
    'noTransition',
  );
  await lent(video, () => turning(() => pushBuiltRoute(route)));
}

/** The page below lets the video run while it is shown elsewhere. */
async function lent(video: AppVideoController | undefined, show: () => Promise<unknown>) {
  if (video) {
    video.isFullscreen.set(true);
    video.handoverPending = true;
  }
  await show();
  video?.isFullscreen.set(false);
}

/** The screen may turn from before the page below lets go of it until the one above has closed. */
async function turning(show: () => Promise<unknown>) {
  const holder = OrientationService.instance.acquire();
  await show();
  OrientationService.instance.release(holder, { turnsBack: true });
}

/** While the phone is turned there is nothing to fly to: it will lay out the page below anew. */
async function placeOf({ place }: AppZoomableController): Promise<Rect | null> {
  const rect = isScreenUpright() ? await screenRectOf(place.current) : null;
  const edge = screenLeft();
  return rect && { ...rect, left: rect.left - edge, right: rect.right - edge };
}
