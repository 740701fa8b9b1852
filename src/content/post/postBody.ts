import type { Ref } from '@/core/ref';
import type { EmberlitPost, MediaItem } from '@/models';

/** The kinds of content that fill the page of a post. */
export type PostBodyKind = 'processing' | 'media' | 'video' | 'text';

/** A tracked read, as everything here. */
export function bodyKindOf(post: EmberlitPost): PostBodyKind {
  if (post.isProcessing) return 'processing';
  if (post.hasMedia) return 'media';
  return playableVideoOf(post) ? 'video' : 'text';
}

export interface PlayableVideo {
  id: number;
  url: string;
  aspectRatio: number;
  poster: string | null;
  posterItem: Ref<MediaItem> | null;
}

/** None while the site still prepares it. */
export function playableVideoOf(post: EmberlitPost): PlayableVideo | null {
  const video = post.videos.value[0]?.value;
  const url = video?.manifestMedia?.value.imgUrl;
  if (!video || !url) return null;
  const posterItem = video.posterMedia;
  return {
    id: video.id,
    url,
    posterItem,
    aspectRatio: posterItem?.value.cropAspectRatio ?? 1,
    poster: posterItem?.value.mediaserverUrl ?? null,
  };
}
