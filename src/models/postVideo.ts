import type { Ref } from '@/core/ref';
import type { MediaItem } from './mediaItem';
import { flag, int, many } from './store/fields';
import { record } from './store/record';

export class EmberlitPostVideo extends record(
  { kind: 'EmberlitPostVideo', typeName: 'Emberlit_Post_Video' },
  { emberlitPostId: int, viewCount: int, media: many('MediaItem'), isProcessing: flag },
) {
  /** The still image that is shown until the video plays. */
  get posterMedia(): Ref<MediaItem> | null {
    return this.media.value.find((item) => item.value.type === 'video-poster') ?? null;
  }

  /** The streaming playlist. */
  get manifestMedia(): Ref<MediaItem> | null {
    const isPlaylist = ({ value: { type, filename, imgUrl } }: Ref<MediaItem>) =>
      type === 'video-manifest' && (filename.endsWith('.m3u8') || /\.m3u8(?:[?#]|$)/.test(imgUrl));
    return this.media.value.find(isPlaylist) ?? null;
  }
}
