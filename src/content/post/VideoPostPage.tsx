/*
 * Draws a post's video in its place on the page, with the poster standing in for as long as the
 * page has no video controller. The page scope supplies the post, the controller and whether this
 * is the active item, and each is read reactively. A tap goes to the controller, whose state in
 * turn decides about the pause mark and the name of the tap.
 */
import { StyleSheet } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { mediaFrameSize } from '@/ui/image/mediaFrameSize';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import type { AppVideoController } from '@/ui/video/AppVideoController';
import { AppVideoPlayer } from '@/ui/video/AppVideoPlayer';
import { useFeedRoom } from '../feed/feedRoom';
import { SilentNotice } from '../media/video/SilentNotice';
import { StickerTargetArea } from '../sticker/placing/StickerTargetArea';
import { MediaItemFrame } from './MediaItemFrame';
import { PlacedPicture, PostItemFrame } from './PostItemFrame';
import { PostMediaGestures } from './PostMediaGestures';
import { playableVideoOf } from './postBody';
import { usePostPage } from './postPageScope';

/** The share of a video that may be cut off to make it fill the page. */
const tolerance = { x: 0.1, y: 0.1 };

export function VideoPostPage() {
  const page = usePostPage();
  const { post } = page;
  const room = useFeedRoom();
  // Only the active item may keep the screen awake, rotate, or go to fullscreen in landscape.
  // Other pages can be mounted at the same time and must not do so.
  const isActive = useReactive(() => page.isActiveItem);
  const video = useReactive(() => playableVideoOf(post.value));
  // Can be null while the page is shown. Then the poster is drawn, a tap does nothing, and neither
  // the pause mark nor the silent notice is mounted.
  const controller = useRefValue(page.video);
  // Changes only how the tap is named; the tap itself calls toggle() in both cases.
  const isSilenced = useReactive(() => !!page.video.value?.isPlayingSilenced);
  // A post with a text takes its stickers there, and not on the video.
  const hasText = useReactive(() => post.value.leadContent !== '');
  // Has to stay below the hooks, as React needs the same hooks in the same order on every render,
  // with or without a playable video.
  if (!video) return null;
  const { aspectRatio, poster, posterItem } = video;
  // One size serves the frame and both backdrops, so the picture keeps its place when the player
  // takes over from the poster.
  const size = mediaFrameSize({ aspectRatio, maxHeight: room.height, tolerance }, room);
  return (
    <PostItemFrame>
      <PostMediaGestures
        name={isSilenced ? 'Turn on the sound' : 'Play or pause'}
        onTap={() => controller?.toggle()}
      >
        <PlacedPicture {...size}>
          {controller ? (
            <MediaItemFrame isShown media={{ video: controller }}>
              <MediaItemBackdrop mediaItem={posterItem} style={size}>
                <AppVideoPlayer
                  controller={controller}
                  aspectRatio={aspectRatio}
                  keepScreenAwake={isActive}
                  allowRotation={isActive}
                  fullscreenOnLandscape={isActive}
                />
              </MediaItemBackdrop>
            </MediaItemFrame>
          ) : (
            <MediaItemBackdrop mediaItem={posterItem} style={size}>
              <AppImage url={poster} fit="contain" />
            </MediaItemBackdrop>
          )}
          {controller && <PausedLayer controller={controller} />}
          {!hasText && (
            <StickerTargetArea target={page.stickers.rootTarget} style={StyleSheet.absoluteFill} />
          )}
        </PlacedPicture>
        {controller && <SilentNotice controller={controller} />}
      </PostMediaGestures>
    </PostItemFrame>
  );
}

/** Shown over a paused video, but not while it loads or is being scrubbed. */
function PausedLayer({ controller }: { controller: AppVideoController }) {
  const page = usePostPage();
  // All conditions must hold together. A video at rest on the active, visible page is marked; once
  // the reader drags through it, isScrubbing makes it busy and the mark goes. A failed video gets
  // no play icon either, though it isn't playing.
  const isPaused = useReactive(() => {
    const { isPlaying, isLoading, isScrubbing, hasFailed } = controller;
    const isBusy = isPlaying.value || isLoading.value || isScrubbing.value;
    // A video that only rests because something lies over the feed isn't marked as paused.
    const isLookedAt = page.isActiveItem && page.isVisible.value;
    return isLookedAt && !isBusy && !hasFailed.value;
  });
  if (!isPaused) return null;
  return (
    <FadeInSwitch style={styles.paused}>
      <AppIcon name="play" size={64} color="#ffffff" />
    </FadeInSwitch>
  );
}

const styles = StyleSheet.create({
  paused: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
    pointerEvents: 'none',
  },
});
