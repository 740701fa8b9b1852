import { apiPath } from '@/core/api';
import { FileUploadRequest } from '@/core/fileUpload';
import type { UploadFile } from '@/core/http';
import { checkPayloadSuccess, getPayloadList, isMap, type JsonMap } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { MediaItem } from './mediaItem';
import { EmberlitPostVideo } from './postVideo';

/** An upload under way: what a view shows and stops, and what comes of it. */
export interface MediaUpload<T> {
  request: FileUploadRequest;
  result: Promise<T>;
}

type FileOnItsWay = Promise<UploadFile>;

/** The site's name for the kind of upload, by the context of the text. Other contexts need none. */
const uploadTypes: Readonly<Record<string, string>> = {
  'emberlit-post-article': 'emberlit-post-article-image',
  'emberlit-post-comment': 'comment',
  'game-description': 'game-description',
  'game-comment': 'comment',
  'user-comment': 'comment',
  'forum-post': 'forum-post',
  'community-description': 'community-description',
  'community-channel-description': 'community-channel-description',
  'chat-message': 'chat-message',
};

const uploadContextType = (context: string): string | null => uploadTypes[context] ?? null;

export const uploadPostImage = (postId: number, file: FileOnItsWay) =>
  upload(
    new FileUploadRequest(apiPath`/web/posts/manage/add-media/${postId}`, file),
    'There was an error submitting your file.',
    ({ mediaItems }): Ref<MediaItem> | null => {
      const [item] = getPayloadList(mediaItems);
      return item ? MediaItem.register(item) : null;
    },
  );

export const uploadPostVideo = (postId: number, file: FileOnItsWay) =>
  upload(
    new FileUploadRequest(apiPath`/web/posts/manage/add-video/${postId}`, file),
    'There was an error submitting your file.',
    ({ video }): Ref<EmberlitPostVideo> | null =>
      video ? EmberlitPostVideo.register(video) : null,
  );

/** Uploads a picture of a text that may not be saved yet. Gives the item as the site wrote it. */
export const uploadContentImage = (context: string, parentId: number, file: FileOnItsWay) =>
  upload(
    new FileUploadRequest('/web/dash/media-items/add-one', file, {
      type: uploadContextType(context),
      parent_id: parentId,
    }),
    'There was an error uploading your image.',
    ({ mediaItem }): JsonMap => {
      if (!isMap(mediaItem)) throw new Error('Payload returned no media item');
      MediaItem.registerNullable(mediaItem);
      return mediaItem;
    },
  );

function upload<T>(
  request: FileUploadRequest,
  refusal: string,
  read: (payload: JsonMap) => T,
): MediaUpload<T> {
  const result = request.start().then((payload) => {
    checkPayloadSuccess(payload, { file: refusal });
    return read(payload);
  });
  return { request, result };
}
