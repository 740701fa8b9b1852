import { showErrorGrowl } from '@/core/errors';
import type { FileUploadRequest } from '@/core/fileUpload';
import { AppLogger } from '@/core/logger';
import { Ref, watchNestedObservable } from '@/core/ref';
import type { EmberlitPostVideo, MediaItem } from '@/models';
import { type MediaUpload, uploadPostImage, uploadPostVideo } from '@/models/mediaUploads';
import { KeepAwakeService } from '@/services/device/KeepAwakeService';
import type { PickedMediaFile } from '@/services/media/MediaGallery';
import { pickedImageResize } from '@/services/media/pickedImageResize';

const logger = new AppLogger('DoPostScreen');

export type MediaEntryType = 'image' | 'video';

interface EntryParts {
  pickedFile?: PickedMediaFile;
  mediaItem?: Ref<MediaItem>;
  postVideo?: Ref<EmberlitPostVideo>;
}

let lastKey = 0;

/** One picture or video of a post that is being written: picked, on its way, or on the site. */
export class PostEditorMediaEntry {
  readonly key = ++lastKey;
  readonly pickedFile: PickedMediaFile | null;
  /** The running upload. */
  readonly upload = new Ref<FileUploadRequest | null>(null);
  readonly mediaItem: Ref<Ref<MediaItem> | null>;
  readonly postVideo: Ref<Ref<EmberlitPostVideo> | null>;

  constructor(
    readonly kind: MediaEntryType,
    { pickedFile, mediaItem, postVideo }: EntryParts,
  ) {
    this.pickedFile = pickedFile ?? null;
    this.mediaItem = new Ref<Ref<MediaItem> | null>(mediaItem ?? null);
    this.postVideo = new Ref<Ref<EmberlitPostVideo> | null>(postVideo ?? null);
  }

  get isAnimated(): boolean {
    if (this.pickedFile) return this.pickedFile.isGif;
    return watchNestedObservable(this.mediaItem)?.isAnimated ?? false;
  }

  get isProcessing(): boolean {
    return watchNestedObservable(this.postVideo)?.isProcessing ?? false;
  }

  /** Sends the picked file. False: it did not arrive, which the user has been told. */
  async send(postId: number): Promise<boolean> {
    if (!this.pickedFile) return true;
    const file = pickedImageResize(this.pickedFile);
    // A phone that locks itself would cut the connection.
    const awake = KeepAwakeService.instance.acquire();
    const letSleep = () => KeepAwakeService.instance.release(awake);
    // An iPhone may go on fetching a picture from the cloud that nobody waits for any more.
    const unfollow = this.upload.addListener(() => this.upload.peek() ?? letSleep());
    try {
      if (this.kind === 'image') {
        this.mediaItem.set(await this.follow(uploadPostImage(postId, file)));
      } else {
        this.postVideo.set(await this.follow(uploadPostVideo(postId, file)));
      }
      return true;
    } catch (error) {
      // An upload that the user stopped needs no message.
      if (this.upload.peek()) {
        logger.severe('Media upload failed', error, { media_type: this.kind });
        showErrorGrowl(error, { alreadyReported: true });
      }
      return false;
    } finally {
      unfollow();
      letSleep();
      this.upload.set(null);
    }
  }

  cancelUpload(): void {
    const upload = this.upload.peek();
    this.upload.set(null);
    upload?.cancel();
  }

  private async follow<T>({ request, result }: MediaUpload<T | null>): Promise<T> {
    this.upload.set(request);
    const arrived = await result;
    if (arrived === null) throw new Error('The site has answered without the file.');
    return arrived;
  }
}
