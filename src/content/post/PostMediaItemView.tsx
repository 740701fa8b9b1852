/*
 * Shows one picture of a post at a size worked out from its crop and the room on the page. The
 * size is computed first and then used twice, for placing the picture and for its backdrop.
 * Inside, an animated item with a clip becomes a video, and anything else a plain image. The page
 * scope tells which picture is in view.
 */
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { mediaFrameSize } from '@/ui/image/mediaFrameSize';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppVideoPlayer } from '@/ui/video/AppVideoPlayer';
import { useFeedRoom } from '../feed/feedRoom';
import { StickerTargetArea } from '../sticker/placing/StickerTargetArea';
import { MediaItemFrame } from './MediaItemFrame';
import { PlacedPicture } from './PostItemFrame';
import { usePostPage } from './postPageScope';

interface PostMediaItemViewProps {
  item: Ref<MediaItem>;
  /** Its place among the post's pictures. */
  index: number;
}

/** One picture of a post in its own shape, and never larger than it is. */
export function PostMediaItemView({ item, index }: PostMediaItemViewProps) {
  const room = useFeedRoom();
  const held = useRefValue(item);
  const { mediaPage, stickers } = usePostPage();
  // This goes by the picture's index alone. `Loop` asks in addition whether the post is the active
  // one.
  const isShown = useReactive(() => mediaPage.value === index);
  // The width of the crop is the upper limit: from 100 to 500 that is 400. If `right` isn't beyond
  // `left`, as in a rect of zeros, no limit is given rather than a width of 0.
  const { left, right } = held.cropRect;
  const size = mediaFrameSize(
    {
      aspectRatio: held.cropAspectRatio,
      maxWidth: right > left ? right - left : undefined,
      maxHeight: room.height,
    },
    room,
  );
  // MP4 is preferred, WebM the second choice. `||` also passes over an empty address, and an
  // animated item with neither clip is drawn as an image.
  const clip = held.isAnimated ? held.mediaserverUrlMp4 || held.mediaserverUrlWebm : null;
  return (
    <PlacedPicture {...size}>
      <StickerTargetArea target={stickers.rootTarget.partFor(item)}>
        <MediaItemFrame media={{ picture: item }} isShown={isShown}>
          <MediaItemBackdrop
            mediaItem={item}
            radius={size.width >= room.width ? 'none' : 'md'}
            style={size}
          >
            {clip ? (
              <Loop item={held} clip={clip} index={index} />
            ) : (
              <AppImage url={held.pictureUrl} alt={`Picture ${index + 1}`} fit="contain" />
            )}
          </MediaItemBackdrop>
        </MediaItemFrame>
      </StickerTargetArea>
    </PlacedPicture>
  );
}

interface LoopProps {
  item: MediaItem;
  clip: string;
  index: number;
}

/** An animated picture moves while it is looked at. As a video it needs a fraction of the data. */
function Loop({ item, clip, index }: LoopProps) {
  const page = usePostPage();
  const isLookedAt = useReactive(() => page.isActiveItem && page.mediaPage.value === index);
  const { imgUrl, cropAspectRatio } = item;
  // The player exists only while the picture is looked at. Leaving it unmounts the video, and its
  // poster stands there as an image.
  if (!isLookedAt) return <AppImage url={imgUrl} alt="Animated picture" fit="contain" />;
  return (
    <AppVideoPlayer
      url={clip}
      poster={imgUrl}
      hasAnimatedPoster
      aspectRatio={cropAspectRatio}
      autoplay
      forceAutoplay
      muted
    />
  );
}
