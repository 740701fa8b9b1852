import { type ComponentType, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { watchRef } from '@/core/reactions';
import type { AppRoute } from '@/routes/AppRoute';
import { AccountService } from '@/services/account/AccountService';
import { KeepAwakeService } from '@/services/device/KeepAwakeService';
import { OrientationService } from '@/services/device/OrientationService';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useIsInFront } from '@/ui/visibility/useIsInFront';
import { AppVideoController } from './AppVideoController';
import { FullscreenOnLandscape } from './FullscreenOnLandscape';
import { type VideoControlsProps, VideoSurface } from './VideoSurface';

interface AppVideoPlayerProps {
  /** Width over height. */
  aspectRatio: number;
  /** The video to show. Without one the player plays `url` by itself. */
  controller?: AppVideoController | null;
  url?: string;
  poster?: string | null;
  /** The poster moves by itself, which costs as much below the video as without it. */
  hasAnimatedPoster?: boolean;
  muted?: boolean;
  /** Starts by itself if the user's settings allow that; with `forceAutoplay` always. */
  autoplay?: boolean;
  forceAutoplay?: boolean;
  /** The controls over the video; without them the player shows none at all. */
  Controls?: ComponentType<VideoControlsProps>;
  /** It fills the screen, in place of the view that the video belongs to. */
  isFullscreen?: boolean;
  fullscreenOnLandscape?: boolean;
  /** For as long as it plays: a phone that is put down with a paused video goes dark. */
  keepScreenAwake?: boolean;
  allowRotation?: boolean;
  /** The page that has to be on top, when it isn't the one around the player. */
  trackedPage?: AppRoute;
  style?: StyleProp<ViewStyle>;
}

/** Shows a video, and pauses it for as long as nobody can see it. */
export function AppVideoPlayer(props: AppVideoPlayerProps) {
  const { aspectRatio, Controls, fullscreenOnLandscape, keepScreenAwake, style } = props;
  const { isFullscreen = false } = props;
  const controller = useController(props);
  const isInFront = useIsInFront(props.trackedPage);
  useActivity(controller, isInFront, isFullscreen);
  const isAway = useAway(controller, isFullscreen);
  const isPlaying = useReactive(() => !!keepScreenAwake && !!controller?.isPlaying.value);
  useHeld(KeepAwakeService.instance, isInFront && isPlaying);
  useHeld(OrientationService.instance, isInFront && !!props.allowRotation);
  const showsVideo = isInFront && !isAway;
  const isCovered = useHasMoved(controller, showsVideo && !!props.hasAnimatedPoster);
  const poster = controller ? controller.posterUrl : props.poster;
  return (
    <View style={[styles.box, { aspectRatio: controller?.aspectRatio ?? aspectRatio }, style]}>
      {poster && !isCovered && (
        <AppImage url={poster} fit="contain" style={StyleSheet.absoluteFill} />
      )}
      {controller && showsVideo && <VideoSurface controller={controller} Controls={Controls} />}
      {controller && fullscreenOnLandscape && <FullscreenOnLandscape controller={controller} />}
    </View>
  );
}

/**
 * The controller to show: the given one, or one made here, which ends with the last view that shows
 * it.
 */
function useController(props: AppVideoPlayerProps): AppVideoController | null {
  const { controller: given = null, url } = props;
  const [shown, setShown] = useState(given);
  const latest = useRef(props);
  latest.current = props;

  useLayoutEffect(() => {
    const controller = given ?? makeController(url, latest.current);
    controller.handoverPending = false;
    const listener = controller.addListener();
    setShown(controller);
    return () => listener.dispose();
  }, [given, url]);
  return given ?? shown;
}

function makeController(url: string | undefined, props: AppVideoPlayerProps): AppVideoController {
  if (!url) throw new Error('A video player needs a controller or a url.');
  const { aspectRatio, autoplay = false, forceAutoplay = false, muted, poster } = props;
  const shouldAutoplay = forceAutoplay || AccountService.instance.autoplayVideos.peek();
  const controller = new AppVideoController(url, aspectRatio, {
    autoplay: autoplay && shouldAutoplay,
    muted,
    poster,
  });
  if (shouldAutoplay) void controller.play();
  return controller;
}

/** Out of sight the video pauses, unless another view is taking it over; back in sight it goes on. */
function useActivity(
  controller: AppVideoController | null,
  isInFront: boolean,
  isFullscreen: boolean,
): void {
  const resumes = useRef(false);
  useEffect(() => {
    if (!controller) return;
    if (isInFront) {
      controller.isActive.set(true);
      // It may have been left meanwhile: a busy page hears late of a swipe.
      if (resumes.current) void controller.play({ onlyIfPaused: true });
      resumes.current = false;
    } else if (!controller.handoverPending && (isFullscreen || !controller.isFullscreen.peek())) {
      controller.isActive.set(false);
      if (!controller.isPlayingOrPending) return;
      controller.pause({ keepForResume: true });
      resumes.current = true;
    }
  }, [controller, isInFront, isFullscreen]);
}

/** Whether the full screen draws the video: a picture that moves can only be in one place. */
function useAway(controller: AppVideoController | null, isFullscreen: boolean): boolean {
  useLayoutEffect(() => {
    if (!isFullscreen || !controller) return;
    controller.isAway.set(true);
    return () => controller.isAway.set(false);
  }, [controller, isFullscreen]);
  return useReactive(() => !isFullscreen && !!controller?.isAway.value);
}

/** Whether the video has moved on since it is shown: before that it may have no picture yet. */
function useHasMoved(controller: AppVideoController | null, isShown: boolean): boolean {
  const [hasMoved, setMoved] = useState(false);
  useEffect(() => {
    if (!controller || !isShown) return;
    const reaction = watchRef(controller.position, () => setMoved(true));
    return () => {
      reaction.dispose();
      setMoved(false);
    };
  }, [controller, isShown]);
  return hasMoved;
}

interface HoldingService<Holder> {
  acquire(): Holder;
  release(holder: Holder): void;
}

function useHeld<Holder>(service: HoldingService<Holder>, isHeld: boolean): void {
  useEffect(() => {
    if (!isHeld) return;
    const holder = service.acquire();
    return () => service.release(holder);
  }, [service, isHeld]);
}

const styles = StyleSheet.create({ box: { width: '100%', overflow: 'hidden' } });
